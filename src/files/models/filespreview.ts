/*
 * Keeps the address at which a document can be viewed: `preview` hands the document's id to the
 * conversion service, with `previewUrl` for the answer.
 */
import { convertService } from '@/api/files/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface FilesPreviewState {
  /** Where the document can be seen as pages. */
  previewUrl?: string;
}

export const filespreview = defineModel<FilesPreviewState>('filespreview')({
  preview: load('previewUrl', ({ data }: { data: Id }) => convertService.preview(data)),
});
