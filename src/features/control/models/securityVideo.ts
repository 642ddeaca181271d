import type { CameraItem } from '@/api/control/records';
import { equipmentService } from '@/api/equipment/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';
import { BuildingControlNamespace } from './namespaces';

export interface SecurityVideoState extends ListState<CameraItem> {
  /** The live picture of this camera is open. */
  showModal?: boolean;
  curItem?: CameraItem;
  /** The span that is played back, and how much of it there is, in seconds. */
  start?: Date;
  end?: Date;
  totalDuration?: number;
  curDuration?: number;
  /** Where the slider stands, while it is dragged. */
  sliderTime?: string;
  showSliderTime?: boolean;
}

const list = pagedList<CameraItem, SecurityVideoState>(equipmentService.getVideoPaged, ['Key'], {
  id: ({ OriginalDeviceID }) => OriginalDeviceID,
});

export const securityVideo = defineModel<SecurityVideoState>(BuildingControlNamespace.securityVideo)(
  {
    getList: list.load,

    /** Opens the live picture of a camera. */
    getVideoPreview: async ({ data: camera }: { data: CameraItem }, { call, put }) => {
      const { OriginalDeviceID: CameraIndexCode } = camera;
      let { url } = camera;
      // A camera that has no picture right now may still have recorded something.
      url ??= (await call(equipmentService.getVideoPreview, { CameraIndexCode }))?.data.url;
      put(securityVideo.input({ showModal: true, curItem: { ...camera, url } }));
    },
  },
  list.reducers,
);
