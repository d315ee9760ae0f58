import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  output,
  signal,
} from '@angular/core';

import type { Organization } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { isAsWritten } from '../../core/merge-changes';
import { CreateOnce, Doubt } from '../../core/once';
import { Sending } from '../../core/sending';
import { addressOf } from '../../session/states';
import { readStored } from '../../session/stored';
import { TranslatePipe } from '../../startup/translate-pipe';
import { askBeforeLeaving } from '../../ui/dialogs/ask-before-leaving';
import { Editing } from '../../ui/forms/editing';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { ToasterService } from '../../ui/toaster-service';
import { VnConsent } from '../vn-consent';
import { VnSubmit } from '../vn-submit';
import { NewOrganizationSrv } from './new-organization-srv';

/** Key in session storage of a new organization that the service hasn't confirmed yet. */
const UNDER_WAY = 'organizationUnderWay';

const emptyValues = { title: '', email: '', username: '', isAccepted: false };

/** Form that creates an organization. */
@Component({
  selector: 'vn-organization',
  imports: [CapitalPipe, TranslatePipe, VnConsent, VnControl, VnField, VnForm, VnSubmit],
  templateUrl: './vn-organization.html',
  styleUrls: ['../public-page.scss', './vn-organization.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrganization implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly organizationSrv = inject(NewOrganizationSrv);
  private readonly toasterService = inject(ToasterService);
  /**
   * If a response gets lost, the organization may exist already. It is recognized by its title, since the next attempt
   * may have another user name.
   */
  private readonly once = new CreateOnce<typeof emptyValues, Organization>(
    () => this.organizationSrv.requestMyOrganizations(),
    (organization, { title }) => isAsWritten(organization, { title }),
  );

  /**
   * Attempt of an earlier page of this tab. It counts only for the same title: under another one, the user wants another
   * organization.
   */
  private earlier = readStored<Doubt<typeof emptyValues>>(UNDER_WAY, { values: emptyValues }, sessionStorage);

  readonly canSkip = input(false, { transform: booleanAttribute });
  readonly created = output<Organization>();
  readonly skipped = output();

  protected readonly editing = new Editing<typeof emptyValues, Organization | undefined>({
    key: () => 'organization',
    record: () => undefined,
    values: () => emptyValues,
    name: ({ title }) => title.trim(),
    // Nobody else can change a new organization.
    labels: { title: false, email: false, username: false, isAccepted: false },
    movesOn: true,
    create: () => async (values) => {
      if (isAsWritten({ title: this.earlier?.values.title }, { title: values.title })) {
        this.once.doubt ??= this.earlier;
        this.earlier = undefined;
      }
      try {
        return await this.once.run(values, () => this.send(values));
      } finally {
        if (!this.once.doubt) {
          sessionStorage.removeItem(UNDER_WAY);
        }
      }
    },
    // An earlier attempt has created the organization after all, with other values. They can't be changed here.
    change: async ({ title, username, email }) =>
      this.toasterService.done('MISC.SAVED', [title, username, email].join(', ')),
  });
  protected readonly fields = this.editing.fields;
  protected readonly sending = this.editing.saving;

  protected readonly suggestion = new Loading<void>();
  private suggested?: Promise<void>;
  /** User name that is being edited. It is applied once the service has confirmed that it is available. */
  protected readonly typedUsername = signal('');
  protected readonly isEditing = signal(false);
  protected readonly isChanged = signal(false);
  protected readonly verifying = new Sending();
  protected readonly never = () => false;

  constructor() {
    const isLeft = askBeforeLeaving(this.editing.unsaved, () =>
      addressOf(this.canSkip() ? 'register' : 'createOrganization', {}),
    );
    // If the page closes because the session has ended, keep the user's input until the next login. Once the
    // organization exists, nothing is left to send.
    this.destroyRef.onDestroy(() => isLeft() || this.editing.record() || this.editing.unsaved.keep());
  }

  ngOnInit(): void {
    if (this.editing.begin()) {
      void this.create();
    }
  }

  /**
   * Suggests a user name for the organization, based on its title. Once the user has seen the name, another title
   * doesn't change it.
   */
  protected suggest(): Promise<void> {
    const title = this.fields.title().trim();
    if (!title || this.fields.username()) {
      return Promise.resolve();
    }
    return (this.suggested ??= this.suggestion.ask(async () =>
      this.fields.username.set(await this.findUsername(title)),
    ));
  }

  protected edit(on: boolean): void {
    this.typedUsername.set(this.fields.username());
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
      this.fields.username.set(username);
      this.edit(false);
      this.isChanged.set(true);
    } else if (!this.verifying.underWay()) {
      this.focusUsername();
    }
  }

  protected async create(): Promise<void> {
    await this.suggest();
    await this.editing.save();
    if (this.destroyRef.destroyed) {
      return;
    }
    const organization = this.editing.record();
    const failure = this.sending.failure();
    if (organization) {
      this.created.emit(organization);
    } else if (failure && !failure.unanswered) {
      await this.findFault();
    }
  }

  private send({ title, username, email }: typeof emptyValues): Promise<Organization> {
    sessionStorage.setItem(UNDER_WAY, JSON.stringify(this.once.doubt));
    return this.organizationSrv.create([
      { key: 'name', value: username },
      { key: 'title', value: title.trim() },
      { key: 'billing_email', value: email.trim() },
      { key: 'cluster', value: 'pallido' },
      { key: 'pld_terms_and_conditions', value: true },
      { key: 'pln_privacy_policy', value: true },
    ]);
  }

  /** Checks whether the user name was taken meanwhile. If so, the user has to enter another one. */
  private async findFault(): Promise<void> {
    await this.verifying.run(() => this.organizationSrv.checkUsername(this.fields.username()));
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
