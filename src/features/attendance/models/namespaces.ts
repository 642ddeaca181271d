/**
 * Holds the keys that the attendance models are defined under; no value occurs twice.
 */
export enum AttendanceNamespace {
  attendanceH5 = 'attendanceH5',
  attendanceRepair = 'attendanceRepair',
  attendanceRepairAdd = 'attendanceRepairAdd',
}

export enum OaAttendanceNamespace {
  attendance = 'attendance',
  attendanceOut = 'attendanceOut',
  attendanceCalendarSelect = 'attendanceCalendarSelect',
}
