import { Location } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';

import type { Organization } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { Auth } from '../../session/auth';
import { OrganizationSrv } from '../../session/organization-srv';
import { SAME_PAGE, StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { beginStepsAtTop } from '../../ui/begin-steps-at-top';
import { capital } from '../../ui/text/capital-pipe';
import { VnStepper } from '../../ui/vn-stepper';
import { isBrowsersStep } from '../payment/browsers-step';
import { keepPurchase, leavePurchases, readPurchase } from '../payment/purchases';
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

/** A payment in doubt may have gone through: whoever chooses another plan could pay for both. */
const otherPlan = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_OTHER',
  keep: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.FINISH',
  discard: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.CHOOSE_OTHER',
} as const;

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
  private readonly auth = inject(Auth);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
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
  /** Somebody whose session has just run out has an account. */
  protected readonly hasAccount = signal(this.auth.hasRunOut());
  protected readonly registration = viewChild(VnRegistration);
  protected readonly isSignedIn = signal(this.auth.isLoggedIn());
  private readonly named = new Loading<Organization>();
  /** None where the address names somebody else's, or none that there is. The plans don't wait for that answer. */
  private readonly organizationId = computed(() => {
    const failure = this.named.failure();
    return failure && !failure.unanswered ? undefined : Number(this.org()) || undefined;
  });
  /** For which organization somebody is here to buy a plan. */
  protected readonly buyer = computed(() => (this.isSignedIn() ? this.organizationId() : undefined));
  /** At first what was chosen before the page was left. */
  protected readonly chosen = linkedSignal<ChosenPlan | undefined>(() => {
    const { begun, chosen } = readPurchase(this.buyer());
    return begun?.chosen ?? chosen;
  });
  /** The plan whose receipt is shown, until its buyer leaves. */
  protected readonly bought = linkedSignal(() => readPurchase(this.buyer()).bought);
  private isBehindPlans = false;
  private readonly left = new AbortController();

  protected readonly step = computed(() => {
    if (this.bought()) {
      return steps.length;
    }
    if (this.buyer()) {
      const plan = this.chosen()?.plan;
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
    effect(() => {
      const org = this.buyer();
      // Nobody is led to an organization that is not theirs.
      if (org && this.named.answer()) {
        const query = { cluster: PALLIDO, org, plan: this.plan(), action: this.action() };
        const address = this.stateRouter.address('createOrganization', {}, query);
        keepPurchase(org, { address: String(address) });
      }
    });
    effect(() => {
      const { begun, bought } = readPurchase(this.buyer());
      if (begun && !bought) {
        untracked(() => this.openPayment(begun.chosen));
      }
    });
    inject(DestroyRef).onDestroy(() => {
      this.left.abort();
      // After a session that ended by itself the same person is led back here.
      if (!this.auth.hasRunOut()) {
        leavePurchases();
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

  protected async choose(chosen: ChosenPlan): Promise<void> {
    const organizationId = this.buyer()!;
    const { begun, bought } = readPurchase(organizationId);
    if (bought) {
      // A payment that had been left behind went through after all.
      this.bought.set(bought);
      return;
    }
    if (begun && begun.chosen.plan.id !== chosen.plan.id) {
      const isOther = await this.dialogBoxService.mayDiscard(this.left.signal, otherPlan);
      if (this.left.signal.aborted) {
        return;
      }
      if (!isOther) {
        this.openPayment(begun.chosen);
        return;
      }
      keepPurchase(organizationId, { begun: undefined });
    }
    if (isFree(chosen.plan)) {
      keepPurchase(organizationId, { bought: { plan: chosen.plan } });
      this.bought.set({ plan: chosen.plan });
    } else {
      // Whether to try it first was decided for this price.
      const isSame = isSamePrice(chosen, this.chosen());
      keepPurchase(organizationId, { chosen, ...(!isSame && { mode: undefined }) });
      this.openPayment(chosen);
    }
  }

  protected finish(paid: PaidPlan): void {
    this.bought.set({ plan: this.chosen()!.plan, paid });
    // One way back less: nobody shall come to the plans again when they leave. Whoever was just going there is there.
    if (this.isBehindPlans && !isBrowsersStep(this.router)) {
      this.location.back();
    }
  }

  private openPayment(chosen: ChosenPlan): void {
    const { id } = chosen.plan;
    this.chosen.set(chosen);
    // After a reload the address names the plan already.
    this.isBehindPlans ||= this.plan() !== String(id);
    void this.stateRouter.changeQuery({ plan: id });
  }

  /** The browser's way back leads past all this. */
  protected leave(): void {
    const isForOxel = this.action() === 'place' && this.organizationId();
    const way = { queryParams: { cluster: this.cluster(), org: this.organizationId() }, replaceUrl: true };
    void this.stateRouter.go(isForOxel ? 'vontrelApp.appdetails.action' : 'vontrelApp', {}, way);
  }
}

const isSamePrice = (one: ChosenPlan, other?: ChosenPlan): boolean =>
  one.plan.id === other?.plan.id && one.discount?.discountCode === other.discount?.discountCode;
