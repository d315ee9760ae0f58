/*
 * Checks how the id is cut out of YouTube addresses, and where a preview picture comes from: the
 * URL sent by the service, one built from the YouTube id, or Vimeo's oEmbed answer.
 * `HttpTestingController` stands in for the network, so a request stays open until a test answers
 * it or lets it fail.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { VideoAttachment, VideoStills, getYoutubeVideoId } from './video-stills';

// An id counts only with exactly 11 characters. `tooshort12` has 10, so the result is undefined
// although the address has the right form.
it.each([
  { address: 'https://www.youtube.com/watch?v=dQw4w9_gX-Q&t=42', id: 'dQw4w9_gX-Q' },
  { address: 'https://www.youtube.com/watch?app=desktop&v=dQw4w9_gX-Q', id: 'dQw4w9_gX-Q' },
  { address: 'https://youtu.be/dQw4w9_gX-Q?si=abc', id: 'dQw4w9_gX-Q' },
  { address: 'https://www.youtube.com/embed/dQw4w9_gX-Q#t=1', id: 'dQw4w9_gX-Q' },
  { address: 'https://www.youtube.com/watch?v=tooshort12', id: undefined },
  { address: 'https://example.org', id: undefined },
])('the video at $address is $id', ({ address, id }) => {
  expect(getYoutubeVideoId(address)).toBe(id);
});

describe('the preview picture of a video', () => {
  const link = 'https://vimeo.com/123?share=copy&t=1';
  const video: VideoAttachment = { type: 'vimeo', id: 1, link, res_link: '' };
  // The link is encoded as a single value. Otherwise its `&t=1` would become a parameter of the
  // oEmbed request itself.
  const description =
    'https://vimeo.com/api/oembed.json?url=https%3A%2F%2Fvimeo.com%2F123%3Fshare%3Dcopy%26t%3D1';
  let stills: VideoStills;
  let host: HttpTestingController;

  beforeEach(() => {
    localStorage.setItem('authToken', 'secret');
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    stills = TestBed.inject(VideoStills);
    host = TestBed.inject(HttpTestingController);
  });

  // `localStorage` outlives a test, so the token has to be removed by hand.
  afterEach(() => localStorage.clear());

  // The array is returned before a Vimeo request is answered and fills later, while pictures that
  // need no request are in it at once.
  const stillOf = (asked: VideoAttachment) => {
    const seen: string[] = [];
    stills.of(asked).subscribe((still) => seen.push(still));
    return seen;
  };

  // The last URL doesn't end in `.jpg`, so the picture is built from the link. The id
  // `a../b/c/567` has 11 characters and passes the length check; its slashes become `%2F`, which
  // keeps it a single path segment.
  it.each([
    { known: 'https://service.example/a.jpg', still: 'https://service.example/a.jpg' },
    { known: 'http://img.youtube.com/vi/a/0.jpg', still: 'https://img.youtube.com/vi/a/0.jpg' },
    {
      known: 'https://service.example/a.png',
      still: 'https://img.youtube.com/vi/a..%2Fb%2Fc%2F567/hqdefault.jpg',
    },
  ])('is $still if the service sent $known', ({ known, still }) => {
    const [asked] = stillOf({
      type: 'youtube',
      id: 1,
      link: 'https://youtu.be/a../b/c/567',
      res_link: known,
    });
    expect(asked).toBe(still);
  });

  it('is requested from its host only once, without the session token', () => {
    const first = stillOf(video);
    const question = host.expectOne(description);
    question.flush({ thumbnail_url: 'https://i.vimeocdn.com/1' });
    const second = stillOf(video);

    expect(question.request.headers.keys()).toEqual([]);
    expect([first, second]).toEqual([['https://i.vimeocdn.com/1'], ['https://i.vimeocdn.com/1']]);
    // Fails if a request is still open, which proves that the second call was served from the
    // stored answer.
    host.verify();
  });

  it('falls back to the known picture if the host fails, and is requested again later', () => {
    const seen = stillOf({ ...video, res_link: 'https://service.example/a.png' });
    host.expectOne(description).error(new ProgressEvent('error'));
    expect(seen).toEqual(['https://service.example/a.png']);

    // The failure removed the link from the stored requests, so asking again has to send a new
    // one.
    stillOf(video);
    host.expectOne(description);
  });
});
