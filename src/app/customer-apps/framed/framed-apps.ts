import type { FRAMED_APPS } from '../../core/apps';
import type { Settings } from '../../startup/environment-globals';
import type { TextKey } from '../../startup/translations';

/** All that is particular to one of the apps that run elsewhere. */
export interface FramedApp {
  /** By which the settings tell where its pages lie. */
  readonly pages: keyof Settings['FRAMED_APP_PAGES'];
  /** In the order of its pages. None: it is a single page that anybody may open, and nobody is signed in to. */
  readonly tabs: readonly TextKey[];
  /** What the button above its pages says. */
  readonly creates?: TextKey;
  /** Where that is the same on every tab: what is created, and the tab that shows it. Otherwise each creates what it lists. */
  readonly created?: { readonly title: TextKey; readonly tab: string };
  /** A link may open another page than that of a tab. */
  readonly opensOthers?: true;
  /** Its pages are long, and somebody who goes on to another one begins to read there at the top. */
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

/** By the id of the app. */
export const framedApps: Readonly<Record<number, FramedApp>> = {
  38: campaigns('campaign', ['FRAMED.PLANNED_CAMPAIGNS']),
  39: offices,
  40: offices,
  41: { pages: 'voxley', tabs: [] },
  42: campaigns('upsell', []),
  43: estimates,
  45: estimates,
} satisfies Record<(typeof FRAMED_APPS)[number], FramedApp>;
