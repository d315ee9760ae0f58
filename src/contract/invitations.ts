export interface ReceivedInvitation {
  id: number;
  from_name: string;
  from_img: string;
  group_name: string;
  place_name: string;
  place_img: string;
}

/** A pending invitation, as members of the box see it. */
export interface OpenInvitation {
  id: number;
  name: string;
  image: string;
}

/** A row of an imported sheet of invitations. */
export interface ImportedInvitation {
  username: string;
  email: string;
  groups_name: string;
  message: string;
  lang: string;
}

/** Result for one row of an imported sheet. */
export interface ImportResult {
  username: string;
  email: string;
  status: string;
  comment: string;
}
