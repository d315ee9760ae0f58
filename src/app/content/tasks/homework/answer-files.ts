import { Injectable, inject } from '@angular/core';

import { path } from '../../../session/path';
import { ProtectedFiles } from '../../../ui/attachments/protected-files';

/** What is known about a stored file. */
export interface FileTraits {
  readonly name?: string;
  /** In bytes. */
  readonly size?: number;
}

/** A submitted file, with the names that it can have once it is stored. */
export interface SentFile {
  readonly names: readonly string[];
  readonly size: number;
}

/** The files that students have handed in. */
@Injectable({ providedIn: 'root' })
export class AnswerFiles {
  private readonly protectedFiles = inject(ProtectedFiles);

  /** Returns what the headers of an answer's file tell. The list of answers doesn't contain its name. */
  async traitsOf(taskId: number, answerId: number): Promise<FileTraits> {
    const headers = await this.protectedFiles.headersOf(path`tasks/homework/${taskId}/download/${answerId}`);
    if (headers?.get('Content-Type')?.includes('json')) {
      // The service has refused the download. The headers are those of its error message.
      return {};
    }
    const size = headers?.get('Content-Length');
    return {
      name: nameIn(headers?.get('Content-Disposition') ?? ''),
      // The length of compressed content says nothing about the file.
      size: size && !headers?.get('Content-Encoding') ? Number(size) : undefined,
    };
  }
}

/**
 * Whether `stored` is the file that was sent. `undefined` if nobody can tell: the service may have given it another name,
 * and phones give the same one to all photos.
 */
export function isSameFile({ name, size }: FileTraits, sent: SentFile): boolean | undefined {
  if (size !== undefined && size !== sent.size) {
    return false;
  }
  return (size !== undefined && sent.names.includes(name ?? '')) || undefined;
}

/** Returns the file name in a "Content-Disposition" header: filename*=UTF-8''Citt%C3%A0.pdf or filename="Roma.pdf". */
function nameIn(disposition: string): string | undefined {
  const [, encoded] = /filename\*\s*=\s*UTF-8''([^;\s]+)/i.exec(disposition) ?? [];
  const [, quoted, bare] = /filename\s*=\s*(?:"([^"]*)"|([^;\s]+))/i.exec(disposition) ?? [];
  try {
    return encoded ? decodeURIComponent(encoded) : (quoted ?? bare);
  } catch {
    return undefined;
  }
}
