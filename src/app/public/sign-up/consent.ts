/** The brands with policies of their own beside the service's. Kestrano asks only whoever is invited for its own. */
const ownPolicies = { invited: ['pallido', 'kestrano'], free: ['pallido'] };

/** What somebody agrees to who signs up in a brand. */
export function consentTo(cluster: string, signUp: keyof typeof ownPolicies): Record<string, 1> {
  return {
    terms_and_conditions: 1,
    privacy_policy: 1,
    marketing_policy: 1,
    profiling_policy: 1,
    ...(ownPolicies[signUp].includes(cluster) && {
      [`privacy_policy_${cluster}`]: 1,
      [`terms_and_conditions_${cluster}`]: 1,
    }),
  };
}
