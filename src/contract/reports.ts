/** What people tell of the costs of an article. All of it is text. */
export interface CostReportForm {
  article: string;
  production_cost_calculated: string;
  last_price: string;
  description: string;
}

/** What it costs to make an article, and what is left. All but the form is worked out by the service. */
export interface CostReportRow extends CostReportForm {
  id: number;
  /** What it really cost. */
  production_cost_from_gamma: string;
  diff: string;
  diff_percentage: string;
  margin: string;
  marker: 'green' | 'yellow' | 'red' | 'error';
}

export type Sentiment = 'POSITIVE' | 'NEGATIVE' | 'NEUTRAL' | 'MIXED';

/** What a child has told, and what was heard in it. */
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
  /** Of the child. */
  registration_date: string;
  upload_date: string;
  sentiment_positive: number;
  sentiment_neutral: number;
  sentiment_mixed: number;
  sentiment_negative: number;
  /** Plays without any token, for a while. */
  signedURL: string;
}
