/*
 * Lists equipment and related rows page by page from one controller of the server, and asks for
 * the video preview of a camera. Each method hands its params to a request helper of HttpService
 * under a fixed action name and keeps nothing, so the calls need no order.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type PagedQuery, type PagedResult } from '@/framework/http/HttpService';
import type { CameraItem, VideoPreviewAnswer } from '../control/records';
import type { EquipmentLedgerItem } from './records';

/**
 * Only ID has a known type; the other fields are unknown, so a caller has to narrow them before
 * use.
 */
type Row = { ID: number; [field: string]: unknown };

/** A controller that also lists where its equipment stands. */
export class LocatedService<T> extends HttpService<T> {
  getRoomProjectPagedList(params: PagedQuery): Promise<PagedResult<Row>> {
    return this.httpGetPage('GetRoomProjectPagedList', { params });
  }

  getRoomBuildingPagedList(params: PagedQuery): Promise<PagedResult<Row>> {
    return this.httpGetPage('GetRoomBuildingPagedList', { params });
  }

  getRoomFloorPagedList(params: PagedQuery): Promise<PagedResult<Row>> {
    return this.httpGetPage('GetRoomFloorPagedList', { params });
  }
}

class EquipmentService extends LocatedService<EquipmentLedgerItem> {
  constructor() {
    super('Q7415Equipment/Index');
  }

  getVideoPaged(params: PagedQuery): Promise<PagedResult<CameraItem>> {
    return this.httpGetPage('GetVideoPaged', { params });
  }

  getVideoPreview(params: { CameraIndexCode: string }): Promise<VideoPreviewAnswer | undefined> {
    // Unlike the paged lists, this can answer undefined, which the caller has to handle.
    return this.httpGet('GetVideoPreview', { params });
  }

  getEquipmentParentTagPaged(params?: PagedQuery): Promise<PagedResult<Row>> {
    return this.httpGetPage('GetEquipmentParentTagPaged', { params });
  }
}

export const equipmentService = getSingleton(EquipmentService);
