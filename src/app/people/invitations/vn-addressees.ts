import { ChangeDetectionStrategy, Component, computed, inject, model, viewChild } from '@angular/core';

import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { PeopleSrv } from '../../stores/people-srv';
import { focusBeside } from '../../ui/focus-beside';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { close } from '../../ui/icons';
import { Suggestions } from '../../ui/search/suggestions';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { Addressee, MOST_ADDRESSEES, joined, readAddressees } from './addressees';

const MOST_OFFERED = 5;

/**
 * Who is to be invited: typed, pasted, or picked among those whom one knows. What is no address, or one too many, stays
 * in the field and is told.
 */
@Component({
  selector: 'vn-addressees',
  imports: [TranslatePipe, VnAvatar, VnControl, VnField, VnIcon],
  templateUrl: './vn-addressees.html',
  styleUrls: ['../../ui/search/suggestions.scss', './vn-addressees.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAddressees {
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly translations = inject(Translations);
  private readonly control = viewChild.required(VnControl);
  private readonly field = viewChild.required(VnField);
  private readonly known = new Loading<readonly Addressee[]>();

  readonly people = model.required<readonly Addressee[]>();
  /** What is in the field. */
  readonly text = model.required<string>();

  protected readonly id = 'vn-known-people';
  protected readonly cross = close;
  protected readonly typed = computed(() => readAddressees(this.text()));
  protected readonly isTooMany = computed(() => this.withTyped().length > MOST_ADDRESSEES);
  protected readonly isFull = computed(() => this.people().length === MOST_ADDRESSEES);
  protected readonly limit = computed(() => {
    const start = this.translations.get('INSIDE_PAGE.APP_PEOPLE.EXCEED_INVITE_LIMIT_1');
    const end = this.translations.get('INSIDE_PAGE.APP_PEOPLE.EXCEED_INVITE_LIMIT_2');
    return `${start}${MOST_ADDRESSEES} ${end}.`;
  });
  protected readonly fits = () => !this.typed().rest && !this.isTooMany();

  protected readonly offer = new Suggestions(
    () => this.knownFitting(),
    // A whole address may be somebody else's.
    () => (this.typed().people.length > 0 ? -1 : 0),
  );

  constructor() {
    void this.known.ask(async () => {
      const members = await this.peopleSrv.getInvitable();
      return members.map(({ name, surname, email, image }) => ({
        name: `${name} ${surname}`,
        email: email.toLowerCase(),
        image,
      }));
    });
  }

  /** Whoever leaves the field, or sends the form, means the addresses in it too. */
  take(): void {
    this.offer.fold();
    if (!this.isTooMany()) {
      const { rest } = this.typed();
      this.people.set(this.withTyped());
      this.write(rest);
    }
    if (this.text()) {
      this.field().problem.set('unfit');
    }
  }

  protected type(event: Event): void {
    const isPasted = (event as InputEvent).inputType?.startsWith('insertFrom');
    this.offer.open();
    if ((isPasted || /[,;\n]$/.test(this.text())) && this.typed().people.length > 0) {
      this.take();
    }
  }

  /** What somebody presses must not move away from below the pointer. */
  protected leave(): void {
    if (document.querySelector(':active')) {
      document.addEventListener('pointerup', () => setTimeout(() => this.take()), { once: true });
    } else {
      this.take();
    }
  }

  protected enter(event: Event): void {
    event.preventDefault();
    const person = this.offer.chosen();
    if (person) {
      this.pick(person);
    } else {
      this.take();
    }
  }

  protected pick(person: Addressee): void {
    this.people.update((people) => joined(people, [person]));
    this.write('');
    this.offer.fold();
  }

  protected remove(person: Addressee): void {
    const goOn = focusBeside();
    this.people.update((people) => people.filter((other) => other !== person));
    void goOn();
  }

  /** Through the control, which would not hear that its text is changed back at once. */
  private write(text: string): void {
    this.control().vnControl.set(text);
  }

  private knownFitting(): readonly Addressee[] {
    const text = this.text().trim().toLowerCase();
    if (!text || this.isFull()) {
      return [];
    }
    const chosen = new Set(this.people().map(({ email }) => email));
    const isMeant = ({ name, email }: Addressee) =>
      !chosen.has(email) && (` ${name.toLowerCase()}`.includes(` ${text}`) || email.startsWith(text));
    return (this.known.answer() ?? []).filter(isMeant).slice(0, MOST_OFFERED);
  }

  /** Of those whom one knows, name and picture are there too. */
  private withTyped(): readonly Addressee[] {
    const known = this.known.answer() ?? [];
    const typed = this.typed().people.map((person) => {
      const match = known.find(({ email }) => email === person.email);
      return match && person.name === person.email ? match : person;
    });
    return joined(this.people(), typed);
  }
}
