import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  WritableSignal,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';

import type { OpenInvitation } from '../../../contract/invitations';
import type { Member } from '../../../contract/people';
import { appAddress } from '../../core/app-address';
import { BoxSyncService } from '../../core/box-sync-service';
import type { CreateData } from '../../core/create-data';
import { fullName } from '../../core/full-name';
import { isAsWritten } from '../../core/merge-changes';
import { CreateOnce, HandedOn, handedOn, uncorrected } from '../../core/once';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { PeopleSrv } from '../../stores/people-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { BackgroundSaving } from '../../ui/dialogs/background-saving';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnUnsaved } from '../../ui/dialogs/vn-unsaved';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnChoiceList } from '../../ui/lists/vn-choice-list';
import { ToasterService } from '../../ui/toaster-service';
import { Addressee, mergeAddressees, readAddressees } from './addressees';
import { Invitation, InvitationSrv } from './invitation-srv';
import { InvitedGroups } from './invited-groups';
import { VnAddressees } from './vn-addressees';

/** Dialog that invites people into groups of the open box. */
@Component({
  selector: 'vn-invite-people',
  imports: [
    RouterLink,
    TranslatePipe,
    VnAddressees,
    VnChoiceList,
    VnControl,
    VnDialog,
    VnField,
    VnForm,
    VnSaveBar,
    VnUnsaved,
  ],
  templateUrl: './vn-invite-people.html',
  styleUrl: './vn-invite-people.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvitePeople {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly invitationSrv = inject(InvitationSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly addressees = viewChild.required(VnAddressees);
  private readonly choice = viewChild.required<ElementRef<HTMLElement>>('choice');

  readonly data = input<CreateData>();
  readonly closed = output<unknown>();

  protected readonly box = this.openBox()!;
  private readonly objid = Number(this.box.objid);
  protected readonly people = signal<readonly Addressee[]>([], {
    equal: (before, after) =>
      before.length === after.length && before.every((person, at) => person === after[at]),
  });
  /** Email addresses that are still being typed. They are added to `people` when the user leaves the field. */
  protected readonly text = signal('');
  protected readonly isEmpty = computed(() => this.people().length === 0 && !this.text().trim());
  /**
   * Whether several people are invited, which hides the field for a name. Addresses that are still being typed count as
   * well: otherwise the field would disappear just when the user moves on to it.
   */
  protected readonly isForSeveral = computed(
    () => mergeAddressees(this.people(), readAddressees(this.text()).people).length > 1,
  );
  /**
   * Name of the invited person, or `''` if there are several. A name that was typed before the email address is kept,
   * unless the address was pasted or picked together with a name.
   */
  protected readonly name = linkedSignal<readonly Addressee[], string>({
    source: this.people,
    computation: (people, before) => {
      const [{ name, email } = { name: '', email: '' }] = people;
      const written = before?.source.length ? '' : (before?.value ?? '');
      return people.length > 1 ? '' : name === email ? written : name;
    },
  });
  protected readonly message = signal('');
  protected readonly lang = signal('en');

  protected readonly groups = new InvitedGroups(this.objid);
  /** Whether the user has tried to send the form without any group. */
  protected readonly isAsked = signal(false);
  protected readonly plan = appAddress(this.box.realPlaceId);

  private readonly deliver: HandedOn<Invitation, { info?: string } | OpenInvitation>;
  /** Email addresses of those who are invited already. */
  private readonly invited: WritableSignal<ReadonlySet<string>>;
  protected readonly written = new BackgroundSaving({
    form: () => `invitation into ${this.objid}`,
    values: () => {
      const values = {
        people: this.people(),
        text: this.text(),
        name: this.name(),
        message: this.message(),
        lang: this.lang(),
        groups: this.groups.wanted(),
        // Kept with the input until the dialog opens again, so that a retry after a lost response invites nobody twice.
        deliver: this.deliver,
        invited: this.invited,
      };
      const { people, text, name, message, groups } = values;
      return [people, text, name, message, groups].some(({ length }) => length > 0) ? values : undefined;
    },
    name: (sent) => namesOf(addressed(sent)),
    deed: 'MISC.INVITED',
  });

  constructor() {
    const { values } = this.written.giveBack() ?? {};
    this.deliver = values?.deliver ?? this.delivery();
    this.invited = values?.invited ?? signal(new Set());
    if (values) {
      this.people.set(values.people);
      this.text.set(values.text);
      this.name.set(values.name);
      this.message.set(values.message);
      this.lang.set(values.lang);
      this.groups.wanted.set(values.groups);
    }
    // Also removes people whose invitation was still being sent when the session ended.
    effect(() => this.drop(this.invited()));
  }

  protected async invite(dialog: VnDialog<unknown>): Promise<void> {
    this.addressees().take();
    this.isAsked.set(this.groups.chosen().length === 0);
    if (this.isAsked()) {
      this.choice().nativeElement.focus();
      return;
    }
    const people = addressed({ people: this.people(), name: this.name() });
    const groups = this.groups.chosen().map(({ id }) => id);
    const invitation = { people, groups, message: this.message(), lang: this.lang() };
    let info: string | undefined | false;
    if (await this.written.run(async () => (info = await this.send(invitation)))) {
      // Keep the dialog open if the user has begun to enter further people meanwhile.
      if (this.people().length === 0 && !this.text()) {
        dialog.close();
      }
      if (info) {
        const title = this.translations.get('MISC.INVITED');
        void this.dialogBoxService.showGenericDialog({ title, message: info, hideCancel: true });
      } else {
        this.toasterService.done('MISC.INVITED', namesOf(people));
      }
    }
  }

  /** Returns a notice of the service, or `false` if a later dialog waits for the response. */
  private async send(invitation: Invitation): Promise<string | undefined | false> {
    const delivered = await this.deliver(invitation);
    if (!delivered) {
      return false;
    }
    const sent = uncorrected(delivered, invitation, ({ people }) => this.leaveOut(people));
    this.leaveOut(invitation.people);
    return 'info' in sent ? sent.info : undefined;
  }

  private delivery(): HandedOn<Invitation, { info?: string } | OpenInvitation> {
    /** Who gets no new invitation: members of the box, and people with an older one. */
    let others: readonly Pick<Member, 'name' | 'surname' | 'email'>[] = [];
    const once = new CreateOnce<Invitation, OpenInvitation>(
      async (since, invitation) => {
        const open = await this.invitationSrv.getOpen(this.objid);
        if (since !== undefined && invitation!.people.length > 1) {
          others = [...open, ...(await this.peopleSrv.getAll(this.objid))];
        }
        return open;
      },
      // People who have an account with another name than the user has typed aren't found.
      (_, { people }, invited) =>
        people.some((person) => isAmong(invited, person)) &&
        people.every((person) => isAmong([...invited, ...others], person)),
    );
    return handedOn((invitation) =>
      once.run(invitation, () => this.invitationSrv.invite(this.objid, invitation)),
    );
  }

  /** Removes invited people from the form, and returns their names. */
  private leaveOut(invited: readonly Addressee[]): string {
    this.invited.update((before) => new Set([...before, ...invited.map(({ email }) => email)]));
    this.drop(this.invited());
    this.peopleSynchronizer.broadcast('invitationsChanged');
    return namesOf(invited);
  }

  private drop(invited: ReadonlySet<string>): void {
    this.people.update((people) => people.filter(({ email }) => !invited.has(email)));
  }
}

/** Adds the typed name if there is only one person. Without a name, the email address is used. */
function addressed({ people, name }: { people: readonly Addressee[]; name: string }): readonly Addressee[] {
  return people.length === 1 ? [{ ...people[0], name: name.trim() || people[0].email }] : people;
}

const isAmong = (
  all: readonly Pick<Member, 'name' | 'surname' | 'email'>[],
  { name, email }: Addressee,
): boolean =>
  all.some((one) => one.email?.toLowerCase() === email || isAsWritten({ name: fullName(one) }, { name }));

const namesOf = (people: readonly Addressee[]): string => people.map(({ name }) => name).join(', ');
