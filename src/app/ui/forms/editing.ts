import {
  ApplicationRef,
  Signal,
  WritableSignal,
  computed,
  inject,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';

import { FailedChanges } from '../../core/failed-changes';
import { FieldLabels, changedValue } from '../../core/field-labels';
import { Conflict, ConflictError, changesIn, isSame } from '../../core/merge-changes';
import { Create, HandedOn, handedOn, withinFiveSeconds } from '../../core/once';
import { ChangedValue, OwnFailure, RequestFailure, isRefused } from '../../session/failure-styles';
import { updated } from '../../session/with-defaults';
import { TextKey, Translations } from '../../startup/translations';
import { BackgroundSaving } from '../dialogs/background-saving';
import type { BackgroundSending } from '../dialogs/background-sending';
import { ToasterService } from '../toaster-service';
import { LostCreations } from './lost-creations';

export interface Outcome {
  readonly underWay: TextKey;
  readonly done: TextKey;
}

/**
 * Defines the record that an `Editing` form changes, and how it is saved. `Values` has a property for each field.
 * `Item` is the type of the record, and includes `undefined` if the form can also create one.
 */
export interface Edited<Values extends object, Item> {
  /** Key of the form. Unsaved text is stored under this key, and restored when a form with the same key opens. */
  key: (record: Item) => string;
  /** The record as it was last loaded. `undefined` to create one. */
  record: () => Item;
  /** Initial values of the fields. */
  values: (record: Item) => Values;
  /** Name of the record in toasts, such as "Saved: Spring trip". */
  name: (values: Values) => string;
  /**
   * Labels of the fields. If somebody else has changed the same field, the user is shown both versions by its label. Those
   * that can't be changed later are `fixed`.
   */
  labels: FieldLabels<Values> | (() => FieldLabels<Values>);
  /** Text of the toast after saving. By default, it is "Saved" with the name of the record. */
  notice?: (isNew: boolean) => TextKey;
  /** Whether the page moves on after saving. That shows the result, and a toast would cover the next button. */
  movesOn?: true;
  /**
   * Reloads the record when the form opens, since other users may have changed it. Resolves to `undefined` if they have
   * deleted it.
   */
  find?: (record: NonNullable<Item>) => Promise<Item | undefined>;
  /**
   * Returns whether other users have deleted the record. Called when `find` returns nothing or fails, and when the service
   * has refused a change. Default: whether `find` resolves to `undefined`.
   */
  isGone?: (record: NonNullable<Item>) => Promise<boolean>;
  /**
   * Saves the differences between `before` and `after`, without undoing what other users have changed meanwhile.
   * Resolves to `false` if the user was asked for a confirmation and declined.
   */
  change: (before: Values, after: Values, record: NonNullable<Item>) => Promise<unknown>;
  /**
   * Called when the form opens to create a record. The returned function creates it, and makes no duplicate when it is
   * called again. After a login, another form may call it: leave everything that concerns the open page to `show`.
   */
  create?: () => Create<Values, NonNullable<Item>>;
  /** Shows a record on the page as soon as it was created. */
  show?: (created: NonNullable<Item>) => void;
  /**
   * Values that are chosen outside of the fields and saved with them. If only these have changed, nothing counts as
   * unsaved.
   */
  extraValues?: () => Partial<Values>;
  /** Checks what the fields can't check themselves, and shows what is missing. `false` prevents saving. */
  isComplete?: () => boolean;
  /**
   * Whether a step inside the form is unfinished, such as cropping a picture. Hides the save bar, since the step has
   * its own buttons.
   */
  isBusy?: () => boolean;
  /** Called when the user has saved or cancelled, instead of closing the dialog. */
  leave?: (isSaved: boolean) => void;
  /** Texts that replace the form while it is sent and afterwards, until the user closes them. */
  outcome?: Outcome;
  /** Whether the browser may store the input while the page is hidden, see `draft` of `Unsaved`. */
  isStorable?: boolean;
}

interface Kept<Values, Item> {
  readonly before: Values;
  readonly values: Values;
  /** Field values of the last attempt to save, if it got no response. */
  readonly tried?: Values;
  /** What the closed form has done to create the record. A function, so that the browser never stores it. */
  readonly attempt?: () => Attempt<Values, Item>;
}

interface Attempt<Values, Item> {
  /** Absent if the form has sent nothing. */
  readonly creation?: HandedOn<Values, NonNullable<Item>>;
  /** What is being sent. Absent if no request is running. */
  readonly sent?: Sent<Values>;
}

interface Sent<Values> {
  readonly fields: Values;
  /** The fields and the `extraValues`. */
  readonly values: Values;
}

export type Fields<Values> = { [Name in keyof Values]-?: WritableSignal<Required<Values>[Name]> };

/** Returns a writable signal for each field, to bind its control to. Setting the signal calls `write` immediately. */
export function fieldsOf<Values extends object>(
  values: Signal<Values>,
  write: (values: Partial<Values>) => void,
): Fields<Values> {
  const fieldOf = <Name extends keyof Values>(name: Name): Fields<Values>[Name] => {
    const field = linkedSignal(() => values()[name] as Required<Values>[Name]);
    field.set = (value) => write({ [name]: value } as unknown as Partial<Values>);
    field.update = (change) => field.set(change(field()));
    return field;
  };
  return new Proxy({} as Fields<Values>, {
    get: (fields, name) => (fields[name as keyof Values] ??= fieldOf(name as keyof Values)),
  });
}

/**
 * State of a form with `vnEditing`, from opening it until everything is saved. The component defines what is `edited`,
 * and binds its controls to `fields`.
 *
 * Closing the form during a request loses nothing: a toast shows the result, and after a failure the next form with the
 * same key restores the text.
 */
export class Editing<Values extends object, Item = Values> {
  private readonly application = inject(ApplicationRef);
  private readonly failedChanges = inject(FailedChanges);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly lostCreations = inject(LostCreations);
  private creation?: HandedOn<Values, NonNullable<Item>>;
  /** What was sent last. */
  private sent?: Sent<Values>;
  /** What an earlier form is still sending. The next call of `save` waits for that. */
  private inherited?: Sent<Values>;
  /** Field values of the last attempt to save, if it got no response. */
  private tried?: Values;

  protected readonly start = linkedSignal(() => untracked(() => this.startWith(this.edited.record())));
  /** The edited record. `undefined` until a new one has been created. */
  readonly record = linkedSignal(() => this.start().record);
  /** The field values as loaded or last saved. */
  readonly before = linkedSignal(() => this.start().before);
  private readonly written = linkedSignal(() => this.start().values);
  readonly values: Signal<Values> = this.written;
  /** A writable signal for each field, to bind its control to: [(vnControl)]="editing.fields.title" */
  readonly fields = fieldsOf(this.values, (values) => this.write(values));
  readonly changes = computed(() => changesIn(this.before(), this.values()));

  readonly unsaved = new BackgroundSaving<Kept<Values, Item>>({
    form: () => (this.isGone() ? '' : this.edited.key(this.record())),
    // Keep the loaded values together with the user's text. If the text were compared with a newer version, the changes
    // of other users would look like the user's own, and saving would revert them.
    // A record can also be created with the initial values, such as the user's own name.
    values: () => (this.changes() || this.isBusy() || this.saving.underWay() ? this.kept() : undefined),
    name: ({ values }) => this.edited.name(values),
    isStorable: () => this.edited.isStorable === true,
  });
  readonly saving: BackgroundSending = this.unsaved.sending;
  private readonly gone = signal(false);
  /** Whether other users have deleted the record. The form can't be saved then, but its text can still be copied. */
  readonly isGone = this.gone.asReadonly();
  private readonly isSaved = signal(false);
  private readonly isSent = signal(false);
  /** Texts that replace the form once it was sent. */
  readonly outcome = computed(() =>
    this.isSent() && (this.saving.underWay() || this.saving.failure() || this.isSaved())
      ? this.edited.outcome
      : undefined,
  );

  constructor(readonly edited: Edited<Values, Item>) {}

  isBusy(): boolean {
    return this.edited.isBusy?.() ?? false;
  }

  write(values: Partial<Values>): void {
    this.written.update((before) => ({ ...before, ...values }));
  }

  /**
   * Called when the form opens. Restores what an earlier form has left unsaved, if anything. Returns whether that form was
   * closed by the end of the session, and is still creating the record: then call `save` at once to wait for it.
   */
  begin(): boolean {
    this.reset();
    const kept = this.unsaved.giveBack()?.values;
    if (kept) {
      this.start.update((start) => ({ ...start, before: kept.before, values: kept.values }));
    }
    const record = this.record();
    if (record) {
      this.tried = kept?.tried ?? kept?.values;
      void this.readAnew(record);
    } else if (this.edited.create) {
      const attempt = kept?.attempt?.();
      this.creation = attempt?.creation ?? handedOn(this.edited.create());
      this.inherited = attempt?.sent;
    }
    return this.inherited !== undefined;
  }

  /** Discards all input of the user. */
  reset(): void {
    this.saving.forgive();
    this.isSaved.set(false);
    this.isSent.set(false);
    this.start.set(this.startWith(this.edited.record()));
  }

  /**
   * Returns whether everything is saved and the form can close. `false` also if the user has typed more during the
   * request, or still has the `outcome` to read.
   */
  async save(): Promise<boolean> {
    const { inherited } = this;
    const [before, isNew] = [this.before(), !this.record()];
    if (this.isGone() || this.saving.isUnread() || (!inherited && this.edited.isComplete?.() === false)) {
      return false;
    }
    this.inherited = undefined;
    const fields = this.values();
    const sent = inherited ?? { fields, values: { ...fields, ...this.edited.extraValues?.() } };
    const { values } = sent;
    const notice = this.edited.notice && this.translations.get(this.edited.notice(isNew));
    let isDone = true;
    this.isSent.set(true);
    const send = async () => {
      this.sent = sent;
      isDone = (await this.send(before, values)) !== false;
      return isDone && notice;
    };
    if (!(await this.unsaved.run(send, { ...this.kept(), values: sent.fields })) || !isDone) {
      return false;
    }
    this.before.set(values);
    if (this.edited.outcome) {
      this.isSaved.set(true);
      return false;
    }
    if (notice) {
      this.toasterService.success(notice);
    } else if (!this.edited.movesOn) {
      this.toasterService.done('MISC.SAVED', this.edited.name(values));
    }
    return !this.changes();
  }

  private kept(): Kept<Values, Item> {
    return {
      before: this.before(),
      values: this.values(),
      tried: this.tried,
      attempt: () => ({
        creation: this.sent && this.creation,
        sent: this.saving.underWay() ? this.sent : undefined,
      }),
    };
  }

  private async send(before: Values, values: Values): Promise<unknown> {
    const record = this.record();
    return !record && this.creation
      ? this.create(values, this.creation)
      : this.change(before, values, record!);
  }

  private async change(
    before: Values,
    values: Values,
    record: NonNullable<Item>,
    isRepeated = false,
  ): Promise<unknown> {
    try {
      const saved = await this.edited.change(before, values, record);
      this.tried = undefined;
      this.lostCreations.drop(this.creation);
      return saved;
    } catch (failure) {
      if (!(failure instanceof ConflictError)) {
        if (!isRefused(failure)) {
          this.tried = values;
        } else {
          await withinFiveSeconds(this.lookIfGone(record));
        }
        throw failure;
      }
      const { conflicts } = failure;
      const latest = conflicts.reduce((values, { path, theirs }) => withValue(values, path, theirs), before);
      // What conflicts again has been changed by another user since then.
      const others = isRepeated ? conflicts : conflicts.filter((conflict) => !this.isTried(conflict));
      if (others.length === 0) {
        return this.change(latest, values, record, true);
      }
      this.before.set(latest);
      // Show the form again, instead of the outcome.
      this.isSent.set(false);
      throw {
        error: this.translations.get('MISC.REWRITTEN'),
        changes: others.flatMap((conflict) => this.compare(conflict, values)),
      } satisfies RequestFailure;
    }
  }

  /** Whether a value isn't another user's: an earlier attempt has saved it, but its response was lost. */
  private isTried({ path, theirs, normalize }: Conflict): boolean {
    return this.tried !== undefined && isSame(valueAt(this.tried, path), theirs, normalize);
  }

  private compare({ path, theirs, normalize }: Conflict, values: Values): ChangedValue[] {
    const own = valueAt(values, path);
    return isSame(own, theirs, normalize)
      ? []
      : changedValue(path, { now: theirs, own }, this.labels(), this.translations);
  }

  private labels(): FieldLabels<Values> {
    const { labels } = this.edited;
    return typeof labels === 'function' ? labels() : labels;
  }

  private async create(values: Values, ownCreation: HandedOn<Values, NonNullable<Item>>): Promise<unknown> {
    const form = this.edited.key(this.record());
    const creation = this.lostCreations.take<Values, NonNullable<Item>>(form, values) ?? ownCreation;
    this.creation = creation;
    try {
      const created = await creation(values);
      if (!created) {
        return false;
      }
      const corrections = changesIn(created.values, values);
      const labels = this.labels();
      if (Object.keys(corrections ?? {}).some((name) => labels[name as keyof Values] === 'fixed')) {
        throw new OwnFailure('MISC.ONLY_FIRST', this.edited.name(created.values));
      }
      this.lostCreations.drop(creation);
      // If the correction fails, and the form closes, the next form has to correct the same record.
      this.creation = async () => created;
      this.record.set(created.record);
      this.before.set(created.values);
      this.edited.show?.(created.record);
      return !corrections || (await this.change(created.values, values, created.record));
    } catch (failure) {
      if (!isRefused(failure)) {
        this.tried = values;
      }
      this.lostCreations.keep(form, values, this.creation);
      throw failure;
    }
  }

  /** Reloads the record. The result is ignored if the user has typed something meanwhile. */
  private async readAnew(record: NonNullable<Item>): Promise<void> {
    const before = this.before();
    const now = await this.edited.find?.(record).catch(() => undefined);
    if (!now) {
      await this.lookIfGone(record);
    }
    if (now && this.before() === before && !this.changes()) {
      this.start.set(this.startWith(updated(record as object, now) as Item));
      // Render immediately: until then, the fields still show the old values, and a letter typed there would not be
      // saved.
      this.application.tick();
    }
  }

  private async lookIfGone(record: NonNullable<Item>): Promise<void> {
    // The record that `find` has loaded may lack the id of its box.
    const known = this.edited.record() ?? record;
    const { find, isGone = async () => !!find && !(await find(known)) } = this.edited;
    if (await isGone(known).catch(() => false)) {
      this.gone.set(true);
      this.failedChanges.tell();
    }
  }

  private startWith(record: Item) {
    const values = this.edited.values(record);
    return { record, before: values, values };
  }
}

/** Returns a value inside the fields of a form. `path` has the name of its field, and names inside that field. */
const valueAt = (values: unknown, path: readonly string[]): unknown =>
  path.reduce((value, name) => (value as Record<string, unknown> | undefined)?.[name], values);

function withValue<Values>(values: Values, [name, ...inner]: readonly string[], value: unknown): Values {
  const known = (values as Record<string, unknown>)[name];
  return { ...values, [name]: inner.length > 0 ? withValue(known ?? {}, inner, value) : value };
}
