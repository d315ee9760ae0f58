import {
  ApplicationRef,
  DOCUMENT,
  Injectable,
  Type,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { ActivatedRouteSnapshot } from '@angular/router';
import { auditTime, filter, firstValueFrom, fromEvent, merge } from 'rxjs';

import { HOME } from '../core/app-address';
import type { AppRecord } from '../core/app-record';
import { Appdatasynch } from '../core/appdatasynch';
import { TASKS } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import { mainCreationOf } from '../core/creations';
import { Drawing } from '../core/drawing';
import { FailedChanges } from '../core/failed-changes';
import { sameId } from '../core/ids';
import { Loading } from '../core/loading';
import { OpenPage } from '../core/open-page';
import { Streamdatasynch } from '../core/streamdatasynch';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { HttpHandler } from '../session/http-handler';
import { SessionEvents } from '../session/session-events';
import { StateRouter } from '../session/state-router';
import { BoxRefresh } from '../stores/box-refresh';
import { BoxesSynchronizer } from '../stores/boxes-synchronizer';
import { PlcsExplSrv } from '../stores/plcs-expl-srv';
import { ScenarioSrv } from '../stores/scenario-srv';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { UnsavedInput } from '../ui/dialogs/unsaved-input';
import { LazyCode } from '../ui/lazy-code';
import { loadPage } from './pages';

const ROOT = '';
const NEW = 'new';
const VIEW = 'view';
/** Milliseconds after which a loading page counts as slow. Several window events within this time count as one. */
const SHORT_WAIT = 100;

/** Page of the open app. Each opening creates a new object, so that two pages with the same view can be told apart. */
export interface AppPage {
  readonly view: Type<unknown>;
}

/**
 * Opens the box, the app and the page that the URL names. The page stays open until the URL names another box or app;
 * apps with the same `parent` share a page.
 *
 * Only one page is opened at a time: if the user moves on while a page is loading, late responses for that page are
 * dropped.
 */
@Injectable({ providedIn: 'root' })
export class AppOpening {
  private readonly appdatasynch = inject(Appdatasynch);
  private readonly application = inject(ApplicationRef);
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly drawing = inject(Drawing);
  private readonly httpHandler = inject(HttpHandler);
  private readonly openPage = inject(OpenPage);
  private readonly lazyCode = inject(LazyCode);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);
  private readonly widgetMetadataService = inject(WidgetMetadataService);
  /** Key of the box and app whose page is open or loading. */
  private place?: string;
  private route?: ActivatedRouteSnapshot;
  private hasBegun = false;
  /**
   * Id of the context that was last moved or created since a page began to load. If the page belongs to this context,
   * the loaded data may be outdated.
   */
  private placed?: number;
  /** Whether the service refuses to load the open box again: it was deleted, or the user was excluded. */
  private readonly isLost = signal(false);

  readonly page = new Loading<AppPage>();
  private readonly isLate = signal(false);
  /**
   * Whether the next page is taking longer than usual. Only then is the former page disabled, since disabling it takes
   * longer than most pages need to load.
   */
  readonly isAwaited = this.isLate.asReadonly();

  private readonly isFormerBox = signal(false);
  /** Whether another box is replacing the displayed one. An action that starts now would end up in the new box. */
  readonly isLeavingBox = computed(() => this.page.underWay() && this.isFormerBox());
  /**
   * Emits when a page has loaded or failed. `toObservable` emits a moment late, so the filter reads the signal again.
   */
  private readonly ended = toObservable(this.page.underWay).pipe(filter(() => !this.page.underWay()));

  private readonly opened = signal<AppPage | undefined>(undefined);
  /** The displayed page. While the next page is loading, this is still the former one. */
  readonly shown = this.opened.asReadonly();

  /**
   * Id of the kind of item that the URL asks to create, `undefined` if it asks for none. For most apps, this is the id
   * of the app itself.
   */
  readonly toCreate = computed(() => {
    const isAsked = !this.page.underWay() && this.openPage.params()['subappname'] === NEW;
    const app = this.appdatasynch.value()?.app;
    return isAsked && app ? mainCreationOf(app) : undefined;
  });
  /** Id of the task that the URL names, if any. */
  readonly taskToShow = computed(() => {
    const { action, id } = this.openPage.params();
    const isAsked = !this.page.underWay() && action === VIEW && this.appdatasynch.value()?.app.id === TASKS;
    return isAsked ? Number(id) : undefined;
  });

  constructor() {
    effect((onCleanup) => {
      if (this.page.underWay()) {
        const waiting = setTimeout(() => this.isLate.set(true), SHORT_WAIT);
        onCleanup(() => {
          clearTimeout(waiting);
          this.isLate.set(false);
        });
      }
    });
    const [dialogBoxService, unsavedInput] = [inject(DialogBoxService), inject(UnsavedInput)];
    effect(() => {
      // Dialogs still need the box, and the page may contain unsaved text.
      if (this.isLost() && !dialogBoxService.isOpen() && !unsavedInput.isUnderWay()) {
        untracked(() => this.openAgain());
      }
    });
    inject(FailedChanges).heard.subscribe(() => this.refreshBox());
    inject(SessionEvents)
      .on('ended')
      .subscribe(() => {
        this.leave();
        this.close();
      });
    inject(BoxesSynchronizer)
      .on('contextPlaced')
      .subscribe(({ id }) => (this.placed = id));
    inject(StateRouter).reached.subscribe((route) => this.follow(route));
    const document = inject(DOCUMENT);
    // Look for new rights whenever the user returns to this window. If other windows just covered it, only `focus`
    // fires; if it was hidden, both events fire shortly after each other.
    merge(fromEvent(document, 'visibilitychange'), fromEvent(document.defaultView!, 'focus'))
      .pipe(
        auditTime(SHORT_WAIT),
        filter(() => !document.hidden),
      )
      .subscribe(() => this.lookForRights());
  }

  /**
   * Waits until the page has loaded. Returns false if that failed, or if the user has opened another page meanwhile.
   */
  async comes(): Promise<boolean> {
    const { place } = this;
    await firstValueFrom(this.ended);
    return place === this.place && this.opened() !== undefined;
  }

  private follow(route: ActivatedRouteSnapshot): void {
    if (!String(route.data['state']).startsWith('vontrelApp')) {
      this.leave();
      return;
    }
    this.route = route;
    const { uid, app } = this.named(route);
    const place = JSON.stringify([uid, app.parent ?? app.id, route.params['cluster']]);
    if (place !== this.place) {
      this.place = place;
      void this.page
        .ask((abortSignal) => this.open(uid, app, abortSignal))
        // Render the page now, and let the browser paint it in the next frame: both together would block slow devices.
        .then(() => this.application.tick());
    } else if (this.opened() && !this.page.underWay()) {
      this.showPart(app);
      this.openPage.follow(route);
    }
  }

  /** Does what reloading the window would do. */
  private openAgain(): void {
    if (this.route) {
      this.place = undefined;
      this.follow(this.route);
    }
  }

  private leave(): void {
    this.place = undefined;
    this.route = undefined;
    this.openPage.open();
    this.page.clear();
    this.opened.set(undefined);
  }

  private close(): void {
    this.streamdatasynch.close();
    this.appdatasynch.set(undefined);
  }

  private async open(uid: string, app: AppRecord, abortSignal: AbortSignal): Promise<AppPage> {
    if (this.hasBegun) {
      // Only the very first page may use the responses that were requested in advance.
      this.httpHandler.dropPrefetched();
    }
    this.hasBegun = true;
    this.placed = undefined;
    const former = this.boxSyncService.value();
    const isOpen = sameId(former?.objid, uid) && !this.isLost();
    this.isLost.set(false);
    this.isFormerBox.set(former !== undefined && !isOpen);
    // Removing the old page, updating the box and adding the new page happen in separate frames: all at once would
    // block slow devices.
    const step = async (change: () => void) => abortSignal.aborted || this.drawing.show(change);
    try {
      const [view, box] = await Promise.all([
        this.load(app),
        uid && !isOpen ? this.plcsExplSrv.getBox(uid) : undefined,
      ]);
      // Remove the former page before the box changes, since its components read the open box.
      await step(() => this.opened.set(undefined));
      await step(() => {
        if (box) {
          this.streamdatasynch.setMainData(box);
          void this.addDetails(box.id);
        } else if (!isOpen) {
          this.streamdatasynch.setMainDatatoOxel();
        }
        this.isFormerBox.set(false);
        this.showApp(app);
      });
      if (sameId(this.placed, uid)) {
        // The box was moved while it was loading, so the response may still contain its former place.
        void this.refreshBox();
      } else if (isOpen) {
        this.lookForRights();
      }
      const page = { view };
      if (!abortSignal.aborted) {
        // Read the latest route, which may have changed while the page was loading.
        this.showPart(this.named(this.route!).app);
        this.openPage.open(this.route);
        this.opened.set(page);
      }
      return page;
    } catch (failure) {
      if (!abortSignal.aborted) {
        this.opened.set(undefined);
        // What the URL of the former page asked for, such as a new item, must not apply to this app.
        this.openPage.open();
        if (isOpen) {
          this.showApp(app);
        } else {
          // Close the former box: nothing may be written into it while the URL names another one.
          this.close();
        }
      }
      throw failure;
    }
  }

  /**
   * Reloads the box if the user can't edit it although the open app requires that. An administrator may have granted
   * the right meanwhile.
   */
  private lookForRights(): void {
    if (this.appdatasynch.value()?.app.needsCreatePermission && this.boxSyncService.value()?.edit !== '1') {
      void this.refreshBox();
    }
  }

  private async refreshBox(): Promise<void> {
    if (!(await this.boxRefresh.refresh())) {
      this.isLost.set(true);
    }
  }

  private named({ data, params }: ActivatedRouteSnapshot): { uid: string; app: AppRecord } {
    const uid: string = params['type'] === 'context' ? params['uid'] : ROOT;
    const app = uid
      ? this.appNamed(params['appname'], 'codefinside')
      : this.appNamed(params['firstlevelappname'] ?? data['firstlevelappname'], 'codefoxel');
    return { uid, app };
  }

  private appNamed(uri: string | undefined, layer: AppRecord['layer']): AppRecord {
    return (
      this.widgetMetadataService.getAppByURI(uri ?? HOME, layer) ??
      this.widgetMetadataService.getAppByURI(HOME, layer)!
    );
  }

  private load({ id }: AppRecord): Promise<Type<unknown>> {
    return this.lazyCode.loadOrRenew(loadPage(id));
  }

  private showApp(app: AppRecord): void {
    const extraApps = this.boxSyncService.value()?.extra_apps ?? [];
    this.appdatasynch.set({
      app,
      appUID: this.widgetMetadataService.getExtraAppUid(extraApps, app.id),
      extraToken: this.widgetMetadataService.getExtraToken(extraApps, app.id),
    });
  }

  /** Changes the open app on a page that several apps share. */
  private showPart(app: AppRecord): void {
    if (app !== this.appdatasynch.value()?.app) {
      this.showApp(app);
    }
  }

  /**
   * Loads the fields of the open box that need a second request, such as the user's right to edit it. If that fails,
   * the box is used without them.
   */
  private async addDetails(box: number): Promise<void> {
    const details = await this.scenarioSrv.getDetails(box).catch(() => undefined);
    if (details) {
      this.streamdatasynch.setMainDetails(box, details);
    }
  }
}
