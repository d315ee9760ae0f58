/*
 * Passes form data to a template: the parent supplies a `Plan`, whose signals hold the values, and
 * the class itself adds no state or logic.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../forms/vn-control';
import { VnDateTime } from '../forms/vn-date-time';
import { VnField } from '../forms/vn-field';
import { CapitalPipe } from '../text/capital-pipe';
import type { Plan } from './plan';

/** Fields of a task or event: title, description, start and end. */
@Component({
  selector: 'vn-plan',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnDateTime, VnField],
  templateUrl: './vn-plan.html',
  styleUrl: './vn-plan.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlan {
  readonly attachment = input.required<Plan>();
  /**
   * As an attribute, `isTask` without a value counts as `true`, and `isTask="false"` as `false`.
   */
  readonly isTask = input(false, { transform: booleanAttribute });
}
