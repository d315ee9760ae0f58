import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

import type { Group } from '../../../../contract/groups';
import type { Member } from '../../../../contract/people';
import type { SavedTemplate } from '../../../../contract/tasks';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { GroupSrv } from '../../../stores/group-srv';
import { PeopleSrv } from '../../../stores/people-srv';
import type { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { OfferedPerson, VnPersonOptions } from '../../../ui/forms/vn-person-options';
import { VnTick } from '../../../ui/forms/vn-tick';
import { VnLoading } from '../../../ui/vn-loading';
import type { TemplateValues } from './template-values';

const roles = [
  { name: 'assigned_to', label: 'PHRASE.ASSIGNED_TO', hint: 'MISC.ASSIGNEE_HINT' },
  { name: 'responsible', label: 'PHRASE.RESPONSIBLE', hint: 'MISC.RESPONSIBLE_HINT' },
] as const;

type Role = (typeof roles)[number]['name'];

type ChosenGroup = SavedTemplate['groups'][number];

/**
 * Fields for the groups that can see the tasks of a template, and for the people who do the tasks and are responsible
 * for them.
 */
@Component({
  selector: 'vn-template-people',
  imports: [TranslatePipe, VnControl, VnField, VnLoading, VnPersonOptions, VnTick],
  templateUrl: './vn-template-people.html',
  styleUrls: ['./template-section.scss', './vn-template-people.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTemplatePeople implements OnInit {
  private readonly groupSrv = inject(GroupSrv);
  private readonly peopleSrv = inject(PeopleSrv);

  readonly form = input.required<Pick<Editing<TemplateValues>, 'before' | 'values' | 'write'>>();
  /** The stored template. Absent for a new one. */
  readonly template = input<SavedTemplate>();
  readonly boxId = input.required<number>();

  private readonly groupList = viewChild.required<ElementRef<HTMLElement>>('groupList');

  protected readonly offered = new Loading<readonly Group[]>();
  /** Groups to choose from. Deactivated groups of the stored template are included until the user removes them. */
  protected readonly groups = computed(() => {
    const offered = this.offered.answer();
    const stored = this.form()
      .before()
      .groups.filter(({ id }) => !offered?.some((group) => group.id === id));
    return [
      ...(offered ?? []).map(({ id, name }) => ({ id, name, isOff: false })),
      ...stored.map(({ id, name }) => ({ id, name, isOff: offered !== undefined })),
    ];
  });
  private readonly groupIds = computed(() => idsOf(this.form().values()), {
    equal: (one, other) => String(one) === String(other),
  });
  protected readonly isGroupMissing = signal(false);

  protected readonly members = new Loading<readonly Member[]>();
  protected readonly roles = computed(() =>
    roles.map((role) => ({ ...role, people: this.peopleWith(role.name) })),
  );

  constructor() {
    effect(() => {
      const ids = this.groupIds();
      untracked(() => {
        if (ids.length > 0) {
          void this.members.ask(() => this.peopleSrv.getPeopleByGroups(ids));
        } else {
          this.members.clear();
        }
      });
    });
  }

  ngOnInit(): void {
    void this.offered.ask(() => this.groupSrv.getGroups(this.boxId(), { active: true }));
  }

  /** Returns whether a group is chosen. If not, shows a message and focuses the list of groups. */
  checkGroups(): boolean {
    const isMissing = this.groupIds().length === 0;
    this.isGroupMissing.set(isMissing);
    if (isMissing) {
      this.groupList().nativeElement.querySelector('input')?.focus();
    }
    return !isMissing;
  }

  protected isChosen({ id }: ChosenGroup): boolean {
    return this.groupIds().includes(id);
  }

  protected choose(chosen: ChosenGroup, isChosen: boolean): void {
    const groups = this.groups()
      .filter((group) => (group.id === chosen.id ? isChosen : this.isChosen(group)))
      .map(({ id, name }) => ({ id, name }));
    this.form().write({ groups });
    this.isGroupMissing.set(false);
  }

  protected assign(role: Role, personId: string): void {
    this.form().write({ [role]: personId });
  }

  /** Returns the people who can be chosen for a role. */
  private peopleWith(role: Role) {
    const members = (this.members.failure() ? undefined : this.members.answer()) ?? [];
    const people: OfferedPerson[] = [...members];
    const include = (person: OfferedPerson) => {
      if (!people.some(({ idu }) => idu === person.idu)) {
        people.push(person);
      }
    };
    const template = this.template();
    const isStored = String(idsOf(this.form().before())) === String(this.groupIds());
    if (template && isStored) {
      // The person in the template may have left the groups, but can stay until other groups are chosen.
      include({ ...template[`${role}_detail`], idu: template[role] });
    }
    if (this.members.underWay() && this.form().values()[role]) {
      // Include the chosen person until the members are loaded. Otherwise the form would be invalid.
      include({ idu: Number(this.form().values()[role]), name: '…' });
    }
    return people;
  }
}

const idsOf = ({ groups }: TemplateValues): number[] => groups.map(({ id }) => id);
