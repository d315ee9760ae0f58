export interface Count {
  total: number;
}

/** Groups that were switched off are not active. */
export interface GroupCount extends Count {
  active: number;
}

export interface MessageCount extends Count {
  replies: number;
}

/** Orders of the last 30 days that wait for an answer, and those that were accepted. */
export interface OrderCount {
  PEND: number;
  ACPT: number;
}

/** What came in for a service provider that one acts for. */
export interface ProviderOrderCount {
  providerId: number;
  providerName: string;
  stats: OrderCount;
}
