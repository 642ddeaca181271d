import type { LoginUser } from '@/api/account/records';
import { authorizationService } from '@/api/account/services';
import type { TagItem } from '@/api/shared/records';
import { tagService } from '@/api/shared/services';
import { CommentNamespace, type TopicRecord } from '@/api/workorder/records';
import { topicService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { currentUser } from '@/shared/currentUser';

export interface EvaluateState {
  currentUser?: LoginUser;
  /** One to five stars. */
  satisfaction: number;
  /** What can be said of a service: under each number of stars its tags. */
  evaluateTags?: TagItem[];
  /** The names of the chosen tags, in the order of choosing. */
  selectTagTexts: string[];
  content: string;
  IsAnonymous?: boolean;
}

/** What is rated. */
export interface Rated {
  BindTableName: string;
  BindTableID: Id;
  title?: string;
}

/** Only the first and the last character can be read; of a short name the last would be all that is left. */
const masked = (name: string): string =>
  name.length > 2 ? `${name[0]}****${name[name.length - 1]}` : `${name[0]}*`;

/** Under which name a rating appears. */
export function nickNameHandle(user: Partial<LoginUser> = {}, isAnonymous = false): string {
  const name = user.NickName || user.LoginName;
  if (!isAnonymous) return name || currentUser.name;
  return name ? masked(name) : '网站会员';
}

function ratingOf(state: EvaluateState, { BindTableName, BindTableID }: Rated): Partial<TopicRecord> {
  const { currentUser: user, satisfaction = 0, selectTagTexts, content, IsAnonymous } = state;
  const Remarks = selectTagTexts.join();
  return {
    IsEvaluate: true,
    BindTableName,
    BindTableID: BindTableID as number,
    Title: Remarks ? `${Remarks}<br/>${content}` : content,
    Remarks,
    RateScore: satisfaction,
    IsAnonymous,
    Inputer: nickNameHandle(user, IsAnonymous),
    InputerID: user?.ID ?? currentUser.id,
    Source: 'APP',
  };
}

const start: Partial<EvaluateState> = { satisfaction: 5, selectTagTexts: [], content: '' };

/** How satisfied somebody is with a service. */
export const evaluate = defineModel<EvaluateState>(
  CommentNamespace.evaluate,
  start,
)({
  initPage: ({ data: tagClass }: { data?: string }, { put }): void => {
    put(evaluate.getCertifyUser());
    if (tagClass) put(evaluate.getEvaluateTags(tagClass));
  },

  getCertifyUser: load('currentUser', () => authorizationService.getCurrentUser()),

  getEvaluateTags: load('evaluateTags', ({ data }: { data: string }) => tagService.getTagByTagClass(data)),

  /** The server takes the order's subject under this name. */
  orderEvaluateAction: ({ data }: { data: Rated }, { call, getState }) =>
    call(topicService.post, {
      ...ratingOf(getState().toObject(), data),
      bindTableValue: data.title,
      ParkID: sessionStorage.getItem('parkID'),
    }),

  /** After a lost answer: how the record has been rated, if at all. Others may have commented on it. */
  find: async ({ data }: { data: Rated }): Promise<TopicRecord | undefined> => {
    const { BindTableName, BindTableID } = data;
    return (await topicService.getPaged({ BindTableName, BindTableID }))?.Items?.find(
      ({ IsEvaluate }) => IsEvaluate,
    );
  },

  evaluateAction: ({ data }: { data: Rated }, { call, getState }) =>
    call(topicService.post, {
      ...ratingOf(getState().toObject(), data),
      BindTableValue: data.title,
      ParkID: localStorage.getItem('ParkID'),
    }),
});
