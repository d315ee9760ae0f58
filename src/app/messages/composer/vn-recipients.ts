import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { mdiPencilOutline } from '@mdi/js';

import { fullName } from '../../core/full-name';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnOneLine } from '../../ui/vn-one-line';
import { Recipients, Step } from './recipients';

/** More people than fit beside each other in the widest composer. */
const MOST_FACES = 30;

/** Shows the Oxel, the context, the groups and the people of a message. A click on any of them opens its drawer. */
@Component({
  selector: 'vn-recipients',
  imports: [TranslatePipe, VnAvatar, VnIcon, VnOneLine],
  templateUrl: './vn-recipients.html',
  styleUrl: './vn-recipients.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRecipients {
  protected readonly recipients = inject(Recipients);

  readonly opened = output<Step>();

  protected readonly fullName = fullName;
  protected readonly pencil = mdiPencilOutline;
  protected readonly mostFaces = MOST_FACES;
}
