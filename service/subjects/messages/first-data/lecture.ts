/*
 * Builds one seed message whose homework carries a long list of generated answers. The message and
 * its reply give their age in minutes, which is turned into a date later, while the answers get
 * finished dates as soon as `lecture` is called. Each call therefore counts from the current
 * moment.
 */
import { wallClock } from '../../../clock';
import { pickAt } from '../../../data/many';
import { students } from '../../people/first-data/crowd';
import { idOf } from '../../people/first-data/people';
import type { StoredAnswer } from '../../tasks/data';
import { answer, task } from './brought-tasks';
import { EVERYBODY, SeedMessage } from './conversations';

const BOX = 3701;
const MEMBERS_THERE = BOX * 10 + 1;
const MINUTE = 60_000;
/**
 * In minutes, like every `ago`, whereas `MINUTE` is in milliseconds.
 */
const DAY = 24 * 60;

const comments = [
  'Si sente che ci sei seduto davvero. Bene!',
  'Bello il confronto con la panca. Manca solo l’anno.',
  'La seconda pagina vale tutta la lezione.',
  'Meno aggettivi e più misure: quanto è alta?',
  'Il disegno dell’incastro è perfetto.',
  'Manca la bibliografia. Il resto va bene così.',
];

/** Message with homework that 200 students have handed in, some of them several times. */
export const lecture = (): SeedMessage => ({
  boxId: BOX,
  authorId: idOf('anna'),
  ago: 9 * DAY,
  content:
    'Grazie a tutti, anche a chi è rimasto in piedi. Ecco il compito: una sedia di casa vostra, in due pagine.',
  to: EVERYBODY,
  replies: [
    { authorId: idOf('ilaria'), ago: 9 * DAY - 50, content: 'Vale per l’esame. Sì, anche lo sgabello.' },
  ],
  items: [
    {
      ...task('-9..2@23:30', 'Ritratto di una sedia: Chi l’ha fatta, come sta in piedi e chi ci si siede.'),
      homework: { groupId: MEMBERS_THERE, answers: answers() },
    },
  ],
});

/** Answers, newest first and 37 minutes apart. The oldest 70 have been checked. */
function answers(): StoredAnswer[] {
  // Oldest first, so repeats follow the first attempt. The student at index 10 is in all three
  // lists and hands in three times.
  const handedIn = [
    ...students,
    ...students.filter((_, index) => index % 5 === 0),
    ...students.slice(10, 15),
  ];
  // Index 0 lies 12,240 minutes back, half a day after the message, and index 1 12,203. From index
  // 331 on, dates would be in the future.
  return handedIn
    .map(({ id, surname }, index) => {
      // Works only before `reverse()`, while low indexes are the oldest. Checked answers at 0, 4,
      // 8 and so on get no comment.
      const isChecked = index < 70;
      return answer({
        studentId: id,
        date: wallClock(Date.now() - (8.5 * DAY - index * 37) * MINUTE),
        status: isChecked ? 'CHECKED' : 'SUBMITTED',
        comment: isChecked && index % 4 ? pickAt(index)(comments) : '',
        filename: `Sedia ${surname}.pdf`,
      });
    })
    .reverse();
}
