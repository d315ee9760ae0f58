import { loadScript } from '../../../core/load-script';
import { path } from '../../../session/path';
import type { Settings } from '../../../startup/environment-globals';
import type { PickedFile } from './picked-file';

interface DriveEntry {
  name: string;
  webViewLink: string;
  thumbnailLink?: string;
  fileExtension?: string;
}

interface Choice {
  action: string;
  docs?: { id: string }[];
}

/** Builder of the file picker. Its methods can be chained. */
interface Builder {
  addView(view: unknown): Builder;
  setOAuthToken(token: string): Builder;
  setDeveloperKey(key: string): Builder;
  setCallback(callback: (choice: Choice) => void): Builder;
  build(): { setVisible(visible: boolean): void };
}

interface FolderView {
  setIncludeFolders(included: boolean): FolderView;
  setSelectFolderEnabled(enabled: boolean): FolderView;
}

declare global {
  interface Window {
    gapi: {
      load(modules: string, on: { callback: () => void; onerror: () => void }): void;
      auth: {
        authorize(options: object, callback: (grant: { access_token: string; error?: string }) => void): void;
      };
      client: { request(request: object): PromiseLike<{ result: DriveEntry }> };
    };
    google: { picker: { DocsView: new () => FolderView; PickerBuilder: new () => Builder } };
  }
}

/** Returns `undefined` if the user cancels or denies access to the drive. */
export async function pickFromGoogleDrive(settings: Settings): Promise<PickedFile | undefined> {
  await loadScript(settings.GOOGLE_SCRIPT);
  const { gapi } = window;
  await new Promise<void>((callback, onerror) => gapi.load('auth:client:picker', { callback, onerror }));
  const grant = await new Promise<{ access_token: string; error?: string }>((resolve) =>
    gapi.auth.authorize(
      {
        client_id: settings.GOOGLE_CLIENT_ID,
        scope: 'https://www.googleapis.com/auth/drive',
        immediate: false,
      },
      resolve,
    ),
  );
  const id = grant.error ? undefined : await chooseFile(grant.access_token, settings.GOOGLE_PICKER_KEY);
  if (!id) {
    return undefined;
  }
  const { result } = await gapi.client.request({
    path: path`/drive/v3/files/${id}`,
    params: { fields: 'fileExtension,name,size,thumbnailLink,webContentLink,webViewLink' },
  });
  return fromGoogleDrive(result);
}

function chooseFile(token: string, key: string): Promise<string | undefined> {
  const { DocsView, PickerBuilder } = window.google.picker;
  return new Promise((resolve) => {
    new PickerBuilder()
      .addView(new DocsView().setIncludeFolders(true).setSelectFolderEnabled(true))
      .setOAuthToken(token)
      .setDeveloperKey(key)
      .setCallback(({ action, docs }) => {
        // Ignore other actions: the picker also calls this function when it has loaded.
        if (action === 'picked' || action === 'cancel') {
          resolve(docs?.[0]?.id);
        }
      })
      .build()
      .setVisible(true);
    // The picker is added to the page, which is inert while a modal dialog such as the composer is open. Move it into
    // that dialog.
    const picker = document.querySelectorAll('.picker-dialog-bg, .picker-dialog');
    document.querySelector('dialog[open]')?.append(...picker);
  });
}

export function fromGoogleDrive(entry: DriveEntry): PickedFile {
  const { name, webViewLink: link, thumbnailLink, fileExtension: extension = '' } = entry;
  // The URL of a thumbnail ends with its size, such as `=s220`.
  const preview = thumbnailLink ? thumbnailLink.replace(/=[^=]*$/, '=s1000') : '';
  return { name, link, preview, extension };
}
