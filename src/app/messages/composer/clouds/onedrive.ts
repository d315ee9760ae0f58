/*
 * Loads the OneDrive script, wraps the picker's callbacks in a promise and maps the answer to the
 * common file shape. Cancelling resolves without a file, whereas an error rejects and reaches the
 * caller.
 */
import { loadScript } from '../../../core/load-script';
import type { Settings } from '../../../startup/environment-globals';
import { PickedFile, extensionOf } from './picked-file';

interface Answer {
  value: {
    name: string;
    webUrl: string;
    thumbnails?: { large?: { url: string } }[];
  }[];
  /** URL of the sharing link that was created for the readers. */
  webUrl?: string;
}

declare global {
  interface Window {
    OneDrive: { open(options: object): void };
  }
}

/** Returns `undefined` if the user cancels. */
export async function pickFromOneDrive(settings: Settings): Promise<PickedFile | undefined> {
  await loadScript(settings.ONEDRIVE_SCRIPT);
  const answer = await new Promise<Answer | undefined>((resolve, reject) =>
    window.OneDrive.open({
      clientId: settings.ONEDRIVE_CLIENT_ID,
      action: 'share',
      multiSelect: false,
      openInNewWindow: true,
      advanced: {
        redirectUri: `${settings.VN_SERVER}cloud_redirect.html`,
        createLinkParameters: { type: 'view' },
      },
      success: resolve,
      cancel: () => resolve(undefined),
      error: reject,
    }),
  );
  return answer && fromOneDrive(answer);
}

/**
 * Needs at least one entry in `value`; further ones are ignored. The sharing link wins over the
 * item's own address, which serves only if the answer has no `webUrl`. With `thumbnails: []` the
 * preview is `''`.
 */
export function fromOneDrive({ value: [item], webUrl }: Answer): PickedFile {
  const { name, thumbnails } = item;
  return {
    name,
    link: webUrl ?? item.webUrl,
    preview: thumbnails?.[0]?.large?.url ?? '',
    extension: extensionOf(name),
  };
}
