/** An empty text stands for a filter that nobody has set. */
export const withoutEmpty = <Texts extends object>(texts: Texts): Texts =>
  Object.fromEntries(Object.entries(texts).filter(([, text]) => text)) as Texts;
