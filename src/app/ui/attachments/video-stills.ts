import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, shareReplay } from 'rxjs';

import type { Attachment } from '../../../contract/attachments';
import { path } from '../../session/path';

export type VideoAttachment = Extract<Attachment, { type: 'youtube' | 'vimeo' }>;

const YOUTUBE_ID = /^.*(?:youtu\.be\/|v\/|u\/\w\/|embed\/|watch\?v=|&v=)([^#&?]*)/;

/** Older records contain picture URLs with `http:`, which browsers block on an encrypted page. */
const PLAIN_STILL = /^http:(?=\/\/[^/]+\.(?:youtube|ytimg|vimeocdn)\.com\/)/;

export function getYoutubeVideoId(address: string): string | undefined {
  const id = YOUTUBE_ID.exec(address)?.[1];
  return id?.length === 11 ? id : undefined;
}

/** Loads preview pictures of videos. */
@Injectable({ providedIn: 'root' })
export class VideoStills {
  private readonly http = inject(HttpClient);
  /** Requests by the URL of the video. Lists render their cards again and again, which must not repeat a request. */
  private readonly asked = new Map<string, Observable<string>>();

  /** Returns the URL of the preview picture, or `''` if there is none. */
  of({ type, link, res_link: known }: Omit<VideoAttachment, 'id'>): Observable<string> {
    if (/.\.jpg$/.test(known)) {
      return of(known.replace(PLAIN_STILL, 'https:'));
    }
    if (type === 'vimeo') {
      return this.getVimeoVideoThumbnail(link).pipe(map((found) => found || known));
    }
    const id = getYoutubeVideoId(link);
    return of(id ? path`https://img.youtube.com/vi/${id}/hqdefault.jpg` : '');
  }

  private getVimeoVideoThumbnail(address: string): Observable<string> {
    const request =
      this.asked.get(address) ??
      this.http.get<{ thumbnail_url?: string }>(path`https://vimeo.com/api/oembed.json?url=${address}`).pipe(
        map((video) => video.thumbnail_url ?? ''),
        catchError(() => {
          this.asked.delete(address);
          return of('');
        }),
        shareReplay(1),
      );
    this.asked.set(address, request);
    return request;
  }
}
