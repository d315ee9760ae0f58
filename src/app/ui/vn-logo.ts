import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

interface Brand {
  title: string;
  /** SVG path, drawn in white lines on the colour of the brand. */
  sign: string;
}

const brands: Record<string, Brand> = {
  vontrel: { title: 'Vontrel', sign: 'M5 6l7 13 7-13M9.7 6L12 10.3 14.3 6' },
  kestrano: { title: 'Kestrano', sign: 'M7 5v14M7 13.5c5 0 8.5-3 10-8.5M10.5 12.8L17 19' },
  pallido: {
    title: 'Pallido',
    sign: 'M12 4.5a7.5 7.5 0 1 0 7.5 7.5M12 12m-2.5 0a2.5 2.5 0 1 0 5 0 2.5 2.5 0 1 0-5 0M17.5 6.5v.01',
  },
  frandoli: {
    title: 'Frandoli',
    sign: 'M12 20v-8.5M12 14C12 9.5 9 7 4.5 7c0 4.5 3 7 7.5 7M12 11.5C12 7 15 4.5 19.5 4.5c0 4.5-3 7-7.5 7',
  },
};

/** Icon and name of a brand. */
@Component({
  selector: 'vn-logo',
  template: `
    <svg viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="brand().sign" /></svg>
    <span>{{ brand().title }}</span>
  `,
  styleUrl: './vn-logo.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLogo {
  /** Short name of the brand. Default: "vontrel". */
  readonly of = input<string>();

  protected readonly brand = computed(() => brands[this.of() ?? ''] ?? brands['vontrel']);
}
