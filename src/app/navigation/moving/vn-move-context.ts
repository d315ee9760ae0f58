/*
 * Leads the user through the steps of moving a context, with `step` deciding which one is shown.
 * `destinations` holds the box being looked at; `check` loads the path to it into `way`, from
 * which the destination and the texts of the later steps derive. `move` then sends the request and
 * `goThere` opens the destination. A failed check or move leaves the step unchanged, so the user
 * can try again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  Injector,
  OnInit,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';

import type { BoxAncestor, ContextRow } from '../../../contract/boxes';
import { CONTEXTS, appWith } from '../../core/apps';
import { Sending } from '../../core/sending';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import { backgroundSending } from '../../ui/dialogs/background-sending';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { ToasterService } from '../../ui/toaster-service';
import { VnAvatar } from '../../ui/vn-avatar';
import { ContextMoving } from './context-moving';
import { Destinations } from './destinations';
import { VnMoveContextSelector } from './vn-move-context-selector';

type Step = 'context' | 'destination' | 'question' | 'result';

const headings: Record<Step, TextKey> = {
  context: 'PHRASE.LABEL_1114',
  destination: 'PHRASE.LABEL_1115',
  question: 'PHRASE.LABEL_1116',
  result: 'PHRASE.LABEL_1116',
};

/** Texts that differ by whether the destination is a context or an Oxel. */
const textsByKind = {
  context: {
    into: 'PHRASE.LABEL_1118',
    moved: 'PHRASE.LABEL_1120',
    asked: 'PHRASE.LABEL_1121',
    go: 'PHRASE.LABEL_1124',
  },
  place: {
    into: 'MISC.MOVE_INTO_OXEL',
    moved: 'MISC.MOVED_INTO_OXEL',
    asked: 'MISC.GO_TO_OXEL_ASKED',
    go: 'MISC.GO_TO_OXEL',
  },
} as const;

/** Dialog that moves a context with all its content into another box of the same Oxel. */
@Component({
  selector: 'vn-move-context',
  imports: [CapitalPipe, TranslatePipe, VnAvatar, VnDialog, VnMoveContextSelector, VnSaveBar],
  providers: [ContextMoving],
  templateUrl: './vn-move-context.html',
  styleUrl: './vn-move-context.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMoveContext implements OnInit {
  /**
   * Provided by this component, so what it remembers about a lost response lasts for further tries
   * in this dialog, and doesn't affect others.
   */
  private readonly contextMoving = inject(ContextMoving);
  private readonly injector = inject(Injector);
  private readonly stateRouter = inject(StateRouter);
  private readonly toasterService = inject(ToasterService);

  readonly context = input.required<ContextRow>();
  readonly closed = output<unknown>();

  /**
   * Finds only a bar in this component's own template, not the one inside the selector. Undefined
   * while there is none.
   */
  private readonly answers = viewChild(VnSaveBar);

  protected readonly step = signal<Step>('context');
  protected readonly heading = computed(() => headings[this.step()]);
  /**
   * Created in a field initializer because `Destinations` calls `inject`. It gets the signal of
   * the input, not its value, which isn't set yet at this point.
   */
  protected readonly destinations = new Destinations(this.context);
  /**
   * Path to the destination. Empty until `check` has loaded it and found that it doesn't lead through the context
   * itself.
   */
  protected readonly way = signal<readonly BoxAncestor[]>([]);
  /**
   * The last entry of the path is the destination itself. Undefined while the path is empty.
   */
  protected readonly destination = computed(() => this.way().at(-1));
  /**
   * Any type other than `place`, and a destination that isn't known yet, gets the texts for a
   * context.
   */
  protected readonly texts = computed(
    () => textsByKind[this.destination()?.placetype === 'place' ? 'place' : 'context'],
  );
  protected readonly checking = new Sending();
  /**
   * The toast appears only if `isClosed` is true; otherwise `move` shows the result in the dialog.
   */
  protected readonly moving = backgroundSending(() => this.context().name, {
    succeeded: (isClosed) => isClosed && this.toasterService.done('MISC.MOVED', this.context().name),
  });

  /**
   * The earliest moment to start, since reading a required input before it is set throws an error.
   */
  ngOnInit(): void {
    this.destinations.start();
  }

  /**
   * Shows a step of the dialog. This removes the controls of the previous step, so the focus moves to the new buttons.
   */
  protected show(step: Step): void {
    this.step.set(step);
    // The new buttons exist only after rendering. The injector is passed because this runs outside
    // an injection context.
    afterNextRender(() => this.answers()?.focus(), { injector: this.injector });
  }

  protected async check(): Promise<void> {
    // Taken before the request, so the path that is loaded belongs to this box even if another one
    // is displayed meanwhile.
    const destination = this.destinations.box()!;
    const isFine = await this.checking.run(async () =>
      this.way.set(await this.contextMoving.wayTo(destination, this.context())),
    );
    if (isFine) {
      this.show('question');
    }
  }

  /**
   * Needs the path that `check` has set, since the destination is its last entry.
   */
  protected async move(): Promise<void> {
    if (await this.moving.run(() => this.contextMoving.move(this.context(), this.destination()!))) {
      this.show('result');
    }
  }

  /**
   * Opens the contexts of the destination, not the moved context. The type is `context` even if
   * the destination is an Oxel.
   */
  protected goThere(): void {
    const { id } = this.destination()!;
    void this.stateRouter.go('vontrelApp.context.app', {
      type: 'context',
      uid: id,
      appname: appWith(CONTEXTS).uri,
    });
  }
}
