import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What the product is, in a picture: spaces that hold spaces, and people who talk in them. */
@Component({
  selector: 'vn-scene',
  templateUrl: './vn-scene.html',
  styleUrl: './vn-scene.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnScene {}
