import { ChangeDetectionStrategy, Component, computed, inject, model, viewChild } from '@angular/core';

import { fullName } from '../../core/full-name';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { PeopleSrv } from '../../stores/people-srv';
import type { Pickable, Reading } from '../../ui/picker/pickable';
import { VnPicker } from '../../ui/picker/vn-picker';
import { Addressee, MOST_ADDRESSEES, mergeAddressees, readAddressees } from './addressees';

/**
 * Field for the people to invite. They can be typed, pasted or picked from the people whom the user knows.
 *
 * Invalid addresses stay in the field with a message. If there are too many addresses, all of them stay.
 */
@Component({
  selector: 'vn-addressees',
  imports: [TranslatePipe, VnPicker],
  template: `
    <vn-picker
      autofocus
      required
      [label]="'INSIDE_PAGE.APP_PEOPLE.CREATE_PANEL.EMAIL' | translate"
      [hint]="isTooMany() ? '' : isFull() ? limit() : ('MISC.INVITE_HINT' | translate)"
      [unfit]="isTooMany() ? limit() : ('MISC.NO_ADDRESS' | translate) + ': ' + typed().rest"
      [from]="offered()"
      [shown]="shown"
      [read]="read"
      [(picked)]="people"
      [(text)]="text"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAddressees {
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly translations = inject(Translations);
  private readonly picker = viewChild.required<VnPicker<Addressee>>(VnPicker);
  private readonly known = new Loading<readonly Addressee[]>();

  readonly people = model.required<readonly Addressee[]>();
  /** Text in the field that was not converted to people yet. */
  readonly text = model.required<string>();

  protected readonly typed = computed(() => readAddressees(this.text()));
  protected readonly isTooMany = computed(
    () => mergeAddressees(this.people(), this.typed().people).length > MOST_ADDRESSEES,
  );
  protected readonly isFull = computed(() => this.people().length === MOST_ADDRESSEES);
  protected readonly limit = computed(() => {
    const start = this.translations.get('INSIDE_PAGE.APP_PEOPLE.EXCEED_INVITE_LIMIT_1');
    const end = this.translations.get('INSIDE_PAGE.APP_PEOPLE.EXCEED_INVITE_LIMIT_2');
    return `${start}${MOST_ADDRESSEES} ${end}.`;
  });
  /** Suggestions for the typed text. An empty field has none, so that no list covers the dialog as soon as it opens. */
  protected readonly offered = computed(() =>
    this.text().trim() && !this.isFull() ? (this.known.answer() ?? []) : [],
  );

  protected readonly shown = ({ name, email, image }: Addressee): Pickable => ({
    id: email,
    name,
    detail: email,
    image,
  });

  /** Converts text to people. If the user knows them, their name and picture are added. */
  protected readonly read = (text: string): Reading<Addressee> => {
    const { people, rest } = this.typed();
    const known = this.known.answer() ?? [];
    const found = people.map((person) => {
      const match = known.find(({ email }) => email === person.email);
      return match && person.name === person.email ? match : person;
    });
    return this.isTooMany() ? { found: [], rest: text } : { found, rest };
  };

  constructor() {
    void this.known.ask(async () => {
      const members = await this.peopleSrv.getInvitable();
      return members.flatMap(({ email, image, ...person }) =>
        email ? [{ name: fullName(person), email: email.toLowerCase(), image }] : [],
      );
    });
  }

  /** Converts the remaining text in the field. Call it before the form is sent. */
  take(): void {
    this.picker().take();
  }
}
