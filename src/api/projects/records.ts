/** What a prospective tenant wants of the firm, from the first talk to the signed contract. */
export interface RentalProject {
  ID: number;
  ProjectName: string;
}
