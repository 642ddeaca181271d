/*
 * Reads and writes contact persons over HTTP, in two variants that share one address. The base
 * variant sends its requests as they are, while the subclass adds the options from ofUnit to put,
 * post and getAll.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id } from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type { PersonalContact } from './records';

class PersonalQueryService extends HttpService<PersonalContact> {
  constructor() {
    super('Personal/Index');
  }

  getByQuery(params?: object) {
    return this.httpGet('GetByQuery', { params });
  }
}

class PersonalService extends PersonalQueryService {
  /**
   * Goes through the overriding put, so the edit carries the unit; getByQuery isn't overridden and
   * goes without it even on personalService.
   */
  editPersonal({ id, data }: { id: Id; data: Partial<PersonalContact> }) {
    return this.put(id, data);
  }

  override put(id: Id, contact: Partial<PersonalContact>) {
    return super.put(id, contact, ofUnit());
  }

  override post(contact: Partial<PersonalContact>) {
    return super.post(contact, ofUnit());
  }

  override getAll(query?: object) {
    return super.getAll(query, ofUnit());
  }
}

export const personalService = getSingleton(PersonalService);
/** No page uses this name. */
export const linkmanService = personalService;
/** Asks for contacts without naming the unit. */
export const personalQueryService = getSingleton(PersonalQueryService);
