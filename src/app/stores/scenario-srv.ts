import { Injectable, inject } from '@angular/core';

import type { BoxAncestor, BoxBase, ContextRow } from '../../contract/boxes';
import type { BoxDetails } from '../core/open-box';
import { Auth } from '../session/auth';
import type { RequestFailure } from '../session/failure-styles';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import { sessionParam } from '../session/session-token';
import { updated, withDefaults } from '../session/with-defaults';
import { Translations } from '../startup/translations';
import { BoxNames } from './box-names';

/** Name, description and picture URL of a box, as entered by the user. */
export interface BoxValues {
  name: string;
  descr: string;
  image: string;
}

/** Response to the creation of a box. It may contain little more than the id. */
export type Created<Row extends BoxBase> = Pick<Row, 'id'> & Partial<Row>;

/** The user's rights in a box that they have just created. */
export const OWN_BOX = { edit: '1', isCourseAdmin: false } as const;
/**
 * Types of the fields in the response to a new box. They have no defaults: what it doesn't contain stays as the user has
 * entered it.
 */
export const createdTypes = {
  name: String,
  descr: String,
  image: String,
  icon: String,
  isCourseAdmin: Boolean,
} as const;

/** Requests for contexts, and for the position of a box in the tree. */
@Injectable({ providedIn: 'root' })
export class ScenarioSrv {
  private readonly auth = inject(Auth);
  private readonly boxNames = inject(BoxNames);
  private readonly httpHandler = inject(HttpHandler);
  private readonly translations = inject(Translations);

  getDetails(objid: number): Promise<BoxDetails> {
    return withDefaults(this.httpHandler.post('context/update', { action: 'get-objdetails', objid }), {
      edit: '0',
      icon: '',
      place_image: '',
      place_name: '',
    });
  }

  /** Returns the path from the Oxel down to the box itself. */
  async getObjRoots(objid: number): Promise<BoxAncestor[]> {
    const named = this.boxNames.request();
    const reply = this.httpHandler.post<BoxAncestor[]>('context/update', { action: 'get-objroot', objid });
    return (await withDefaults(reply, [{ name: '', edit: '0', isCourseAdmin: false }])).map(named);
  }

  async create(context: BoxValues & { parentid: number; organization_id?: number }): Promise<ContextRow> {
    const form = { ...context, action: 'create', sesscheck: this.auth.user()?.id };
    const reply = this.httpHandler.post<Created<ContextRow>[]>('context/create', form);
    const [created] = await withDefaults(reply, [createdTypes]);
    const known = { ...OWN_BOX, ...context, id: created.id, depth: 0 };
    const { parentid } = context;
    return { ...updated<Omit<ContextRow, 'placetype'>>(known, created), placetype: 'context', parentid };
  }

  /** Updates a context or an Oxel. Only an Oxel has a `cell_image`, the URL of its picture's thumbnail. */
  async update(
    objid: number,
    changes: BoxValues & { organization_id?: number; cell_image?: string },
  ): Promise<BoxValues & { icon: string }> {
    const form = { ...changes, action: 'update', objid, sesscheck: this.auth.user()?.id };
    const reply = this.httpHandler.put<(BoxValues & { icon: string })[]>(path`context/update/${objid}`, form);
    const [changed] = await withDefaults(reply, [{ name: '', descr: '', image: '', icon: '' }]);
    return changed;
  }

  async move(id: number, destination: number): Promise<void> {
    const address = path`admin/movecontext/${destination}/${id}`;
    const { sucess } = await this.httpHandler.withLongTimeout.get<{ sucess?: boolean }>(address, {
      // For this request, the service expects the session token in the URL as well.
      ...sessionParam(),
      src: id,
      dest: destination,
    });
    if (!sucess) {
      const error = this.translations.get('NOTIFICATIONS.ON_ERROR');
      throw { error, unanswered: true } satisfies RequestFailure;
    }
  }

  deleteRequest(id: number): Promise<unknown> {
    return this.httpHandler.withLongTimeout.deleteItem(path`context/delete/${id}`);
  }
}
