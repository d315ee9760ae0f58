import { loadScript } from '../../../core/load-script';
import type { Settings } from '../../../startup/environment-globals';
import { PickedFile, extensionOf } from './picked-file';

interface Entry {
  name: string;
  link: string;
  /** URL of an icon for the file type. */
  icon: string;
  thumbnailLink?: string;
}

declare global {
  interface Window {
    Dropbox: { choose(options: object): void };
  }
}

/** Returns `undefined` if the user cancels. */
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
  // The default thumbnail is tiny, so a larger size is requested.
  const preview = thumbnailLink ? `${thumbnailLink.split('?')[0]}?mode=crop&bounding_box=800` : icon;
  return { name, link, preview, extension: extensionOf(name) };
}
