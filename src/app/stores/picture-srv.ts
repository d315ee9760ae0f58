import { HttpEvent, HttpEventType, HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { filter, fromEvent, map, of, takeUntil, tap } from 'rxjs';

import { strict } from '../session/failure-styles';
import { HttpHandler } from '../session/http-handler';
import { Translations } from '../startup/translations';

/** URLs of an uploaded picture (`link`) and of its thumbnail (`icon`). */
export interface StoredPicture {
  link: string;
  icon: string;
}

/** Purpose of a picture, as the service names it. */
export type PictureUse =
  'userProfile' | 'userOxel' | 'spProfile' | 'courseCover' | 'courseImage' | 'producerProfile';

/** Uploads pictures. The returned URL has to be saved with the record that the picture belongs to. */
@Injectable({ providedIn: 'root' })
export class PictureSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly translations = inject(Translations);

  /**
   * `serviceId` is the id of the course, product or seller that the picture belongs to. `tell` receives the progress in
   * percent. Aborting `abortSignal` cancels the upload.
   */
  store(
    userAction: PictureUse,
    picture: File,
    abortSignal: AbortSignal,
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
      // Once aborted, a signal sends no more events.
      takeUntil(abortSignal.aborted ? of(abortSignal) : fromEvent(abortSignal, 'abort')),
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
