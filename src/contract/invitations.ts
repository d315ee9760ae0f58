export interface ReceivedInvitation {
  id: number;
  from_name: string;
  from_img: string;
  group_name: string;
  place_name: string;
  place_img: string;
}

/** One that nobody has answered yet, as those in the box see it. */
export interface OpenInvitation {
  id: number;
  name: string;
  image: string;
}

/** A row of a sheet that is imported. */
export interface ImportedInvitation {
  username: string;
  email: string;
  groups_name: string;
  message: string;
  lang: string;
}

/** What became of such a row. */
export interface ImportResult {
  username: string;
  email: string;
  status: string;
  comment: string;
}
