import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import {
  mdiBriefcaseOutline,
  mdiMapMarkerOutline,
  mdiOfficeBuildingOutline,
  mdiPencilOutline,
} from '@mdi/js';

import type { PersonRecord, PublicProfile, SharedOxel } from '../../../contract/people';
import { fullName } from '../../core/full-name';
import { Loading } from '../../core/loading';
import { PagedList } from '../../core/paged-list';
import { webAddress } from '../../core/web-address';
import { AddressPipe } from '../../session/address-pipe';
import { Auth } from '../../session/auth';
import { OutsideStates } from '../../session/outside-states';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { showingMore } from '../../ui/lists/show-more';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import type { ListedPerson } from '../../ui/vn-people';
import { BIOS_PER_PAGE, BioSrv, ListedBio } from './bio-srv';
import { ProfileService } from './profile-service';
import { VnBio } from './vn-bio';
import { VnTiles } from './vn-tiles';

/** A bio with the name and icon of its Oxel. */
interface OxelBioRow extends ListedBio {
  id: number;
  name: string;
  icon: string;
}

/**
 * Public profile of a person, with the Oxels and people that the user has in common with this person. Each part can fail
 * and be retried independently of the others.
 */
@Component({
  selector: 'vn-user-profile',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnAvatar, VnBio, VnIcon, VnLoading, VnTiles],
  templateUrl: './vn-user-profile.html',
  styleUrl: './vn-user-profile.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserProfile {
  private readonly bioSrv = inject(BioSrv);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly profileService = inject(ProfileService);
  private readonly outsideStates = inject(OutsideStates);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;

  /** Id of the person, from the URL. */
  readonly uid = input.required<string>();
  /** Number of pages of bios to load at first. The URL contains it, so that the Back button restores the whole list. */
  readonly page = input<string>();

  protected readonly person = new Loading<PersonRecord>();
  protected readonly profile = new Loading<PublicProfile>();
  protected readonly oxels = new Loading<SharedOxel[]>();
  protected readonly people = new Loading<ListedPerson[]>();
  protected readonly bios = new PagedList<OxelBioRow>(({ page }) => this.getBios(page), {
    perPage: BIOS_PER_PAGE,
    grows: true,
  });
  /**
   * Waits for the parts that have others below them. The page shows nothing below the name until all of these have loaded or
   * failed, because the others would move when one of them appears.
   */
  protected readonly upperParts = new Loading<unknown>();
  private readonly showMore = showingMore('.bio');

  protected readonly isOwn = computed(() => this.uid() === this.user()?.uid);
  protected readonly name = computed(() => {
    const person = this.person.answer();
    return person && fullName({ name: person.firstname, surname: person.lastname });
  });
  /** The user's own picture may change while this page is open, so it is taken from the session. */
  protected readonly image = computed(
    () => (this.isOwn() ? this.user()?.image : this.person.answer()?.image) ?? '',
  );
  protected readonly work = computed(() => {
    const { work_position, work_place, work_location } = this.profile.answer() ?? {};
    return [
      { icon: mdiBriefcaseOutline, text: work_position },
      { icon: mdiOfficeBuildingOutline, text: work_place },
      { icon: mdiMapMarkerOutline, text: work_location },
    ].filter(({ text }) => text);
  });
  protected readonly links = computed(() => {
    const { facebook = '', twitter = '', linkedIn = '' } = this.profile.answer() ?? {};
    return [
      { name: 'Facebook', address: webAddress(facebook) },
      { name: 'Twitter', address: webAddress(twitter) },
      { name: 'LinkedIn', address: webAddress(linkedIn) },
    ].filter(({ address }) => address);
  });
  protected readonly oxelTiles = computed(() =>
    this.oxels.answer()?.map(({ id, name, icon, bio }) => ({
      name,
      image: icon,
      note: bio?.user_oxel_title,
      address: this.stateRouter.address('vontrelApp.context', { type: 'context', uid: id }),
    })),
  );
  protected readonly peopleTiles = computed(() =>
    this.people.answer()?.map(({ uid, image, ...person }) => ({
      name: fullName(person),
      image,
      address: uid ? this.stateRouter.address('vontrelUserProfile', { uid }) : undefined,
    })),
  );
  protected readonly edit = mdiPencilOutline;

  constructor() {
    effect(() => {
      const uid = this.uid();
      untracked(() => this.open(uid));
    });
  }

  protected showMoreBios(): void {
    void this.showMore(this.bios);
    void this.stateRouter.changeQuery({ page: this.bios.chosenPage() }, { replaceUrl: true });
  }

  protected editProfile(): void {
    this.outsideStates.open('settings.profile');
  }

  /** Loads the profile of another person. Data of the previous one is removed, and its late responses are ignored. */
  private open(uid: string): void {
    const { profileService } = this;
    [this.person, this.profile, this.oxels, this.people, this.bios].forEach((part) => part.clear());
    void this.person.ask(() => profileService.getPerson(uid));
    void this.profile.ask(() => profileService.getPublicProfile(uid));
    void this.bios.open({}, Math.max(1, Math.floor(Number(this.page())) || 1));
    if (this.isOwn()) {
      void this.oxels.ask(() => profileService.getOwnOxels(uid));
      void this.people.ask(() => profileService.getOwnPeople(uid));
    } else {
      void this.oxels.ask(() => profileService.getSharedOxels(uid));
      void this.people.ask(() => profileService.getSharedPeople(uid));
    }
    const parts = [this.profile, this.bios.loading, this.oxels];
    void this.upperParts.ask(() => Promise.all(parts.map((part) => part.settled())));
  }

  private async getBios(page: number): Promise<{ data: OxelBioRow[]; total?: number }> {
    const { data, total } = await this.bioSrv.getBios(this.uid(), page);
    return { data: await Promise.all(data.map((bio) => this.withOxel(bio))), total };
  }

  /** Adds the name and icon of its Oxel to a bio. If they can't be loaded, the name is just "Oxel". */
  private async withOxel(bio: ListedBio): Promise<OxelBioRow> {
    const oxel = await this.plcsExplSrv.getBox(bio.oxel_id).catch(() => undefined);
    const name = oxel?.name ?? this.translations.get('INSIDE_PAGE.SUMMARY_OXEL.PLACE_TXT');
    return { ...bio, id: bio.oxel_id, name, icon: oxel?.icon ?? '' };
  }
}
