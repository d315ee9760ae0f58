import type { TextKey, Translations } from '../startup/translations';
import type { RequestFailure } from './failure-styles';
import { hasNewRelease } from './new-release';

/**
 * Awaits something that is no request to the service, such as the script of another host, and turns its failure into a
 * `RequestFailure`.
 */
export async function loaded<Thing>(thing: Promise<Thing>, otherwise: string): Promise<Thing> {
  return thing.catch(() => {
    throw { error: otherwise, unanswered: true } satisfies RequestFailure;
  });
}

/**
 * Awaits lazy-loaded code of the client, and turns its failure into a `RequestFailure`. `otherwise` is its text, unless
 * a new release has replaced the code.
 */
export async function loadedCode<Code>(
  code: Promise<Code>,
  translations: Translations,
  otherwise: TextKey = 'NOTIFICATIONS.ON_ERROR',
): Promise<Code> {
  return code.catch(async () => {
    const failure = (await hasNewRelease())
      ? ({ error: translations.get('RELEASE.NEW'), isReplaced: true } as const)
      : { error: translations.get(otherwise) };
    throw { ...failure, unanswered: true } satisfies RequestFailure;
  });
}
