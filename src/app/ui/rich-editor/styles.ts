/** Returns the value of a CSS property in a `style` attribute, or `''` if the property is not set. */
export function styleOf(styles: string | null | undefined, name: string): string {
  return parsed(styles).getPropertyValue(name);
}

/** Returns a `style` attribute with one CSS property changed; `''` removes the property. */
export function withStyle(styles: string | null | undefined, name: string, value: string): string | null {
  const style = parsed(styles);
  style.setProperty(name, value);
  return style.cssText || null;
}

/** Converts a CSS colour to `#rrggbb`, as `<input type="color">` needs it. An invalid colour gives `otherwise`. */
export function hexColour(colour: string, otherwise: string): string {
  const canvas = document.createElement('canvas').getContext('2d')!;
  canvas.fillStyle = otherwise;
  canvas.fillStyle = colour;
  return canvas.fillStyle;
}

function parsed(styles: string | null | undefined): CSSStyleDeclaration {
  const { style } = document.createElement('span');
  style.cssText = styles ?? '';
  return style;
}
