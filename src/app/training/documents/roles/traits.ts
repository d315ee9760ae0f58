import { inject } from '@angular/core';

import type { RegistryType } from '../../../../contract/training';
import { changesIn, mergeChanges } from '../../../core/merge-changes';
import { Create, CreateOnce } from '../../../core/once';
import { FIRST_CHOICE, ListChoice, ListQuery } from '../../../core/paged-list';
import { readPages } from '../../../core/read-pages';
import { updated, withDefaults } from '../../../session/with-defaults';
import type { TextKey } from '../../../startup/translations';
import { ListNews } from '../../list-news';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import type { Trait, TraitPlace, TraitValues } from './trait';

/** Order and page size of the list when it opens. */
export const NEWEST: ListChoice = { ...FIRST_CHOICE, by: 'id', order: 'desc', perPage: 60 };

export interface TraitsReply {
  readonly items: readonly Trait[];
  readonly total?: number;
  /** Group types, such as teams. The user can list the groups of one type instead of the roles. */
  readonly groups?: readonly { readonly id: number; readonly title: string }[];
  readonly registry_type?: RegistryType;
}

/** Requests and rules that roles and attributes share. The subclasses declare the differences. */
export abstract class Traits {
  protected readonly open = inject(KmxCoursesSynchService);

  /** Name of the tab in the URL. */
  abstract readonly tab: string;
  abstract readonly texts: Readonly<Record<'name' | 'title' | 'add' | 'edit', TextKey>>;
  /** Names of the filters that the list supports. */
  abstract readonly filterNames: readonly string[];
  abstract readonly namesPeople: boolean;
  abstract readonly canBeRenamed: boolean;

  get name(): TextKey {
    return this.texts.name;
  }

  /** Tells all lists of roles or attributes when one was created or changed. */
  readonly news = new ListNews<Trait>();

  protected abstract list(place: TraitPlace, query: ListQuery): Promise<TraitsReply>;
  protected abstract send(created: TraitValues, place: TraitPlace): Promise<Trait>;
  protected abstract save(trait: Trait, place: TraitPlace): Promise<Trait>;

  async getPage(place: TraitPlace, query: ListQuery): Promise<TraitsReply> {
    const reply = await this.read(place, query);
    return { ...reply, items: reply.items.map((trait) => ({ ...trait, filters: query.filters })) };
  }

  creation(place: TraitPlace): Create<TraitValues, Trait> {
    const once = new CreateOnce<TraitValues, Trait>(
      async () => (await this.read(place, { ...NEWEST, page: 1 })).items,
    );
    return async (values) => {
      const created = await once.run(values, () => this.send(values, place));
      this.news.broadcast('created');
      return created;
    };
  }

  /**
   * Saves a role or an attribute. Loads its latest version first, to keep changes by other users: the service replaces
   * the whole record.
   */
  async change(trait: Trait, before: TraitValues, after: TraitValues, place: TraitPlace): Promise<void> {
    const latest = (await this.find(trait, place)) ?? trait;
    const merged = mergeChanges(before, after, latest);
    const own = Object.keys(changesIn(before, after) ?? {}) as (keyof TraitValues)[];
    // A list that the service hasn't sent is empty in the form. Don't send it: that would remove all members.
    const changed: Trait = { ...latest, ...Object.fromEntries(own.map((name) => [name, merged[name]])) };
    const saved = await this.save({ ...changed, filters: undefined }, place);
    this.news.broadcast('changed', { ...updated(changed, saved), id: trait.id });
  }

  /**
   * Returns the latest version of a role or an attribute, or `undefined` if it was deleted. The service has no lookup by id,
   * so this reads the list page by page.
   */
  async find({ id, filters }: Trait, place: TraitPlace): Promise<Trait | undefined> {
    const rows = await readPages<Trait>(
      async ({ page }) => ({ data: (await this.read(place, { ...NEWEST, page, filters })).items }),
      (rows) => rows.has(id),
    );
    const found = rows.get(id);
    return found && { ...found, filters };
  }

  private read(place: TraitPlace, query: ListQuery): Promise<TraitsReply> {
    return withDefaults(this.list(place, query), { items: [{ title: '' }], total: Number });
  }
}
