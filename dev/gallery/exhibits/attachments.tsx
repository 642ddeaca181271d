/*
 * Tries the attachment components on the records of one table. A start page links to a form and to
 * a read-only view, each for record 1 and record 2. Form and view share no state: what ties them
 * together is the table name, the record's id from the route and customType, the number that keeps
 * the groups of files in one record apart. Both load by id when they mount, and the form saves
 * with saveAttach or leaves through sending.finish.
 */
import { AttachFileList, AttachThumbList } from '@/components/attachments/AttachFileList';
import { AttachImagePicker } from '@/components/attachments/AttachImagePicker';
import { AttachUploadButton } from '@/components/attachments/AttachUploadButton';
import { AttachUploader } from '@/components/attachments/AttachUploader';
import { LinkRow } from '@/components/LinkRow';
import { Tap } from '@/components/Tap';
import { authProvider } from '@/framework/http/authProvider';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { ModelPage } from '@/shared/pages/ModelPage';

const tableName = 'GalleryRecord';

/** A form with documents and pictures. Its record 1 exists already, any other begins empty. */
class RecordPage extends ModelPage {
  override headerContent = '附件与图片';
  override showloading = false;

  /**
   * The route gives the id as text, so it is converted here for loading and saving. Without a
   * match the result is NaN.
   */
  private get recordID(): number {
    return Number(this.props.match?.params.id);
  }

  override componentDidMount(): void {
    void this.loadAttach(this.recordID);
  }

  /**
   * An arrow field, because the button gets it as a bare function and it would otherwise lose its
   * this.
   */
  private save = async (): Promise<void> => {
    const hide = toast.loading('保存中...', 0);
    try {
      // Awaited, so that success is announced only once the files are saved and a failure reaches
      // the catch.
      await this.saveAttach(this.recordID);
      toast.success('保存成功', 1);
    } catch (failure) {
      toastError(failure);
    } finally {
      // In finally, so that the loading toast goes away after a failure as well as after a
      // success.
      hide();
    }
  };

  /**
   * Unlike save, it neither waits nor handles errors here: the closing message and the record's id
   * are handed to sending.finish.
   */
  private saveAndLeave = (): void => this.sending.finish('提交成功', this.recordID);

  override renderHeaderRight() {
    return (
      <Tap className="link" onClick={() => authProvider.logout()}>
        退出登录
      </Tap>
    );
  }

  /**
   * Each group has its own customType: 2 for the documents, 1 for the site photos, 3 for the
   * single signature and 4 for the pictures saved as soon as they are chosen. Reusing a number
   * would mix two groups of a record. The last picker is the one that is given tableId, and its
   * quickSave calls saveAttach without an id, whereas save passes the id itself.
   */
  override renderBody() {
    return (
      <>
        <section className="card">
          <AttachUploader tableName={tableName} customType={2}>
            <div className="title">
              附件
              <AttachUploadButton />
            </div>
            <AttachFileList canPreview />
          </AttachUploader>
        </section>
        <section className="card">
          <h2 className="title">现场照片</h2>
          <AttachImagePicker tableName={tableName} customType={1} fileNumLimit={12} />
        </section>
        <section className="card">
          <h2 className="title">手写签名（一张）</h2>
          <AttachImagePicker tableName={tableName} customType={3} single multiple={false} />
        </section>
        <section className="card">
          <h2 className="title">选好即保存</h2>
          <AttachImagePicker
            tableName={tableName}
            tableId={this.recordID}
            customType={4}
            fileNumLimit={12}
            counting
            quickSave={() => this.saveAttach()}
          />
        </section>
      </>
    );
  }

  override renderFooter() {
    return (
      <footer className="foot">
        <button
          type="button"
          className="adm-button adm-button-default adm-button-block"
          onClick={this.saveAndLeave}
        >
          提交并离开
        </button>
        <button type="button" className="adm-button adm-button-primary adm-button-block" onClick={this.save}>
          保存
        </button>
      </footer>
    );
  }
}

/** What the server has of a record. */
class ViewPage extends PageBase {
  override headerContent = '查看记录';
  override showloading = false;

  /**
   * Passes the id on as the text that the route gives, without the conversion that the form makes.
   */
  override componentDidMount(): void {
    void this.loadAttach(this.props.match?.params.id);
  }

  /**
   * The types have to agree with those of the form. For the three picture groups the index of the
   * title picks the type: 0 gives 1, 1 gives 3 and 2 gives 4. Type 2 is left out of that list
   * because the documents have their own section above. Type 1 appears twice, once in the picker
   * and once as a list of thumbnails.
   */
  override renderBody() {
    return (
      <>
        <section className="card">
          <h2 className="title">附件</h2>
          <AttachFileList tableName={tableName} customType={2} readonly canPreview />
        </section>
        {['现场照片', '手写签名', '选好即保存'].map((title, index) => (
          <section key={title} className="card">
            <h2 className="title">{title}</h2>
            <AttachImagePicker tableName={tableName} customType={[1, 3, 4][index]} readonly />
          </section>
        ))}
        <section className="card">
          <h2 className="title">现场照片（列表）</h2>
          <AttachThumbList tableName={tableName} customType={1} readonly />
        </section>
      </>
    );
  }
}

const places = [
  ['填写记录 1', 'edit/1'],
  ['查看记录 1', 'view/1'],
  ['填写新记录', 'edit/2'],
  ['查看新记录', 'view/2'],
];

class StartPage extends PageBase {
  override headerContent = '附件与图片';
  override showloading = false;

  override renderBody() {
    return (
      <div className="adm-list">
        {places.map(([title, path]) => (
          <LinkRow key={path} onTap={() => this.goTo(path)}>
            {title}
          </LinkRow>
        ))}
      </div>
    );
  }
}

/**
 * Both child routes extend the path of the start page, so the place edit/1 leads to RecordPage
 * with the id "1" and view/2 to ViewPage with "2".
 */
const routes = ({ path }: Match) => (
  <PageRoute path={path} component={StartPage}>
    {() => (
      <>
        <PageRoute path={`${path}/edit/:id`} component={RecordPage} />
        <PageRoute path={`${path}/view/:id`} component={ViewPage} />
      </>
    )}
  </PageRoute>
);

export default { title: '附件与图片', routes };
