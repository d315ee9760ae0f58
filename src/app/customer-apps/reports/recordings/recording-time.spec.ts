import { recordingTime } from './recording-time';

it.each([
  { told: '2021-03-05 09:07:00', shown: '05/03/2021 09:07' },
  { told: '2021-03-05T23:30:00Z', shown: '06/03/2021 00:30' },
  { told: 1614931620000, shown: '05/03/2021 09:07' },
  { told: '2021-03-05', shown: '05/03/2021' },
  { told: 'marzo', shown: 'marzo' },
  { told: undefined, shown: '' },
])('"$told" is shown as "$shown"', ({ told, shown }) => {
  expect(recordingTime(told)).toBe(shown);
});
