/** One of the styles that stand together in an attribute. */
export function styleOf(styles: string | null | undefined, name: string): string {
  return parsed(styles).getPropertyValue(name);
}

/** An empty value takes it away. */
export function withStyle(styles: string | null | undefined, name: string, value: string): string | null {
  const style = parsed(styles);
  style.setProperty(name, value);
  return style.cssText || null;
}

/** The only way in which a field for colours takes one. */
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
