import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import type {
  CameraItem,
  CameraPlaybackAnswer,
  DoorControlItem,
  LightingLoopItem,
  PlaybackQuery,
  VideoPreviewAnswer,
} from './records';

type Row = { ID: number; [field: string]: unknown };

/** A controller that also lists where its equipment stands. */
class LocatedService<T> extends HttpService<T> {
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

class EquipmentControlService extends HttpService<DoorControlItem> {
  constructor() {
    super('Q7415SystemEquipmentControl/Q7415SystemEquipmentControls');
  }
}

class EquipmentService extends LocatedService<Row> {
  constructor() {
    super('Q7415Equipment/Index');
  }

  getVideoPaged(params: PagedQuery): Promise<PagedResult<CameraItem>> {
    return this.httpGetPage('GetVideoPaged', { params });
  }

  getVideoPreview(params: { CameraIndexCode: string }): Promise<VideoPreviewAnswer | undefined> {
    return this.httpGet('GetVideoPreview', { params });
  }

  getEquipmentParentTagPaged(params?: PagedQuery): Promise<PagedResult<Row>> {
    return this.httpGetPage('GetEquipmentParentTagPaged', { params });
  }
}

class LightingControlService extends LocatedService<LightingLoopItem> {
  constructor() {
    super('Q7415SystemEquipmentControl/Q7415SystemEquipmentLightingControl');
  }

  override publish(id: Id, body?: object): Promise<unknown> {
    return this.httpPut(recordAction('Publish', id), body);
  }
}

class CameraService extends HttpService {
  constructor() {
    super('SystemCollection/Index');
  }

  getHikCameraRealPlay(params: PlaybackQuery): Promise<CameraPlaybackAnswer> {
    return this.httpGet('GetHikCameraRealPlay', { params });
  }
}

export const equipmentControlService = getSingleton(EquipmentControlService);
export const equipmentService = getSingleton(EquipmentService);
export const lightingControlService = getSingleton(LightingControlService);
export const cameraService = getSingleton(CameraService);
