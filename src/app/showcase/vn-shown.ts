import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  Injector,
  Type,
  computed,
  createComponent,
  effect,
  inject,
  input,
  inputBinding,
  outputBinding,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

import { Drawing } from '../core/drawing';
import { Loading } from '../core/loading';
import { VnLoading } from '../ui/vn-loading';
import { lowerHeadings } from './lower-headings';
import { Shown, parted, prepare } from './shown';

/** A view of the showcase, shown below its name. */
@Component({
  selector: 'vn-shown',
  imports: [VnLoading],
  template: `
    <header>
      <h3>
        <code>{{ name().element }}</code>{{ name().rest }}
      </h3>
      @if (written(); as handed) {
        <code>{{ handed }}</code>
      }
      <code role="status">{{ reported() }}</code>
    </header>
    @if (building.failure()) {
      <vn-loading [of]="building" />
    }
    <div #place></div>
  `,
  styleUrl: './vn-shown.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.aria-busy]': 'building.underWay()', '[hidden]': '!isWanted()' },
})
export class VnShown {
  private readonly application = inject(ApplicationRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly drawing = inject(Drawing);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly injector = inject(Injector);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  readonly view = input.required<Shown>();
  /**
   * Whether the view matches the search. The view is built when this is first true, so that views that don't match
   * never delay the others.
   */
  readonly isWanted = input.required<boolean>();

  protected readonly name = computed(() => parted(this.view().name));
  protected readonly building = new Loading<true>();
  /** Inputs and outputs of the view, written as in a template. */
  protected readonly written = signal('');
  protected readonly reported = signal('');

  constructor() {
    const begin = effect(() => {
      if (this.isWanted()) {
        begin.destroy();
        untracked(() => this.begin());
      }
    });
  }

  private begin(): void {
    void this.building.ask(async (abortSignal) => {
      const { view, inputs } = await prepare(this.view(), this.injector);
      await this.drawing.inTurn(() => abortSignal.aborted || this.build(view, inputs));
      return true;
    });
  }

  private build(view: Type<unknown>, inputs: object): void {
    const { outputs = [] } = this.view();
    this.written.set([...writtenOut(inputs), ...outputs.map((name) => `(${name})`)].join(' '));
    const component = createComponent(view, {
      environmentInjector: this.environmentInjector,
      elementInjector: this.injector,
      // Some components have several selectors, and behave according to the element name.
      hostElement: document.createElement(this.name().element),
      bindings: [
        ...Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
        ...outputs.map((name) =>
          outputBinding(name, (value) => this.reported.set(`${name}: ${JSON.stringify(value)}`)),
        ),
      ],
    });
    try {
      // Render the view before it is attached: an error in an attached view would keep all others from being rendered.
      component.changeDetectorRef.detectChanges();
    } catch (error) {
      component.destroy();
      throw error;
    }
    const place = this.place().nativeElement;
    lowerHeadings(place, 4);
    place.append(component.location.nativeElement);
    this.application.attachView(component.hostView);
    this.destroyRef.onDestroy(() => component.destroy());
  }
}

/** Writes inputs as in a template. If the value is an object, only the name of the input is written. */
const writtenOut = (inputs: object): string[] =>
  Object.entries(inputs).map(([name, value]) => {
    const isRecord = Object(value) === value;
    return typeof value === 'string' ? `${name}="${value}"` : `[${name}]` + (isRecord ? '' : `="${value}"`);
  });
