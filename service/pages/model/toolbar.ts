export class Button {
  readonly container = document.createElement('button');
  onClick: () => void = () => undefined;

  constructor(id: string) {
    this.container.id = id;
    this.container.type = 'button';
    this.container.onclick = () => this.onClick();
  }

  addClass(name: string): void {
    this.container.classList.add(name);
  }

  setToolTip(text: string): void {
    this.container.title = text;
  }

  /** Sets the icon from the data of an SVG path. */
  setIcon(path: string): void {
    this.container.innerHTML = `<svg viewBox="0 0 24 24" aria-hidden="true"><path d="${path}" /></svg>`;
  }
}

export class ControlGroup {
  readonly container = document.createElement('div');

  constructor(id: string) {
    this.container.id = id;
    this.container.role = 'group';
  }

  addControl({ container }: Button | ControlGroup): void {
    this.container.append(container);
  }

  removeControl({ container }: Button | ControlGroup): void {
    container.remove();
  }
}
