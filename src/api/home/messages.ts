/** The models of messages and of what is set about them. */
export enum MessageNamespace {
  notice = 'notice',
  noticedetail = 'noticedetail',
  backlog = 'backlog',
  backlogdetail = 'backlogdetail',
  notification = 'notification',
  notificationdetail = 'notificationdetail',
  setting = 'setting',
}

/** What a query for messages asks for as `NotificationType`. */
export enum MessageNoticeKind {
  Notification = '1',
  Schedule = '2',
  Mail = '3',
}

/** What a query for messages asks for as `Mailbox`. */
export enum MailFolder {
  InboxFolder = 2,
  ComposeFolder = 1,
  DraftsFolder = -2,
  SpamFolder = -1,
}

/** The lists of tasks: what waits, what the user has started, and what the user has handled. */
export enum TaskListKind {
  TODO = 1,
  MYSTART = 2,
  MYHAND = 3,
}

/** The tables of the records that messages are about. */
export enum MessageTable {
  TQRentalProjectTrack = 'TQRentalProjectTrack',
  TQRentalProject = 'TQRentalProject',
  TQBilling = 'TQBilling',
  TQContract = 'TQContract',
  TQRoomReservation = 'TQRoomReservation',
  TQRentalProjectWeekly = 'TQRentalProjectWeekly',
  TQClue = 'TQClue',
  TQClueTrace = 'TQClueTrace',
  TQContractQuitForm = 'TQContractQuitForm',
  TQInvoice = 'TQInvoice',
}

/** What kinds of messages are called. */
export enum MessageKindLabel {
  Operating = '运营快报',
  TQRentalProject = '项目',
  TQBilling = '费用',
  TQContract = '合同',
  TQClue = '线索',
  Visit = '走访',
  TQInvoice = '发票',
}
