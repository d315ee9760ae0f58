/** Messages in Oxels other than "Ferri Arredi". */
export const talkElsewhere = `
202 bruno 32m a tutti: Il tetto è chiuso. Da oggi piove solo fuori.
  + photo lago Il tetto visto dal pontile | Le luci accese sono quelle degli elettricisti.
  anna 20m: Che sollievo!
211 carla 4h15m a tutti: I would keep the walls warm white and let the lake do the rest.
  giulia 3h50m: Sono d’accordo. Provo tre campioni sulla parete nord.
210 marta 1d2h: Il Comune ha risposto: manca una firma sulla tavola delle facciate.
  + task giulia 2 Firmare la tavola 3: In duplice copia, poi la porto io allo sportello.
203 anna 3d5h: Gli ulivi arrivano a marzo. Prima bisogna rifare il muretto.

302 bruno 1h45m a tutti: Terzo preventivo per il tetto. È il più caro, ma comprende il ponteggio.
  + file Preventivo tetto Lattoneria Brambati.pdf
  lorenzo 1h10m: Allora è il più economico.
301 bruno 2d3h a tutti: L’assemblea si fa in sala caldaie. Portate una sedia.
  + event 6 20:30-22:00 Assemblea: Tetto, cancello e la cantina del signor Mauri.
301 lorenzo 2d20h a tutti: In cantina c’è questa, dal 2009. Di chi è?
  + photo sedia Sedia senza padrone | Regge ancora, e il cuscino è quasi nuovo.
  bruno 2d19h: Dei libri, direi.
301 bruno 3d2h a tutti: Le regole della cantina, per chi le ha perse di nuovo.
  + note Regole della cantina: <p>Ognuno nel suo scomparto. La luce si spegne, la porta si chiude, <strong>il salame del signor Mauri non si tocca</strong>.</p>
3 nicola 4d6h: Ho trovato un mazzo di chiavi nell’ascensore. È in portineria.

401 marta 55m: Prova generale spostata alle 20. La chiesa è riscaldata, per una volta.
  alessia 40m: Evviva, canto senza guanti.
402 irene 1d7h: Ho ricopiato la parte dei contralti: la pagina 3 era al contrario.
  + file Contralti, pagina 3 diritta.pdf
4 marta 5d2h a tutti: Ci manca un tenore. Se vostro cugino canta sotto la doccia, portatelo.

501 davide 2h20m a tutti: La prova pratica si fa in cortile. Scarpe chiuse, per favore.
  + event 8 09:00-13:00 Prova pratica antincendio: Estintori, coperta e uscita di emergenza.
  + file Programma del corso antincendio.pdf
  + file Regole della prova pratica.pdf
510 bruno 9h15m a tutti: Ho aggiunto la dispensa sugli estintori. Sono dodici pagine, sei di figure.
  + file Dispensa estintori.pdf
502 laura 2d8h: Chi ha l’attestato di primo soccorso in scadenza riceve una mail lunedì.
  elena 2d6h: Il mio scade a giugno.

601 irene 3h10m: Le Coccinelle cercano scatole di cartone per costruire una balena.
  ilaria 2h55m: Ne ho una da frigorifero!
602 anna 1d9h: Porto io i tavoli della festa. Qualcuno pensa alle tovaglie?
6 irene 6d4h a tutti: Lunedì la scuola apre alle 9 per la riunione delle maestre.

701 giulia 2h35m a tutti: Rilievo delle facciate finito. Sotto l’intonaco c’è una finestra del Quattrocento.
  + picture key 701 La finestra ritrovata
  marta 2h5m: Cambia tutta la tavola, ma ne vale la pena.
702 anna 1d4h: Le capriate della cascina sono sane. Si possono tenere a vista.
7 giulia 7d5h: Lo studio resta chiuso il 7 gennaio.

801 andrea 5h30m: Il listino del noce sale del sei per cento da gennaio. Ordiniamo prima?
  anna 5h: Sì, due pacchi.
802 hamid 1d1h: Il rovere in fondo al capannone è al 12 per cento di umidità. Si può lavorare.
8 anna 8d3h: Il muletto va alla revisione.
  + done hamid -2 Portare il muletto in officina: Entro le 9, con il libretto.

901 irene 1h5m a tutti: Questa settimana nelle cassette: cavolo nero, finocchi, arance e una zucca per due.
  + picture food 901 La cassetta di martedì
  bruno 45m: La zucca è più grande di mio nipote.
902 lorenzo 10h20m: Il giro di Città Alta parte alle 15, prima c’è il mercato.
9 irene 5d7h a tutti: Cerchiamo due persone per la raccolta del sabato. Si paga in verdura.

1002 lorenzo 1h35m: Domenica sole e vento debole. Ritrovo alle 8, chi buca paga il caffè.
  + link https://percorsi.example/monte-isola Il giro su una mappa
  anna 1h15m: Ho due camere d’aria di scorta.
1001 matteo 2d5h: La salita di Selvino è riaperta. Asfalto nuovo fino al terzo tornante.
10 fabio 6d6h: Vendo un manubrio da corsa, quasi mai usato in discesa.

1101 anna 6h40m: Traghetto prenotato: partenza alle 21.30, due cabine e il furgone.
  + file Biglietti del traghetto.pdf
  elena 6h10m: Porto io i giochi per i bambini.
1102 marta 3d2h: Questa ha il parcheggio all’ombra.
  + link https://spiagge.example/cala-sisine Cala Sisine

1202 lorenzo 7h50m: Chi riconosce il signore con il cappello? La diapositiva è del 1983.
  + picture photo 1202 Matrimonio, 1983
  anna 7h20m: È lo zio Piero, prima dei baffi.
1201 bruno 4d3h: La scatola «Adamello» è in ordine.
12 lorenzo 9d4h: Lo spazio è finito. Prima di caricare altro bisogna togliere i doppioni.

1301 daniela 8h30m: Nessuno ha indovinato l’assassino. Io sospettavo del bibliotecario.
  laura 8h5m: Anch’io!
1302 irene 1d11h: Sabato apro io, qualcuno chiude alle 18?
  anna 1d10h: Ci sono.

1401 elena 2h50m: Le scatole dalla 40 alla 52 sono fragili. La 47 è la macchina del caffè.
  claudio 2h15m: La 47 viaggia con me.
1402 anna 2d7h: La rete nella nuova sede funziona. Le finestre del secondo piano un po’ meno.

1501 andrea 3h35m a tutti: Si potano i primi tre filari. A mezzogiorno polenta per tutti.
  + event 4 08:30-12:30 Potatura: Forbici e stivali. I guanti ci sono.
  anna 3h5m: Vengo con mia figlia.
1502 lorenzo 2d1h a tutti: Il rosso del 2024 sa di ciliegia. O forse è la botte.
1502 andrea 11d4h a tutti: Etichetta nuova. La farfalla l’ha voluta Hamid.
  + photo lago Il vigneto visto dall’altra riva | La farfalla è in basso a destra, ma non si vede.
  + picture glass 1503 Prova di etichetta
  + film Otto assaggia il mosto
1501 andrea 12d1h a tutti: Chi ha un sabato libero?
  + task lorenzo/andrea ..4@12:00 Affilare le forbici da potare: Tutte e sei, anche quella di Hamid.
  + done hamid/andrea -11..-9 Legare i tralci: Con il salice, come si è sempre fatto.
1502 hamid 12d3h a tutti: Le temperature della fermentazione, per chi non si fida del naso.
  + file Temperature di cantina.xlsx
  + file Analisi del rosso.pdf = Analisi del rosso | Tutto nella norma, anche la ciliegia.
1502 lorenzo 13d2h a tutti: Come si travasa, spiegato a mio genero.
  + note Travaso: <ol><li>Lavare tutto.</li><li>Lavare di nuovo.</li><li>Travasare piano, senza svegliare il fondo.</li></ol>
15 andrea 10d2h: I conti della vendemmia sono nei documenti.

1601 irene 4h50m: Il banco 12 resta vicino alla fontana.
1602 lorenzo 3d6h: In via Pignolo regalano un pianoforte. Bisogna solo portarlo giù dal quarto piano.
  laura 3d5h: «Solo».

1701 daniela 5h45m: Mercoledì si smalta. Mettetevi qualcosa di vecchio.
1702 noemi 2d10h: La mia ciotola è uscita dal forno con una gobba. La chiamerò «Dromedario».
  + picture paint 1702 Dromedario

1801 fabio 1h55m: Siamo in nove. Qualcuno ha un cognato?
  omar 1h40m: Il mio gioca male, ma porta le arance.
1802 claudio 3d8h: In cassa ci sono 34 euro e un fischietto.

3201 lorenzo 16d2h a tutti: Prenotata la prima uscita. Chi soffre il mare ricordi che è un lago.
  + event sab+1 09:00-16:00 Uscita verso Monte Isola: Vento previsto, pranzo al sacco.
32 andrea 18d5h a tutti: Il libretto del motore che tossisce.
  + file Libretto del motore.pdf
3202 anna 19d3h a tutti: Che cosa c’è a bordo, così nessuno porta il quarto cavatappi.
  + note A bordo: Due cime, sei giubbotti, tre cavatappi e nessuna ancora.
32 lorenzo 20d2h a tutti: Eccola.
  + photo lago La nostra barca | È quella rossa. La casa purtroppo non è nostra.

38 anna 21d4h a tutti: La piazza è nostra per tre giorni. Il Comune chiede solo di non tagliare gli alberi.
  marta 21d2h: Peccato, ce n’è uno proprio davanti al palco.
3802 alessia 22d3h: Ai parcheggi mancano otto persone. Offriamo gilet e simpatia.
  claudio 22d1h: Vengo, se il gilet è della mia misura.
3803 andrea 23d5h a tutti: Il cestaio vuole l’acqua, il liutaio il silenzio. Li metto lontani.
3801 hamid 24d2h a tutti: Sabato alle 11 mostro come si fa una coda di rondine. Portate gli occhiali.
`;
