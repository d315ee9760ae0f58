/*
 * Gives the template two translation keys and an icon, and sends no request itself.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { check } from '../../ui/icons';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnOfferingGroups } from '../offers/vn-offering-groups';

/** Settings tab: where the service places new courses, and which groups may create courses. */
@Component({
  selector: 'vn-course-rights',
  imports: [CapitalPipe, LowerCasePipe, TranslatePipe, VnIcon, VnOfferingGroups],
  templateUrl: './vn-course-rights.html',
  styleUrl: './vn-course-rights.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCourseRights {
  /**
   * `as const` keeps the keys as literal types instead of `string`, so they can be passed where
   * only known text keys are accepted.
   */
  protected readonly rules = ['PHRASE.LABEL_238', 'PHRASE.LABEL_239'] as const;
  /**
   * A template only sees members of its component, so the imported icon needs a field.
   */
  protected readonly check = check;
}
