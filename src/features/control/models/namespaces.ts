/**
 * Keys for the control models; securityVideo.ts passes its own to defineModel.
 */
export enum BuildingControlNamespace {
  accessControl = 'accessControl',
  lightControl = 'lightControl',
  securityVideo = 'securityVideo',
}
