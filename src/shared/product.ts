import logo from '@/app/pictures/logo.svg';
import { config } from '@/framework/config';

/** How this installation names itself to its people. */
export const product = {
  name: config.client.productName || '物业工作台',
  logo: config.client.logo || logo,
};
