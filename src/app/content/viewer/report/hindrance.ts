import type { ReportAccess } from '../../../../contract/attachments';
import { parseAddress } from '../../../core/web-address';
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
  const [above, below] = [folder, address].map(parseAddress);
  return (
    above !== undefined &&
    below !== undefined &&
    above.protocol === below.protocol &&
    above.host === below.host &&
    below.pathname.startsWith(above.pathname.replace(/\/?$/, '/'))
  );
}
