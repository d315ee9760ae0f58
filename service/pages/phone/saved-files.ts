import { listItem, textElement } from './elements';

interface SavedFile {
  readonly item: HTMLLIElement;
  readonly link: string;
}

/** File types that an app of the phone can open. */
const OPENABLE = /^(image|audio|video|text)\/|pdf|msword|ms-excel|ms-powerpoint|officedocument|opendocument/;

/** Simulated file system of the phone, as far as the app may write to it. */
export class SavedFiles {
  private readonly files = new Map<string, SavedFile>();

  async write(folder: string, name: string, content: Blob): Promise<string> {
    const address = `file:///storage/Download/${folder}/${encodeURIComponent(name)}`;
    const former = this.files.get(address);
    if (former) {
      former.item.remove();
      URL.revokeObjectURL(former.link);
    }
    const link = URL.createObjectURL(content);
    // With `download`, the browser saves the file instead of displaying it, where its scripts would have access to this
    // origin.
    const opener = Object.assign(textElement('a', name), { href: link, download: name });
    const kilobytes = Math.ceil(content.size / 1000).toLocaleString();
    const item = listItem('files', opener, textElement('small', `${folder}, ${kilobytes} kB`));
    this.files.set(address, { item, link });
    return address;
  }

  async open(address: string, type: string): Promise<void> {
    const file = this.files.get(address);
    if (!file || !OPENABLE.test(type)) {
      throw new Error(file ? `No app for ${type}` : 'No such file');
    }
    file.item.dataset['opened'] = '';
  }
}
