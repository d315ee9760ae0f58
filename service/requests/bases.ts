/** The addresses that the client talks to. Requests are noted and switched by their path below them. */
export const bases = {
  main: '/server/web/',
  training: '/training/',
  morvik: '/morvik/',
  storage: '/storage/',
  'sign-on': '/server/sso/',
};

export type Base = keyof typeof bases;
