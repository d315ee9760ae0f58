import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  linkedSignal,
  untracked,
} from '@angular/core';
import { mdiPlus } from '@mdi/js';

import { AppNamePipe } from '../../core/app-name-pipe';
import { Appdatasynch } from '../../core/appdatasynch';
import { Loading } from '../../core/loading';
import { OpenAppIds } from '../../core/open-app-ids';
import { OpenPage } from '../../core/open-page';
import { OwnFailure } from '../../session/failure-styles';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnFrame } from '../../ui/vn-frame';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { VnTabs } from '../../ui/vn-tabs';
import { ConnectorService } from './connector-service';
import { LinkRequest, pageInFolder, readLink, tabPages, withParameters } from './framed-addresses';
import { framedApps } from './framed-apps';

interface FramedTab {
  readonly id: string;
  readonly name: string;
  readonly page: string;
  /** URL of the page with the form for a new entry, such as a campaign. */
  readonly creation?: string;
}

/** The page in the frame of a tab: its URL, and what the link to it asked for. */
interface OpenedPage {
  readonly address: string;
  readonly wanted: LinkRequest;
  /** Whether the user has clicked into the page, and may have typed something there. */
  readonly isUsed?: true;
}

type OpenedPages = Readonly<Record<string, OpenedPage | undefined>>;

/** An app that runs on another host, embedded in one frame for each tab. */
@Component({
  selector: 'vn-framed-app',
  imports: [AppNamePipe, TranslatePipe, VnEmpty, VnFrame, VnIcon, VnLoading, VnTabs],
  templateUrl: './vn-framed-app.html',
  styleUrls: ['../../ui/search/bar.scss', './vn-framed-app.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFramedApp {
  private readonly connector = inject(ConnectorService);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly appIds = inject(OpenAppIds);
  private readonly translations = inject(Translations);

  protected readonly openPage = inject(OpenPage);
  protected readonly app = inject(Appdatasynch).value()!.app;
  protected readonly kind = framedApps[this.app.id];
  protected readonly icon = mdiPlus;

  private readonly settings = inject(ENVIRONMENT_GLOBALS).FRAMED_APP_PAGES[this.kind.pages];
  private readonly place = { box: this.appIds.context_id, app: this.app.uri };
  private readonly pages = tabPages(this.settings, this.place);
  protected readonly tabs = computed(() =>
    this.pages.map((page, index): FramedTab => {
      const title = this.kind.tabs[index];
      const creation = this.settings?.create?.[this.kind.created ? 0 : index];
      return {
        id: `tab${index + 1}`,
        name: title ? this.translations.get(title) : this.app.name,
        page,
        creation: pageInFolder(this.settings, this.place, creation),
      };
    }),
  );

  /** The tab that the URL names: in its path, or in its query if the link comes from another application. */
  private readonly named = computed(
    () => this.openPage.params()['subappname'] ?? this.openPage.query()['tab'],
  );
  /** The selected tab. Some boxes lack the last tabs; a link to a missing one opens the last that exists. */
  protected readonly openTab = this.openPage.oneOf(this.tabs, () => this.offered(this.named()));
  private readonly wanted = computed(() => readLink(this.openPage.query(), this.settings));

  protected readonly opening = new Loading<void>();
  /**
   * The opened pages by the id of their tab. Changing the tab closes all pages in which the user has done nothing: they
   * open again with a new token, since the old one may have expired by then.
   */
  protected readonly opened = linkedSignal<string | undefined, OpenedPages>({
    source: () => this.openTab()?.id,
    computation: (_, former) =>
      Object.fromEntries(Object.entries(former?.value ?? {}).filter(([, page]) => page?.isUsed)),
  });
  /** What the selected tab has to open, as text. Empty if its page is open, unless a link asks for another one. */
  private readonly missing = computed(() => {
    const [tab, wanted] = [this.openTab() as FramedTab | undefined, JSON.stringify(this.wanted())];
    return tab && JSON.stringify(this.opened()[tab.id]?.wanted) !== wanted ? `${tab.id} ${wanted}` : '';
  });

  constructor() {
    effect(() => {
      const isMissing = this.missing() !== '';
      untracked(() => (isMissing ? this.open(this.openTab(), this.wanted()) : this.opening.drop()));
    });
  }

  protected async create(tab: FramedTab): Promise<void> {
    const { creates, created } = this.kind;
    const heading = created
      ? this.translations.get(created.title)
      : `${tab.name} - ${this.translations.get(creates!)}`;
    // The parameters of a link are meant for a single tab. If `created` is set, all tabs share one form for new
    // entries, which doesn't get them.
    const address = withParameters(tab.creation!, created ? {} : this.wanted().variables);
    const load = () => import('./vn-framed-creation').then((m) => m.VnFramedCreation);
    if (await this.dialogBoxService.open(load, { heading, address })) {
      const next = this.offered(created?.tab ?? tab.id);
      await this.openPage.show(this.tabs().find(({ id }) => id === next)!);
      this.opened.set({});
    }
  }

  protected keep({ id }: FramedTab): void {
    this.opened.update((opened) => ({ ...opened, [id]: { ...opened[id]!, isUsed: true } }));
  }

  protected beginAtTop(tab: FramedTab): void {
    if (this.kind.beginsAtTop && tab === this.openTab()) {
      this.host.closest('main')?.scrollTo({ top: 0, behavior: 'instant' });
    }
  }

  private open(tab: FramedTab, wanted: LinkRequest): void {
    // A page that a link replaces must not hide that the new one is loading or has failed.
    this.opened.update((opened) => ({ ...opened, [tab.id]: undefined }));
    void this.opening.ask(async (abortSignal) => {
      const access = this.kind.tabs.length > 0 ? await this.signIn() : {};
      if (!abortSignal.aborted) {
        const page = { address: this.addressOf(tab, access, wanted), wanted };
        this.opened.update((opened) => ({ ...opened, [tab.id]: page }));
      }
    });
  }

  /** Returns the query parameters that tell an embedded page the user, the app and the box. */
  private async signIn(): Promise<Record<string, string>> {
    const { context_id, app_uid } = this.appIds;
    const { token } = await this.connector.getAccessToken();
    if (!token) {
      throw new OwnFailure('FRAMED.NO_ACCESS');
    }
    return { Authentication: token, app_uid, context_id: String(context_id) };
  }

  private offered(tab = ''): string {
    const [, number] = /^tab(\d)$/.exec(tab) ?? [];
    return number ? `tab${Math.min(Number(number), this.pages.length)}` : tab;
  }

  private addressOf(tab: FramedTab, access: Record<string, string>, wanted: LinkRequest): string {
    const { page, iframeURL, variables } = wanted;
    // Pass the parameters of a link only to the tab that the URL names, not to one that is shown by default.
    const linkParameters = tab.id === this.named() ? { ...(iframeURL && { iframeURL }), ...variables } : {};
    const target = (this.kind.opensOthers && page) || tab.page;
    return withParameters(target, { ...access, ...linkParameters });
  }
}
