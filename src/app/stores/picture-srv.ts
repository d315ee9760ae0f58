import { HttpEvent, HttpEventType, HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { filter, fromEvent, map, takeUntil, tap } from 'rxjs';

import { strict } from '../session/failure-styles';
import { HttpHandler } from '../session/http-handler';
import { Translations } from '../startup/translations';

/** Where the service keeps a picture, and a small version of it. */
export interface StoredPicture {
  link: string;
  icon: string;
}

/** What a picture is for, in the service's words. */
export type PictureUse =
  'userProfile' | 'userOxel' | 'spProfile' | 'courseCover' | 'courseImage' | 'producerProfile';

/** Sends pictures. What they belong to is saved with the address that comes back. */
@Injectable({ providedIn: 'root' })
export class PictureSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly translations = inject(Translations);

  /**
   * `serviceId` is the offer or the seller that it belongs to; `tell` is told how much has been sent, in hundredths.
   */
  store(
    userAction: PictureUse,
    picture: File,
    left: AbortSignal,
    tell: (progress: number) => void,
    serviceId?: number,
  ): Promise<StoredPicture> {
    const form = new FormData();
    form.append('file', picture);
    form.append('userAction', userAction);
    if (serviceId !== undefined) {
      form.append('serviceId', String(serviceId));
    }
    const request = this.httpHandler.upload('user/upload', form).pipe(
      takeUntil(fromEvent(left, 'abort')),
      tap((event) => {
        if (event.type === HttpEventType.UploadProgress) {
          tell(Math.floor((100 * event.loaded) / (event.total ?? Infinity)));
        }
      }),
      filter((event: HttpEvent<unknown>) => event instanceof HttpResponse),
      map(({ body }) => body),
    );
    return strict(request, this.translations.get('PICTURE.FAILED'), Infinity);
  }
}
