import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Decorative picture of the product: boxes that contain boxes, and people who talk in them. */
@Component({
  selector: 'vn-scene',
  templateUrl: './vn-scene.html',
  styleUrl: './vn-scene.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnScene {}
