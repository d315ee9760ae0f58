import type { InputSignal, Type } from '@angular/core';
import type { ContentItem } from '../../../../contract/attachments';
export type SlideView = Type<{ item: InputSignal<ContentItem> }>;
export type Slide = { picture: string } | { load: () => Promise<SlideView> };
export function slideOf(item: ContentItem): Slide {
  return item.type.endsWith('image')
    ? { picture: item.res_link }
    : { load: () => import('./vn-no-preview').then((m) => m.VnNoPreview as unknown as SlideView) };
}
