import { loadScript } from '../../../core/load-script';
import type { Settings } from '../../../startup/environment-globals';
import { PickedFile, extensionOf } from './picked-file';

interface Entry {
  name: string;
  link: string;
  /** Of its kind. */
  icon: string;
  thumbnailLink?: string;
}

declare global {
  interface Window {
    Dropbox: { choose(options: object): void };
  }
}

/** Nothing when the user has chosen none. */
export async function pickFromDropbox(settings: Settings): Promise<PickedFile | undefined> {
  await loadScript(settings.DROPBOX_SCRIPT, { id: 'dropboxjs', 'data-app-key': settings.DROPBOX_KEY });
  const [entry] = await new Promise<Entry[]>((resolve) =>
    window.Dropbox.choose({
      linkType: 'preview',
      multiselect: false,
      success: resolve,
      cancel: () => resolve([]),
    }),
  );
  return entry && fromDropbox(entry);
}

export function fromDropbox({ name, link, icon, thumbnailLink }: Entry): PickedFile {
  // It comes as small as a stamp, unless another size is asked for.
  const preview = thumbnailLink ? `${thumbnailLink.split('?')[0]}?mode=crop&bounding_box=800` : icon;
  return { name, link, preview, extension: extensionOf(name) };
}
