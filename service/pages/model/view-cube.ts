import type { Camera } from './painting';

export type Face = 'front' | 'back' | 'left' | 'right' | 'top' | 'bottom';

const FACES: Record<Face, { yaw: number; pitch: number; it: string; en: string }> = {
  front: { yaw: 0, pitch: 0, it: 'Fronte', en: 'Front' },
  back: { yaw: Math.PI, pitch: 0, it: 'Retro', en: 'Back' },
  left: { yaw: -Math.PI / 2, pitch: 0, it: 'Sinistra', en: 'Left' },
  right: { yaw: Math.PI / 2, pitch: 0, it: 'Destra', en: 'Right' },
  top: { yaw: 0, pitch: Math.PI / 2, it: 'Sopra', en: 'Top' },
  bottom: { yaw: 0, pitch: -Math.PI / 2, it: 'Sotto', en: 'Bottom' },
};

/** Cube that turns with the model. A click on one of its faces turns the model to that side. */
export class ViewCube {
  readonly element = document.createElement('div');
  private readonly cube = document.createElement('div');
  private readonly buttons = new Map<Face, HTMLButtonElement>();

  constructor(
    lang: 'it' | 'en',
    private readonly turn: (to: { yaw: number; pitch: number }) => void,
  ) {
    this.element.className = 'view-cube';
    this.element.append(this.cube);
    for (const [face, { yaw, pitch, [lang]: name }] of Object.entries(FACES)) {
      const button = document.createElement('button');
      button.type = 'button';
      button.textContent = name;
      button.style.transform = `rotateY(${yaw}rad) rotateX(${pitch}rad) translateZ(2.25rem)`;
      button.onclick = () => this.setViewCube(face as Face);
      this.buttons.set(face as Face, button);
      this.cube.append(button);
    }
  }

  setViewCube(face: Face): void {
    this.turn(FACES[face]);
  }

  follow({ yaw, pitch }: Camera): void {
    this.cube.style.transform = `rotateX(${-pitch}rad) rotateY(${-yaw}rad)`;
    for (const [face, button] of this.buttons) {
      const { yaw: faceYaw, pitch: facePitch } = FACES[face];
      const isBefore =
        Math.cos(pitch - facePitch) > 0.999 && (facePitch !== 0 || Math.cos(yaw - faceYaw) > 0.999);
      button.ariaCurrent = String(isBefore);
    }
  }
}
