export interface ReceivedInvitation {
  id: number;
  from_name: string;
  from_img: string;
  group_name: string;
  place_name: string;
  place_img: string;
}
