import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';

import type { Language } from '../../contract/basics';
import { Loading } from '../core/loading';
import { AddressPipe } from '../session/address-pipe';
import { Auth } from '../session/auth';
import { DEFAULT_CLUSTER } from '../session/cluster-srv';
import { RequestFailure, isRefusal } from '../session/failure-styles';
import { LegalPages } from '../session/legal-pages';
import { StateRouter } from '../session/state-router';
import { takeTargetState } from '../session/target-state';
import { TranslatePipe } from '../startup/translate-pipe';
import { Translations } from '../startup/translations';
import { noticedSending } from '../ui/dialogs/noticed-sending';
import { VnControl } from '../ui/forms/vn-control';
import { VnField } from '../ui/forms/vn-field';
import { VnForm } from '../ui/forms/vn-form';
import { VnTick } from '../ui/forms/vn-tick';
import { VnLoading } from '../ui/vn-loading';
import { AccountSrv } from './account-srv';
import { consentTo } from './consent';
import { VnSubmit } from './vn-submit';

@Component({
  selector: 'vn-invited-sign-up',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnControl, VnField, VnForm, VnLoading, VnSubmit, VnTick],
  templateUrl: './vn-invited-sign-up.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvitedSignUp implements OnInit {
  private readonly accountSrv = inject(AccountSrv);
  private readonly auth = inject(Auth);
  private readonly legalPages = inject(LegalPages);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  /** From the address of the invitation. */
  readonly key1 = input('');
  readonly key2 = input('');
  readonly cluster = input<string>();

  protected readonly invitation = new Loading<{ to_mail: string }>();
  protected readonly name = signal('');
  protected readonly surname = signal('');
  protected readonly password = signal('');
  protected readonly language = linkedSignal<string>(this.translations.lang);
  protected readonly accepted = signal(false);
  protected readonly complete = computed(
    () => this.name() && this.surname() && this.password() && this.accepted(),
  );
  protected readonly legal = computed(() => this.legalPages.of(this.cluster()));
  protected readonly sending = noticedSending();
  private mayExist = false;

  ngOnInit(): void {
    void this.invitation.ask(() => this.accountSrv.getInvitation(this.key1(), this.key2()));
  }

  protected signup(email: string): void {
    void this.sending.run(async (left) => {
      const cluster = this.cluster() || DEFAULT_CLUSTER;
      const password = this.password();
      const doubt = await this.create(cluster, password);
      if (left.aborted) {
        return;
      }
      try {
        if (await this.auth.logIn({ username: email, password, cluster }, left)) {
          // Whoever was invited knows where to begin, also on their first day.
          takeTargetState();
          await this.stateRouter.go('vontrelApp', {});
        }
      } catch (failure) {
        if (doubt) {
          throw doubt;
        }
        // The account exists all the same: the way on is the login page, not this form once more.
        await this.stateRouter.go('vontrelHome', { home: 'login' });
        throw failure;
      }
    });
  }

  /** Hands back the failure of a try that may have gone well: only signing in can tell. */
  private async create(cluster: string, password: string): Promise<RequestFailure | undefined> {
    try {
      await this.accountSrv.signup({
        cluster,
        key1: this.key1(),
        key2: this.key2(),
        language: this.language() as Language,
        name: this.name(),
        surname: this.surname(),
        password,
        consent: consentTo(cluster),
      });
      return undefined;
    } catch (failure) {
      this.mayExist ||= isRefusal(failure) && failure.unanswered === true;
      if (this.mayExist) {
        return failure as RequestFailure;
      }
      throw failure;
    }
  }
}
