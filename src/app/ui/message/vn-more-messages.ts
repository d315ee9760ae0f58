import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { mdiMessageTextOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import type { MessageStream } from '../../stores/message-stream';
import { VnEmpty } from '../lists/vn-empty';
import { VnNothingFound } from '../lists/vn-nothing-found';
import { VnLoading } from '../vn-loading';

/** Button below a list of messages that loads older ones. Also shows loading errors, and that a list is empty. */
@Component({
  selector: 'vn-more-messages',
  imports: [TranslatePipe, VnEmpty, VnLoading, VnNothingFound],
  templateUrl: './vn-more-messages.html',
  styleUrl: './vn-more-messages.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMoreMessages {
  private readonly translations = inject(Translations);

  readonly stream = input.required<MessageStream>();
  /** Emits when older messages have been loaded, with the index of the first one. */
  readonly grown = output<number>();
  /** Emits when the user clears the search. */
  readonly cleared = output();

  protected readonly icon = mdiMessageTextOutline;
  /** Describes which part of the messages was searched, if not all of it. */
  protected readonly filter = computed(() => {
    const { content, person } = this.stream().selection() ?? {};
    const only = content ? 'PHRASE.LABEL_1078' : 'PHRASE.LABEL_1077';
    return content === person
      ? undefined
      : `${this.translations.get('PHRASE.LABEL_1076')}: ${this.translations.get(only)}`;
  });

  protected async more(): Promise<void> {
    const { length } = this.stream().rows();
    await this.stream().more();
    if (this.stream().rows().length > length) {
      this.grown.emit(length);
    }
  }
}
