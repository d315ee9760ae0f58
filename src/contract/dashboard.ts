export interface Count {
  total: number;
}

/** `total` includes disabled groups, `active` doesn't. */
export interface GroupCount extends Count {
  active: number;
}

export interface MessageCount extends Count {
  replies: number;
}

/** Number of pending and of accepted orders in the last 30 days. */
export interface OrderCount {
  PEND: number;
  ACPT: number;
}

/** Orders received by a seller that the user acts for. */
export interface ProviderOrderCount {
  providerId: number;
  providerName: string;
  stats: OrderCount;
}
