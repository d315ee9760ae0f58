import type { Language } from './basics';
import type { Cluster } from './tenant';

export interface SessionUser {
  id: number;
  uid: string;
  name: string;
  surname: string;
  email: string;
  image: string;
  /** The first entry is a signed token whose payload tells in `exp` when the session ends. */
  authToken: string[];
  language: { value: Language };
  user_channel: string;
  /** Introductions already seen, `show_intro_vn_oxel: "0"` for example. */
  metadata: Record<string, string>;
  defaultCluster: { shortname: string };
  /** "NO": the session is bound to the one cluster that `cluster` tells. */
  withCluster: 'NO' | 'YES';
  cluster?: Cluster;
  is_first_time_login: boolean;
  isAdmin: boolean;
  /** Present while the user has not yet answered the changed privacy policy. */
  show_consent_info?: { value: number };
  intercom_id?: string;
  intercom_metadata?: { key: string; value: string }[];
}
