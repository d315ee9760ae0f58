import { Injectable, Injector, inject } from '@angular/core';

import type { ContextRow, OxelRow } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { isRefusal } from '../../session/failure-styles';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { BoxWords, ScenarioSrv } from '../../stores/scenario-srv';
import { BoxRow, BoxesSynchronizer } from '../boxes-synchronizer';
import { decoded } from './decoded';
import { PlcSynchronizer } from './plc-synchronizer';

export interface BoxDraft extends BoxWords {
  /** A small version of the picture. */
  icon: string;
}

const QUOTA_REACHED = 600;

/** Creates, changes and deletes boxes, and tells every view that shows them. */
@Injectable({ providedIn: 'root' })
export class BoxWriting {
  private readonly injector = inject(Injector);
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly scenarioSrv = inject(ScenarioSrv);

  async createOxel(
    { icon, ...words }: BoxDraft,
    home: { cluster_id: number; organization_id?: number; template_id?: number },
  ): Promise<OxelRow> {
    const oxel = await this.watchQuota(this.plcsExplSrv.create({ ...words, cell_image: icon, ...home }));
    this.boxesSynchronizer.broadcast('placeAdded', oxel);
    this.refreshQuota();
    return oxel;
  }

  async createContext(
    { name, descr, image }: BoxDraft,
    home: { parentid: number; organization_id?: number },
  ): Promise<ContextRow> {
    const context = await this.watchQuota(this.scenarioSrv.create({ name, descr, image, ...home }));
    this.boxesSynchronizer.broadcast('contextAdded', context);
    return context;
  }

  async change({ id, placetype, organization_id }: BoxRow, { icon, ...words }: BoxDraft): Promise<void> {
    const ofOxel = placetype === 'place' ? { cell_image: icon } : {};
    const saved = await this.watchQuota(
      this.scenarioSrv.update(id, { ...words, organization_id, ...ofOxel }),
    );
    const changes = {
      name: decoded(saved.name),
      descr: decoded(saved.descr),
      image: saved.image,
      icon: saved.icon,
    };
    const cellImage = saved.placetype === 'place' ? { cell_image: saved.cell_image } : {};
    this.boxesSynchronizer.broadcast('boxChanged', { id, ...changes, ...cellImage });
    const open = this.boxSyncService.value();
    if (open && sameId(open.objid, id)) {
      this.boxSyncService.set({ ...open, ...changes });
    }
  }

  async remove({ id, placetype }: BoxRow): Promise<void> {
    await (placetype === 'place' ? this.plcsExplSrv : this.scenarioSrv).deleteRequest(id);
    this.boxesSynchronizer.broadcast('boxDeleted', { id });
  }

  /** A refusal for want of room says that the figures on the screen are old. */
  private async watchQuota<Reply>(request: Promise<Reply>): Promise<Reply> {
    try {
      return await request;
    } catch (failure) {
      if (isRefusal(failure) && failure.error_code === QUOTA_REACHED) {
        this.refreshQuota();
      }
      throw failure;
    }
  }

  private refreshQuota(): void {
    // Asked for only now: it begins to follow the quota as soon as it is there.
    this.injector.get(PlcSynchronizer).refresh();
  }
}
