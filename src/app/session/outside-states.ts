/*
 * Turns the name of a screen in another web application, with its parameters, into a URL and opens
 * it. `open` treats the name as a special case or finds it in one of three tables, and
 * `filledPath` puts the parameters into the path. A private method per application then adds
 * scheme and host. The phone build differs at the end: it uses `https:`, opens the system browser
 * and adds a timestamp to some URLs.
 */
import { Injectable, inject } from '@angular/core';

import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { filledPath } from './path';

type Params = Record<string, string | number>;

/**
 * Parts such as `:orderid` are replaced by the parameter of that name: `{ orderid: 12 }` gives
 * `buyer-detail/12`. An empty path leads to the base URL of the application.
 */
const storePaths: Record<string, string> = {
  buyerDetail: 'buyer-detail/:orderid',
  vontrelStoreCluster: '',
};

const foodShopPaths: Record<string, string> = {
  frandoliHome: '',
  frandoliProductDetail: 'product/:productId',
};

/**
 * A `?` in one of these paths matters later: `settingsRoute` looks for it to choose how a
 * timestamp is joined on.
 */
const settingsPaths: Record<string, string> = {
  'settings.profile': 'profile',
  'settings.myApps': 'my-apps',
  'settings.privacySettings': 'privacy-settings',
  'settings.yourInformation': 'your-information',
  'settings.closeAccount': 'close-account',
  'settings.pricing': 'pricing',
  'settings.billing': 'billing',
  'settings.services': 'orders',
  'settings.upgrade': 'upgrade?planType=:planType&planId=:planId',
  'settings.organizations': 'organizations',
  'settings.organizations.item': 'organizations/:orgId',
  'settings.organizations.profile': 'organizations/:orgId/profile',
  'settings.organizations.admins': 'organizations/:orgId/admins',
  'settings.organizations.billing': 'organizations/:orgId/billings',
  'settings.organizations.pricing': 'organizations/:orgId/pricing',
  'settings.organizations.upgrade': 'organizations/:orgId/upgrade?planType=:planType&planId=:planId',
  'settings.serviceProviders': 'service-provider',
  'settings.serviceProviders.item': 'service-provider/:id',
  'settings.serviceProviders.profile': 'service-provider/:id/profile',
  'settings.serviceProviders.termsConditions': 'service-provider/:id/terms-and-conditions',
  'settings.serviceProviders.transactionInvoices': 'service-provider/:id/transaction-invoices',
  'settings.serviceProviders.providerAPIs': 'service-provider/:id/apis',
  'settings.serviceProviders.transactionDetail': 'service-provider/:id/transaction/:ebtId',
  'settings.serviceProviders.transaction': 'service-provider/:id/:cluster/transaction',
  'settings.serviceProviders.publicProfile': 'service-provider/:id/:cluster/public-profile',
  'settings.serviceProviders.orders': 'service-provider/:id/:cluster/orders',
  'settings.serviceProviders.invoiceSettings': 'service-provider/:id/:cluster/invoice-settings',
  'settings.serviceProviders.teachers': 'service-provider/:id/:cluster/instructors',
  'settings.serviceProviders.teacherManagement': 'service-provider/:id/:cluster/instructor-management',
  'settings.clusters': 'clusters',
  'settings.clusters.item': 'clusters/:shortname',
  'settings.clusters.profile': 'clusters/:shortname/profile',
  'settings.clusters.settings': 'clusters/:shortname/settings',
  'settings.clusters.invoices': 'clusters/:shortname/invoices',
  'settings.clusters.admins': 'clusters/:shortname/admins',
  'settings.clusters.orders': 'clusters/:shortname/orders',
};

/**
 * Opens other web applications of the service by name. The client's URL and screen stay the same, unless the
 * application opens in the same window.
 */
@Injectable({ providedIn: 'root' })
export class OutsideStates {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);

  /**
   * Does nothing for a name that is neither a special case nor in a table.
   */
  open(name: string, params: Params = {}): void {
    if (name === 'vontrelStoreClusterSingleItem') {
      this.storeRoute(productPath(params));
    } else if (name === 'onboardingVONTREL') {
      this.openHere(`${this.settings.CLIENT_URL}/signup/#/create-organization`, '?');
    } else if (name in storePaths) {
      this.storeRoute(filledPath(storePaths[name], params));
    } else if (name in foodShopPaths) {
      this.foodClusterRoute(filledPath(foodShopPaths[name], params));
    } else if (name in settingsPaths) {
      this.settingsRoute(filledPath(settingsPaths[name], params));
    }
  }

  /**
   * Opens a page of the online store. The URL leads through its sign-on check, so that the buyer is signed in there.
   */
  private storeRoute(path: string): void {
    const store = `${this.scheme}//${this.settings.KSR_URL}/store/`;
    // `goto` takes the store URL unencoded, so `path` must not contain `&` or `#`: either would
    // end the value there.
    const check = `${store}server/api.php?command=getUserinfo&goto=${store}${path}&sso-check=true`;
    // Unlike the other applications, the store gets a new tab in the browser, and `noopener` gives
    // it no reference to this window.
    window.open(check, this.settings.IS_PHONE_BUILD ? '_system' : '_blank', 'noopener');
  }

  private foodClusterRoute(path: string): void {
    // Passes no stamp, so the phone opens the URL without a timestamp.
    this.openHere(`${this.settings.FOODCLUSTER_URL}/${path}`);
  }

  private settingsRoute(path: string): void {
    // `upgrade?planType=PRO&planId=7` already has a query, so the phone appends `&t=…`, while
    // `profile` gets `?t=…`.
    this.openHere(`${this.settings.CLIENT_URL}/app/settings/${path}`, path.includes('?') ? '&' : '?');
  }

  /**
   * Opens a URL in this window, on the phone in the system browser. With a `stamp`, which is "?" or "&", the phone
   * appends a timestamp to the URL, so that no cached page is shown.
   */
  private openHere(address: string, stamp?: '?' | '&'): void {
    const time = this.settings.IS_PHONE_BUILD && stamp ? `${stamp}t=${Date.now()}` : '';
    window.open(`${this.scheme}//${address}${time}`, this.settings.IS_PHONE_BUILD ? '_system' : '_self');
  }

  /**
   * In the browser, the other application is opened with the scheme of this page, so a page at
   * `http:` opens `http:` URLs.
   */
  private get scheme(): string {
    return this.settings.IS_PHONE_BUILD ? 'https:' : location.protocol;
  }
}

/**
 * Editing takes precedence over the brand: id 4 with `edit: 'edit'` gives `product/4/edit`, even
 * for `frandoli`. Otherwise `frandoli` gets `4/4`, where the first 4 is a fixed part of the path,
 * and other brands get `product/4`.
 */
function productPath({ id, cluster, edit }: Params): string {
  if (edit === 'edit') {
    return filledPath('product/:id/edit', { id });
  }
  return filledPath(cluster === 'frandoli' ? '4/:id' : 'product/:id', { id });
}
