import type { RequestFailure } from './failure-styles';

/**
 * Awaits something that is no request to the service, such as lazy-loaded code, and turns its failure into a
 * `RequestFailure`.
 */
export async function loaded<Thing>(thing: Promise<Thing>, otherwise: string): Promise<Thing> {
  return thing.catch(() => {
    throw { error: otherwise, unanswered: true } satisfies RequestFailure;
  });
}
