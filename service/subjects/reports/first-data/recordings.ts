/*
 * Makes up 48 recordings of children from short texts. The mood chosen for a recording decides
 * which beginnings and endings may be combined and which of the four scores is the highest. Child,
 * age, dates and confidence are calculated from the index, and the dates count back from the
 * current day. Each result has two parts: `record` is enough for a list, and `details` is added
 * when a single recording is requested.
 */
import type { AudioDetail, AudioRecord, Sentiment } from '../../../../src/contract/reports';
import { dayAt } from '../../../data/days';
import { entries, lines, many, pickAt } from '../../../data/many';

/**
 * `signedURL` is left out because it is issued for each request and can't be stored. Leaving out
 * the keys of `AudioRecord` as well keeps each value in one place.
 */
export interface StoredRecording {
  readonly record: AudioRecord;
  /** Fields that only the request for a single recording returns. */
  readonly details: Omit<AudioDetail, keyof AudioRecord | 'signedURL'>;
}

/**
 * Texts of the recordings by mood: beginnings as `area | subject | text`, and endings. Each ending fits all beginnings
 * of its mood.
 */
const stories: Record<Sentiment, [beginnings: string, endings: string]> = {
  POSITIVE: [
    `
    Natura | Il nido | Sul balcone della nonna è nato un merlo, e ha il becco giallo giallo.
    Giochi | La capanna | Con le coperte abbiamo fatto una capanna, e dentro c’era anche il gatto.
    Famiglia | La torta | Ho fatto la torta con il papà, e l’uovo l’ho rotto io, tutto intero nella ciotola.
    Amici | La bicicletta | Vado in bici senza rotelle! Pietro mi correva dietro e non mi ha preso.
    Scuola | Il semino | Il mio semino è diventato un fagiolo, ed è il più alto di tutti.
    Sogni | La balena | Ho sognato una balena che mi portava a scuola, e la maestra diceva: parcheggiala lì.`,
    `
    Ero così felice che ho fatto tre salti.
    Poi abbiamo riso tantissimo.
    È stata la cosa più bella di tutta la settimana.
    L’ho raccontato anche al dottore.
    La maestra ha detto di farne un disegno, e io l’avevo già fatto.`,
  ],
  NEGATIVE: [
    `
    Amici | La pala | Marco mi ha preso la pala, e non me l’ha più ridata.
    Famiglia | Il pesce rosso | Il nostro pesce rosso è morto, e l’abbiamo messo sotto la rosa.
    Paure | Il temporale | Stanotte c’era il temporale, e il letto ha tremato.
    Scuola | La torre | Avevo fatto una torre altissima, e qualcuno l’ha buttata giù.
    Salute | Il dente | Mi fa male il dente davanti, e non posso mangiare la mela.
    Giochi | Il palloncino | Il mio palloncino è volato via, sopra la chiesa.`,
    `
    Ho pianto un pochino.
    Non è giusto.
    Volevo solo che venisse la mamma.
    Adesso non ne voglio più parlare.
    Mi è rimasta la rabbia, ma solo in un piede.`,
  ],
  NEUTRAL: [
    `
    Scuola | Il pranzo | A pranzo c’era la pasta, poi il pollo, poi la pera.
    Famiglia | La strada | Per venire qui passiamo dal ponte, e poi dal panettiere.
    Natura | I sassi | Ho nove sassi: quattro grigi, quattro bianchi e uno con un buco.
    Giochi | I trenini | Il treno blu va nella galleria, e quello rosso aspetta.
    Salute | La visita | Il dottore mi ha misurato: un metro e un po’.
    Famiglia | I calzini | I calzini di mio fratello stanno nel cassetto in basso.`,
    `
    Tutto qui.
    Poi siamo andati in cortile.
    Me l’ha chiesto la maestra, e io l’ho detto.
    Mi pare che fosse martedì.
    Altro non so.`,
  ],
  MIXED: [
    `
    Famiglia | La sorellina | È nata la mia sorellina. È bella, ma piange sempre quando dormo.
    Scuola | La recita | Nella recita facevo l’albero. Io volevo fare il lupo, però l’albero aveva le mele vere.
    Natura | Il mare | L’acqua del mare era fredda e salata, ma poi non volevo più uscire.
    Amici | Il trasloco | Emma cambia casa e non viene più qui, però mi ha regalato il suo coniglio di stoffa.
    Salute | Il cerotto | La puntura mi ha fatto male, ma il cerotto ha i dinosauri.
    Paure | Il buio | Il buio mi fa paura, ma con la torcia è come una grotta.`,
    `
    Un po’ mi piace e un po’ no.
    Devo ancora pensarci.
    Alla fine ho riso, ma prima no.
    La nonna dice che è normale.
    Domani vediamo.`,
  ],
};

/**
 * Follows the order in which `stories` is written. The number of moods also sets the pace at which
 * the texts advance.
 */
const moods = Object.keys(stories) as Sentiment[];

/** All beginnings in a row: a recording of several minutes with a long text. */
const allOfThem = (): string =>
  moods
    .flatMap((mood) => lines(stories[mood][0]))
    .map((story) => story.split(' | ')[2])
    .join(' E poi… ');

/**
 * The position in this list decides the age, so inserting a name changes the ages of those after
 * it. The length of a name also selects the pitch of the voice.
 */
const children = entries(`
  Ada, Bianca, Cesare, Dalia, Elia, Fatima, Giosuè, Irene, Jonas, Lea, Maria Vittoria, Noemi, Omar, Pietro, Rania, Sofia,
  Tobia, Uma, Vera, Yusuf, Zoe, Brando, Nina`);

/** 48 recordings of the context "Sezione Coccinelle", enough for three pages, the newest first. */
export const firstRecordings = (): StoredRecording[] =>
  many(48, (pick, index) => {
    const mood = pick(moods);
    // Counts the recordings of each mood separately, so that all texts of a mood are used.
    const next = pickAt(Math.floor(index / moods.length));
    const [beginnings, endings] = stories[mood].map(lines);
    // The same `next` is used again below for the ending, so both are taken at the same step. For
    // indexes 4 to 7 that is step 1.
    const [section, content, words] = next(beginnings).split(' | ');
    // With 23 children, indexes 0, 23 and 46 all belong to Ada. Age and registration date depend
    // on this number alone and therefore agree in all recordings of a child.
    const child = index % children.length;
    // Three recordings fall on each day, from yesterday back to 16 days ago. Hours run from 10 to
    // 15 and minutes from 10 to 59, so they have two digits without padding. Index 4 is two days
    // ago at 14:38.
    const uploaded = dayAt(
      String(-1 - Math.floor(index / 3)),
      `${10 + (index % 6)}:${10 + ((index * 7) % 50)}`,
    );
    // Ids fall from 4699 to 4652, and the ages go from 3 to 10. The confidence lies between 0.78
    // and 0.98. Only the first recording gets the long text. Registration is 60 to 258 days ago,
    // and so comes before any upload. The share of the main mood ranges from 62 to 96 percent.
    return {
      record: {
        id: 4699 - index,
        uploadDate: uploaded,
        section,
        content,
        username: children[child],
        age: 3 + Math.floor(child / 3),
        audio_sentiment: mood,
        text_confident_average: (78 + ((index * 5) % 21)) / 100,
      },
      details: {
        audio_text: index === 0 ? allOfThem() : `${words} ${next(endings)}`,
        registration_date: dayAt(String(-60 - child * 9), '09:30'),
        upload_date: uploaded,
        ...scoresFor(mood, 62 + ((index * 4) % 35)),
      },
    };
  });

/** Distributes 100 percent over the four moods. `percent` is the share of the main one. */
function scoresFor(mood: Sentiment, percent: number) {
  const rest = 100 - percent;
  // Rounds one share up and one down; the third takes what remains, so the sum is exactly 100. For
  // 62 percent the others are 23, 11 and 4, and for 96 percent they are 3, 1 and 0.
  const [first, second] = [Math.ceil(rest * 0.6), Math.floor(rest * 0.3)];
  const others = [first, second, rest - first - second];
  // `pop` takes the smallest share first, so the order of the calls below matters: a positive
  // recording with 62 percent gets 0.04 neutral, 0.11 mixed and 0.23 negative. Three of the four
  // calls take a share, which is why the list never runs out.
  const score = (one: Sentiment) => (one === mood ? percent : others.pop()!) / 100;
  return {
    sentiment_positive: score('POSITIVE'),
    sentiment_neutral: score('NEUTRAL'),
    sentiment_mixed: score('MIXED'),
    sentiment_negative: score('NEGATIVE'),
  };
}
