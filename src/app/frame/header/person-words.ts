/** "Mario R." */
export function shortName({ name, surname }: { name: string; surname: string }): string {
  return name && surname ? `${name} ${surname.charAt(0)}.` : name;
}

/** The same for somebody whose whole name came as one text. The point is left to the sentence around it. */
export function shortAuthor(author: string): string {
  const [first, second = ''] = author.split(' ');
  return `${first} ${second.charAt(0)}`.trimEnd();
}

const levels: Record<string, string> = { 0: 'Admin', 1: 'Member' };

/** Who one is in a box. These words are the same in every language. */
export function userLevel(role: number | string, isOwner: boolean): string {
  return isOwner ? 'Owner' : (levels[role] ?? 'Guest');
}
