import { ApplicationRef, Injectable, Type, effect, inject, signal } from '@angular/core';
import type { ActivatedRouteSnapshot, Params } from '@angular/router';

import { HOME } from '../core/app-address';
import type { AppRecord } from '../core/app-record';
import { Appdatasynch } from '../core/appdatasynch';
import { TASKS } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import { sameId } from '../core/ids';
import { Loading } from '../core/loading';
import { Streamdatasynch } from '../core/streamdatasynch';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { loaded } from '../session/failure-styles';
import { HttpHandler } from '../session/http-handler';
import { SessionScope } from '../session/session-scope';
import { StateRouter } from '../session/state-router';
import { letDraw } from '../startup/let-draw';
import { Translations } from '../startup/translations';
import { PlcsExplSrv } from '../stores/plcs-expl-srv';
import { ScenarioSrv } from '../stores/scenario-srv';
import { loadPage } from './pages';

const ROOT = '';
const NEW = 'new';
const VIEW = 'view';
/** Both in milliseconds. */
const SHORT_WAIT = 100;
const FRAME = 16;

/** A new record for every opening, since each builds its page anew. */
export interface AppPage {
  view: Type<unknown>;
  /** The address asks to create there what the app holds. */
  isToCreate: boolean;
  /** The address names one of the box's tasks. */
  taskId?: number;
}

/**
 * Turns the address into the open box, the open app and its page. One address is opened at a time: the
 * next one takes the place of it, and what still comes for the former is dropped.
 */
@Injectable({ providedIn: 'root' })
export class AppOpening {
  private readonly appdatasynch = inject(Appdatasynch);
  private readonly application = inject(ApplicationRef);
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly httpHandler = inject(HttpHandler);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);
  private readonly translations = inject(Translations);
  private readonly widgetMetadataService = inject(WidgetMetadataService);
  private address?: string;
  private hasBegun = false;

  readonly page = new Loading<AppPage>();
  private readonly isLate = signal(false);
  /** The next page is a while in coming. To lay the former one to rest takes longer than most pages do. */
  readonly isAwaited = this.isLate.asReadonly();

  private readonly opened = signal<AppPage | undefined>(undefined);
  /** The former one until the next one comes, and none once the box that it was built for may be closed. */
  readonly shown = this.opened.asReadonly();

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
    inject(StateRouter).reached.subscribe((route) => this.follow(route));
  }

  private follow(route: ActivatedRouteSnapshot): void {
    if (!String(route.data['state']).startsWith('vontrelApp')) {
      this.leave();
      return;
    }
    // Which of the two columns a phone shows, and in whose name the client runs, is no matter of the page.
    const query = { ...route.queryParams, message: undefined, cluster: undefined, org: undefined };
    const address = JSON.stringify([route.params, query]);
    if (address !== this.address) {
      this.address = address;
      void this.page
        .ask((left) => this.open({ ...route.data, ...route.params }, left))
        // Built at once, and drawn with the next frame: both together would hold up a slow device.
        .then(() => this.application.tick());
    }
  }

  private leave(): void {
    this.address = undefined;
    this.page.clear();
    this.opened.set(undefined);
  }

  private async open(params: Params, left: AbortSignal): Promise<AppPage> {
    if (this.hasBegun) {
      // It was asked for the sake of the very first page.
      this.httpHandler.forgetAhead();
    }
    this.hasBegun = true;
    const uid: string = params['type'] === 'context' ? params['uid'] : ROOT;
    const app = uid
      ? this.appNamed(params['appname'], 'codefinside')
      : this.appNamed(params['firstlevelappname'], 'codefoxel');
    const isOpen = sameId(this.boxSyncService.value()?.objid, uid);
    try {
      const [view, box] = await Promise.all([
        this.load(app),
        uid && !isOpen ? this.plcsExplSrv.getBox(uid) : undefined,
      ]);
      // Its parts read the open box.
      await this.buildStep(left, () => this.opened.set(undefined));
      await this.buildStep(left, () => {
        if (box) {
          this.streamdatasynch.setMainData(box);
          void this.addDetails(uid);
        } else if (!isOpen) {
          this.streamdatasynch.setMainDatatoOxel();
        }
        this.showApp(app);
      });
      const page = {
        view,
        isToCreate: params['subappname'] === NEW,
        taskId: app.id === TASKS && params['action'] === VIEW ? Number(params['id']) : undefined,
      };
      if (!left.aborted) {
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
   * Going, telling what opens and coming are steps of their own: all at once would hold up a slow device. A fast one
   * shows them together.
   */
  private async buildStep(left: AbortSignal, change: () => void): Promise<void> {
    if (!left.aborted) {
      const began = performance.now();
      change();
      this.application.tick();
      if (performance.now() - began > FRAME) {
        await letDraw();
      }
    }
  }

  private appNamed(uri: string | undefined, layer: AppRecord['layer']): AppRecord {
    return (
      this.widgetMetadataService.getAppByURI(uri ?? HOME, layer) ??
      this.widgetMetadataService.getAppByURI(HOME, layer)!
    );
  }

  private load({ embpage }: AppRecord): Promise<Type<unknown>> {
    return loaded(loadPage(embpage), this.translations.get('NOTIFICATIONS.ON_ERROR'));
  }

  private showApp(app: AppRecord): void {
    const extraApps = this.boxSyncService.value()?.extra_apps ?? [];
    this.appdatasynch.set({
      app,
      appUID: this.widgetMetadataService.getExtraAppUid(extraApps, app.id),
      extraToken: this.widgetMetadataService.getExtraToken(extraApps, app.id),
    });
  }

  /** The box can be used without them. */
  private async addDetails(uid: string): Promise<void> {
    const details = await this.scenarioSrv.getDetails(uid).catch(() => undefined);
    if (details) {
      this.streamdatasynch.setMainDetails(uid, details);
    }
  }
}
