import type { Language } from './basics';
import type { Cluster } from './tenant';

export interface SessionUser {
  id: number;
  uid: string;
  name: string;
  surname: string;
  email: string;
  image: string;
  /**
   * A signed token and the `uid` of the user. `exp` in the payload of the token is the time when the session expires.
   */
  authToken: string[];
  language?: { value: Language };
  user_channel: string;
  /** Introductions that the user has already seen: a key such as `show_intro_vn_oxel` then has the value "0". */
  metadata?: Record<string, string>;
  defaultCluster: { shortname: string };
  /** "NO" if the user can only open the brand in `cluster`, "YES" if the user isn't limited to a brand. */
  withCluster: 'NO' | 'YES';
  cluster?: Cluster;
  is_first_time_login?: boolean;
  isAdmin: boolean;
  /** Present if the user still has to be informed of the changed privacy policy. */
  show_consent_info?: { value: number };
  intercom_id?: string;
  intercom_metadata?: { key: string; value: string }[];
}
