import { Injectable, inject } from '@angular/core';

import type { Member, PersonRecord, PublicProfile, SharedOxel } from '../../../contract/people';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { Defaults, applyDefaults, withDefaults } from '../../session/with-defaults';
import type { ListedPerson } from '../../ui/vn-people';

/** Maximum number of people and Oxels shown on the user's own profile. */
const MAX_SHOWN = 10;

/** Requests for profiles, and for what the user has in common with a person. */
@Injectable({ providedIn: 'root' })
export class ProfileService {
  private readonly httpHandler = inject(HttpHandler);

  getPerson(uid: string): Promise<PersonRecord> {
    return withDefaults(this.httpHandler.get(path`user/${uid}`), {
      firstname: '',
      lastname: '',
      email: '',
      image: '',
    });
  }

  getPublicProfile(uid: string): Promise<PublicProfile> {
    return withDefaults(this.httpHandler.get(path`user/public/profile/${uid}`, { anchor_link: true }), {
      bio: '',
      work_place: '',
      work_position: '',
      work_location: '',
    });
  }

  getOwnOxels(uid: string): Promise<SharedOxel[]> {
    const form = { action: 'list', per_page: MAX_SHOWN, uid };
    return withDefaults(this.httpHandler.post('place/update', form), [{ name: '' }]);
  }

  async getOwnPeople(uid: string): Promise<ListedPerson[]> {
    const form = { action: 'get-oxelpeople', limit: MAX_SHOWN, uid };
    const [people = []] = await this.httpHandler.post<[ListedPerson[]?]>('group/update', form);
    return applyDefaults(people, [{ name: '' }]);
  }

  getSharedOxels(uid: string): Promise<SharedOxel[]> {
    return this.getShared(path`user/common-places/${uid}`, { name: '' });
  }

  getSharedPeople(uid: string): Promise<ListedPerson[]> {
    return this.getShared(path`user/common-people/${uid}`, { name: '' });
  }

  /** Saves the picture of the signed-in user and returns its new URL. */
  async savePicture(uid: string, image: string): Promise<string> {
    const [saved] = await this.httpHandler.postChange<[Pick<Member, 'image'>]>(path`user/${uid}`, { image });
    return saved.image;
  }

  /**
   * Loads what the user has in common with a person. If there is nothing, the service sends a notice instead of a list.
   */
  private async getShared<Row>(address: string, defaults: Defaults<NoInfer<Row>>): Promise<Row[]> {
    const reply: unknown = await this.httpHandler.get(address);
    return Array.isArray(reply) ? reply.map((row: Row) => applyDefaults(row, defaults)) : [];
  }
}
