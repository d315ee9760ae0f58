/*
 * Renders tiles as links and holds back those after the tenth until the user asks for them. The
 * button sets `isWhole`, `shown` then returns the full list, and the button disappears because
 * both lengths are equal.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { RouterLink, UrlTree } from '@angular/router';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnAvatar } from '../../ui/vn-avatar';

/**
 * Without an address, `routerLink` gets undefined and the tile is not a working link.
 */
interface Tile {
  name: string;
  image?: string;
  note?: string;
  /** Absent if the page is unknown. */
  address?: UrlTree;
}

/** Number of tiles shown at first. */
const SHOWN = 10;

/** List of people or Oxels, each with a link to its page. */
@Component({
  selector: 'vn-tiles',
  imports: [RouterLink, TranslatePipe, VnAvatar],
  template: `
    <ul>
      @for (tile of shown(); track $index) {
        <li>
          <a [routerLink]="tile.address">
            <vn-avatar [name]="tile.name" [image]="tile.image" />
            <span>
              {{ tile.name }}
              @if (tile.note) {
                <small>{{ tile.note }}</small>
              }
            </span>
          </a>
        </li>
      }
    </ul>
    @if (shown().length < tiles().length) {
      <button type="button" class="vn-button quiet more" (click)="isWhole.set(true)">
        {{ 'PHRASE.LABEL_1013' | translate }}
      </button>
    }
  `,
  styleUrl: './vn-tiles.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTiles {
  readonly tiles = input.required<readonly Tile[]>();

  /**
   * A new array collapses the list again, even if the user had expanded the previous one.
   */
  protected readonly isWhole = linkedSignal({ source: this.tiles, computation: () => false });
  /**
   * With 12 tiles this gives 10 and the button appears; with 10 it gives all of them and no
   * button.
   */
  protected readonly shown = computed(() => (this.isWhole() ? this.tiles() : this.tiles().slice(0, SHOWN)));
}
