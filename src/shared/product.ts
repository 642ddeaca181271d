import { config } from '@/framework/config';
import logo from '@/framework/pictures/logo.svg';

/** How this installation names itself to its people. */
export const product = {
  name: config.client.productName || '物业工作台',
  logo: config.client.logo || logo,
};
