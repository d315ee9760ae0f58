import type { ReportAccess } from '../../../../contract/attachments';
import type { TextKey } from '../../../startup/translations';

/**
 * Returns why requesting a report is pointless, for example because its access token is missing. `undefined` if nothing
 * is wrong.
 */
export function hindrance(access: ReportAccess | null, viewer: string): TextKey | undefined {
  if (!access?.embed_url) {
    return 'PHRASE.LABEL_8039';
  }
  if (!liesBelow(viewer, access.embed_url)) {
    return 'MISC.FOREIGN_REPORT';
  }
  return access.token ? undefined : 'PHRASE.LABEL_8040';
}

/** Compares parsed URLs instead of text, since "https://viewer.example@other.example/" leads to `other.example`. */
function liesBelow(folder: string, address: string): boolean {
  if (!URL.canParse(folder) || !URL.canParse(address)) {
    return false;
  }
  const [above, below] = [new URL(folder), new URL(address)];
  return (
    above.protocol === below.protocol &&
    above.host === below.host &&
    below.pathname.startsWith(above.pathname.replace(/\/?$/, '/'))
  );
}
