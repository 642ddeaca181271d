/**
 * Keeps the state of the two scheduling models apart by name.
 */
export enum SchedulingNamespace {
  scheduling = 'scheduling',
  schedulingConfirm = 'schedulingConfirm',
}
