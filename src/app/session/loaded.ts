import type { RequestFailure } from './failure-styles';

/** For what comes without the service, such as code: it may fail to arrive as well. */
export async function loaded<Thing>(thing: Promise<Thing>, otherwise: string): Promise<Thing> {
  return thing.catch(() => {
    throw { error: otherwise, unanswered: true } satisfies RequestFailure;
  });
}
