import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ComponentRef,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  Injector,
  OnInit,
  Type,
  createComponent,
  inject,
  input,
  inputBinding,
  runInInjectionContext,
} from '@angular/core';

import { Loading } from '../../core/loading';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnLoading } from '../../ui/vn-loading';
import type { Shown } from './shown';

/** One view of the showcase, under the name by which it stands on a page; a dialog behind a button. */
@Component({
  selector: 'vn-shown',
  imports: [VnLoading],
  template: `
    <h3>
      <code>{{ view().name }}</code>
    </h3>
    @if (view().isDialog) {
      <button type="button" class="vn-button quiet" (click)="open()">Open</button>
    }
    @if (loading.failure()) {
      <vn-loading [of]="loading" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnShown implements OnInit {
  private readonly application = inject(ApplicationRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  readonly view = input.required<Shown>();

  protected readonly loading = new Loading<true>();

  ngOnInit(): void {
    if (!this.view().isDialog) {
      void this.loading.ask(async (left) => {
        const [view, inputs] = await this.prepare();
        if (!left.aborted) {
          this.build(view, inputs);
        }
        return true;
      });
    }
  }

  protected open(): void {
    void this.loading.ask(async (left) => {
      const [view, inputs] = await this.prepare();
      if (!left.aborted) {
        const load = () => Promise.resolve(view as Type<never>);
        void this.dialogBoxService.open(load, inputs as never);
      }
      return true;
    });
  }

  private prepare(): Promise<[Type<unknown>, object]> {
    const { load, inputs } = this.view();
    return Promise.all([load(), runInInjectionContext(this.injector, () => inputs?.() ?? {})]);
  }

  private build(view: Type<unknown>, inputs: object): void {
    const built: ComponentRef<unknown> = createComponent(view, {
      environmentInjector: this.environmentInjector,
      elementInjector: this.injector,
      // Some views have many names, and are what the one says under which they stand.
      hostElement: document.createElement(this.view().name),
      bindings: Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
    });
    this.host.append(built.location.nativeElement);
    this.application.attachView(built.hostView);
    this.destroyRef.onDestroy(() => built.destroy());
  }
}
