import { useEffect, useState } from 'react';
import { processCenterService } from '@/api/home/services';
import { LoadingSpinner } from '@/framework/frame/LoadingSpinner';
import { NavBar } from '@/framework/frame/NavBar';
import { NoData } from '@/framework/frame/NoData';
import type { PageWrap } from '@/framework/PageWrap';
import type { PageComponent, RouteProps } from '@/framework/routing';

/**
 * A page for those alone who have its switch in the menu, whatever address they open it by. Where nobody can be asked,
 * the server decides with each request.
 */
export function withRight(right: string, Page: PageComponent): PageComponent {
  return (props: RouteProps & { wrap: PageWrap }) => {
    const [isAllowed, setAllowed] = useState<boolean>();
    useEffect(() => {
      processCenterService.getControlMenuList().then(
        switches => setAllowed(switches.some(({ Key, Value }) => Key === right && Value)),
        () => setAllowed(true),
      );
    }, []);
    if (isAllowed) return <Page {...props} />;
    const { goBack } = props.wrap;
    if (isAllowed === undefined) return <LoadingSpinner showback goBack={goBack} />;
    return (
      <>
        <NavBar back onBack={goBack} />
        <NoData text="您没有使用此功能的权限" />
      </>
    );
  };
}
