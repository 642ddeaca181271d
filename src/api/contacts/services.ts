/*
 * Gives the address books and the pickers of users and departments their server calls. Each class
 * fixes its root path in the constructor, and its methods add an action name and hand the caller's
 * params on unchanged. Calls typed as arrays go through httpGetList, the paged one through
 * httpGetPage and the rest through httpGet. The classes keep no state of their own, so one
 * exported instance of each serves every caller.
 */
import { currentUser } from '@/api/account/currentUser';
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id, type PagedResult, recordAction } from '@/framework/http/HttpService';
import type {
  DeptTreeNode,
  FirmAddressBookEntry,
  FirmAddressBookItem,
  FirmAddressBookRow,
  InnerContact,
  OaDeptEntry,
  PickedUser,
} from './records';

class AddressBookService extends HttpService {
  constructor() {
    super('AddressBook/Index');
  }

  getDept(params?: object): Promise<OaDeptEntry[]> {
    return this.httpGetList('GetDeptUserCount', { params });
  }

  getAddressBook(params?: object) {
    return this.httpGet('GetAddressBook', { params });
  }

  getInnerContactList(params?: object): Promise<InnerContact[]> {
    return this.httpGetList('GetInnerContactList', { params });
  }

  getOuterContactList(params?: object) {
    return this.httpGet('GetOuterContactList', { params });
  }

  /**
   * The id goes into the action through recordAction, so params need not repeat it.
   */
  getContactDetail(id: Id, params?: object): Promise<InnerContact> {
    return this.httpGet(recordAction('GetContactDetail', id), { params });
  }
}

class UserListService extends HttpService<PickedUser> {
  constructor() {
    super('OA/UserAuth');
  }
}

class DeptTreeService extends HttpService {
  constructor() {
    super('OA/Dept');
  }

  getDeptTree(params?: object): Promise<DeptTreeNode[]> {
    return this.httpGetList('GetDeptTree', { params });
  }
}

class ImAccountService extends HttpService {
  constructor() {
    super('JIM/Index');
  }

  getAccounts(params?: object): Promise<PagedResult> {
    return this.httpGetPage('GetAccounts', { params });
  }
}

class FirmAddressBookService extends HttpService<FirmAddressBookRow> {
  constructor() {
    super('Q7415AddressBook/Index');
  }

  isInAddressbook(): Promise<boolean> {
    return this.httpGet('IsInAddressbook');
  }

  /**
   * Has an item type of its own, not the row type of the class, because one level mixes
   * departments and people, told apart by DataType.
   */
  getAddressBook(params?: object): Promise<FirmAddressBookItem[]> {
    return this.httpGetList('GetAddressBook', { params });
  }

  /** The address-book entries of a user, who is the signed-in one unless told otherwise. */
  getByUserID(id: Id = currentUser.id): Promise<{ GroupCode?: string }[]> {
    // The default id is read at each call, so it follows the current user; only undefined triggers
    // it, and null would be passed on.
    return this.httpGetList(recordAction('GetByUserID', id));
  }
}

class FirmAddressBookEntryService extends HttpService<FirmAddressBookEntry> {
  constructor() {
    super('Q7415AddressBook/Q7415AddressBook');
  }
}

export const addressBookService = getSingleton(AddressBookService);
export const userListService = getSingleton(UserListService);
export const deptTreeService = getSingleton(DeptTreeService);
export const imAccountService = getSingleton(ImAccountService);
export const firmAddressBookService = getSingleton(FirmAddressBookService);
export const firmAddressBookEntryService = getSingleton(FirmAddressBookEntryService);
