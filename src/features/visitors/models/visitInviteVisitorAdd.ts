import { pictureService } from '@/api/files/services';
import { type VisitorEntry, VisitorNamespace } from '@/api/visitors/records';
import { defineModel } from '@/framework/defineModel';
import { resolveImageUrl } from '@/framework/utils/addresses';

const noPicture = '~/Assets/Images/nopic.jpg';

/** A visitor who is being entered. */
export const visitInviteVisitorAdd = defineModel<{ isLoading?: boolean }>(
  VisitorNamespace.visitInviteVisitorAdd,
  { isLoading: false },
)({
  /** Answers the visitor with the address of his face photo, which he has once his pictures are bound. */
  save: async (
    { data, bindPictures }: { data: VisitorEntry; bindPictures: () => Promise<unknown> },
    { call },
  ): Promise<VisitorEntry> => {
    await call(bindPictures);
    const { tableId: BindTableID, customType: CustomType } = data;
    const binding = { BindTableName: 'TQFlowState', BindTableID, CustomType };
    const path = await call(pictureService.getPictureUrl, binding);
    return { ...data, url: path === noPicture ? undefined : (resolveImageUrl(path) ?? undefined) };
  },
});
