import { connectPage } from '@/framework/connectPage';
import { approvalSubmit } from '../models/approvalSubmit';
import { ApprovalFormSubmit } from './ApprovalFormSubmit';

/** The way and the next handlers of a request that somebody has handled. */
export class ApprovalSubmit extends ApprovalFormSubmit {
  static override namespace = approvalSubmit.namespace;
  protected override readonly step = { ...approvalSubmit, submit: approvalSubmit.sendProject };
}

export const Page = connectPage(ApprovalSubmit);
