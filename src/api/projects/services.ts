import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id } from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type { RentalProject } from './records';

class RentalProjectService extends HttpService {
  constructor() {
    super('RentalProject/Index');
  }

  /** The project that a contract came from; nothing when there is none. */
  getRentalProjectByContractID(query: { contractID: Id }): Promise<RentalProject | undefined> {
    return this.httpGet('GetRentalProjectByContractID', ofUnit(query));
  }
}

export const rentalProjectService = getSingleton(RentalProjectService);
