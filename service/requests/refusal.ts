import type { Language } from '../../src/contract/basics';

/** A request that the service refuses, with the reason in both languages. Sent with HTTP 200, as the client expects. */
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

/**
 * Refuses a request that lacks something which the client always has to send. The real service may depend on it, even
 * where the local one doesn't.
 */
export function insistOn(sent: Record<string, unknown>, ...names: string[]): void {
  const missing = names.filter((name) => sent[name] === undefined).join(', ');
  if (missing) {
    refuse(`Nella richiesta manca: ${missing}`, `The request lacks: ${missing}`);
  }
}
