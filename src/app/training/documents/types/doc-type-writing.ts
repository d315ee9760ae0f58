/*
 * Turns the values of the doc type form into requests to `KmxCoursesService`, and tells
 * `DocTypeNews` what has changed. Creating and changing broadcast after the request has succeeded,
 * so a rejected request leaves the lists as they are. The current state of a doc type is looked up
 * in the list of its whole category, which serves merging, checking before deletion, and
 * recognizing a doc type that an earlier attempt has already created.
 */
import { Injectable, inject } from '@angular/core';

import type { DocType } from '../../../../contract/training';
import { isAsWritten, mergeChanges } from '../../../core/merge-changes';
import type { Identified } from '../../../core/merged';
import { Create, CreateOnce } from '../../../core/once';
import { StaleCheck } from '../../../core/stale-check';
import { updated } from '../../../session/with-defaults';
import type { TrainingIds } from '../../open-training-ids';
import { KmxCoursesService } from '../kmx-courses-service';
import { DocTypeNews } from './doc-type-news';
import {
  DocTypeValues,
  changesOf,
  docTypeLabels,
  docTypeNormalizers,
  docTypeOf,
  valuesOf,
} from './doc-type-values';

/** Creates, changes and deletes doc types, and notifies the lists that show them. */
@Injectable({ providedIn: 'root' })
export class DocTypeWriting {
  private readonly docTypeNews = inject(DocTypeNews);
  private readonly kmxCoursesService = inject(KmxCoursesService);
  private readonly staleCheck = inject(StaleCheck);

  /**
   * The returned function keeps one `CreateOnce` for all its calls. Call `creation` once per form
   * and repeat the returned function to retry, because a second `creation` would know nothing of
   * the first attempt.
   */
  creation(category: number, appIds: TrainingIds): Create<DocTypeValues, DocType> {
    const once = new CreateOnce<DocTypeValues, DocType>(
      () => this.list(category, appIds),
      (docType, values) => {
        // Parents that were chosen before the type aren't sent for a first issue.
        const parents = values.type === 'AGGIORNAMENTO' ? docType.parents : undefined;
        return isAsWritten({ ...docType, parents }, values, docTypeNormalizers);
      },
    );
    return async (values) => {
      const created = await once.run(values, () =>
        this.kmxCoursesService.createCourse(docTypeOf(values), category, appIds),
      );
      this.docTypeNews.broadcast('created');
      return created;
    };
  }

  async change(
    docType: DocType,
    before: DocTypeValues,
    after: DocTypeValues,
    category: number,
    appIds: TrainingIds,
  ): Promise<void> {
    const { id } = docType;
    // If the doc type is no longer in the list, `before` takes its place below, so the merge sees
    // no changes by others.
    const found = await this.find(docType, category, appIds);
    // The service replaces the whole list of `parents`, so keep what other users have added or removed.
    const now = found ? valuesOf(found) : before;
    const { parents } = mergeChanges(before, after, now, [], docTypeNormalizers);
    // An untouched form still holds the same array, so `changesOf` finds no difference and omits
    // `parents`. With the merged list, a colleague's change would look like one of this user's and
    // be sent again.
    const changes = changesOf(before, after.parents === before.parents ? after : { ...after, parents });
    const saved = await this.kmxCoursesService.editCourse(id, changes, category, appIds);
    // The response lacks `parents` if there are none.
    const renewed = after.type === 'AGGIORNAMENTO' ? parents : [];
    this.docTypeNews.broadcast(
      'changed',
      updated<Partial<DocType> & Identified>({ id, parents: renewed }, saved),
    );
  }

  async delete(docType: DocType, category: number, appIds: TrainingIds): Promise<void> {
    const { id } = docType;
    const find = () => this.find(docType, category, appIds);
    const show = (latest: DocType) => this.docTypeNews.broadcast('changed', latest);
    await this.staleCheck.delete(
      {
        item: docType,
        find,
        values: valuesOf,
        normalizers: docTypeNormalizers,
        labels: docTypeLabels,
        show,
      },
      {
        remove: () => this.kmxCoursesService.deleteCourse(id, category, appIds),
        drop: () => this.docTypeNews.broadcast('deleted', { id }),
      },
    );
  }

  /** Returns the latest version of a doc type, or `undefined` if it was deleted. */
  async find({ id }: DocType, category: number, appIds: TrainingIds): Promise<DocType | undefined> {
    // The ids are compared strictly, within the given category. A doc type that is now in another
    // category therefore also gives `undefined`.
    return (await this.list(category, appIds)).find((docType) => docType.id === id);
  }

  private async list(category: number, appIds: TrainingIds): Promise<readonly DocType[]> {
    return (await this.kmxCoursesService.getAllCourses(category, appIds)).items;
  }
}
