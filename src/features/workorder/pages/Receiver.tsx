/*
 * Shows a card with the picture, name and phone number of the person who accepted an order. The
 * record itself is the props, so a caller needs to have one before drawing this.
 */
import phone from '@tabler/icons/outline/phone.svg?raw';
import type { WorkOrderDetailData } from '@/api/workorder/records';
import { dialPhone } from '@/components/asking';
import { CachedImage } from '@/components/CachedImage';
import { Tap } from '@/components/Tap';
import { Icon } from '@/framework/frame/Icon';
import person from '@/framework/pictures/person.svg';
import { resolveImageUrl } from '@/framework/utils/addresses';

/** Who has accepted an order. */
export function Receiver(receiver: NonNullable<WorkOrderDetailData['Receiver']>) {
  // The name is the first of these three that isn't empty. Without a mobile number the link that
  // dials is left out.
  const { Avatar, RealName, NickName, UserName, Mobile } = receiver;
  return (
    <section className="card">
      <h2 className="title">受理人信息</h2>
      <div className="record">
        <CachedImage src={resolveImageUrl(Avatar)} missing={person} width={60} height={60} radius="50%" />
        <div>
          <p>{RealName || NickName || UserName}</p>
          {Mobile && (
            <Tap className="link" onClick={() => dialPhone(Mobile)}>
              {Mobile} <Icon svg={phone} />
            </Tap>
          )}
        </div>
      </div>
    </section>
  );
}
