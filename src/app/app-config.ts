import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { ApplicationConfig, inject, provideAppInitializer } from '@angular/core';
import {
  TitleStrategy,
  provideRouter,
  withComponentInputBinding,
  withHashLocation,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';

import { PageTitle } from './page-title';
import { routes } from './routes';
import { Auth } from './session/auth';
import { sessionInterceptor } from './session/session-interceptor';
import { readSettings } from './startup/environment-globals';
import { Translations } from './startup/translations';
import { DialogBoxService } from './ui/dialogs/dialog-box-service';

export const appConfig: ApplicationConfig = {
  providers: [
    provideHttpClient(withInterceptors([sessionInterceptor])),
    provideRouter(
      routes,
      withComponentInputBinding(),
      withRouterConfig({ resolveNavigationPromiseOnError: true }),
      // A screen whose code does not arrive leaves the user where they are, with a word about it.
      withNavigationErrorHandler(() => {
        const text = inject(Translations).get('NOTIFICATIONS.ON_ERROR');
        void inject(DialogBoxService).showError(text);
      }),
      ...(readSettings().IS_PHONE_BUILD ? [withHashLocation()] : []),
    ),
    { provide: TitleStrategy, useExisting: PageTitle },
    provideAppInitializer(async () => {
      const auth = inject(Auth);
      const translations = inject(Translations);
      if (!(await translations.use(translations.preferred()))) {
        throw new Error('The texts did not arrive');
      }
      auth.restore();
    }),
  ],
};
