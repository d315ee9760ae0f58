import { dateOf } from '../../../data/days';
import { openAddress } from '../../../pictures/addresses';
import { customer, towns } from '../../boxes/first-data/customers';
import type { ItemContent } from '../../content/data';
import { idOf } from '../../people/first-data/people';
import type { SeedMessage } from './conversations';

const DAY = 24 * 60;
const COLOMBO_BEVANDE = 20;

/** How many weeks ahead deliveries are planned. */
const AHEAD = 5;

const weekdays = [...new Set(towns.map(({ day }) => day))];
const hours = [
  ['07:30', '08:15'],
  ['08:00', '09:30'],
  ['10:00', '10:45'],
  ['14:30', '15:30'],
];

/**
 * Messages in "Colombo Bevande" that are `fromWeek` to `toWeek` weeks old. Those of each week contain the signed notes
 * of twenty deliveries, and the dates of twenty future ones.
 */
export const deliveries = (fromWeek: number, toWeek: number): SeedMessage[] =>
  Array.from({ length: toWeek - fromWeek }, (_, index) => weekOf(fromWeek + index)).flat();

function weekOf(ago: number): SeedMessage[] {
  const notes = weekdays.flatMap((day) => hours.map((_, stop) => deliveryNote(day, ago, stop)));
  const dates = weekdays.flatMap((day) => {
    const date = dateOf(`${day.slice(0, 3)}${ago > AHEAD ? '' : '+'}${AHEAD - ago}`);
    return hours.map((_, stop) => delivery(day, date, ago - AHEAD, stop));
  });
  const common = { boxId: COLOMBO_BEVANDE, to: ['Amministratori', 'Membri'], replies: [] };
  return [
    {
      ...common,
      authorId: idOf('claudio'),
      ago: (ago * 7 + 1) * DAY + 95,
      content: `Bolle firmate, ${notes.length} su ${notes.length}.`,
      items: notes,
    },
    {
      ...common,
      authorId: idOf('andrea'),
      ago: (ago * 7 + 2) * DAY + 310,
      content: `I giri fra ${AHEAD} settimane. Si comincia da ${dates[0].title}.`,
      items: dates,
    },
  ];
}

function deliveryNote(day: string, week: number, stop: number): ItemContent {
  const [name] = customerOn(day, week, stop).name.split(',');
  const number = 9800 - week * 20 + weekdays.indexOf(day) * hours.length + stop;
  const filename = `Bolla ${number} ${name}.pdf`;
  return { type: 'internal', filename, source: filename, preview: openAddress() };
}

function delivery(day: string, date: string, week: number, stop: number): ItemContent {
  const { name, order } = customerOn(day, week, stop);
  const [start, end] = hours[stop].map((time) => `${date} ${time}:00`);
  return { type: 'planner', title: name, descr: `${order}.`, start, end };
}

/** Customer at one stop of a delivery round. It changes from week to week, within the towns of that weekday. */
function customerOn(day: string, week: number, stop: number) {
  const round = towns.filter((town) => town.day === day);
  const turn = (week + AHEAD) * hours.length + stop;
  return customer(towns.indexOf(round[turn % round.length]) + towns.length * ((turn * 11) % 60));
}
