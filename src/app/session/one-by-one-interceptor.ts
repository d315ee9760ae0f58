import { HttpContextToken, HttpInterceptorFn } from '@angular/common/http';
import { defer, switchMap } from 'rxjs';

import { letDraw } from '../startup/let-draw';

/** For what is asked while a long script still runs: the answer should be there when it ends. */
export const AT_ONCE = new HttpContextToken(() => false);

/** To send takes a slow device a few milliseconds, and a page that opens asks a lot: it may draw in between. */
export const oneByOneInterceptor: HttpInterceptorFn = (request, next) =>
  request.context.get(AT_ONCE) ? next(request) : defer(letDraw).pipe(switchMap(() => next(request)));
