/**
 * Brands that have policies of their own, in addition to the general ones. Kestrano requires only invited users to
 * accept them.
 */
const ownPolicies = { invited: ['pallido', 'kestrano'], free: ['pallido'] };

/** Returns the consents to send with a sign-up. */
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
