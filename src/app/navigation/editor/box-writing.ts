import { Injectable, inject } from '@angular/core';

import type { ContextRow, OxelRow } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { CreateOnce, deleteOnce } from '../../core/once';
import { FIRST_CHOICE } from '../../core/paged-list';
import { isRefusal } from '../../session/failure-styles';
import { BoxesService } from '../../stores/boxes-service';
import { BoxRow, BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { PlcSynchronizer } from '../../stores/plc-synchronizer';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { BoxWords, ScenarioSrv } from '../../stores/scenario-srv';
import { decoded } from './decoded';

export interface BoxDraft extends BoxWords {
  /** A small version of the picture. */
  icon: string;
}

const QUOTA_REACHED = 600;
const NEWEST = { ...FIRST_CHOICE, page: 1 };

/** Creates, changes or deletes a box, once for each dialog, and tells every view that shows it. */
@Injectable()
export class BoxWriting {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly boxesService = inject(BoxesService);
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly plcSynchronizer = inject(PlcSynchronizer);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private oxels?: CreateOnce<OxelRow>;
  private contexts?: CreateOnce<ContextRow>;

  async createOxel(
    { icon, ...words }: BoxDraft,
    home: { cluster_id: number; organization_id?: number; template_id?: number },
  ): Promise<BoxRow> {
    this.oxels ??= new CreateOnce(() => this.boxesService.getPlaces(NEWEST));
    const form = { ...words, cell_image: icon, ...home };
    const create = () => this.plcsExplSrv.create(form);
    const oxel = await this.watchQuota(this.oxels.run(form, create, hasWords(words)));
    this.boxesSynchronizer.broadcast('placeAdded', oxel);
    return oxel;
  }

  async createContext(
    { name, descr, image }: BoxDraft,
    home: { parentid: number; organization_id?: number },
  ): Promise<BoxRow> {
    this.contexts ??= new CreateOnce(async () => {
      const newest = await this.boxesService.getBoxes(home.parentid, NEWEST);
      return 'data' in newest ? newest.data : newest;
    });
    const form = { name, descr, image, ...home };
    const create = () => this.scenarioSrv.create(form);
    const context = await this.watchQuota(this.contexts.run(form, create, hasWords(form)));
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

  async remove(box: BoxRow): Promise<void> {
    const { id, placetype } = box;
    await deleteOnce(
      () => (placetype === 'place' ? this.plcsExplSrv : this.scenarioSrv).deleteRequest(id),
      () => this.isGone(box),
    );
    this.boxesSynchronizer.broadcast('boxDeleted', { id });
  }

  /** The service refuses it, while it still hands out what is around it. */
  private async isGone(box: BoxRow): Promise<boolean> {
    await (box.placetype === 'place'
      ? this.boxesService.getPlaces(NEWEST)
      : this.plcsExplSrv.getBox(box.parentid));
    return this.plcsExplSrv.getBox(box.id).then(
      () => false,
      (failure) => isRefusal(failure) && !failure.unanswered,
    );
  }

  /** A refusal for want of room says that the figures on the screen are old. */
  private async watchQuota<Reply>(request: Promise<Reply>): Promise<Reply> {
    try {
      return await request;
    } catch (failure) {
      if (isRefusal(failure) && failure.error_code === QUOTA_REACHED) {
        this.plcSynchronizer.refresh();
      }
      throw failure;
    }
  }
}

const hasWords =
  (words: Pick<BoxWords, 'name' | 'descr'>) =>
  (row: BoxRow): boolean =>
    decoded(row.name).trim() === words.name.trim() && decoded(row.descr).trim() === words.descr.trim();
