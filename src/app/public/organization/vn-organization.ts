import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';

import type { Organization } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { CreateOnce, Doubt } from '../../core/once';
import { Sending } from '../../core/sending';
import { readStored } from '../../session/stored';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnConsent } from '../vn-consent';
import { VnSubmit } from '../vn-submit';
import { NewOrganizationSrv } from './new-organization-srv';

/** Key in session storage of a new organization that the service hasn't confirmed yet. */
const UNDER_WAY = 'organizationUnderWay';

/** Form that creates an organization. */
@Component({
  selector: 'vn-organization',
  imports: [CapitalPipe, TranslatePipe, VnConsent, VnControl, VnField, VnForm, VnSubmit],
  templateUrl: './vn-organization.html',
  styleUrls: ['../public-page.scss', './vn-organization.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrganization {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly organizationSrv = inject(NewOrganizationSrv);
  private readonly createOnce = new CreateOnce(async () =>
    Object.values(await this.organizationSrv.requestMyOrganizations()),
  );

  readonly canSkip = input(false, { transform: booleanAttribute });
  readonly created = output<Organization>();
  readonly skipped = output();

  protected readonly title = signal('');
  protected readonly email = signal('');
  protected readonly accepted = signal(false);
  protected readonly sending = new Sending();

  protected readonly suggestion = new Loading<string>();
  private suggested?: Promise<void>;
  protected readonly username = linkedSignal(() => this.suggestion.answer() ?? '');
  /** User name that is being edited. It is applied once the service has confirmed that it is available. */
  protected readonly typedUsername = signal('');
  protected readonly isEditing = signal(false);
  protected readonly isChanged = signal(false);
  protected readonly verifying = new Sending();
  protected readonly never = () => false;

  constructor() {
    this.createOnce.doubt = readStored<Doubt>(UNDER_WAY, sessionStorage);
  }

  /**
   * Suggests a user name for the organization, based on its title. Once the user has seen the name, another title
   * doesn't change it.
   */
  protected suggest(): Promise<void> {
    const title = this.title().trim();
    return title
      ? (this.suggested ??= this.suggestion.ask(() => this.findUsername(title)))
      : Promise.resolve();
  }

  protected edit(on: boolean): void {
    this.typedUsername.set(this.username());
    this.isChanged.set(false);
    this.sending.forgive();
    if (!on) {
      this.verifying.forgive();
    }
    this.isEditing.set(on);
    this.focusUsername();
  }

  protected async verify(): Promise<void> {
    const username = this.typedUsername().trim();
    if (username && (await this.verifying.run(() => this.organizationSrv.checkUsername(username)))) {
      this.username.set(username);
      this.edit(false);
      this.isChanged.set(true);
    } else if (!this.verifying.underWay()) {
      this.focusUsername();
    }
  }

  protected async create(): Promise<void> {
    await this.sending.run(async (abortSignal) => {
      await this.suggest();
      const title = this.title().trim();
      const profile = [
        { key: 'name', value: this.username() },
        { key: 'title', value: title },
        { key: 'billing_email', value: this.email().trim() },
        { key: 'cluster', value: 'pallido' },
        { key: 'pld_terms_and_conditions', value: true },
        { key: 'pln_privacy_policy', value: true },
      ];
      // If the response was lost, the organization may exist already. It is recognized by its title, since the next
      // attempt may have another user name.
      const organization = await this.createOnce.run(
        title,
        () => {
          sessionStorage.setItem(UNDER_WAY, JSON.stringify(this.createOnce.doubt));
          return this.organizationSrv.create(profile);
        },
        (existing) => existing.title === title,
      );
      if (!abortSignal.aborted) {
        sessionStorage.removeItem(UNDER_WAY);
        this.created.emit(organization);
      }
    });
    const failure = this.sending.failure();
    if (failure && !failure.unanswered) {
      await this.findFault();
    }
  }

  /** Checks whether the user name was taken meanwhile. If so, the user has to enter another one. */
  private async findFault(): Promise<void> {
    await this.verifying.run(() => this.organizationSrv.checkUsername(this.username()));
    const failure = this.verifying.failure();
    if (failure && !failure.unanswered) {
      this.edit(true);
    } else {
      this.verifying.forgive();
    }
  }

  /** Focuses the field or button of the user name, since the element that had the focus may be gone. */
  private focusUsername(): void {
    const focus = () => this.host.querySelector<HTMLElement>('.username :is(input, button)')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }

  /**
   * Requests an available user name. If the request fails, returns a random one, which the service checks only when the
   * organization is created.
   */
  private async findUsername(title: string): Promise<string> {
    const suggestion = await this.organizationSrv.suggestUsername(title).catch(() => undefined);
    return suggestion?.username ?? `pld_${randomLetters(5)}`;
  }
}

function randomLetters(count: number): string {
  const letters = Array.from({ length: count }, () => Math.floor(Math.random() * 26) + 10);
  return letters.map((letter) => letter.toString(36)).join('');
}
