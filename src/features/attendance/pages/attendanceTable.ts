/** The photos of a repair are bound to it. */
export const attendanceTable = 'TQAttendance';
