import { remainingOf, remainingText } from './required-hours';

const WORKED = 8 * 3600 + 20 * 60;

it.each([
  { typed: '9:0', is: { required: '9:00', remaining: 2400 } },
  { typed: '12:59', is: { required: '12:59', remaining: 16_740 } },
  { typed: ' 8 :21', is: { required: '8:21', remaining: 60 } },
  { typed: '8:20', is: { problem: 'MORVIK.NO_TIME' } },
  { typed: '8:0', is: { problem: 'MORVIK.NO_TIME' } },
  { typed: '13:0', is: { problem: 'MORVIK.TOO_MANY_HOURS' } },
  { typed: '9:60', is: { problem: 'MORVIK.TOO_MANY_MINUTES' } },
  { typed: ':30', is: { problem: 'MORVIK.NO_TIME' } },
  { typed: '9:', is: { problem: 'MORVIK.NO_TIME' } },
  { typed: '-9:0', is: { problem: 'MORVIK.NO_TIME' } },
  { typed: '9.5:0', is: { problem: 'MORVIK.NO_TIME' } },
  { typed: '1e1:0', is: { problem: 'MORVIK.NO_TIME' } },
])('of 8:20 worked, "$typed" required leaves $is', ({ typed, is }) => {
  const [hours, minutes] = typed.split(':');
  expect(remainingOf({ hours, minutes }, WORKED)).toEqual(is);
});

it('formats the remaining time in hours and minutes, and in seconds below a minute', () => {
  expect([2400, 45, 3660].map(remainingText)).toEqual(['0:40:00', '0:0:45', '1:1:00']);
});
