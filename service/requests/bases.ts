/**
 * URL prefixes of the APIs that the client uses. Recorded requests and switches (`Switch`) name their path without this
 * prefix.
 */
export const bases = {
  main: '/server/web/',
  training: '/training/',
  morvik: '/morvik/',
  storage: '/storage/',
  'sign-on': '/server/sso/',
};

export type Base = keyof typeof bases;
