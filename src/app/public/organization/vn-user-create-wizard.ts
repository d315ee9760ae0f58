import { Location } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

import type { Organization } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { Auth } from '../../session/auth';
import { OrganizationSrv } from '../../session/organization-srv';
import { SAME_PAGE, StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { beginStepsAtTop } from '../../ui/begin-steps-at-top';
import { capital } from '../../ui/text/capital-pipe';
import { VnStepper } from '../../ui/vn-stepper';
import { readBegun } from '../payment/begun-payment';
import { ChosenPlan, PaidPlan, isFree } from '../payment/subscription';
import { VnPayment } from '../payment/vn-payment';
import { VnRegistration } from '../sign-up/vn-registration';
import { VnLogin } from '../vn-login';
import { VnConfirmation } from './vn-confirmation';
import { VnOrganization } from './vn-organization';
import { VnPlanSelection } from './vn-plan-selection';

/** Organizations are created here for this brand alone. */
const PALLIDO = 'pallido';

const steps: readonly TextKey[] = [
  'INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.SIGN_UP',
  'INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.NAME_OF_ORGANIZATION',
  'INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.CHOOSE_PLAN',
  'INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.INVOICE_PAY',
  'VERBS.DONE',
];

/** The way from no account to an organization with a plan. How far one has come follows from what there is. */
@Component({
  selector: 'vn-user-create-wizard',
  imports: [
    TranslatePipe,
    VnConfirmation,
    VnLogin,
    VnOrganization,
    VnPayment,
    VnPlanSelection,
    VnRegistration,
    VnStepper,
  ],
  templateUrl: './vn-user-create-wizard.html',
  styleUrls: ['../public-page.scss', './vn-user-create-wizard.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserCreateWizard {
  private readonly location = inject(Location);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  /** From the route. */
  readonly state = input.required<'createOrganization' | 'register'>();
  /** From the query of the address, as all that follow. */
  readonly cluster = input<string>();
  /** Once it is created. Whoever comes back here goes on with it, and creates no other. */
  readonly org = input<string>();
  /** The one that is being paid for: the browser's way back leads from there to the others. */
  readonly plan = input<string>();
  /** "place" for who wants to create an Oxel, and lacked an organization for it. */
  readonly action = input<string>();

  protected readonly brand = PALLIDO;
  protected readonly hasAccount = signal(false);
  protected readonly registration = viewChild(VnRegistration);
  protected readonly isSignedIn = signal(inject(Auth).isLoggedIn());
  private readonly named = new Loading<Organization>();
  /** None where the address names somebody else's, or none that there is. The plans don't wait for that answer. */
  protected readonly organizationId = computed(() => {
    const failure = this.named.failure();
    return failure && !failure.unanswered ? undefined : Number(this.org()) || undefined;
  });
  /** At first the one whose payment was begun before the page was left. */
  protected readonly chosen = linkedSignal<ChosenPlan | undefined>(() => {
    const organizationId = this.organizationId();
    return organizationId ? readBegun(organizationId)?.chosen : undefined;
  });
  protected readonly paid = signal<PaidPlan | undefined>(undefined);
  private isBehindPlans = false;

  protected readonly step = computed(() => {
    const plan = this.chosen()?.plan;
    if (plan && (this.paid() || isFree(plan))) {
      return steps.length;
    }
    if (this.isSignedIn() && this.organizationId()) {
      return plan && this.plan() === String(plan.id) ? 3 : 2;
    }
    return this.isSignedIn() ? 1 : 0;
  });
  protected readonly steps = computed(() => steps.map((key) => capital(this.translations.get(key))));

  constructor() {
    const organizationSrv = inject(OrganizationSrv);
    effect(() => {
      const id = Number(this.org());
      if (id && this.isSignedIn()) {
        untracked(() => void this.named.ask(() => organizationSrv.requestOrganizationInfo(id)));
      }
    });
    beginStepsAtTop(this.step);
  }

  /** Organizations are a matter of one brand. In the others one begins with the client itself. */
  protected goOn(): void {
    if (this.cluster() === PALLIDO) {
      this.isSignedIn.set(true);
    } else {
      this.leave();
    }
  }

  /** Its address names it from now on, which makes it the current one as well. */
  protected begin({ id }: Organization): void {
    const queryParams = { cluster: PALLIDO, org: id, action: this.action() };
    void this.stateRouter.go(this.state(), {}, { queryParams, replaceUrl: true, info: SAME_PAGE });
  }

  protected choose(chosen: ChosenPlan): void {
    this.chosen.set(chosen);
    if (this.step() < steps.length) {
      const { id } = chosen.plan;
      // After a reload the address names it already.
      this.isBehindPlans ||= this.plan() !== String(id);
      void this.stateRouter.changeQuery({ plan: id });
    }
  }

  protected finish(paid: PaidPlan): void {
    this.paid.set(paid);
    // One way back less: nobody shall come to the plans again when they leave. Whoever was just going there is there.
    if (this.isBehindPlans && !this.stateRouter.isBrowsersStep()) {
      this.location.back();
    }
  }

  /** The browser's way back leads past all this. */
  protected leave(): void {
    const isForOxel = this.action() === 'place' && this.organizationId();
    const way = { queryParams: { cluster: this.cluster(), org: this.organizationId() }, replaceUrl: true };
    void this.stateRouter.go(isForOxel ? 'vontrelApp.appdetails.action' : 'vontrelApp', {}, way);
  }
}
