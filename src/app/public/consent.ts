/** Two brands have policies of their own beside the service's. */
const ownPolicies = ['pallido', 'kestrano'];

/** What somebody agrees to who signs up in a brand. */
export function consentTo(cluster: string): Record<string, 1> {
  return {
    terms_and_conditions: 1,
    privacy_policy: 1,
    marketing_policy: 1,
    profiling_policy: 1,
    ...(ownPolicies.includes(cluster) && {
      [`privacy_policy_${cluster}`]: 1,
      [`terms_and_conditions_${cluster}`]: 1,
    }),
  };
}
