/** A note as the rich text editor creates it, with colours and widths in the markup. */
const guide = `
  <h2>Prima la storia, poi le misure</h2>
  <p>Chi guarda un mobile vuole sapere <strong>per chi</strong> è nato. Le misure le cerca dopo, <em>se</em> la storia gli è piaciuta.</p>
  <ul>
    <li>Una frase su chi lo userà.</li>
    <li>Una sul legno, con il suo nome: <span style="color: #8d5524">noce nazionale</span>, non «legno scuro».</li>
    <li>Una su ciò che <strong>non</strong> si vede.</li>
  </ul>
  <h3>Tre esempi</h3>
  <table style="width: 100%">
    <thead><tr><th>Prima</th><th>Dopo</th></tr></thead>
    <tbody>
      <tr><td>Tavolo 180 × 90</td><td>Il tavolo dove in otto si sta larghi</td></tr>
      <tr><td>Anta con fermo</td><td>Si chiude da sola, in silenzio</td></tr>
      <tr><td>Finitura a olio</td><td style="background-color: #fbf0cf">Le macchie di vino se ne vanno</td></tr>
    </tbody>
  </table>
  <p>Altri esempi nel <a href="https://scrittura.example/mestieri">quaderno dei mestieri</a>.</p>`.replaceAll(
  /\n */g,
  '',
);

/** Messages of a course in "Ferri Arredi", with every kind of attachment that a message can have. */
export const talkInClass = `
106 bruno 15d3h a tutti: Ho contato le pagine viste prima e dopo il corso. Non dico niente, guardate il grafico.
  + report visite-catalogo Visite al catalogo, mese per mese | Si aggiorna ogni notte.
  noemi 15d2h: Lo stampo e lo appendo in mensa.
106 anna 15d5h a tutti: Ultimo compito, questo lo correggo io: raccontate il vostro attrezzo preferito in dieci righe. Niente marche, niente prezzi.
  + homework 16 4 (bruno SUBMITTED, sofia CHECKED) Il mio attrezzo: Dieci righe e una foto, anche storta.
  carla 15d4h: Can guests do it too? I have a tape measure with a long story.
  anna 15d4h: Of course!
106 noemi 15d7h a tutti: Per chi vuole portarsi avanti.
  + homework 16 12 () Un minuto di filmato: Le mani, il rumore, il mobile finito. In quest’ordine. [Esempio di scaletta.pdf]
106 noemi 16d1h a tutti: I testi per le etichette della fiera: ne bastano tre a testa.
  + homework 16 6 (anna SUBMITTED, bruno CHECKED, carla SUBMITTED) Tre etichette: Al massimo venti parole l’una. [Etichette 2024.pdf, Misure dei cartellini.pdf]
  riccardo 16d: Venti parole? Io parlo così poco che me ne avanzano.
106 noemi 17d2h a tutti: Corretti quasi tutti. Bravi, e meno aggettivi!
  + homework 16 -3 (anna CHECKED, bruno SUBMITTED, carla CHECKED) Descrivere una sedia: Senza scrivere «comoda», «elegante» e «unica».
106 noemi 17d6h a tutti: Chi fa che cosa per la pagina nuova.
  + task anna 5 Scegliere la foto di apertura: Una sola, orizzontale, con una persona dentro. [Provini.pdf, Formati.pdf]
  + task bruno -2 Raccontare la sezionatrice: Cinque righe che capisca anche mia nonna.
  + done sofia 1 Rileggere i testi: Caccia ai refusi, premio in cioccolata.
  bruno 17d5h: Cinque righe sono tante.
106 noemi 18d4h a tutti: Prossimo incontro. Chi ha una macchina fotografica la porti, chi ha un telefono pure.
  + event 7 17:00-18:30 Fotografare il legno: Luce di lato, sfondo vuoto, niente flash. In sala verniciatura, che è la più luminosa.
106 noemi 18d8h a tutti: La guida che avevo promesso. Leggetela con un mobile davanti.
  + note Raccontare un mobile in tre frasi: ${guide}
  marta 18d7h: La frase sul vino la rubo per il sito.
106 omar 19d2h a tutti: Questa pagina spiega bene la luce di lato.
  + link https://fotografia.example/luce-di-lato Luce di lato, spiegata con una mela
106 jacopo 19d3h a tutti: E questa è piena di esempi.
  + link https://fotografia.example/esempi/interni/cucine-e-soggiorni?ordine=recenti&pagina=2
106 noemi 20d1h a tutti: Tutte le dispense in un colpo solo, così la smettete di chiedermele in corridoio.
  + file 1 Le parole del legno.pdf = Le parole del legno | Venatura, fibra, nodo: quando usarle, e quando lasciar perdere.
  + file 2 Fotografare con il telefono.pdf
  + file 3 Titoli che si ricordano.pdf
  + file 4 Un minuto di filmato.pdf
  + file 5 Errori da non rifare, con le scuse e le spiegazioni di chi li ha fatti la prima volta.pdf
  + file 6 Esercizi.pdf
  giorgio 20d: Nella quinta ci sono io, vero?
  noemi 20d: Pagina 3.
106 ilaria 20d5h a tutti: I disegni della cucina prova sono qui, se a qualcuno servono per il testo.
  + dropbox Cucina prova, tavole.pdf
106 federica 20d6h a tutti: Il foglio con i nomi dei legni in quattro lingue. Correggete pure.
  + googledrive Nomi dei legni.xlsx
106 alessia 20d7h a tutti: La presentazione che usiamo con gli alberghi. Ha 48 pagine: ecco perché serve il corso.
  + onedrive Presentazione alberghi.pptx
106 sofia 21d2h a tutti: Il mio primo filmato! Si vede anche Otto che ruba un truciolo.
  + film Come nasce un cassetto | Girato con il telefono appoggiato al barattolo della colla.
  matteo 21d1h: Otto è il migliore della squadra.
106 noemi 21d5h a tutti: Guardate come tengono ferma la camera. Tutto qui il segreto.
  + youtube https://www.youtube.com/watch?v=sedia-noce1 wood 61 = Una sedia dal tronco | Una sola inquadratura, e nessuna fretta.
106 hamid 21d6h a tutti: Questo invece è girato male, ma non riesco a smettere di guardarlo.
  + youtube https://www.youtube.com/watch?v=pialla-lung
106 carla 21d9h a tutti: A slow one about a joiner in Bristol. No words at all, and you understand everything.
  + vimeo https://vimeo.com/100000000001 = The Joiner | Bristol, one winter morning.
106 sofia 21d20h a tutti: Un anno di cantieri in sessanta scatti. Scegliete il vostro, poi li stampiamo per il corridoio.
  + photo officina Prima di cominciare | Le sette e mezza. Il caffè è appena fuori dall’inquadratura.
  + photo cassetto Ispezione a sorpresa | Otto controlla che i trucioli ci siano tutti. Uno manca.
  + photo sedia Pausa | La sedia di Hamid, quando Hamid non c’è.
  + photo libreria Quasi finita
  + 5 × site marchetti # 0 Casa Marchetti, visita #
  + 5 × site valsecchi # 0 Studio Valsecchi, visita #
  + 5 × site pezzotta # 0 Cucina Pezzotta, visita #
  + 5 × site rosso # 0 Caffè Rosso, visita #
  + 5 × site nembro # 0 Biblioteca di Nembro, visita #
  + 5 × site rossi # 1 Cucina Rossi, visita #
  + 5 × site marchetti # 2 Casa Marchetti, da vicino, visita #
  + 5 × site valsecchi # 1 Studio Valsecchi, da vicino, visita #
  + 5 × site pezzotta # 2 Cucina Pezzotta, da vicino, visita #
  + 5 × site rosso # 3 Caffè Rosso, in piedi, visita #
  + 5 × site nembro # 2 Biblioteca di Nembro, da vicino, visita #
  + site fiera 5 3 L’ultima della giornata
  hamid 21d19h: La mia sedia! Quella foto la voglio io.
106 marta 21d23h a tutti: Alta, larga o quadrata? Per la pagina nuova il formato conta quanto la foto.
  + photo libreria La libreria del notaio | Noce nazionale, quattro ripiani e una scala che scorre. Il notaio dice che la scala è per il gatto. Il cane non è compreso nel prezzo.
  + photo lago Sera sul lago | Larga così sta bene solo in cima alla pagina.
  + photo sedia Una sedia al sole
  + photo officina Il banco grande | Luce da sinistra, come ci ha insegnato Noemi.
  noemi 21d22h: Quella alta sul telefono, quella larga sul computer. E la sedia dappertutto.
106 noemi 22d1h a tutti: Le tinte della pagina nuova, e la prima bozza del pieghevole.
  + file without preview Tinte per la pagina nuova.zip | Cinque colori presi dai nostri legni.
  + file without preview Bozza del pieghevole.pdf
106 marta 22d2h a tutti: La stessa cucina in sette momenti della giornata. Quale mettiamo in copertina?
  + onedrive picture kitchen 61 Ore 7
  + onedrive picture sun 62 Ore 9
  + onedrive picture kitchen 63 Mezzogiorno
  + onedrive picture leaf 64 Ore 15
  + onedrive picture food 65 Ore 17
  + onedrive picture heart 66 Tramonto
  + onedrive picture lake 67 Notte
  anna 22d1h: Ore 17, senza dubbio.
  bruno 22d: Mezzogiorno. Si vede il pane.
106 tommaso 22d5h a tutti: Quattro prove con lo stesso pannello. Cambia solo la finestra.
  + googledrive picture wood 71 Finestra chiusa
  + googledrive picture wood 72 Mezza aperta
  + googledrive picture wood 73 Aperta
  + googledrive picture sun 74 Aperta, con il sole
106 giorgio 22d8h a tutti: Tre tinte, stessa luce.
  + dropbox picture paint 81 Miele
  + dropbox picture tree 82 Muschio
  + dropbox picture beach 83 Polvere
106 bruno 23d1h a tutti: Prima e dopo. Non dico quanto tempo c’è in mezzo.
  + private picture tools 91 Prima
  + private picture wood 92 Dopo
  sofia 23d: Due settimane?
  bruno 23d: Due anni.
106 noemi 23d5h a tutti: Cominciamo con una foto sola. Che cosa vedete? Scrivetelo qui sotto, la prima cosa che vi viene in mente.
  + picture tree 99 La foto misteriosa
  omar 23d4h: Un bosco.
  jacopo 23d4h: Un armadio che non sa ancora di esserlo.
  noemi 23d3h: Jacopo ha già capito il corso.
106 noemi 24d a tutti: Benvenuti! Qui impariamo a raccontare quello che facciamo: con le foto, con i filmati e con le parole giuste. ¶¶ Ci vediamo ogni giovedì alle 17, per sei settimane. Non servono né una macchina fotografica né un bel voto in italiano. Serve un mobile che vi sta simpatico. ¶¶ Ogni settimana c’è un piccolo compito. Chi non lo fa porta i pasticcini, chi lo fa li mangia.
`;
