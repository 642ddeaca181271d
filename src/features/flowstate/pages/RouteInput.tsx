import { useRef, useState } from 'react';
import type { FlowForm, FlowRoute } from '@/api/flowstate/records';
import { DialogBox } from '@/components/dialogs';
import { Popup } from '@/components/Popup';
import { savedForm } from '@/forms/savedForm';
import type { ComponentBase } from '@/framework/ComponentBase';
import type { FileHolder } from '@/shared/pages/Sending';
import { ApprovalDetailPage, type DetailPage } from './ApprovalDetailPage';

interface RouteInputProps {
  /** The page that the dialog lies over. */
  page: ComponentBase;
  stateID: number;
  route?: FlowRoute;
  isOpen: boolean;
  isBusy: boolean;
  onClose: () => void;
  /** Receives the whole form, what holds its new files, and the form as it was before. */
  onOk: (form: FlowForm, files: FileHolder, loaded: Partial<FlowForm>) => void;
}

/** Asks for what a route wants to know. It stays until the answer has arrived. */
export function RouteInput({ page, stateID, route, isOpen, isBusy, onClose, onOk }: RouteInputProps) {
  const input = useRef<DetailPage>(undefined);
  const [isComing, setComing] = useState(false);
  if (!route) return null;
  const confirm = () => {
    const page = input.current;
    const form = page?.submit();
    if (form) onOk(form, page!, savedForm(page!.record!.State));
  };
  return (
    <Popup name={route.RouteName} position="center" visible={isOpen} onClose={onClose}>
      <DialogBox
        title={`您确认${route.RouteName}吗？`}
        isBusy={isBusy}
        buttons={[
          { text: '取消', onTap: onClose },
          { text: '确定', onTap: confirm, disabled: isComing },
        ]}
      >
        {page.renderEmbeddedView(ApprovalDetailPage, {
          // The popup is still closing when the next route opens it again.
          key: route.RouteID,
          stateID,
          isEdit: true,
          RouteID: route.RouteID,
          nextRouteID: route.ToNodeID,
          isModalInput: true,
          onRef: (mounted: DetailPage) => {
            input.current = mounted;
            setComing(true);
          },
          onReady: () => setComing(false),
        })}
      </DialogBox>
    </Popup>
  );
}
