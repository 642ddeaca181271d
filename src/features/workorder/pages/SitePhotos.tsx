import { AttachImagePicker } from '@/components/attachments/AttachImagePicker';
import type { Id } from '@/framework/http/HttpService';

interface SitePhotosProps {
  orderID: Id;
  readonly: boolean;
  /** Binds the photos to the order, whenever others are there. */
  onSave: () => void;
}

/** Photos that the workers take on site. */
export const SitePhotos = ({ orderID, readonly, onSave }: SitePhotosProps) => (
  <section className="card">
    <h2 className="title">现场照片</h2>
    <AttachImagePicker
      counting
      tableName="TQWorkOrder"
      tableId={Number(orderID)}
      customType={1}
      fileNumLimit={12}
      readonly={readonly}
      quickSave={onSave}
    />
  </section>
);
