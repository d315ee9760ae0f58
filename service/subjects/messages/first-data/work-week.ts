/** Messages with the current tasks in the Oxel "Ferri Arredi": who does them, and until when. */
export const workWeek = `
102 bruno 1d14h: La settimana in officina. Chi finisce prima aiuta Hamid con la rampa.
  + task riccardo/bruno 0..1@12:00 Tagliare i pannelli del teatro: Noce, venatura verticale, numerati sul retro. [Lista di taglio.pdf]
  + task omar/bruno ..2@17:00 Bordare le testiere campione: Prima pulire i rulli della colla.
  + task giorgio/bruno 1@14:30..1@15:30 Provare la tinta nuova: Su un’anta di scarto, non sul banco. E nemmeno su Otto.
  + task nobody/bruno ..-1@12:00 Riportare indietro il pialletto di Hamid: Quello con il manico blu. Senza domande.
  + done tommaso/bruno -3..-2 Cambiare la lama: La vecchia va dall’arrotino, non nel cassetto.
  omar 1d13h: Se qualcuno trova il pialletto lo lasci sul mio banco, ci penso io.
  hamid 1d12h: Vi guardo.
110 marta 2d3h: Prima del montaggio da casa Rossi mancano queste.
  + task marta/anna -1..0@23:00 Aggiornare la tavola dell’isola: Pietra grigia, lato lungo verso il giardino. [Isola, tavola 7.pdf, Isola, misure.pdf]
  + task andrea/marta ..3 Confermare il piano in pietra: Chiedere se passa dalle scale, prima e non dopo.
  + task bruno/marta 1..4@12:00 Montare l’isola in officina: Una prova a secco, con le luci accese.
  + done ilaria/marta -4..-2 Verificare gli attacchi dell’acqua: Sono 4 centimetri più a sinistra che sul disegno.
  anna 2d2h: Per la pietra chiamo io il marmista, mi deve un caffè.
111 federica 2d8h: Libreria del teatro, ultimo giro di controlli.
  + task ilaria/federica -6..-1 Chiedere il permesso di scarico: Piazza Cavour, dalle 7 alle 9. Il modulo è allegato. [Modulo occupazione suolo.pdf]
  + task fabio/federica 5@08:00..5@17:00 Montare i dodici moduli: Un giorno solo, poi c’è lo spettacolo.
115 alessia 3d5h: Hotel Belvedere: vogliono vedere due camere campione.
  + task anna/alessia ..2@10:00 Scegliere il rovere delle testiere: Tre assi pronte vicino alla finestra.
  + task alessia/anna .. Trovare un nome alla sedia nuova: Senza fretta, ma non «Sedia nuova».
  + done beatrice/alessia ..-1 Mandare il preventivo corretto: Con 24 testiere, e non 42.
  beatrice 3d4h: Per 42 avevano già detto di sì, peccato.
122 noemi 4d3h a tutti: Conto alla rovescia per la fiera.
  + task noemi/anna -2..20 Disegnare lo stand: 32 metri quadri, due lati aperti, un cassetto da aprire.
  + task anna/noemi ..10 Scrivere l’invito ai clienti: Due righe. Se diventano tre, una è di troppo.
  + task nobody/noemi ..30 Prenotare le camere a Milano: Vicino alla metropolitana, e con la colazione.
  + done sofia/noemi -4..-3 Contare i cataloghi rimasti: Sono 212, e uno lo ha letto Otto.
104 anna 5d4h: Con calma, ma prima che passi il commercialista.
  + task paola/anna -4..1 Mettere in ordine le ricevute: Anche quella del pranzo a Verona.
  + task anna/elena -3..-1 Firmare il contratto d’affitto: Prima rileggere il punto 7. [Contratto d’affitto.pdf]
105 laura 6d5h a tutti: Piccole cose per stare bene tutti.
  + done nobody/omar ..-4 Aggiustare la macchinetta del caffè: Chi ci riesce beve gratis per un mese.
  + task nobody/laura .. Portare una pianta: Che sopravviva a noi.
  omar 5d3h: Fatto. Era la spina.
`;
