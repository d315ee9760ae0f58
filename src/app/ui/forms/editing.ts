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

import { changesIn } from '../../core/beside-others';
import type { Create } from '../../core/once';
import { isRefusal } from '../../session/failure-styles';
import { TextKey, Translations } from '../../startup/translations';
import { LastingWords } from '../dialogs/lasting-words';
import { ToasterService } from '../toaster-service';
import { Creation, LostCreations } from './creations';

export interface Outcome {
  readonly underWay: TextKey;
  readonly done: TextKey;
}

/** What a form changes, and how. A `Thing` that may be `undefined` can be created as well. */
export interface Edited<Words extends object, Thing> {
  /** Tells its words from those of other forms. */
  key: (thing: Thing) => string;
  /** As it is known here. */
  thing: () => Thing;
  /** What stands in the fields. */
  words: (thing: Thing) => Words;
  /** What it is called, where it is told that it was saved. */
  name: (words: Words) => string;
  /** What is told instead, where its name doesn't say enough. */
  notice?: (isNew: boolean) => TextKey;
  /** As it is now: others may have changed it since. */
  find?: (thing: NonNullable<Thing>) => Promise<Thing | undefined>;
  /** Asked when `find` finds nothing: others may have deleted the thing. */
  isGone?: (thing: NonNullable<Thing>) => Promise<boolean>;
  /**
   * Saves what is different in `after`. Whatever others have changed meanwhile stays: `besideOthers`. It hands back
   * `false` when the user was asked something and thought better of it.
   */
  change: (before: Words, after: Words, thing: NonNullable<Thing>) => Promise<unknown>;
  /** Called when the form opens without a thing. What it hands back creates one, once however often it is tried. */
  create?: () => Create<Words, NonNullable<Thing>>;
  /** What is chosen outside of its fields, and saved with them. Nobody misses that choice alone. */
  beside?: () => Partial<Words>;
  /** Says itself what is missing, where the fields can't. */
  isComplete?: () => boolean;
  /** While something in the form is not done yet, and has buttons of its own. */
  isBusy?: () => boolean;
  /** Where the form leads, if not out of its dialog. */
  leave?: (isSaved: boolean) => void;
  /** What is said in the place of the form, while it is sent and afterwards. The user closes that. */
  outcome?: Outcome;
}

interface Kept<Words> {
  readonly before: Words;
  readonly words: Words;
  /** Sent to create something, without an answer. */
  readonly tried?: Words;
}

export type Fields<Words> = { [Name in keyof Words]-?: WritableSignal<Required<Words>[Name]> };

/** Each of the words by itself, for its control. What is set there is written at once. */
export function fieldsOf<Words extends object>(
  words: Signal<Words>,
  write: (words: Partial<Words>) => void,
): Fields<Words> {
  const made = <Name extends keyof Words>(name: Name): Fields<Words>[Name] => {
    const field = linkedSignal(() => words()[name] as Required<Words>[Name]);
    field.set = (value) => write({ [name]: value } as unknown as Partial<Words>);
    field.update = (change) => field.set(change(field()));
    return field;
  };
  return new Proxy({} as Fields<Words>, {
    get: (fields, name) => (fields[name as keyof Words] ??= made(name as keyof Words)),
  });
}

/**
 * What somebody writes into a form around `vnEditing`, from the moment when it opens until all of it is saved. A view
 * declares what is changed, and shows fields for its `words`.
 *
 * Whoever closes the form while it is being saved loses nothing: they are told how it ends, and after a failure the next
 * such form has their words.
 */
export class Editing<Words extends object, Thing = Words> {
  private readonly application = inject(ApplicationRef);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly lostCreations = inject(LostCreations);
  private creation?: Creation<Words, NonNullable<Thing>>;
  /** Sent to create something, without an answer. */
  private tried?: Words;

  protected readonly start = linkedSignal(() => untracked(() => this.startWith(this.edited.thing())));
  /** From its creation on there is one. */
  readonly thing = linkedSignal(() => this.start().thing);
  /** What the form began with, or has saved last. */
  readonly before = linkedSignal(() => this.start().before);
  private readonly written = linkedSignal(() => this.start().words);
  readonly words: Signal<Words> = this.written;
  /** Each of them by itself, for its control: [(vnControl)]="editing.fields.title" */
  readonly fields = fieldsOf(this.words, (words) => this.write(words));
  readonly changes = computed(() => changesIn(this.before(), this.words()));

  readonly unsaved = new LastingWords<Kept<Words>>({
    form: () => this.edited.key(this.thing()),
    // With those from before, or nobody would notice what others have written since.
    words: () => (this.changes() || this.isBusy() ? this.kept() : undefined),
    name: ({ words }) => this.edited.name(words),
  });
  readonly saving = this.unsaved.sending;
  private readonly gone = signal(false);
  /** There is nothing to change any more. What was written can still be copied. */
  readonly isGone = this.gone.asReadonly();
  private readonly isSaved = signal(false);
  private readonly isSent = signal(false);
  /** What there is to say in the place of the form, once it was sent. */
  readonly outcome = computed(() =>
    this.isSent() && (this.saving.underWay() || this.saving.failure() || this.isSaved())
      ? this.edited.outcome
      : undefined,
  );

  constructor(readonly edited: Edited<Words, Thing>) {}

  isBusy(): boolean {
    return this.edited.isBusy?.() ?? false;
  }

  write(words: Partial<Words>): void {
    this.written.update((before) => ({ ...before, ...words }));
  }

  /** The form opens, with the words that the last session has left behind, if any. */
  begin(): void {
    this.reset();
    const kept = this.unsaved.giveBack()?.words;
    if (kept) {
      this.start.update((start) => ({ ...start, before: kept.before, words: kept.words }));
    }
    const thing = this.thing();
    if (thing) {
      void this.readAnew(thing);
    } else if (this.edited.create) {
      this.creation =
        (kept && this.lostCreations.take(this.edited.key(thing), kept.tried ?? kept.words)) ??
        new Creation(this.edited.create());
    }
  }

  /** What was written is given up. */
  reset(): void {
    this.saving.forgive();
    this.isSaved.set(false);
    this.isSent.set(false);
    this.start.set(this.startWith(this.edited.thing()));
  }

  /** Whether that was all: somebody may have gone on writing meanwhile, or has something to read. */
  async save(): Promise<boolean> {
    const words = { ...this.words(), ...this.edited.beside?.() };
    const [before, isNew] = [this.before(), !this.thing()];
    if (this.isGone() || this.edited.isComplete?.() === false) {
      return false;
    }
    const notice = this.edited.notice && this.translations.get(this.edited.notice(isNew));
    let isDone = true;
    this.isSent.set(true);
    const send = async () => {
      isDone = (await this.send(before, words)) !== false;
      return isDone && notice;
    };
    if (!(await this.unsaved.run(send, this.kept())) || !isDone) {
      return false;
    }
    this.before.set(words);
    if (this.edited.outcome) {
      this.isSaved.set(true);
      return false;
    }
    if (notice) {
      this.toasterService.success(notice);
    } else {
      this.toasterService.done('MISC.SAVED', this.edited.name(words));
    }
    return !this.changes();
  }

  private kept(): Kept<Words> {
    return { before: this.before(), words: this.words(), tried: this.tried };
  }

  private async send(before: Words, words: Words): Promise<unknown> {
    const thing = this.thing();
    return !thing && this.creation
      ? this.create(words, this.creation)
      : this.edited.change(before, words, thing!);
  }

  private async create(words: Words, ownCreation: Creation<Words, NonNullable<Thing>>): Promise<unknown> {
    const form = this.edited.key(this.thing());
    const creation = this.lostCreations.take<Words, NonNullable<Thing>>(form, words) ?? ownCreation;
    this.creation = creation;
    try {
      const made = await creation.run(words);
      this.thing.set(made.thing);
      this.before.set(made.words);
      return made.words === words || (await this.edited.change(made.words, words, made.thing));
    } catch (failure) {
      if (!isRefusal(failure) || failure.unanswered) {
        this.tried = words;
        this.lostCreations.keep(form, words, creation);
      }
      throw failure;
    }
  }

  /** Whoever has begun to write already goes on with what was there. */
  private async readAnew(thing: NonNullable<Thing>): Promise<void> {
    const before = this.before();
    const now = await this.edited.find?.(thing).catch(() => undefined);
    if (!now && (await this.edited.isGone?.(thing).catch(() => false))) {
      this.gone.set(true);
    }
    if (now && this.before() === before && !this.changes()) {
      this.start.set(this.startWith(now));
      // Drawn at once: the fields would still write into the former words, and what is typed now would never be saved.
      this.application.tick();
    }
  }

  private startWith(thing: Thing) {
    const words = this.edited.words(thing);
    return { thing, before: words, words };
  }
}
