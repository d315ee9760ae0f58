import { Injectable, inject } from '@angular/core';

import type { ContentItem } from '../../../contract/attachments';
import { CDownloadService } from '../../core/downloads/c-download-service';
import { webAddress } from '../../core/web-address';
import { path } from '../../session/path';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { ProtectedFiles } from '../../ui/attachments/protected-files';

type DownloadableItem = Pick<ContentItem, 'type' | 'id' | 'title' | 'filename' | 'link'>;

/**
 * Path of an item's file below the URL of the service. `undefined` if the service can't send a file, for example for
 * links, notes, videos of other hosts and documents in a cloud drive.
 */
export function fileOf({ type, id }: Pick<ContentItem, 'type' | 'id'>): string | undefined {
  switch (type) {
    case 'image':
    case 'private-image':
    case 'dropbox-image':
    case 'onedrive-image':
    case 'googledrive-image':
    case 'video-file':
      return path`media/id/${id}`;
    case 'internal':
      return path`file/id/${id}`;
    default:
      return undefined;
  }
}

/** Downloads the files of items, and shows the result in a notice. */
@Injectable({ providedIn: 'root' })
export class ItemDownloads {
  private readonly cDownloadService = inject(CDownloadService);
  private readonly protectedFiles = inject(ProtectedFiles);
  private readonly isPhone = inject(ENVIRONMENT_GLOBALS).IS_PHONE_BUILD;

  isUnderWay(item: DownloadableItem): boolean {
    const file = fileOf(item);
    return file !== undefined && this.cDownloadService.isUnderWay(file);
  }

  /** Downloads an item that has a file. `title` may be a new one that isn't saved yet. */
  async download(item: DownloadableItem, title = item.title): Promise<void> {
    const file = fileOf(item);
    // Open the picture's page in Google Drive instead of downloading the picture, since only people with an account
    // there can see it.
    const elsewhere = item.type === 'googledrive-image' && webAddress(item.link);
    if (elsewhere) {
      window.open(elsewhere, this.isPhone ? '_system' : '_blank', 'noopener,noreferrer');
    } else if (file) {
      await this.protectedFiles.save(file, { title, filename: item.filename });
    }
  }
}
