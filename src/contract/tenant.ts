export interface Cluster {
  id: number;
  shortname: string;
  title: string;
  image: string;
}

export interface Organization {
  id: number;
  /** The unique user name of the organization; what people read is its title. */
  name: string;
  title: string;
  billing_email: string;
  cluster: string;
}
