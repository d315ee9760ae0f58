/*
 * Sends each write to a service and announces the result through `BoxesSynchronizer`. When a box
 * is created or changed, the broadcast waits for the answer, so a failed request announces
 * nothing. Oxels (`placetype` 'place') and contexts take separate paths: `home` decides for a new
 * box, `placetype` for an existing one. Texts are decoded by `textsOf` before they are broadcast.
 */
import { Injectable, inject } from '@angular/core';

import type { ContextRow, OxelRow } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import type { FieldLabels } from '../../core/field-labels';
import { isAsWritten, mergeChanges } from '../../core/merge-changes';
import { Create, CreateOnce } from '../../core/once';
import { FIRST_CHOICE } from '../../core/paged-list';
import { StaleCheck } from '../../core/stale-check';
import { decoded } from '../../session/decoded';
import { isRefused } from '../../session/failure-styles';
import { BoxesService } from '../../stores/boxes-service';
import { BoxRow, BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { BoxValues, ScenarioSrv } from '../../stores/scenario-srv';

export interface BoxDraft extends BoxValues {
  /** URL of a small version of the picture. */
  icon: string;
  /** Where a new box is created. Ignored when a box is changed, since that never moves it. */
  home?: OxelHome | ContextHome;
}

interface OxelHome {
  cluster_id: number;
  organization_id?: number;
  template_id?: number;
}

interface ContextHome {
  parentid: number;
  organization_id?: number;
}

export const boxLabels: FieldLabels<BoxDraft> = {
  name: 'INSIDE_PAGE.APP_MYPLACES.CREATE_PANEL.NAME',
  descr: 'INSIDE_PAGE.APP_MYPLACES.CREATE_PANEL.DESCRIPTION',
  image: { label: 'NOUNS.IMAGE', isPicture: true },
  icon: false,
  home: 'fixed',
};

const NEWEST = { ...FIRST_CHOICE, page: 1 };

/** Creates, changes and deletes boxes, and notifies all views that show them. */
@Injectable({ providedIn: 'root' })
export class BoxWriting {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly boxesService = inject(BoxesService);
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private readonly staleCheck = inject(StaleCheck);

  creation(): Create<BoxDraft, BoxRow> {
    // Each call makes two new `CreateOnce` objects, which live as long as the returned function.
    // Repeated attempts at one draft belong to the same function, since another call shares
    // nothing with it.
    const [createOxel, createContext] = [this.oxelCreation(), this.contextCreation()];
    // `home` is optional in the type but required here: `in` throws on `undefined`.
    return (draft) => (isContextHome(draft.home!) ? createContext(draft) : createOxel(draft));
  }

  private oxelCreation(): Create<BoxDraft, OxelRow> {
    const once = new CreateOnce<BoxDraft, OxelRow>(
      async (_, values) => values && this.boxesService.getPlaces(NEWEST),
      hasTexts,
    );
    return async (draft) => {
      const { record, values } = await once.run(draft, () => {
        const { name, descr, image, icon, home } = draft;
        // The home is spread into the request, so its ids become fields beside the name. The cast
        // holds because `creation` sends only drafts without a `parentid` here.
        return this.plcsExplSrv.create({ name, descr, image, cell_image: icon, ...(home as OxelHome) });
      });
      // The decoded texts come last to replace those of the record: 'R&#38;D' is broadcast as
      // 'R&D'.
      const oxel = { ...record, ...textsOf(record) };
      this.boxesSynchronizer.broadcast('placeAdded', oxel);
      return { record: oxel, values };
    };
  }

  private contextCreation(): Create<BoxDraft, ContextRow> {
    const parentOf = ({ home }: BoxDraft) => (home as ContextHome).parentid;
    const once = new CreateOnce<BoxDraft, ContextRow>(async (_, values) => {
      // Without values there is no parent to ask for, so no request is made. An answer that wraps
      // its rows in `data` is unwrapped, and another one is passed on as it is.
      const newest = values && (await this.boxesService.getBoxes(parentOf(values), NEWEST));
      return newest && 'data' in newest ? newest.data : newest;
    }, hasTexts);
    return async (draft) => {
      const { record, values } = await once.run(draft, () => {
        const { name, descr, image, home } = draft;
        return this.scenarioSrv.create({ name, descr, image, ...(home as ContextHome) });
      });
      // Read after the request, because the user may have opened another box meanwhile. The open
      // box helps only if it is the parent of the new context.
      const open = this.boxSyncService.value();
      const parent = open?.objid === parentOf(values) ? open : undefined;
      // What the record lacks is taken from the parent. If another box is open, both values may
      // stay `undefined`.
      const { parentname = parent?.name, cluster_id = parent?.cluster_id } = record;
      const context = { ...record, ...textsOf(record), parentname, cluster_id };
      this.boxesSynchronizer.broadcast('contextAdded', context);
      return { record: context, values };
    };
  }

  /** Returns a box with the name, description and picture that it has now. */
  async find(box: BoxRow): Promise<BoxRow> {
    // Fresh values replace those of `box`, with '' for an undefined one. Everything else, such as
    // `placetype`, is kept.
    return { ...box, ...valuesOf(await this.plcsExplSrv.getBox(box.id)) };
  }

  /** Saves what differs between `before` and `after`. Changes by other users are kept. */
  async change(box: BoxRow, before: BoxDraft, after: BoxDraft): Promise<void> {
    const { id, placetype } = box;
    // Loaded right before saving, as the third side of the merge. If the user renamed 'A' to 'B'
    // while somebody else changed the description, the update carries 'B' and the other user's
    // description.
    const now = await this.plcsExplSrv.getBox(id);
    const { organization_id } = now;
    const { name, descr, image } = mergeChanges(shownValues(before), shownValues(after), shownValues(now));
    // The icon belongs to the picture. A list of boxes may lack it, so that `before` can't tell whether it has changed.
    const { icon } = image === now.image ? now : after;
    // For a context the field is left out altogether.
    const ofOxel = placetype === 'place' ? { cell_image: icon } : {};
    const saved = await this.scenarioSrv.update(id, { name, descr, image, organization_id, ...ofOxel });
    // Taken from the answer and not from what was sent, so that the views show what was stored.
    const changes = {
      ...textsOf(saved),
      image: saved.image,
      icon: saved.icon,
    };
    this.boxesSynchronizer.broadcast('boxChanged', { id, ...changes });
  }

  async remove(box: BoxRow): Promise<void> {
    const { id, placetype } = box;
    await this.staleCheck.delete(
      {
        item: box,
        values: textsOf,
        labels: boxLabels,
        find: () => this.find(box),
        show: (latest) => this.boxesSynchronizer.broadcast('boxChanged', { id, ...textsOf(latest) }),
      },
      {
        remove: () => (placetype === 'place' ? this.plcsExplSrv : this.scenarioSrv).deleteRequest(id),
        isGone: () => this.isGone(box),
        drop: () => this.boxesSynchronizer.broadcast('boxDeleted', { id }),
      },
    );
  }

  /**
   * Whether the box no longer exists: the service refuses to load it, but still returns the list of Oxels or the box
   * that contained it.
   */
  async isGone(box: BoxRow): Promise<boolean> {
    // Has to succeed before a refusal counts. If this request fails too, its error is thrown, and
    // the box isn't taken for deleted.
    await (box.placetype === 'place'
      ? this.boxesService.getPlaces(NEWEST)
      : this.plcsExplSrv.getBox(box.parentid));
    // A box that loads gives `false`. A failure doesn't throw here: `isRefused` judges it, and its
    // result is the answer.
    return this.plcsExplSrv.getBox(box.id).then(() => false, isRefused);
  }
}

export const valuesOf = ({ name = '', descr = '', image = '', icon = '' }: Partial<BoxDraft> = {}) => ({
  name,
  descr,
  image,
  icon,
});

const shownValues = ({ name, descr, image }: BoxValues): BoxValues => ({ name, descr, image });

/**
 * Only `parentid` tells the two apart, as both may have an `organization_id`.
 */
const isContextHome = (home: OxelHome | ContextHome): home is ContextHome => 'parentid' in home;

/**
 * The row is decoded first, since the draft holds plain text: a typed 'R&D' has to match a
 * returned 'R&#38;D'.
 */
const hasTexts = (row: BoxRow, { name, descr }: BoxDraft): boolean =>
  isAsWritten(textsOf(row), { name, descr });

const textsOf = ({ name, descr }: Pick<BoxRow, 'name' | 'descr'>) => ({
  name: decoded(name),
  descr: decoded(descr),
});
