/*
 * Sends requests about rental projects, their follow-up tracks and voice recordings to two
 * controllers of the server. A method names an action and hands it to an inherited request method,
 * while the constructor gives the controller's path. Query values travel inside ofUnit(query).
 * Requests with a body pass the body second and ofUnit() third, so swapping the two would send the
 * options as the body. The classes keep no state of their own, and callers share the instances
 * exported at the end.
 */
import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type { RoleUser } from '../clues/records';
import type {
  DiscernedVoice,
  ProjectAuditStatus,
  ProjectStatistics,
  ProjectStatusCount,
  ProjectToIntention,
  RentalProject,
  RentalProjectDetail,
  RentalProjectEntry,
  RentalProjectRow,
  Track,
} from './records';

/**
 * Shape shared by the status list and the stage list. Value is a number here, whereas a TagItem
 * keeps its value as text.
 */
interface EnumEntry {
  Value: number;
  Description: string;
}

class RentalProjectService extends HttpService {
  constructor() {
    super('RentalProject/Index');
  }

  /** This controller has no older name for it. */
  override getPaged<R = RentalProjectRow>(query?: PagedQuery): Promise<PagedResult<R>> {
    return this.httpGetPage('GetPaged', ofUnit(query));
  }

  override getAll<R = RentalProject>(body?: object): Promise<R[]> {
    // The filter goes as a posted body, not in the address, so ofUnit() gets no query here.
    // getPaged does the opposite.
    return this.httpPostList('GetAll', body, ofUnit());
  }

  /**
   * A second name for getById: both send the same request, so a change there reaches the callers
   * of this one too.
   */
  getRentalProjectDetail(id: Id): Promise<RentalProjectDetail> {
    return this.getById(id);
  }

  /**
   * Takes a body, not an ID: get(5) would post 5 as the body to the action Get. To read one
   * project by its ID, use getById.
   */
  override get<R = unknown>(body?: unknown): Promise<R> {
    return this.httpPost('Get', body, ofUnit());
  }

  getById(id: Id): Promise<RentalProjectDetail> {
    return this.httpGetRecord(recordAction('GetDetail', id), ofUnit(), 'RentalProject');
  }

  postProject(body: RentalProjectEntry) {
    return this.httpPost('Post', body, ofUnit());
  }

  getProjectManager(query?: PagedQuery): Promise<PagedResult<RoleUser>> {
    return this.httpGetPage('GetProjectManager', ofUnit(query));
  }

  getEnumRentalProjectStatus(): Promise<EnumEntry[]> {
    return this.httpGetList('GetEnumRentalProjectStatus', ofUnit());
  }

  /**
   * NeedCheckRole has no default, so the caller has to decide it for each request.
   */
  getRentalProjectStatistics(query: { NeedCheckRole: boolean }): Promise<ProjectStatistics> {
    return this.httpGet('GetRentalProjectStatistics', ofUnit(query));
  }

  /**
   * Hands several projects to one user in a single request; there is one UserId for the whole
   * list.
   */
  transfer(body: { ProjectIDs: Id[]; UserId: Id }) {
    return this.httpPost('Transfer', body, ofUnit());
  }

  getManagerNumbers(query?: object) {
    return this.httpGet('GetManagerNumbers', ofUnit(query));
  }

  /**
   * Here the query is required and the answer is typed as counts; the stage counterpart below
   * takes an optional query and leaves its answer untyped.
   */
  getCatalogueEnumRentalProjectStatus(query: object): Promise<ProjectStatusCount[]> {
    return this.httpGetList('GetCatalogueEnumRentalProjectStatus', ofUnit(query));
  }

  getOneTrackDetail(id: Id) {
    return this.httpGet(recordAction('GetTrack', id), ofUnit());
  }

  getCatalogueEnumRentalProjectStage(query?: object) {
    return this.httpGetList('GetCatalogueEnumRentalProjectStage', ofUnit(query));
  }

  /**
   * The body comes first and the ID second, the reverse of the inherited put(id, body).
   * quickEditTrack has the same order.
   */
  putProjectDetail(body: RentalProjectEntry, id: Id) {
    return this.httpPut(recordAction('Put', id), body, ofUnit());
  }

  getEnumRentalProjectStage(): Promise<EnumEntry[]> {
    return this.httpGetList('GetEnumRentalProjectStage', ofUnit());
  }

  isMerchantsStaff(): Promise<boolean> {
    return this.httpGet('IsMerchantsStaff', ofUnit());
  }

  isMerchantsManager(): Promise<boolean> {
    return this.httpGet('IsMerchantsManager', ofUnit());
  }

  /**
   * Same body type as postTrack but a different action of the server, so the two cannot be
   * exchanged freely.
   */
  quickAddTrack(body: Partial<Track>) {
    return this.httpPost('QuickAddTrack', body, ofUnit());
  }

  /**
   * The ID of the track goes into the action and the changed fields into the body. Partial<Track>
   * lets a caller send just some of them.
   */
  quickEditTrack(body: Partial<Track>, id: Id) {
    return this.httpPut(recordAction('PutTrack', id), body, ofUnit());
  }

  postTrack(body: Partial<Track>) {
    return this.httpPost('PostTrack', body, ofUnit());
  }

  /**
   * Expects a finished form; voiceForm in shared/uploads.ts builds one from a recording, with
   * fields placed before and after it. RentalProjectDiscernService has an action of the same name
   * under another controller.
   */
  discernVoiceAddTrack(form: FormData) {
    return this.httpPost('DiscernVoiceAddTrack', form, ofUnit());
  }

  getDiscernVoice(form: FormData) {
    return this.httpPost('GetDiscernVoice', form, ofUnit());
  }

  deleteProject(id: Id) {
    return this.httpDelete(recordAction('Delete', id), ofUnit());
  }

  /**
   * One action serves the different outcomes of an audit: the outcome is told by AfterAuditStatus,
   * and Remark may be left out.
   */
  projectAudit(body: { AfterAuditStatus: ProjectAuditStatus; ID: Id; Remark?: string }) {
    return this.httpPost('ProjectAudit', body, ofUnit());
  }

  projectToIntention(body: ProjectToIntention) {
    return this.httpPost('ProjectToIntention', body, ofUnit());
  }

  /**
   * Answers with a list of projects, not with yes or no, so a caller has to look at the length: an
   * empty array is truthy.
   */
  checkRentalProjectRepeat(body: { RentalProjectID: Id }): Promise<RentalProject[]> {
    return this.httpPost('CheckRentalProjectRepeat', body, ofUnit());
  }

  report(query: { rentalProjectID: Id }) {
    return this.httpGet('Report', ofUnit(query));
  }

  /**
   * Both the answer and its weeklyType may be absent. weeklyType is text, as the values of
   * WeeklyType are, so compare it with '2' and not with 2.
   */
  getRentalProjectConfig(): Promise<{ weeklyType?: string } | undefined> {
    return this.httpGet('GetRentalProjectConfig', ofUnit());
  }

  /** The project that a contract came from; nothing when there is none. */
  getRentalProjectByContractID(query: { contractID: Id }): Promise<RentalProject | undefined> {
    return this.httpGet('GetRentalProjectByContractID', ofUnit(query));
  }

  isCancelReservation(query?: object) {
    return this.httpGet('IsCancelReservation', ofUnit(query));
  }
}

class RentalProjectDiscernService extends HttpService {
  constructor() {
    super('RentalProject/Discern');
  }

  discernVoiceAddTrack(form: FormData) {
    return this.httpPost('DiscernVoiceAddTrack', form, ofUnit());
  }

  /** Turns speech into text. */
  getDiscernVoice(form: FormData): Promise<DiscernedVoice> {
    return this.httpPost('GetDiscernVoice', form, ofUnit());
  }
}

/**
 * One shared instance. The paging name below points to the same object, not to a second service.
 */
export const rentalProjectService = getSingleton(RentalProjectService);
/** The name by which the project list knows it. */
export const rentalProjectPagingService = rentalProjectService;
export const rentalProjectDiscernService = getSingleton(RentalProjectDiscernService);
