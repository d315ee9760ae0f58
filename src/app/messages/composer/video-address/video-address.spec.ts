/*
 * Builds a `VideoAddress` from a stored link for each row, then checks whether the link counts as
 * complete and which link goes into the extradata.
 */
import { VideoAddress } from './video-address';

it.each([
  { type: 'youtube', link: 'https://www.youtube.com/watch?v=aqz-KE-bpKQ' },
  { type: 'youtube', link: 'http://youtube.com/shorts/aqz-KE-bpKQ' },
  { type: 'youtube', link: 'youtu.be/aqz-KE-bpKQ\n', sent: 'https://youtu.be/aqz-KE-bpKQ' },
  { type: 'youtube', link: 'https://www.youtube.com/', isComplete: false },
  { type: 'youtube', link: 'https://m.youtube.com/watch?v=aqz-KE-bpKQ', isComplete: false },
  { type: 'youtube', link: 'https://noce.example/youtube.com/a', isComplete: false },
  { type: 'youtube', link: 'https://youtube.com.noce.example/a', isComplete: false },
  { type: 'youtube', link: '', isComplete: false },
  { type: 'vimeo', link: 'https://vimeo.com/76979871 ', sent: 'https://vimeo.com/76979871' },
  { type: 'vimeo', link: 'www.vimeo.com/1', sent: 'https://www.vimeo.com/1' },
  { type: 'vimeo', link: 'https://player.vimeo.com/video/76979871', isComplete: false },
  { type: 'vimeo', link: 'https://vimeo.com/76979871/b3', isComplete: false },
  { type: 'vimeo', link: 'https://vimeo.com/staffpicks', isComplete: false },
] as const)('$type: "$link"', ({ type, link, sent = link, isComplete = true }) => {
  const attachment = new VideoAddress({ type, link }, type);
  expect(attachment.isComplete()).toBe(isComplete);
  expect(attachment.extradata()).toEqual({ type, content: 'media', link: sent });
});
