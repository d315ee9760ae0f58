import type { Language } from '../../src/contract/basics';

/** What the service will not do, told in the user's language. Answered with HTTP 200, as the client expects. */
export class Refusal extends Error {
  constructor(
    readonly texts: Record<Language, string>,
    private readonly details: object,
  ) {
    super(texts.en);
  }

  body(language: Language): object {
    return { error: this.texts[language], ...this.details };
  }
}

export function refuse(it: string, en: string, details: object = {}): never {
  throw new Refusal({ it, en }, details);
}
