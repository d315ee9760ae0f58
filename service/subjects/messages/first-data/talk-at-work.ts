/** Messages in the Oxel "Ferri Arredi". Context 124 has none, and 125 has a single one. */
export const talkAtWork = `
110 anna 4m: La signora Rossi ha scelto la pietra grigia per l’isola. Marta, aggiorni tu la tavola?
  marta 2m: La carico entro mezz’ora.
105 noemi 11m a tutti: Oggi in mensa lasagne. Chi vuole la porzione senza besciamella lo scriva qui.
  omar 9m: Io!
  sofia 7m: Anch’io, grazie.
  riccardo 6m: Doppia besciamella per me, così siamo pari.
152 fabio 26m: Partiamo alle 7.30 con due furgoni. Serve ancora il paranco per il piano in pietra.
  claudio 18m: Il paranco è già sul Ducato.
130 riccardo 48m: La sezionatrice ha finito i pannelli della libreria. Avanza una lastra intera di noce.
111 federica 1h25m: Il foyer è libero un giorno solo. Tutti pronti alle 8, i dodici moduli già sul furgone.
  + event 5 08:00-17:00 Montaggio nel foyer: Si entra dal cortile. Chiedere del custode.
131 giorgio 2h10m: La tinta «miele» è più scura del campione. Non usatela finché non sento il fornitore.
  bruno 1h50m: Ho messo un cartello sul bancale.
  giorgio 35m: Ce la cambiano domattina.
115 alessia 2h40m: L’Hotel Belvedere conferma 24 testiere e vuole vedere prima due camere campione.
  + file Conferma ordine Hotel Belvedere.pdf
  + file Piante delle camere.pdf
1 anna 3h20m a tutti: Fra tre giorni alle 16 ci fermiamo tutti: la falegnameria compie quarant’anni.
  + event 3 16:00-18:00 Brindisi dei quarant’anni: In officina, tra la pialla e il banco grande.
  bruno 3h: Porto il vino di mio cugino.
  giulia 2h30m: Ci sarò volentieri.
102 bruno 4h30m: Da lunedì il primo turno comincia alle 6.30. Se per qualcuno è un problema, parliamone.
  jacopo 4h: Per me va bene.
104 paola 5h15m: Mancano tre ricevute: gasolio, ferramenta Belotti e il pranzo a Verona.
  elena 5h: Quella di Verona ce l’ho io.
150 ilaria 6h: Misure riprese con il laser: la parete della finestra è fuori squadra di 14 millimetri.
  + site rossi 1 2 Parete della finestra
  + site rossi 1 1 Attacchi dell’acqua
  + site rossi 2 3 Schizzo con le quote
  marta 5h40m: Meno male che abbiamo ricontrollato.
132 bruno 7h30m a Amministratori: Due ante della commessa Gentili hanno la venatura al contrario. Le fermo qui.
116 beatrice 9h: L’enoteca chiede se gli scaffali reggono anche le magnum. Chi ha fatto il calcolo?
  federica 8h20m: Io, e reggono. Metto la relazione nei documenti.
103 laura 11h: Vicino alla toupie servono i tappi per le orecchie. Ne ho ordinati altri duecento.
  + link https://sicurezza.example/rumore Quanto rumore è troppo
151 andrea 13h: Il rovere spazzolato arriva giovedì, certificato compreso.
  + file Certificato rovere.pdf
117 matteo 14h10m: In mansarda le ante grandi non girano sulle scale. Le passiamo dalla finestra?
  fabio 13h50m: Porto la scala esterna.
1 marta 15h a Ufficio tecnico: Ho riordinato i blocchi dei cassetti. Da oggi usate solo la cartella nuova.
  ilaria 14h: Finalmente!
118 andrea 17h: Il marmo del banco pane arriva in due pezzi, ma la giunta cade sotto la cassa.
110 marta 19h a tutti: Ecco la cucina con l’isola girata verso il giardino.
  + site rossi 5 0 Vista dall’ingresso
  + site rossi 5 2 Vista verso il giardino
  giulia 18h: Molto meglio così. La luce arriva fino al tavolo.
  anna 17h30m: Anche alla signora Rossi piace di più.
112 alessia 22h: Per il camerino di via Garibaldi tenda o porta a soffietto?
  beatrice 21h: Tenda, la porta la rompono in un mese.
152 anna 1d1h: Cose da fare prima di partire per casa Rossi.
  + done claudio 0 Prenotare il parcheggio: Due posti davanti al civico 14, dalle 8 alle 13.
  + task fabio 1 Proteggere le scale: Cartone e nastro fino al secondo piano.
130 tommaso 1d3h: Lama nuova montata sulla sezionatrice. I bordi del nobilitato sono perfetti.
  riccardo 1d2h: Confermo, niente più scheggiature.
120 laura 1d4h30m: Alle Betulle gli ospiti fanno il tifo per i montatori. Portate pazienza e caramelle.
  matteo 1d3h30m: Ho perso due volte a briscola.
105 sofia 1d5h a tutti: Trovato un paio di guanti da moto nello spogliatoio.
  matteo 1d4h: Miei! Grazie.
117 federica 1d6h: In mansarda Gentili l’altezza minima è 92 centimetri, non 95. Ho corretto le ante.
  + file Mansarda Gentili, tavola 4.pdf
113 alessia 1d8h: Il dottor Bianchi vorrebbe la reception pronta prima della riapertura.
  anna 1d7h: Ce la facciamo se l’elettricista finisce lunedì.
102 omar 1d10h: La bordatrice lascia un filo di colla. Ho pulito i rulli, ma va tenuta d’occhio.
104 anna 1d11h30m a Amministratori: Marta, prima di firmare il nuovo affitto guardiamo insieme il punto 7.
119 hamid 1d12h: Sotto la vernice degli scranni c’è la firma dell’ebanista: «G. Tironi, 1932».
  + photo sedia La firma sotto il bracciolo
  anna 1d11h: Che meraviglia. Lasciamola in vista.
114 ilaria 1d23h: Emma vuole l’oblò nel letto a castello. Pietro vuole una leva. Come li accontentiamo?
  jacopo 1d22h: Una leva che apre l’oblò.
118 beatrice 2d2h: Il panificio chiude solo dalle 14 alle 17. Montiamo a pezzi, un lato al giorno.
  fabio 2d1h: Tre giorni, allora. E il pane lo paghiamo noi.
131 jacopo 2d4h: Quanto deve asciugare il fondo prima della seconda mano?
  giorgio 2d3h: Quattro ore, sei se piove.
123 federica 2d5h30m: Villa Olmi: diciassette gradini e non sedici. Ho rifatto il conto con l’architetto.
122 noemi 2d6h: Alla fiera avremo un angolo di 32 metri quadri, con due lati aperti.
  + note Idee per lo stand: Niente cataloghi sui tavoli. Un cassetto da aprire, un’anta da accarezzare e il caffè.
  marta 2d5h: Il cassetto lo voglio in ciliegio.
104 elena 2d9h: Il commercialista passa alle 10, puntuale come sempre.
  + event 2 10:00-11:30 Commercialista: Portare il registro dei beni e le fatture di novembre.
1 laura 2d22h a tutti: Il calendario delle ferie è aperto. Scrivete le vostre settimane entro fine mese.
121 ilaria 3d30m: Il notaio chiede una scala scorrevole. Dice che non è per lui, è per il gatto.
  alessia 2d23h: Preventivo con e senza gatto.
123 hamid 3d1h: La prima rampa di Villa Olmi è incollata. Due giorni nei morsetti e poi si leviga.
  + photo officina La rampa nei morsetti
111 marta 3d4h: Il teatro ha approvato il campione in noce.
  federica 3d3h: Evviva!
120 daniela 3d7h: Per i corrimano delle Betulle niente spigoli: raggio minimo di 20 millimetri.
  + link https://norme.example/corrimano Corrimano negli edifici pubblici
150 giulia 3d9h a tutti: Vi mando la pianta aggiornata. Il pilastro accanto alla porta non si tocca.
  + file Pianta casa Rossi, revisione C.pdf
114 marta 3d12h: Per la scala contenitore bastano cinque cassetti. Il sesto era solo per simmetria.
121 nicola 3d22h: Per l’archivio del notaio servono 60 metri di guida in acciaio. In magazzino ne ho 18.
  andrea 3d21h: Ordinati gli altri.
103 laura 4d2h: Il corso antincendio vale per tutti quelli assunti quest’anno.
  + task sofia 9 Iscriversi al corso: Bastano il codice fiscale e la taglia della giacca.
1 fabio 4d5h a Squadra montaggio: Chi ha le chiavi del furgone bianco?
  matteo 4d4h: Nel cassetto, sotto i panini.
105 anna 4d8h a tutti: Benvenuta Sofia! Comincia oggi come apprendista. Offritele un caffè e una scopa.
  sofia 4d7h: Grazie a tutti. La scopa l’ho già trovata.
119 hamid 4d23h: Gli scranni si puliscono con acqua tiepida e molta calma.
112 marta 5d3h: Il banco di via Garibaldi passa dalla porta solo smontato. Ho diviso il piano in due.
152 claudio 5d5h: In via Mazzini il furgone alto non passa sotto l’arco. Si gira da piazza Dante.
130 bruno 5d6h: Sabato la sezionatrice resta ferma per la manutenzione.
  + done riccardo -1 Svuotare l’aspirazione: Prima che arrivi il tecnico.
125 federica 6d2h: La signora Sartori ha mandato tre tessuti per le ante. Il secondo si pulisce con una spugna.
131 giorgio 6d5h: Finita la prima mano sulle testiere di prova. Niente polvere, quindi niente corse.
116 andrea 6d8h: Le staffe dell’enoteca arrivano nere invece che ottone. Le tengo?
  beatrice 6d7h: Nere stanno meglio con le bottiglie.
115 anna 7d4h a tutti: Riunione con l’architetta dell’hotel: vuole vedere il legno «senza trucco».
  giulia 7d3h: Brava. Olio e basta.
151 marta 8d2h: Campioni approvati: rovere spazzolato, pietra grigia, maniglie a gola.
  + note Materiali approvati: Rovere spazzolato a olio, pietra grigia da 20 millimetri, gole in ottone brunito.
101 anna 9d3h: Per ogni commessa nuova aprite un contesto, così rilievo, ordini e foto restano insieme.
  beatrice 9d2h: E i preventivi persi?
  anna 9d1h: Anche quelli. Si impara di più.
113 ilaria 10d5h: Il colore della sala d’attesa sarà verde salvia. I pazienti ringraziano.
102 hamid 11d2h: Chi ha preso il mio pialletto? Quello con il manico blu.
  jacopo 11d1h: Ops. È sul mio banco.
122 noemi 12d6h: L’anno scorso alla fiera sono passate 900 persone. Quest’anno serve più caffè.
1 anna 14d a tutti: Da oggi anche i fornitori li avvisiamo da qui. Le mail restano per i clienti, i bigliettini per la spesa.
  bruno 13d22h: E la lavagna in officina?
  anna 13d21h: La lavagna non si tocca.
`;
