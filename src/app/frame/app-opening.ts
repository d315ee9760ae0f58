import { ApplicationRef, DOCUMENT, Injectable, Type, computed, effect, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { ActivatedRouteSnapshot } from '@angular/router';
import { auditTime, filter, firstValueFrom, fromEvent, merge } from 'rxjs';

import { HOME } from '../core/app-address';
import type { AppRecord } from '../core/app-record';
import { Appdatasynch } from '../core/appdatasynch';
import { TASKS } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import { Drawing } from '../core/drawing';
import { sameId } from '../core/ids';
import { Loading } from '../core/loading';
import { OpenBox, noWriting } from '../core/open-box';
import { OpenPage } from '../core/open-page';
import { Streamdatasynch } from '../core/streamdatasynch';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { HttpHandler } from '../session/http-handler';
import { loaded } from '../session/loaded';
import { SessionScope } from '../session/session-scope';
import { StateRouter } from '../session/state-router';
import { Translations } from '../startup/translations';
import { BoxRefresh } from '../stores/box-refresh';
import { BoxesSynchronizer } from '../stores/boxes-synchronizer';
import { PlcsExplSrv } from '../stores/plcs-expl-srv';
import { ScenarioSrv } from '../stores/scenario-srv';
import { loadPage } from './pages';

const ROOT = '';
const NEW = 'new';
const VIEW = 'view';
/** In milliseconds. */
const SHORT_WAIT = 100;

/** A new record for every opening. */
export interface AppPage {
  readonly view: Type<unknown>;
}

/**
 * Turns the address into the open box, the open app and its page. That page lives as long as both; apps with the same
 * parent share one. Of what else the address says, `OpenPage` tells it. One page is opened at a time: the next one takes
 * the place of it, and what still comes for the former is dropped.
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
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);
  private readonly translations = inject(Translations);
  private readonly widgetMetadataService = inject(WidgetMetadataService);
  /** Box and app of the page that is open, or on its way. */
  private place?: string;
  private route?: ActivatedRouteSnapshot;
  private hasBegun = false;
  /** The context that was moved last, while a page is on its way. */
  private placed?: number;

  readonly page = new Loading<AppPage>();
  private readonly isLate = signal(false);
  /** The next page is a while in coming. To lay the former one to rest takes longer than most pages do. */
  readonly isAwaited = this.isLate.asReadonly();

  private readonly isFormerBox = signal(false);
  /** The box on the screen gives way to another one, where all that begins in it now would end. */
  readonly isLeavingBox = computed(() => this.page.underWay() && this.isFormerBox());
  /** The observable tells a change a moment late. Whether the page is still on its way, only the signal knows. */
  private readonly ended = toObservable(this.page.underWay).pipe(filter(() => !this.page.underWay()));

  private readonly opened = signal<AppPage | undefined>(undefined);
  /** The former one until the next one comes, and none once the box that it was built for may be closed. */
  readonly shown = this.opened.asReadonly();

  /** The address asks to create what the app holds: by the id of that, which is mostly the app's own. */
  readonly toCreate = computed(() => {
    const isAsked = !this.page.underWay() && this.openPage.params()['subappname'] === NEW;
    const { id, creates = [] } = this.appdatasynch.value()?.app ?? {};
    return isAsked ? (creates.find((created) => created === id) ?? creates[0]) : undefined;
  });
  /** The address names one of the tasks of the box. */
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
    inject(SessionScope).join(() => this.leave());
    inject(BoxesSynchronizer)
      .on('contextPlaced')
      .subscribe(({ id }) => (this.placed = id));
    inject(StateRouter).reached.subscribe((route) => this.follow(route));
    const document = inject(DOCUMENT);
    // A window that stayed in sight only gets the focus back. Otherwise both are told, shortly after each other.
    merge(fromEvent(document, 'visibilitychange'), fromEvent(document.defaultView!, 'focus'))
      .pipe(
        auditTime(SHORT_WAIT),
        filter(() => !document.hidden),
      )
      .subscribe(() => this.lookForRights());
  }

  /** Whether the page that is on its way has come, for what somebody begins before it is there. */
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
        .ask((left) => this.open(uid, app, left))
        // Built at once, and drawn with the next frame: both together would hold up a slow device.
        .then(() => this.application.tick());
    } else if (this.opened() && !this.page.underWay()) {
      this.showPart(app);
      this.openPage.follow(route);
    }
  }

  private leave(): void {
    this.place = undefined;
    this.route = undefined;
    this.openPage.open();
    this.page.clear();
    this.opened.set(undefined);
  }

  private async open(uid: string, app: AppRecord, left: AbortSignal): Promise<AppPage> {
    if (this.hasBegun) {
      // It was asked for the sake of the very first page.
      this.httpHandler.forgetAhead();
    }
    this.hasBegun = true;
    this.placed = undefined;
    const former = this.boxSyncService.value();
    const isOpen = sameId(former?.objid, uid);
    this.isFormerBox.set(former !== undefined && !isOpen);
    // Going, telling what opens and coming: all at once would hold up a slow device.
    const step = async (change: () => void) => left.aborted || this.drawing.show(change);
    try {
      const [view, box] = await Promise.all([
        this.load(app),
        uid && !isOpen ? this.plcsExplSrv.getBox(uid) : undefined,
      ]);
      // Its parts read the open box.
      await step(() => this.opened.set(undefined));
      await step(() => {
        if (box) {
          this.streamdatasynch.setMainData(box);
          void this.addDetails(uid);
        } else if (!isOpen) {
          this.streamdatasynch.setMainDatatoOxel();
        }
        this.isFormerBox.set(false);
        this.showApp(app);
      });
      if (sameId(this.placed, uid)) {
        // The answer may still tell where it was before.
        void this.boxRefresh.refresh();
      } else if (isOpen) {
        this.lookForRights();
      }
      const page = { view };
      if (!left.aborted) {
        // The latest one: it may have changed while the page was on its way.
        this.showPart(this.named(this.route!).app);
        this.openPage.open(this.route);
        this.opened.set(page);
      }
      return page;
    } catch (failure) {
      if (!left.aborted) {
        this.opened.set(undefined);
        if (!isOpen) {
          // Nothing may be written into the former box under the address of another.
          this.streamdatasynch.close();
          this.appdatasynch.set(undefined);
        }
      }
      throw failure;
    }
  }

  /**
   * Who reads that they may not write or create here asks for that right, and comes back to see whether they have it. An
   * administrator may have taken it away as well.
   */
  private lookForRights(): void {
    const box: Partial<OpenBox> = this.boxSyncService.value() ?? {};
    const takesRight = this.appdatasynch.value()?.app.needsCreatePermission && box.edit !== '1';
    if (takesRight || noWriting(box)) {
      void this.boxRefresh.refresh();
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
    return loaded(loadPage(id), this.translations.get('NOTIFICATIONS.ON_ERROR'));
  }

  private showApp(app: AppRecord): void {
    const extraApps = this.boxSyncService.value()?.extra_apps ?? [];
    this.appdatasynch.set({
      app,
      appUID: this.widgetMetadataService.getExtraAppUid(extraApps, app.id),
      extraToken: this.widgetMetadataService.getExtraToken(extraApps, app.id),
    });
  }

  /** On the same page, another app of those that it shows. */
  private showPart(app: AppRecord): void {
    if (app !== this.appdatasynch.value()?.app) {
      this.showApp(app);
    }
  }

  /** The box can be used without them. */
  private async addDetails(uid: string): Promise<void> {
    const details = await this.scenarioSrv.getDetails(uid).catch(() => undefined);
    if (details) {
      this.streamdatasynch.setMainDetails(uid, details);
    }
  }
}
