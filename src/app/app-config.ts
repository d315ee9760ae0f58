import { Location } from '@angular/common';
import { provideHttpClient, withInterceptors, withNoXsrfProtection } from '@angular/common/http';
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

import { routes } from './routes';
import { onlyForOwner } from './session/page-owner';
import { ENVIRONMENT_GLOBALS, readSettings } from './startup/environment-globals';
import { Translations } from './startup/translations';
import { DialogBoxService } from './ui/dialogs/dialog-box-service';
import { LazyCode } from './ui/lazy-code';
import { PageTitle } from './ui/page-title';

/** Opens the page in the new release, if its code is missing because of that. */
async function explainMissingPage(url: string): Promise<void> {
  const [dialogBoxService, lazyCode] = [inject(DialogBoxService), inject(LazyCode)];
  const address = new URL(inject(Location).prepareExternalUrl(url), location.href).href;
  const failure = await lazyCode.whyMissing();
  if (lazyCode.renew(failure, address)) {
    return;
  }
  if (document.getElementById('still')) {
    // The first screen couldn't be loaded. This attribute makes `index.html` show an error message.
    document.documentElement.dataset['start'] = 'failed';
  } else {
    await dialogBoxService.showFailure(failure, address);
  }
}

export const appConfig: ApplicationConfig = {
  providers: [
    // XSRF protection isn't needed, since the session token is sent in a header and never in a cookie.
    provideHttpClient(withNoXsrfProtection(), withInterceptors([onlyForOwner])),
    provideRouter(
      routes,
      withComponentInputBinding(),
      // Starts the first navigation, and loads the code of the first screen, while the translations are still loading.
      withEnabledBlockingInitialNavigation(),
      withRouterConfig({
        resolveNavigationPromiseOnError: true,
        // If the user decides to stay after pressing Back, restore the history, so that Back and Forward still work.
        canceledNavigationResolution: 'computed',
      }),
      // If the code of a screen can't be loaded, the user stays on the current one and sees an error message.
      withNavigationErrorHandler(({ url }) => void explainMissingPage(url)),
      ...(readSettings().IS_PHONE_BUILD ? [withHashLocation()] : []),
    ),
    // Keep the styles of destroyed components: adding or removing a style sheet makes the browser restyle the whole
    // page.
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
    { provide: TitleStrategy, useExisting: PageTitle },
    provideAppInitializer(async () => {
      const translations = inject(Translations);
      if (!inject(ENVIRONMENT_GLOBALS).SSO_DISABLE) {
        const injector = inject(Injector);
        void import('./sign-on-watch')
          .then((m) => injector.get(m.SignOnWatch).start())
          // If the code for single sign-on can't be loaded, users can still log in with the login form.
          .catch(() => undefined);
      }
      if (!(await translations.use(translations.preferred()))) {
        throw new Error('The texts did not arrive');
      }
    }),
  ],
};
