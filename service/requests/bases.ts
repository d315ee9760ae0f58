/**
 * URL prefixes that the client sends requests to. Recorded requests and switches name their path without this prefix.
 */
export const bases = {
  main: '/server/web/',
  training: '/training/',
  morvik: '/morvik/',
  storage: '/storage/',
  'sign-on': '/server/sso/',
};

export type Base = keyof typeof bases;
