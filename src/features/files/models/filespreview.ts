import { FileNamespace } from '@/api/files/records';
import { convertService } from '@/api/files/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface FilesPreviewState {
  /** Where the document can be seen as pages; empty when the server can't draw it. */
  previewUrl?: string;
}

export const filespreview = defineModel<FilesPreviewState>(FileNamespace.filespreview)({
  preview: load('previewUrl', async ({ data }: { data: Id }) => (await convertService.preview(data)) ?? ''),
});
