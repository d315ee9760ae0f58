import { Injectable, inject } from '@angular/core';

import type { DocType } from '../../../../contract/training';
import { besideOthers, isAsWritten } from '../../../core/beside-others';
import type { Identified } from '../../../core/merged';
import { Create, CreateOnce } from '../../../core/once';
import { Seen } from '../../../core/seen';
import { updated } from '../../../session/filled';
import { Scope, TrainingScope } from '../../training-scope';
import { KmxCoursesService } from '../kmx-courses-service';
import { DocTypeNews } from './doc-type-news';
import {
  DocTypeWords,
  changesOf,
  docTypeLabels,
  docTypeNormalizers,
  docTypeOf,
  wordsOf,
} from './doc-type-words';

/** Creates, changes and deletes doc types, and notifies the lists that show them. */
@Injectable({ providedIn: 'root' })
export class DocTypeWriting {
  private readonly docTypeNews = inject(DocTypeNews);
  private readonly kmxCoursesService = inject(KmxCoursesService);
  private readonly scope = inject(TrainingScope);
  private readonly seen = inject(Seen);

  /** Call this once, when a form opens. The returned function creates a doc type. A retry creates no duplicate. */
  creation(category: number): Create<DocTypeWords, DocType> {
    const scope = this.scope.hold();
    const once = new CreateOnce<DocTypeWords, DocType>(
      () => this.list(category, scope),
      (docType, words) => {
        // Parents that were chosen before the type aren't sent for a first issue.
        const parents = words.type === 'AGGIORNAMENTO' ? docType.parents : undefined;
        return isAsWritten({ ...docType, parents }, words, docTypeNormalizers);
      },
    );
    return async (words) => {
      const created = await once.run(words, () =>
        this.kmxCoursesService.createCourse(docTypeOf(words), category, scope),
      );
      this.docTypeNews.broadcast('created');
      return created;
    };
  }

  async change(docType: DocType, before: DocTypeWords, after: DocTypeWords, category: number): Promise<void> {
    const { id } = docType;
    const scope = this.scope.hold();
    const found = await this.find(docType, category, scope);
    // The service replaces the whole list of `parents`, so keep what other users have added or removed.
    const now = found ? wordsOf(found) : before;
    const { parents } = besideOthers(before, after, now, [], docTypeNormalizers);
    const changes = changesOf(before, after.parents === before.parents ? after : { ...after, parents });
    const saved = await this.kmxCoursesService.editCourse(id, changes, category, scope);
    // The response lacks `parents` if there are none.
    const renewed = after.type === 'AGGIORNAMENTO' ? parents : [];
    this.docTypeNews.broadcast(
      'changed',
      updated<Partial<DocType> & Identified>({ id, parents: renewed }, saved),
    );
  }

  async delete(docType: DocType, category: number): Promise<void> {
    const { id } = docType;
    const scope = this.scope.hold();
    const find = () => this.find(docType, category, scope);
    const show = (latest: DocType) => this.docTypeNews.broadcast('changed', latest);
    await this.seen.delete(
      { item: docType, find, words: wordsOf, labels: docTypeLabels, show },
      {
        remove: () => this.kmxCoursesService.deleteCourse(id, category),
        drop: () => this.docTypeNews.broadcast('deleted', { id }),
      },
    );
  }

  /** Returns the latest version of a doc type, or `undefined` if it was deleted. */
  async find({ id }: DocType, category: number, scope = this.scope.hold()): Promise<DocType | undefined> {
    return (await this.list(category, scope)).find((docType) => docType.id === id);
  }

  private async list(category: number, scope: Scope): Promise<readonly DocType[]> {
    return (await this.kmxCoursesService.getCourses(category, scope)).items;
  }
}
