import { Injectable, inject } from '@angular/core';

import type { OxelRow } from '../../../contract/boxes';
import type { Member, PersonRecord, PublicProfile, SharedOxel } from '../../../contract/people';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';

/** Of the people and Oxels that one has: a look, not the whole list. */
const SHOWN = 10;

/** What people tell of themselves, and what one shares with them. */
@Injectable({ providedIn: 'root' })
export class ProfileService {
  private readonly httpHandler = inject(HttpHandler);

  getPerson(uid: string): Promise<PersonRecord> {
    return this.httpHandler.get(path`user/${uid}`);
  }

  getPublicProfile(uid: string): Promise<PublicProfile> {
    return this.httpHandler.get(path`user/public/profile/${uid}`, { anchor_link: true });
  }

  getOwnOxels(uid: string): Promise<OxelRow[]> {
    return this.httpHandler.post('place/update', { action: 'list', per_page: SHOWN, uid });
  }

  async getOwnPeople(uid: string): Promise<Member[]> {
    const form = { action: 'get-oxelpeople', limit: SHOWN, uid };
    const [people = []] = await this.httpHandler.post<[Member[]?]>('group/update', form);
    return people;
  }

  getSharedOxels(uid: string): Promise<SharedOxel[]> {
    return this.getShared(path`user/common-places/${uid}`);
  }

  getSharedPeople(uid: string): Promise<Member[]> {
    return this.getShared(path`user/common-people/${uid}`);
  }

  /** The user's own. Hands back where it is found from now on. */
  async savePicture(uid: string, image: string): Promise<string> {
    const [saved] = await this.httpHandler.postChange<[Pick<Member, 'image'>]>(path`user/${uid}`, { image });
    return saved.image;
  }

  /** Where there is nothing, the service says so in words. */
  private async getShared<Row>(address: string): Promise<Row[]> {
    const reply = await this.httpHandler.get<Row[] | { notice: string }>(address);
    return 'notice' in reply ? [] : reply;
  }
}
