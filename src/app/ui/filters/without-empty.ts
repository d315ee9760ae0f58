/** Removes empty texts, which stand for filters that are not set. */
export const withoutEmpty = <Texts extends object>(texts: Texts): Texts =>
  Object.fromEntries(Object.entries(texts).filter(([, text]) => text)) as Texts;
