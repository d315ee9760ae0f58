import { computed, inject, signal } from '@angular/core';

import type { UploadedFile } from '../../../../contract/attachments';
import { sameId } from '../../../core/ids';
import type { Extradata } from '../../../stores/message-service';
import { Plan } from '../../../ui/plan/plan';
import type { Attachment } from '../attachment';
import { Recipients } from '../recipients';
import { UploadList } from '../uploads/upload-list';
import { VnPlannedTask } from './vn-planned-task';

/** A task for one person or, as homework, for a whole group. */
export class PlannedTask extends Plan implements Attachment {
  private readonly recipients = inject(Recipients);

  readonly editor = VnPlannedTask;
  readonly extracontent = 'task';
  readonly type = signal('tasks');
  readonly isHomework = computed(() => this.type() === 'homework');
  /**
   * Id of the person who does the task, `''` if nobody is chosen. The choice stays when the recipients of the message
   * change.
   */
  readonly person = signal('');
  /** Id of the group that does the homework. */
  readonly group = signal('');
  /** Id of the person in charge of the task or the homework. */
  readonly responsible = signal('');
  readonly files: UploadList;

  /** Ids of the people who will receive the message, `undefined` while they are unknown. */
  private readonly people = computed(() => {
    const { answer, underWay, failure } = this.recipients.people;
    return underWay() || failure() ? undefined : answer()?.map(({ idu }) => idu);
  });
  private readonly groups = computed(() =>
    this.recipients.isUnknown() ? undefined : this.recipients.groups().map(({ id }) => id),
  );

  constructor(kept?: Extradata) {
    super(kept, 'text');
    this.files = new UploadList('ridirer', kept?.['attachments'] as UploadedFile[] | undefined);
    if (kept) {
      this.type.set(kept.type);
      this.person.set(String(kept['assigned_to']));
      this.group.set(String(kept['assigned_to_group']));
      this.responsible.set(String(kept['responsible']));
    }
  }

  /** By default a task is due at the end of the day on which it starts. */
  protected override endFor(start: Date): Date {
    return new Date(new Date(start).setHours(23, 59));
  }

  override isComplete(): boolean {
    const { responsible, assigned_to_group } = this.extradata();
    return (
      super.isComplete() &&
      this.people() !== undefined &&
      responsible !== '' &&
      (!this.isHomework() || assigned_to_group !== '') &&
      !this.files.isBusy()
    );
  }

  override isEmpty(): boolean {
    return super.isEmpty() && this.files.finished().length === 0;
  }

  extradata(): Extradata {
    const documents = this.files.finished();
    return {
      type: this.type(),
      content: this.extracontent,
      title: this.title(),
      text: this.description(),
      assigned_to: this.isHomework() ? '' : ifOffered(this.people(), this.person()),
      assigned_to_group: this.isHomework() ? ifOffered(this.groups(), this.group()) : '',
      responsible: ifOffered(this.people(), this.responsible()),
      ...this.times(),
      ...(documents.length > 0 && { attachments: documents }),
    };
  }
}

/** Returns the chosen id if it is among `offered`, otherwise `''`. While `offered` is unknown, the choice stands. */
function ifOffered(offered: readonly number[] | undefined, chosen: string): number | string {
  return offered ? (offered.find((id) => sameId(id, chosen)) ?? '') : chosen;
}
