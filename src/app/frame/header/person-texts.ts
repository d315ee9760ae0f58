/** Returns the first name and an initial: "Mario R." */
export function shortName({ name, surname }: { name: string; surname: string }): string {
  return name && surname ? `${name} ${surname.charAt(0)}.` : name;
}

/** Returns the first name and an initial of a full name: "Mario R". The caller adds the period. */
export function shortAuthor(author: string): string {
  const [first, second = ''] = author.split(' ');
  return `${first} ${second.charAt(0)}`.trimEnd();
}

const levels: Record<string, string> = { 0: 'Admin', 1: 'Member' };

/** Returns the name of the user's role in a box, which is the same in all languages. */
export function userLevel(role: number | string, isOwner: boolean): string {
  return isOwner ? 'Owner' : (levels[role] ?? 'Guest');
}
