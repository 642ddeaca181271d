/*
 * Mounts the follow-up page for a project without a manager, saves, and checks that the signed-in
 * user is sent as both tracker and inputer.
 */
import { expect, test, vi } from 'vitest';
import type { RentalProject } from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import { tagService } from '@/api/shared/services';
import { store } from '@/framework/application';
import { mount, tap } from '../../../../tests/mount';
import { projectdetail } from '../models/projectdetail';
import { Page as AddTrackPage } from './AddTrackPage';

test('what is done about a project of nobody is done by the user', async () => {
  localStorage.setItem('userID', '9');
  localStorage.setItem('userName', '顾晨');
  // Some servers have 0 and an empty text for nobody.
  const project = {
    ID: 7,
    ProjectName: '影像摄影棚',
    ProjectManagerID: 0,
    ProjectManager: '',
  } as RentalProject;
  // The GET requests of both services get fixed answers; postTrack is only recorded.
  vi.spyOn(tagService, 'httpGet').mockResolvedValue([]);
  vi.spyOn(rentalProjectService, 'httpGet').mockResolvedValue({ RentalProject: project });
  const post = vi.spyOn(rentalProjectService, 'postTrack').mockResolvedValue(true);
  void store.dispatch(
    projectdetail.input({
      editeTrackingProject: project,
      editeTrackingName: project.ProjectName,
      editeTrackingCotent: '已量房',
      TrackMethod: '电话',
    }),
  );
  // Without a projectID among the params the page begins at once with the state dispatched above.
  await mount(<AddTrackPage match={{ path: '', url: '', isExact: true, params: {} }} />);
  await tap('保存');
  const user = { Tracker: '顾晨', TrackerID: 9, Inputer: '顾晨', InputerID: 9 };
  // The effect asks for the project before it posts, so the call comes some time after the tap.
  await expect.poll(() => post.mock.lastCall?.[0]).toMatchObject(user);
});
