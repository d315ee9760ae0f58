export interface Cluster {
  id: number;
  shortname: string;
  title: string;
  image: string;
}

export interface Organization {
  id: number;
  /** Unique user name of the organization. `title` is the name to display. */
  name: string;
  title: string;
}
