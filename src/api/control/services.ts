/*
 * Reaches doors, lighting loops and cameras through one service each. Doors use the inherited
 * calls alone, lighting replaces how publish is sent, and cameras add a query for recordings.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id, recordAction } from '@/framework/http/HttpService';
import { LocatedService } from '../equipment/services';
import type { CameraPlaybackAnswer, DoorControlItem, LightingLoopItem, PlaybackQuery } from './records';

class EquipmentControlService extends HttpService<DoorControlItem> {
  constructor() {
    super('Q7415SystemEquipmentControl/Q7415SystemEquipmentControls');
  }
}

class LightingControlService extends LocatedService<LightingLoopItem> {
  constructor() {
    super('Q7415SystemEquipmentControl/Q7415SystemEquipmentLightingControl');
  }

  /**
   * Sends a PUT with the id in the action and the body as given, in place of the inherited
   * publish.
   */
  override publish(id: Id, body?: object): Promise<unknown> {
    return this.httpPut(recordAction('Publish', id), body);
  }
}

class CameraService extends HttpService {
  constructor() {
    super('SystemCollection/Index');
  }

  /**
   * A resolved promise doesn't prove that there is a recording: Data.Url is of use only when Code
   * is 200.
   */
  getHikCameraRealPlay(params: PlaybackQuery): Promise<CameraPlaybackAnswer> {
    return this.httpGet('GetHikCameraRealPlay', { params });
  }
}

export const equipmentControlService = getSingleton(EquipmentControlService);
export const lightingControlService = getSingleton(LightingControlService);
export const cameraService = getSingleton(CameraService);
