/** Texts of the provider in the two languages of the client. */
const texts = {
  number: { it: 'Numero di carta', en: 'Card number' },
  expiry: { it: 'Scadenza', en: 'Expiry date' },
  expiryForm: { it: 'MM / AA', en: 'MM / YY' },
  code: { it: 'Codice CVC', en: 'CVC code' },
  frame: { it: 'Dati della carta', en: 'Card details' },

  numberIncomplete: { it: 'Il numero della carta non è completo.', en: 'Your card number is incomplete.' },
  numberWrong: { it: 'Il numero della carta non è valido.', en: 'Your card number is not valid.' },
  expiryIncomplete: {
    it: 'La data di scadenza della carta non è completa.',
    en: 'The expiry date of your card is incomplete.',
  },
  expiryPast: { it: 'La carta è scaduta.', en: 'Your card has expired.' },
  codeIncomplete: {
    it: 'Il codice di sicurezza della carta non è completo.',
    en: 'The security code of your card is incomplete.',
  },

  bank: { it: 'La tua banca', en: 'Your bank' },
  question: { it: 'Confermi questo pagamento?', en: 'Do you confirm this payment?' },
  confirm: { it: 'Conferma', en: 'Confirm' },
  refuse: { it: 'Rifiuta', en: 'Refuse' },
  refused: {
    it: "Il pagamento non è stato confermato. Riprova o usa un'altra carta.",
    en: 'The payment was not confirmed. Try again, or use another card.',
  },
};

export type Word = keyof typeof texts;

export const words = (locale: string | undefined) => (word: Word) =>
  texts[word][locale === 'it' ? 'it' : 'en'];
