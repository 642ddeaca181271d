/*
 * Shows a column of switches that are all on: the first for automatic grabbing as such, then one
 * for each kind of order. The page itself neither reads nor saves a setting.
 */
import type { ReactNode } from 'react';
import { workOrderTypeOptions } from '@/api/workorder/records';
import { SwitchRow } from '@/components/SwitchRow';
import { connectPage } from '@/framework/connectPage';
import { ModelPage } from '@/shared/pages/ModelPage';
import { workorderGrab } from '../models/workorderGrab';

/**
 * The switches get a constant `checked`, so a tap that ends here has no state to change.
 */
const stayOn = () => {};

/** Which orders are grabbed by themselves: all of them, for the time being. */
export class GrabSetPage extends ModelPage {
  static override namespace = workorderGrab.namespace;
  override headerContent = '抢单设置';
  override showloading = false;

  override renderBody(): ReactNode {
    return (
      <section className="adm-list">
        {['是否开启自动抢单：', ...workOrderTypeOptions.map(({ title }) => title)].map(title => (
          <SwitchRow key={title} checked onChange={stayOn}>
            {title}
          </SwitchRow>
        ))}
      </section>
    );
  }
}

export const Page = connectPage(GrabSetPage);
