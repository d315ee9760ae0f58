import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
} from '@angular/core';

import type { Language } from '../../../contract/basics';
import { DEFAULT_CLUSTER } from '../../session/cluster-srv';
import { takeTargetState } from '../../session/target-state';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { noticedSending } from '../../ui/dialogs/noticed-sending';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { AccountSrv, InvitedSignUp } from '../account-srv';
import { VnConsent } from '../vn-consent';
import { VnLogin } from '../vn-login';
import { VnSubmit } from '../vn-submit';
import { consentTo } from './consent';
import { NewAccount } from './new-account';

type Labels = Record<'firstname' | 'lastname' | 'password' | 'submit', TextKey>;

const labels: Labels = {
  firstname: 'INSIDE_PAGE.REGISTER.FIRSTNAME',
  lastname: 'INSIDE_PAGE.REGISTER.LASTNAME',
  password: 'INSIDE_PAGE.REGISTER.PASSWORD',
  submit: 'INSIDE_PAGE.REGISTER.REGISTER_BTN',
};

const labelsForInvited: Labels = {
  firstname: 'SUBSC_PROC.INVITED.FIRST_NAME',
  lastname: 'SUBSC_PROC.INVITED.LAST_NAME',
  password: 'SUBSC_PROC.INVITED.PASSWORD',
  submit: 'SUBSC_PROC.INVITED.SUBMIT',
};

/** Form that creates an account and signs its owner in. Projected content is displayed below the title. */
@Component({
  selector: 'vn-registration',
  imports: [TranslatePipe, VnConsent, VnControl, VnField, VnForm, VnLogin, VnSubmit],
  templateUrl: './vn-registration.html',
  styleUrl: '../public-page.scss',
  styles: '[role=status]:empty { display: none }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRegistration {
  private readonly accountSrv = inject(AccountSrv);

  /** Brand that the URL names, if any. */
  readonly cluster = input<string>();
  /** Email address, if it is already known. */
  readonly email = model('');
  /** Keys of the invitation that was sent to `email`. */
  readonly invitation = input<Pick<InvitedSignUp, 'key1' | 'key2'>>();
  readonly signedIn = output();

  protected readonly texts = computed(() => (this.invitation() ? labelsForInvited : labels));
  protected readonly firstname = signal('');
  protected readonly lastname = signal('');
  protected readonly password = signal('');
  protected readonly repeated = signal('');
  protected readonly language = linkedSignal<string>(inject(Translations).lang);
  protected readonly accepted = signal(false);
  protected readonly isRepeated = (text: string) => text === this.password();
  protected readonly complete = computed(
    () =>
      [this.firstname, this.lastname, this.email, this.password, this.accepted].every((field) => field()) &&
      (this.invitation() || this.isRepeated(this.repeated())),
  );
  protected readonly account = new NewAccount();
  protected readonly sending = noticedSending();
  /** Whether the account was created but the login has failed, so that the password is needed again. */
  readonly asksPassword = computed(() => this.account.isCreated() && this.sending.failure() !== undefined);
  /** Whether the login has succeeded. If the next page didn't open, another click only tries to open it again. */
  private isIn = false;

  protected signUp(): void {
    void this.sending.run(async (abortSignal) => {
      const cluster = this.cluster() || DEFAULT_CLUSTER;
      const credentials = { username: this.email(), password: this.password(), cluster };
      this.isIn ||= await this.account.begin(credentials, () => this.create(cluster), abortSignal);
      if (this.isIn) {
        // The first login has stored the onboarding, another application, as the next page. Discard it, since users who
        // sign up here skip the onboarding.
        takeTargetState();
        this.signedIn.emit();
      }
    });
  }

  private create(cluster: string): Promise<unknown> {
    const invitation = this.invitation();
    const language = this.language() as Language;
    return invitation
      ? this.accountSrv.signup({
          cluster,
          ...invitation,
          language,
          name: this.firstname(),
          surname: this.lastname(),
          password: this.password(),
          consent: consentTo(cluster, 'invited'),
        })
      : this.accountSrv.signupFree({
          firstname: this.firstname(),
          lastname: this.lastname(),
          email: this.email(),
          newPW: this.password(),
          newPWR: this.repeated(),
          lang: language,
          language,
          cluster,
          consent: consentTo(cluster, 'free'),
        });
  }
}
