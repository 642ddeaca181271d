/*
 * Supplies the choice of rooms for a project and sends the picked ones when the project moves from
 * Reserve to Being. The lists are loaded from the outside in: parks, then the building groups of
 * one park, then the floors of one building, by the ID that the caller passes. The project comes
 * from the detail model or from the server, and must be in the state together with the picked
 * rooms before the move is sent. A separate lookup tells whether the move has already taken
 * effect.
 */
import { currentUser } from '@/api/account/currentUser';
import { ProjectNamespace, type RentalProject, RentalProjectStatus } from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import type { Building, BuildingGroup, Floor, House } from '@/api/rooms/records';
import {
  cockpitRoomService,
  parkCatalogueService,
  parkIndexService,
  roomIndexService,
} from '@/api/rooms/services';
import type { Park } from '@/api/shared/records';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { formatDate } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { projectNow } from '../followUps';
import { projectdetail } from './projectdetail';

export interface BuildingGroupWithBuildings extends BuildingGroup {
  /**
   * Added by getProjectsBuildings, which asks for them with one request per group.
   */
  AllBuildings: Building[];
}

export interface ProjectHousesState {
  /** The parks that the user may choose from; one that is fixed stands alone. */
  allPark?: Park[];
  selectedPark?: Park;
  allProjectsBuildings?: BuildingGroupWithBuildings[];
  selectedProject?: BuildingGroupWithBuildings;
  selectedBuilding?: Building;
  /** The rooms of that building, from the top. */
  currentFloorsRooms?: Floor[];
  /** What has been picked, in any building. */
  currentSelectedRooms?: readonly House[];
  /** What the rooms are for. */
  project?: RentalProject;
  /**
   * Filled from the project's ProjectName, not from its CompanyName.
   */
  transactionModalCompanyName?: string;
  /**
   * Both times go through formatDate and are sent as StartDate and EndDate.
   */
  bookStartTime?: string;
  bookEndTime?: string;
  /**
   * Sent as the Reason of the move.
   */
  bookRemark?: string;
}

const { Reserve, Being } = RentalProjectStatus;

/** The rooms of the parks, and those that are reserved for a project. */
export const projectHouses = defineModel<ProjectHousesState>(ProjectNamespace.projectHouses)({
  /** All parks that the user may use, unless one is given. */
  getParkList: load('allPark', async ({ data: parkID }: { data: Id }) =>
    parkID
      ? [(await parkIndexService.get(parkID)) as Park]
      : parkCatalogueService.getAllParks({ Authorized: true, BindTableName: 'TQRoomProject' }),
  ),

  getProjectsBuildings: load('allProjectsBuildings', async ({ data: ParkID }: { data: Id }) => {
    // The buildings of the groups are requested side by side. Promise.all keeps the order of the
    // groups, and one failed request fails the whole load.
    const groups = await roomIndexService.getProjects({ IsVirtual: false, ParkID });
    return Promise.all(
      groups.map(async group => ({
        ...group,
        AllBuildings: await roomIndexService.getBuildings({ ProjectID: group.ID, IsVirtual: false }),
      })),
    );
  }),

  getFloorsRooms: load('currentFloorsRooms', async ({ data: BuildingID }: { data: Id }) => {
    const question = { BuildingID, IsReservation: true, IsUsable: true, IsVirtual: false, RoomType: 1 };
    // An empty answer, or one without buildings, becomes an empty list of floors. One building was
    // asked for, so only the first entry is read.
    const { Buildings } = (await cockpitRoomService.getRoomControl(question)) ?? {};
    return Buildings?.[0]?.Floors ?? [];
  }),

  /** The page of the project lies below. It may still be loading, where all were opened by their address. */
  initPageNext: load(
    ['project', 'transactionModalCompanyName'],
    async ({ data: projectID }: { data?: Id }, { select }) => {
      const below = select(projectdetail.state);
      const held = below.get('projectDetailData')?.RentalProject ?? below.get('editeTrackingProject');
      // A project held by the detail model wins and saves the request; projectID counts only when
      // none is held. With neither, project stays undefined.
      const project =
        held ?? (projectID ? (await rentalProjectService.getById(projectID)).RentalProject : undefined);
      return { project, transactionModalCompanyName: project?.ProjectName };
    },
  ),

  /** After a lost answer. */
  findIntention: async ({ data }: { data: Id }, { call }): Promise<RentalProject | undefined> => {
    const { RentalProject: project } = await call(() => rentalProjectService.getById(data));
    // Any status other than Being gives undefined, so a result means that the move has arrived.
    return project.Status === Being ? project : undefined;
  },

  projectToIntention: async (_: {}, { call, getState }): Promise<unknown> => {
    const state = getState();
    // Company, credit code, park and name are taken from this answer, not from the project in the
    // state, which only lends its ID.
    const project = await call(projectNow, state.get('project')!.ID, Reserve);
    const rooms = state.get('currentSelectedRooms')!;
    const { CompanyName, CreditCode, ParkID, ParkName, ProjectName } = project;
    // Rooms travel as two comma-joined texts in the same order: rooms with the IDs 3 and 5 give
    // "3,5", and their names are paths of group, building and room.
    return call(() =>
      rentalProjectService.projectToIntention({
        StartDate: formatDate(state.get('bookStartTime')),
        EndDate: formatDate(state.get('bookEndTime')),
        Reason: state.get('bookRemark'),
        projectTrackVM: {
          CompanyName,
          CreditCode,
          ParkID,
          ParkName,
          ProjectName,
          ProjectID: project.ID,
          BeforProjectStatus: Reserve,
          AfterProjectStatus: Being,
          Content: '转为意向项目',
          IntentionalRoomIDs: rooms.map(({ ID }) => ID).join(),
          IntentionalRooms: rooms
            .map(room => joinNonEmpty([room.ProjectName, room.BuildingName, room.RoomName], '/'))
            .join(),
          TrackDate: formatDate(new Date()),
          Tracker: currentUser.name,
          TrackerID: currentUser.id,
        },
      }),
    );
  },
});
