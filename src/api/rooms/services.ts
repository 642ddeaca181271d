/*
 * Reaches the controllers that deal with rooms, their buildings, contracts and reservations. A
 * class binds the inherited request methods to one controller path and adds the actions that need
 * a name of their own. Choosing a room goes step by step: a park gives groups of buildings, a
 * group gives buildings, and the ID from one answer is the query of the next. Parks themselves
 * come from the home services and are passed on under the names used here.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id, type PagedQuery, recordAction } from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type { Building, BuildingGroup, RoomControl } from './records';

/**
 * Adds no action: the inherited methods, bound to this path, are all it offers. RoomProjectService
 * and RoomRoomService work the same way.
 */
class ParkBaseService extends HttpService {
  constructor() {
    super('ParkBase/Index');
  }
}

class RoomIndexService extends HttpService {
  constructor() {
    super('Room/Index');
  }

  getProjectStatistics(query?: object) {
    // Action names are written in the case that is sent; this one and getParkList begin with a
    // small letter, unlike their neighbours.
    return this.httpGet('getProjectStatistics', ofUnit(query));
  }

  getProjects(query: { ParkID: Id; IsVirtual: boolean }): Promise<BuildingGroup[]> {
    return this.httpGetList('GetProjects', ofUnit(query));
  }

  /**
   * ProjectID is the ID of a BuildingGroup from getProjects, not of a rental project.
   */
  getBuildings(query: { ProjectID: Id; IsVirtual: boolean }): Promise<Building[]> {
    return this.httpGetList('GetBuildings', ofUnit(query));
  }

  /**
   * The ID becomes part of the action through recordAction, while getProjects and getBuildings
   * send theirs as query values.
   */
  getFloors(id: Id) {
    return this.httpGetList(recordAction('GetFloors', id), ofUnit());
  }

  getParkList() {
    return this.httpGetList('getParkList', ofUnit());
  }
}

class CockpitRoomService extends HttpService {
  constructor() {
    super('Cockpit/Room');
  }

  /**
   * A read that is sent as a POST because its conditions form a body. The answer may be undefined,
   * and Buildings, Floors and Rooms may each be absent within it.
   */
  getRoomControl(body: object): Promise<RoomControl | undefined> {
    return this.httpPost('GetRoomControl', body, ofUnit());
  }
}

class RoomProjectService extends HttpService {
  constructor() {
    super('Room/Project');
  }
}

class RoomRoomService extends HttpService {
  constructor() {
    super('Room/Room');
  }
}

/** The contracts of one room. */
class RoomContractService extends HttpService {
  constructor() {
    super('Contract/Index');
  }

  getContractPeriodListByRoomID(roomID: Id) {
    // The bare ID is wrapped so that it gets its query name: 12 becomes { roomID: 12 }. Renaming
    // the parameter would rename the query field as well.
    return this.httpGetList('GetContractPeriodListByRoomID', ofUnit({ roomID }));
  }

  /**
   * Asks for a single answer with httpGet, where the two methods around it ask for lists.
   */
  getActiveContractByRoomID(roomID: Id) {
    return this.httpGet('GetActiveContractByRoomID', ofUnit({ roomID }));
  }

  getContractListByRoomID(roomID: Id) {
    return this.httpGetList('GetContractListByRoomID', ofUnit({ roomID }));
  }
}

class RoomReservationService extends HttpService {
  constructor() {
    super('Room/Reservation');
  }

  /** This controller takes the question as a body. */
  override getPaged<R = never>(body?: PagedQuery): Promise<R> {
    return this.httpPost('GetPaged', body, ofUnit());
  }

  getReservationByRoomID(roomID: Id) {
    return this.httpGet('GetReservationByRoomID', ofUnit({ roomID }));
  }

  getRoomReservations(query?: object) {
    return this.httpGetList('GetRoomReservations', ofUnit(query));
  }

  getInfo(id: Id) {
    return this.httpGet(recordAction('getInfo', id), ofUnit());
  }

  cancel(body: object) {
    return this.httpPost('Cancel', body, ofUnit());
  }

  /**
   * Posts to the action Post with the options of ofUnit, and leaves the inherited post as it is.
   */
  postForm(body: object) {
    return this.httpPost('Post', body, ofUnit());
  }
}

/** Parks by the names that the plans of the rooms know them by. */
export { parkCatalogueService, parkService as parkIndexService } from '../home/services';
export const parkBaseService = getSingleton(ParkBaseService);
export const roomIndexService = getSingleton(RoomIndexService);
export const cockpitRoomService = getSingleton(CockpitRoomService);
export const roomProjectService = getSingleton(RoomProjectService);
export const roomRoomService = getSingleton(RoomRoomService);
export const roomContractService = getSingleton(RoomContractService);
export const roomReservationService = getSingleton(RoomReservationService);
