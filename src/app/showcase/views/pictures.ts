import { ShownGroup, dialog } from '../shown';

const load = () => import('../../unused/vn-shop-picture').then((m) => m.VnShopPicture);

// The ids of the course and the seller are made up, since the dialog only sends them along with the uploaded picture.
export const pictures: ShownGroup = {
  heading: 'Pictures',
  views: [
    dialog('vn-shop-picture of a course', load, () => ({ of: 'course', id: 1 })),
    dialog('vn-shop-picture of a seller', load, () => ({ of: 'seller', id: 2 })),
    dialog('vn-shop-picture as a cover', load, () => ({ of: 'sellerCover', id: 2 })),
  ],
};
