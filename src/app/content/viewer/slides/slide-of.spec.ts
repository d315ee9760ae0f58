/*
 * Checks which slide is chosen for an item, by its type, its file name and the addresses it has.
 */
import type { ContentItem } from '../../../../contract/attachments';
import { film, framed, noPreview, report, slideOf } from './slide-of';

const preview_url = 'https://files.example/a';
const link = 'https://drive.example/b';
const lake = 'https://files.example/lake.jpg';

/**
 * Fills the text fields with empty strings, so that each row names only the fields that matter to
 * it.
 */
const itemWith = (fields: Partial<ContentItem>) =>
  ({ filename: '', preview_url: '', link: '', res_link: '', ...fields }) as ContentItem;

// A film or PDF is recognized by its file name, whatever the case of the extension, but a name
// without a dot isn't enough. A document from Google Drive needs both addresses: `preview_url` is
// checked first, and `link` is what the external viewer gets. For Vimeo, the id is the number that
// ends the path, so `/channels/wood/123?a=b` gives 123 and `/watch` gives none.
it.each<{ item: Partial<ContentItem>; slide: unknown }>([
  { item: { type: 'private-image', res_link: lake }, slide: { picture: lake } },
  { item: { type: 'image' }, slide: noPreview },
  { item: { type: 'video-file' }, slide: film },
  { item: { type: 'youtube', link: 'https://youtu.be/dQw4w9_gX-Q?t=4' }, slide: framed },
  { item: { type: 'youtube', link: 'https://youtu.be/../../a/b/c' }, slide: noPreview },
  { item: { type: 'vimeo', link: 'https://vimeo.com/channels/wood/123?a=b' }, slide: framed },
  { item: { type: 'vimeo', link: 'https://vimeo.com/watch' }, slide: noPreview },
  { item: { type: 'power-bi' }, slide: report },

  { item: { type: 'internal', filename: 'Listino.v2.PDF', preview_url }, slide: framed },
  { item: { type: 'internal', filename: 'data.xslx', preview_url }, slide: framed },
  { item: { type: 'internal', filename: 'data.xlsm', preview_url }, slide: noPreview },
  { item: { type: 'internal', filename: 'pdf', preview_url }, slide: noPreview },
  { item: { type: 'internal', filename: 'Listino.pdf' }, slide: noPreview },
  {
    item: { type: 'internal', filename: 'Listino.pdf', preview_url: 'javascript:alert(1)' },
    slide: noPreview,
  },
  { item: { type: 'internal', filename: 'lake.jpg', preview_url: lake }, slide: { picture: lake } },
  { item: { type: 'internal', filename: 'logo.AI', preview_url }, slide: { picture: preview_url } },
  { item: { type: 'internal', filename: 'lake.mov', preview_url }, slide: film },

  { item: { type: 'googledrive', filename: 'Listino.pdf', preview_url, link }, slide: framed },
  { item: { type: 'googledrive', filename: 'Listino.pdf', preview_url }, slide: noPreview },
  { item: { type: 'googledrive', filename: 'Listino.pdf', link }, slide: noPreview },
  { item: { type: 'dropbox', filename: 'Listino.pdf', preview_url, link }, slide: noPreview },
  { item: { type: 'onedrive', filename: 'lake.jpg', preview_url, link }, slide: noPreview },
])('shows $item', ({ item, slide }) => {
  // Slides that load a component are told apart by their `load` function, which `toEqual` compares
  // by identity.
  expect(slideOf(itemWith(item))).toEqual(slide);
});
