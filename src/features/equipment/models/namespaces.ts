/**
 * Names the equipment models are defined under; each needs its own.
 */
export enum EquipmentNamespace {
  equipment = 'equipment',
  equipmentDetail = 'equipmentDetail',
  equipmentRecord = 'equipmentRecord',
}
