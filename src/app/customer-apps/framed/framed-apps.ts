import type { FRAMED_APPS } from '../../core/apps';
import type { Settings } from '../../startup/environment-globals';
import type { TextKey } from '../../startup/translations';

/** Properties in which the embedded apps differ. */
export interface FramedApp {
  /** Key of the app's pages in the settings. */
  readonly pages: keyof Settings['FRAMED_APP_PAGES'];
  /** Titles of the tabs, in the order of the pages. Empty for a single public page, which needs no sign-in. */
  readonly tabs: readonly TextKey[];
  /** Label of the button that creates something, such as a campaign. */
  readonly creates?: TextKey;
  /** Set if all tabs create the same kind of entry: title of the dialog, and the tab that lists the new entry. */
  readonly created?: { readonly title: TextKey; readonly tab: string };
  /** Whether a URL of the client can open any page of the app in the frame, not only the pages of the tabs. */
  readonly opensOthers?: true;
  /** Whether to scroll to the top when another page was loaded into the frame, because the pages are long. */
  readonly beginsAtTop?: true;
}

const campaigns = (pages: 'campaign' | 'upsell', tabs: readonly TextKey[]): FramedApp => ({
  pages,
  tabs: ['FRAMED.DASHBOARD', 'FRAMED.CAMPAIGN_REPORT', ...tabs],
  creates: 'FRAMED.CREATE_CAMPAIGN',
  created: { title: 'FRAMED.NEW_CAMPAIGN', tab: `tab${tabs.length + 2}` },
  opensOthers: true,
});

const offices: FramedApp = {
  pages: 'operator',
  tabs: [
    'FRAMED.CUSTOMERS',
    'FRAMED.ESTIMATES',
    'FRAMED.CONTRACTS',
    'FRAMED.INVOICES',
    'FRAMED.BRANCHES',
    'FRAMED.PROCURERS',
  ],
  creates: 'INSIDE_PAGE.SUMMARY_OXEL.CREATE_NEW',
  beginsAtTop: true,
};

const estimates: FramedApp = {
  pages: 'estimate',
  tabs: ['MISC.SETTINGS'],
  opensOthers: true,
  beginsAtTop: true,
};

/** The embedded apps by app id. */
export const framedApps: Readonly<Record<number, FramedApp>> = {
  38: campaigns('campaign', ['FRAMED.PLANNED_CAMPAIGNS']),
  39: offices,
  40: offices,
  41: { pages: 'voxley', tabs: [] },
  42: campaigns('upsell', []),
  43: estimates,
  45: estimates,
} satisfies Record<(typeof FRAMED_APPS)[number], FramedApp>;
