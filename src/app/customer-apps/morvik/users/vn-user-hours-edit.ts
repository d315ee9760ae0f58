/*
 * Edits barcode, required time and status of an operator on a day. The form works on text values
 * made from the row, and the editing helper gets functions here to find the current row and to
 * save. Saving loads the row once more, merges the user's changes into it and sends the result
 * together with the fields that the form doesn't show. Afterwards an event tells other views to
 * reload.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { MorvikUserHours } from '../../../../contract/morvik';
import { BoxSyncService } from '../../../core/box-sync-service';
import { formatDay, readTime } from '../../../core/dates';
import { changesIn, mergeChanges } from '../../../core/merge-changes';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { hoursHeading } from '../hours-heading';
import { MorvikEvents } from '../morvik-events';
import type { MorvikSrv } from '../morvik-srv';
import { HoursValues, hoursLabels, hoursNormalizers, valuesOf } from './hours-values';

/** Dialog that corrects the working hours of an operator on a day. */
@Component({
  selector: 'vn-user-hours-edit',
  imports: [TranslatePipe, VnControl, VnDialog, VnEditing, VnField],
  template: `
    <vn-dialog closable wide [heading]="heading()" [about]="about()" (closed)="closed.emit($event)">
      <form [vnEditing]="editing">
        @let fields = editing.fields;
        <vn-field [label]="'MORVIK.PHRASE.LABEL_34' | translate">
          <input autofocus autocomplete="off" [(vnControl)]="fields.barcode" />
        </vn-field>
        <div>
          <vn-field placeholder="HH" [label]="'MORVIK.HOURS' | translate">
            <input inputmode="numeric" autocomplete="off" [(vnControl)]="fields.hh" />
          </vn-field>
          <vn-field placeholder="MM" [label]="'MORVIK.MINUTES' | translate">
            <input inputmode="numeric" autocomplete="off" [(vnControl)]="fields.mm" />
          </vn-field>
        </div>
        <vn-field [label]="'MORVIK.PHRASE.LABEL_18' | translate">
          <select [(vnControl)]="fields.deleted_user">
            <option value="0">{{ 'MORVIK.USER_ACTIVE' | translate }}</option>
            <option value="1">{{ 'MORVIK.USER_REMOVED' | translate }}</option>
          </select>
        </vn-field>
      </form>
    </vn-dialog>
  `,
  styles: `
    div {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 1rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserHoursEdit {
  /**
   * Read once at creation, so a box must be chosen before the dialog opens. Without one this
   * throws.
   */
  private readonly box = inject(BoxSyncService).value()!.objid;
  private readonly lang = inject(Translations).lang;
  private readonly morvikEvents = inject(MorvikEvents);

  readonly user = input.required<MorvikUserHours>();
  readonly day = input.required<string>();
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  protected readonly heading = hoursHeading(this.user);
  protected readonly about = computed(() => formatDay(readTime(this.day()), this.lang()));

  /**
   * Must stand below the inputs, because the record is the input signal itself. The other entries
   * are functions that read the inputs only when called.
   */
  protected readonly editing = new Editing<HoursValues, MorvikUserHours>({
    // Operator, day and box together identify what is edited, so the same operator on another day
    // or box has a different key.
    key: ({ uId }) => `hours ${uId} of ${this.day()}, ${this.box}`,
    record: this.user,
    values: valuesOf,
    name: () => this.user().userName,
    labels: hoursLabels,
    notice: () => 'MORVIK.SAVED',
    find: () => this.find(),
    change: (before, after) => this.update(before, after),
  });

  /** Loads the hours again, since other users may have changed them. */
  private async find(): Promise<MorvikUserHours | undefined> {
    const { data = [] } = await this.morvik().getUsersDuration(this.day());
    // Gives undefined if the operator is no longer in the list of that day.
    return data.find(({ uId }) => uId === this.user().uId);
  }

  private async update(before: HoursValues, after: HoursValues): Promise<void> {
    const [morvik, user] = [this.morvik(), this.user()];
    // If the operator has gone from the list, the row the dialog was opened with takes its place,
    // and the changes are still sent.
    const now = (await this.find()) ?? user;
    // Hours and minutes are one time: 8:00 and 6:30 must not become 8:30.
    const values = mergeChanges(before, after, valuesOf(now), [['hh', 'mm']], hoursNormalizers);
    // Compared with the row just loaded, not with the one first shown, so only what really differs
    // from the server's state is written anew. If minutes came as 0 and are shown as "00", they go
    // back as 0 unless the user changes them.
    const changes = Object.entries(changesIn(valuesOf(now), values) ?? {});
    // The order of the spreads decides: received fields come first, and trimmed changes replace
    // them. The status is added in between because it belongs to the row and not to its detail,
    // and a changed status then overrides it.
    await morvik.updateUserHoursInfo(user.uId, {
      // Send all other fields back as they were received, including those that only the server understands.
      ...now.workingDurationDetail,
      deleted_user: valuesOf(now).deleted_user,
      ...Object.fromEntries(changes.map(([name, text]) => [name, text.trim()])),
      deleted_user_id: now.id,
    });
    // Reached only when the update has succeeded, so a failed one causes no reload.
    this.morvikEvents.broadcast('morvikMachineInfoChangedNeedReload');
  }
}
