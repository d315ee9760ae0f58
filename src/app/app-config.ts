import { provideHttpClient, withNoXsrfProtection } from '@angular/common/http';
import { ApplicationConfig, Injector, inject, provideAppInitializer } from '@angular/core';
import { REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import {
  TitleStrategy,
  provideRouter,
  withComponentInputBinding,
  withEnabledBlockingInitialNavigation,
  withHashLocation,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';

import { PageTitle } from './page-title';
import { routes } from './routes';
import { ENVIRONMENT_GLOBALS, readSettings } from './startup/environment-globals';
import { Translations } from './startup/translations';
import { DialogBoxService } from './ui/dialogs/dialog-box-service';

export const appConfig: ApplicationConfig = {
  providers: [
    // The session travels in a header, never in a cookie.
    provideHttpClient(withNoXsrfProtection()),
    provideRouter(
      routes,
      withComponentInputBinding(),
      // The first screen is found out, and its code fetched, while the texts are on their way.
      withEnabledBlockingInitialNavigation(),
      withRouterConfig({
        resolveNavigationPromiseOnError: true,
        // Whoever stays after a step back keeps the way back as well as the way forward.
        canceledNavigationResolution: 'computed',
      }),
      // A screen whose code does not arrive leaves the user where they are, with a word about it.
      withNavigationErrorHandler(() => {
        if (document.getElementById('still')) {
          // That was the first one: the page itself says so.
          document.documentElement.dataset['start'] = 'failed';
        } else {
          void inject(DialogBoxService).showError(inject(Translations).get('NOTIFICATIONS.ON_ERROR'));
        }
      }),
      ...(readSettings().IS_PHONE_BUILD ? [withHashLocation()] : []),
    ),
    // Each style sheet that comes or goes has the browser look at the whole page again.
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
    { provide: TitleStrategy, useExisting: PageTitle },
    provideAppInitializer(async () => {
      const translations = inject(Translations);
      if (!inject(ENVIRONMENT_GLOBALS).SSO_DISABLE) {
        const injector = inject(Injector);
        void import('./sign-on-watch')
          .then((m) => injector.get(m.SignOnWatch).start())
          // Everybody can still sign in by themselves.
          .catch(() => undefined);
      }
      if (!(await translations.use(translations.preferred()))) {
        throw new Error('The texts did not arrive');
      }
    }),
  ],
};
