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
import { isBrowsersStep } from '../../session/browsers-step';
import { OrganizationSrv } from '../../session/organization-srv';
import { PageOwner } from '../../session/page-owner';
import { SAME_PAGE, StateRouter } from '../../session/state-router';
import { readStored } from '../../session/stored';
import { AFTER_PURCHASE, TargetState, keepTargetState, targetDefaults } from '../../session/target-state';
import {
  UnfinishedPayment,
  leaveUnfinishedPayments,
  purchaseToContinue,
} from '../../session/unfinished-payments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { beginStepsAtTop } from '../../ui/begin-steps-at-top';
import { capital } from '../../ui/text/capital-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { VnStepper } from '../../ui/vn-stepper';
import { InterruptedPayment } from '../payment/interrupted-payment';
import { NEW_ORGANIZATION, keepPurchase, leavePurchases, readPurchase } from '../payment/purchases';
import { ChosenPlan, PaidPlan, isFree } from '../payment/subscription';
import { VnLeftPayments } from '../payment/vn-left-payments';
import { VnOpenPayment } from '../payment/vn-open-payment';
import { VnPayment } from '../payment/vn-payment';
import { VnRegistration } from '../sign-up/vn-registration';
import { VnLogin } from '../vn-login';
import { VnConfirmation } from './vn-confirmation';
import { VnOrganization } from './vn-organization';
import { VnPlanSelection } from './vn-plan-selection';
import { VnSettledPayment } from './vn-settled-payment';

/** The only brand that has organizations. */
const PALLIDO = 'pallido';

const steps: readonly TextKey[] = [
  'INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.SIGN_UP',
  'INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.NAME_OF_ORGANIZATION',
  'INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.CHOOSE_PLAN',
  'INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.INVOICE_PAY',
  'VERBS.DONE',
];

/**
 * Question before the user chooses another plan although a payment may have gone through: they could pay for both
 * plans.
 */
const otherPlanQuestion = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_OTHER',
  keep: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.FINISH',
  discard: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.CHOOSE_OTHER',
} as const;

/**
 * Wizard that leads from signing up to an organization with a plan. It starts with the first step that is still to be
 * done.
 */
@Component({
  selector: 'vn-user-create-wizard',
  imports: [
    TranslatePipe,
    VnConfirmation,
    VnLeftPayments,
    VnLoading,
    VnLogin,
    VnOpenPayment,
    VnOrganization,
    VnPayment,
    VnPlanSelection,
    VnRegistration,
    VnSettledPayment,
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
  private readonly pageOwner = inject(PageOwner);
  private readonly router = inject(Router);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  /** Name of the route, which the wizard keeps when it changes the query parameters. */
  readonly state = input.required<'createOrganization' | 'register'>();
  /** Brand. This input and those below are query parameters of the URL. */
  readonly cluster = input<string>();
  /**
   * Id of the organization, once it is created. After a reload, the wizard continues with it instead of creating
   * another one.
   */
  readonly org = input<string>();
  /**
   * Id of the plan that is being paid for. Adding it to the URL creates a history entry, so that Back leads to the list
   * of plans.
   */
  readonly plan = input<string>();
  /** 'place' if the user wants to create an Oxel and needs an organization for it. */
  readonly action = input<string>();

  protected readonly brand = PALLIDO;
  /** Whether to show the login instead of the sign-up form, as for a user whose session has just expired. */
  protected readonly hasAccount = signal(this.auth.hasRunOut());
  protected readonly registration = viewChild(VnRegistration);
  protected readonly isSignedIn = signal(this.auth.isLoggedIn());
  private readonly named = new Loading<Organization>();
  /** Id of the organization that the user has just created here. */
  private readonly ownId = signal<number | undefined>(undefined);
  /**
   * Id of the organization that the URL names, unless the service refuses to open it. The id is used even before the
   * service has answered, so that the plans load at once.
   */
  private readonly organizationId = computed(() => {
    const id = Number(this.org()) || undefined;
    const failure = this.named.failure();
    return failure && !failure.unanswered && id !== this.ownId() ? undefined : id;
  });
  /** Id of the organization that the signed-in user buys a plan for. */
  protected readonly buyer = computed(() => (this.isSignedIn() ? this.organizationId() : undefined));
  /** The chosen plan, even if it was chosen before the page was left or reloaded. */
  protected readonly chosen = linkedSignal<ChosenPlan | undefined>(() => readPurchase(this.buyer()).chosen);
  /** The plan whose receipt is displayed, until the user leaves the wizard. */
  protected readonly bought = linkedSignal(() => readPurchase(this.buyer()).bought);
  /** A payment that the user has started for the organization before, maybe in another window. */
  protected readonly interrupted = new InterruptedPayment(
    PALLIDO,
    // What a user has paid must not be shown before they have signed in again.
    () => (this.isSignedIn() ? Number(this.org()) : NEW_ORGANIZATION),
    (chosen) => (chosen ? this.openPayment(chosen) : this.showPlans()),
  );
  /** Whether the page waits to find out what has become of that payment, or couldn't. */
  protected readonly isLooking = computed(() => {
    const { looking } = this.interrupted;
    return looking.underWay() || looking.failure() !== undefined;
  });
  private isBehindPlans = false;
  private readonly left = new AbortController();

  protected readonly step = computed(() => {
    if (this.bought() || this.interrupted.settled()) {
      return steps.length;
    }
    if (this.isLooking()) {
      return 3;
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
    if (this.isSignedIn()) {
      // If the session expires here, the next login leads back to the purchase, and then home: not to the page that was
      // requested before, nor to that of another window.
      keepTargetState({ state: { name: 'vontrelApp' }, toParams: {} }, false);
    }
    effect(() => {
      const id = Number(this.org());
      if (id && this.isSignedIn()) {
        untracked(() => {
          const openOrganization = async () => {
            await this.named.ask(() => organizationSrv.requestOrganizationInfo(id));
            return this.named.failure();
          };
          const payment = this.interrupted.read();
          const paysInstead = this.step() === 3 && this.chosen()?.insteadOf === payment?.orderId;
          if (payment && !this.bought() && !paysInstead) {
            void this.interrupted.look(payment, openOrganization);
          } else {
            void openOrganization();
          }
        });
      }
    });
    effect(() => {
      const org = this.buyer();
      const isNew = this.isSignedIn() && !this.org();
      const query = { cluster: PALLIDO, org, plan: this.plan(), action: this.action() };
      const address = String(this.stateRouter.address(this.state(), {}, query));
      // The next login opens this URL. For an existing organization, store it only after the service has confirmed that
      // the user can access it.
      if (org && this.named.answer()) {
        keepPurchase(org, { address });
      }
      keepPurchase(NEW_ORGANIZATION, { address: isNew ? address : undefined });
    });
    inject(DestroyRef).onDestroy(() => {
      this.left.abort();
      // Forget the purchase when the user leaves the wizard. If the session has expired, keep it: the user can continue
      // after the next login.
      if (!this.auth.hasRunOut()) {
        leavePurchases();
      }
    });
    // A payment that was looked up replaces the page, even if the step stays the same.
    beginStepsAtTop(() => this.isLooking() || this.step());
  }

  /** Continues after the login. Users of other brands leave the wizard here, since only `PALLIDO` has organizations. */
  protected async goOn(): Promise<void> {
    if (this.pageOwner.isOver()) {
      this.pageOwner.startOver(location.href);
      return;
    }
    const unfinished = this.org() ? undefined : purchaseToContinue(this.auth.user()?.id);
    if (unfinished) {
      await this.stateRouter.resume(unfinished);
      this.isSignedIn.set(true);
    } else if (this.cluster() === PALLIDO) {
      this.isSignedIn.set(true);
    } else {
      this.leave();
    }
  }

  /** Writes the new organization into the URL, from which `organizationId` reads it. */
  protected begin({ id }: Organization): void {
    this.ownId.set(Number(id));
    const queryParams = { cluster: PALLIDO, org: id, action: this.action() };
    void this.stateRouter.go(this.state(), {}, { queryParams, replaceUrl: true, info: SAME_PAGE });
  }

  protected async choose(chosen: ChosenPlan): Promise<void> {
    const organizationId = this.buyer()!;
    const { bought } = readPurchase(organizationId);
    if (bought) {
      // The user went back during a payment, which has succeeded meanwhile: show the receipt.
      this.bought.set(bought);
      return;
    }
    const begun = this.interrupted.read();
    if (begun) {
      const isOther =
        begun.planId !== chosen.plan.id &&
        (await this.dialogBoxService.mayDiscard(this.left.signal, otherPlanQuestion));
      if (this.left.signal.aborted) {
        return;
      }
      if (!isOther) {
        await this.interrupted.look(begun);
        return;
      }
    }
    if (isFree(chosen.plan)) {
      const { plan, kept } = chosen;
      if (begun) {
        leaveUnfinishedPayments(begun);
      }
      keepPurchase(organizationId, { bought: { plan, kept } });
      this.bought.set({ plan, kept });
    } else {
      // Another price resets the choice between paying now and a trial.
      const isSame = isSamePrice(chosen, this.chosen());
      // The unfinished payment can still be completed until another plan is active: the user may go back to it.
      const next = { ...chosen, insteadOf: begun?.orderId };
      keepPurchase(organizationId, { chosen: next, ...(!isSame && { mode: undefined }) });
      this.openPayment(next);
    }
  }

  /** Called if the payment page no longer shows what is true. `displayed` is the payment that it has shown. */
  protected lookAgain(displayed?: UnfinishedPayment): void {
    const payment = this.interrupted.read() ?? displayed;
    if (payment) {
      void this.interrupted.look(payment);
    } else {
      this.showPlans();
    }
  }

  /** Ends a payment that can't even be looked up, so that it doesn't keep the user from everything else. */
  protected leaveBehind(payment: UnfinishedPayment): void {
    leaveUnfinishedPayments(payment);
    this.leave();
  }

  protected finish(paid: PaidPlan): void {
    this.bought.set({ plan: this.chosen()!.plan, paid });
    // Show the receipt in the history entry of the list of plans, so that Back doesn't lead to the payment. If the user
    // has just pressed Back, the browser is already there.
    if (this.isBehindPlans && !isBrowsersStep(this.router) && !this.stateRouter.isSigningOut()) {
      this.location.back();
    }
  }

  private openPayment(chosen: ChosenPlan): void {
    const { id } = chosen.plan;
    this.chosen.set(chosen);
    // Opening the payment adds a history entry after the list of plans, unless the URL already names the plan, as after
    // a reload.
    this.isBehindPlans ||= this.plan() !== String(id);
    void this.stateRouter.changeQuery({ plan: id });
  }

  private showPlans(): void {
    void this.stateRouter.changeQuery({ plan: null });
  }

  /**
   * Leaves the wizard, and replaces its history entry so that Back doesn't return to it. If the login has led here, the
   * page that the user had requested opens now.
   */
  protected leave(): void {
    this.interrupted.endSettled();
    const isForOxel = this.action() === 'place' && this.organizationId();
    const requested = readStored<TargetState>(AFTER_PURCHASE, targetDefaults, sessionStorage);
    if (requested && !isForOxel) {
      keepTargetState(requested, false);
      void this.stateRouter.resume();
      return;
    }
    const extras = { queryParams: { cluster: this.cluster(), org: this.organizationId() }, replaceUrl: true };
    void this.stateRouter.go(isForOxel ? 'vontrelApp.appdetails.action' : 'vontrelApp', {}, extras);
  }
}

const isSamePrice = (one: ChosenPlan, other?: ChosenPlan): boolean =>
  one.plan.id === other?.plan.id && one.discount?.discountCode === other.discount?.discountCode;
