import type { StoredBio } from '../data';

/**
 * Texts in which people introduce themselves, by Oxel. Blank lines separate paragraphs. Some texts are long, others
 * empty.
 */
export const firstBios: StoredBio[] = [
  {
    oxelId: 1,
    uid: 'anna-ferri',
    user_oxel_title: 'Titolare',
    bio: `Per i preventivi scrivete a me. Per tutto il resto c’è quasi sempre qualcuno che lo sa meglio.

Ho cominciato a nove anni, spazzando la segatura nella bottega di mio nonno. A venti volevo fare l’architetta, a ventisei ho capito che dei disegni mi piaceva soprattutto il momento in cui diventano mobili, e sono tornata. Oggi siamo in più di venti e la segatura la aspira una macchina, ma il lunedì mattina apro ancora io.

Le cucine che abbiamo finito sono su https://ferriarredi.example/lavori?tipo=cucine&anno=tutti. Se volete vedere come nasce un tavolo, la porta dell’officina è aperta il primo sabato del mese: www.ferriarredi.example/officina.`,
  },
  {
    oxelId: 2,
    uid: 'anna-ferri',
    user_oxel_title: 'Padrona di casa',
    bio: 'Le chiavi sono dal vicino.',
  },
  {
    oxelId: 4,
    uid: 'anna-ferri',
    user_oxel_title: 'Soprano',
    bio: 'Seconda fila, vicino alla finestra.',
  },
  {
    oxelId: 10,
    uid: 'anna-ferri',
    user_oxel_title: 'Gregaria',
    bio: 'Ho sempre una camera d’aria di scorta.',
  },
  {
    oxelId: 38,
    uid: 'anna-ferri',
    user_oxel_title: 'Presidente, per alzata di mano',
    bio: `Se una cosa non è compito di nessuno, è mio.

Il regolamento della gara di taglio sta su https://festadellegno.example/gara. Leggetelo prima di allenarvi: l’anno scorso due squadre sono arrivate con la motosega, e la gara è a mano. Chi vuole esporre riceve una piazzola di tre metri per tre, un tavolo, una presa e un buono per la polenta. Chi vuole solo dare una mano scelga un gruppo, e se non sa quale scelga i parcheggi: lì non bastiamo mai.

Durante i tre giorni non rispondo alle mail. Mi trovate vicino al tronco più grande, con il megafono.`,
  },
  {
    oxelId: 1,
    uid: 'bruno-marchetti',
    user_oxel_title: 'Capo officina',
    bio: 'Turni, macchine, ferie.',
  },
  {
    oxelId: 3,
    uid: 'bruno-marchetti',
    user_oxel_title: 'Amministratore, scala B',
    bio: `Ho accettato per un anno. Era il 2016.

Tengo io i verbali, i preventivi e le chiavi della cantina. Per i guasti urgenti telefonate, anche di notte: se perde acqua, prima chiudete il rubinetto generale, che è dietro la bicicletta del signor Mauri. Per i guasti non urgenti scrivete qui, così resta una traccia e non ce ne dimentichiamo in tre. Per i rumori del sabato sera provate prima a suonare alla porta con una bottiglia: di solito funziona, e a volte vi invitano.

Il regolamento è su https://condominio.example/via-verdi-12/regolamento.`,
  },
  {
    oxelId: 10,
    uid: 'bruno-marchetti',
    user_oxel_title: 'Meccanico di strada',
    bio: 'Catene, freni e una parola buona in salita.',
  },
  {
    oxelId: 35,
    uid: 'bruno-marchetti',
    user_oxel_title: 'Secondo padrone',
    bio: 'Lo porto fuori alle sei. Lui porta fuori me.',
  },
  {
    oxelId: 1,
    uid: 'carla-bennett',
    user_oxel_title: 'Interior designer',
    bio: `I choose colours, fabrics and lamps for the rooms that Anna’s people fill with furniture.

I trained as a theatre set designer in Bristol, which taught me two things: every room has an audience, and nobody looks where you expect them to. I came to Bergamo for a weekend in 2011 to see a chair. I bought the chair, missed the flight, and have been coming back ever since.

My paint samples live at https://bennettinteriors.example/samples. Please look at them by daylight, on the wall they are meant for, and never on a phone.`,
  },
  {
    oxelId: 2,
    uid: 'carla-bennett',
    user_oxel_title: 'Colours and curtains',
    bio: 'The lake does most of the work.',
  },
  {
    oxelId: 1,
    uid: 'jacopo-leone',
    user_oxel_title: 'Apprendista',
    bio: `Sto imparando a fare le pagine web: <img src="x" onerror="alert('Ciao!')"> Qui doveva apparire una foto. <b>Torno agli incastri.</b>`,
  },
  { oxelId: 4, uid: 'marta-rinaldi', user_oxel_title: 'Direttrice', bio: '' },
];
