import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  linkedSignal,
} from '@angular/core';
import { mdiPlus } from '@mdi/js';

import { AppNamePipe } from '../../core/app-name-pipe';
import { AppScope } from '../../core/app-scope';
import { Appdatasynch } from '../../core/appdatasynch';
import { Loading } from '../../core/loading';
import { OpenPage } from '../../core/open-page';
import type { RequestFailure } from '../../session/failure-styles';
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

/** Query parameters that tell an embedded page the user, the app and the box. */
type Access = Readonly<Record<string, string>>;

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
}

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
  private readonly scope = inject(AppScope);
  private readonly translations = inject(Translations);

  protected readonly openPage = inject(OpenPage);
  protected readonly app = inject(Appdatasynch).value()!.app;
  protected readonly kind = framedApps[this.app.id];
  protected readonly icon = mdiPlus;

  private readonly settings = inject(ENVIRONMENT_GLOBALS).FRAMED_APP_PAGES[this.kind.pages];
  private readonly place = { box: this.scope.context_id, app: this.app.uri };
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

  protected readonly access = new Loading<Access>();
  /**
   * The opened pages by the id of their tab. A page is opened when its tab is shown for the first time, and keeps its
   * state until a link asks for something else.
   */
  protected readonly opened = linkedSignal<
    { access?: Access; tab: FramedTab; wanted: LinkRequest },
    Readonly<Record<string, OpenedPage | undefined>>
  >({
    source: () => ({ access: this.access.answer(), tab: this.openTab(), wanted: this.wanted() }),
    computation: ({ access, tab, wanted }, former) => {
      const opened = former && former.source.access === access ? former.value : {};
      const isThere = JSON.stringify(opened[tab.id]?.wanted) === JSON.stringify(wanted);
      return !access || isThere ? opened : { ...opened, [tab.id]: this.open(tab, access, wanted) };
    },
  });

  constructor() {
    if (this.pages.length > 0) {
      this.signIn();
    }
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
      this.access.clear();
      const next = this.offered(created?.tab ?? tab.id);
      await this.openPage.show(this.tabs().find(({ id }) => id === next)!);
      this.signIn();
    }
  }

  protected beginAtTop(tab: FramedTab): void {
    if (this.kind.beginsAtTop && tab === this.openTab()) {
      this.host.closest('main')?.scrollTo({ top: 0, behavior: 'instant' });
    }
  }

  private signIn(): void {
    void this.access.ask(async (): Promise<Access> => {
      if (this.kind.tabs.length === 0) {
        return {};
      }
      const { context_id, app_uid } = this.scope;
      const { token } = await this.connector.getAccessToken();
      if (!token) {
        throw { error: this.translations.get('FRAMED.NO_ACCESS') } satisfies RequestFailure;
      }
      return { Authentication: token, app_uid, context_id: String(context_id) };
    });
  }

  private offered(tab = ''): string {
    const [, number] = /^tab(\d)$/.exec(tab) ?? [];
    return number ? `tab${Math.min(Number(number), this.pages.length)}` : tab;
  }

  private open(tab: FramedTab, access: Access, wanted: LinkRequest): OpenedPage {
    const { page, variables } = wanted;
    // Pass the parameters of a link only to the tab that the URL names, not to one that is shown by default.
    const linkParameters = tab.id === this.named() ? { ...(page && { iframeURL: page }), ...variables } : {};
    const target = (this.kind.opensOthers && page) || tab.page;
    return { address: withParameters(target, { ...access, ...linkParameters }), wanted };
  }
}
