/*
 * Sends the requests around clues: listing, editing, handing out, voiding and turning them into
 * projects, the follow-ups written about them, the reading of business cards, and the search for
 * staff by role. Each method written here passes its options through `ofUnit`, with the query
 * inside it if there is one. Follow-ups have one set of methods and two services, which differ
 * only in the controller they address.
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
import type { RentalProjectEntry } from '../projects/records';
import type {
  CardIdentifyResult,
  Clue,
  ClueDetail,
  ClueListRow,
  ClueStatus,
  ClueStatusCount,
  ClueTrace,
  RoleUser,
  ScannedClue,
} from './records';

/** What the server answers to a new record: its ID, or the record that is there already. */
export type SavedAnswer = Id | { ID?: Id; ErrorMsg?: string };

/** Why a clue changes its status. */
export interface ClueStatusChange {
  ID: Id;
  /**
   * Cancelling and recovering share this shape, so the caller has to name the resulting status,
   * for example `ClueStatus.INVALIDATED`, which is -1.
   */
  AfterClueStatus: ClueStatus;
  Remark: string;
}

class ClueService extends HttpService<ClueDetail> {
  /**
   * Names the field of `ClueDetail` that holds the clue itself. As a field of a subclass it is set
   * only after `super()` returns, so the base constructor can't read it yet.
   */
  protected override readonly recordPart = 'Clue';

  constructor() {
    super('Clue/Clue');
  }

  getCluesPage(query?: PagedQuery): Promise<PagedResult<ClueListRow>> {
    return this.httpGetPage('GetPaged', ofUnit(query));
  }

  getEnumClueStatusCount(): Promise<ClueStatusCount[]> {
    return this.httpGetList('GetEnumClueStatusCount', ofUnit());
  }

  /**
   * Both the answer and its flag may be missing, so publishing has three states to handle: true,
   * false and unknown.
   */
  getClueConfig(): Promise<{ IsPublishClue?: boolean } | undefined> {
    return this.httpGet('GetClueConfig', ofUnit());
  }

  forward(body: { IDs: Id[]; OperatorID: Id; Operator: string }) {
    return this.httpPost('Forwarding', body, ofUnit());
  }

  loot(body: { ClueID: Id }) {
    return this.httpPost('Loot', body, ofUnit());
  }

  /** Offers clues to everybody: `{ IDs, IsPublish: true }`. */
  override publish(body: unknown) {
    return this.httpPost('Publish', body, ofUnit());
  }

  /**
   * The answer is a bare ID or an object that may hold `ErrorMsg`. Callers must tell the two apart
   * before they use it as an ID.
   */
  postClues(body: Partial<Clue> | ScannedClue): Promise<SavedAnswer> {
    return this.httpPost('Post', body, ofUnit());
  }

  /**
   * The ID goes into the action, and `param` alone is the body, so it may hold just the changed
   * fields.
   */
  editClues({ ID, param }: { ID: Id; param: Partial<Clue> }): Promise<SavedAnswer> {
    return this.httpPut(recordAction('put', ID), param, ofUnit());
  }

  cancelClue(body: ClueStatusChange) {
    return this.httpPost('RepealClue', body, ofUnit());
  }

  recoverClue(body: ClueStatusChange) {
    return this.httpPost('RecoverClue', body, ofUnit());
  }

  /** Makes a project of the clue that it names. */
  transformClue(body: RentalProjectEntry): Promise<Id> {
    return this.httpPost('TransformClue', body, ofUnit());
  }

  getCluesDetail(id: Id) {
    return this.httpGet(recordAction('GetDetail', id), ofUnit());
  }

  getClueModes(query?: object) {
    return this.httpGet('GetClueModes', ofUnit(query));
  }

  getCluePrincipals(query?: object) {
    return this.httpGet('GetPrincipals', ofUnit(query));
  }
}

/** Two controllers know the same actions. */
class TraceService extends HttpService<ClueTrace> {
  /**
   * The path isn't fixed in this class: each subclass hands its own to `super`. The same call
   * therefore reaches `Clue/ClueTrace/Post` or `Clue/Discern/Post`, depending on the service
   * chosen.
   */
  quickAddTrack(body: Partial<ClueTrace>) {
    return this.httpPost('Post', body, ofUnit());
  }

  editTrackByID({ ID, data }: { ID: Id; data: Partial<ClueTrace> }) {
    return this.httpPut(recordAction('put', ID), data, ofUnit());
  }

  getMainTrackByID(id: Id) {
    return this.httpGet(recordAction('GetMainTrackByID', id), ofUnit());
  }

  /**
   * Takes form data instead of an object, so that a recording can be uploaded with its fields.
   */
  discernVoiceAddTrack(form: FormData) {
    return this.httpPost('DiscernVoiceAddTrack', form, ofUnit());
  }
}

class ClueTraceService extends TraceService {
  constructor() {
    super('Clue/ClueTrace');
  }
}

class ClueDiscernService extends TraceService {
  constructor() {
    super('Clue/Discern');
  }
}

class CardIdentifyService extends HttpService {
  constructor() {
    super('CardIdentify/Index');
  }

  /**
   * Every level of the result is optional, down to `item`, so a name is read as
   * `CardReader?.data?.formatted_name?.[0]?.item`.
   */
  cardIdentify(form: FormData): Promise<CardIdentifyResult> {
    return this.httpPost('DiscernCard', form, ofUnit());
  }
}

export interface RoleQuery extends PagedQuery {
  NeedNullValue: false;
  /**
   * Says whether the search is made for clues or for rental projects; no other value is accepted.
   */
  CatalogBindTableName: 'TQClue' | 'TQRentalProject';
  RoleCodes: string;
  ParkIDList?: Id[];
  /**
   * Left out unless wanted; the type has no `false`.
   */
  IsContainsAllParks?: true;
}

/** Who does the leasing, and who manages it. */
class RoleConfigService extends HttpService {
  constructor() {
    super('SYSRoleConfig/Index');
  }

  getProjectManager(query: RoleQuery): Promise<PagedResult<RoleUser>> {
    return this.httpGetPage('GetProjectManager', ofUnit(query));
  }

  /**
   * Takes the same query and gives the same rows as `getProjectManager`; only the action decides
   * which people are found.
   */
  getRoleUser(query: RoleQuery): Promise<PagedResult<RoleUser>> {
    return this.httpGetPage('GetRoleUser', ofUnit(query));
  }

  /**
   * Needs the role codes alone, without the paging and catalogue fields of `RoleQuery`.
   */
  isInMultiRoles(query: { RoleCodes: string }): Promise<boolean> {
    return this.httpGet('IsInMultiRoles', ofUnit(query));
  }
}

export const clueService = getSingleton(ClueService);
export const clueTraceService = getSingleton(ClueTraceService);
export const clueDiscernService = getSingleton(ClueDiscernService);
export const cardIdentifyService = getSingleton(CardIdentifyService);
export const roleConfigService = getSingleton(RoleConfigService);
