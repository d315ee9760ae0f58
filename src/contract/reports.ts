/** Costs of an article as entered by a user. All fields are strings. */
export interface CostReportForm {
  article: string;
  production_cost_calculated: string;
  last_price: string;
  description: string;
}

/** Costs and margin of an article. The service adds all fields that are not in the form. */
export interface CostReportRow extends CostReportForm {
  id: number;
  /** Actual production cost, from the customer's management system. */
  production_cost_from_gamma: string;
  diff: string;
  diff_percentage: string;
  margin: string;
  marker: 'green' | 'yellow' | 'red' | 'error';
}

export type Sentiment = 'POSITIVE' | 'NEGATIVE' | 'NEUTRAL' | 'MIXED';

/** Voice recording of a child, with the sentiment detected in it. */
export interface AudioRecord {
  id: number;
  uploadDate: string;
  section: string;
  content: string;
  username: string;
  age: number;
  audio_sentiment: Sentiment;
  text_confident_average: number;
}

export interface AudioDetail extends AudioRecord {
  audio_text: string;
  /** Date on which the child was registered. */
  registration_date: string;
  upload_date: string;
  sentiment_positive: number;
  sentiment_neutral: number;
  sentiment_mixed: number;
  sentiment_negative: number;
  /** URL of the audio file. Needs no session, but expires. */
  signedURL: string;
}
