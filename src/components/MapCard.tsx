/*
 * Shows an address on an AMap map below a heading. After mounting, the address goes to the
 * geocoder; when that yields nothing, a note appears and the position of the device takes its
 * place. Whatever place comes out is drawn into the block that `render` has put on the page. A
 * lookup that fails counts as no place, and a failed drawing is swallowed, so the page around the
 * card goes on.
 */
import { createRef } from 'react';
import { getLocation } from '@/framework/bridge';
import { config } from '@/framework/config';
import { loadMapService } from '@/framework/mapService';
import { WidgetBase } from '@/framework/WidgetBase';
import './MapCard.css';

interface MapCardProps {
  address?: string;
  title?: string;
  /** The classes of the card and of its title. */
  mapStyle?: string;
  titleStyle?: string;
}

/**
 * Longitude comes first, as in [116.4, 39.9]. The object is what the geocoder gives as `location`,
 * and is passed on untouched.
 */
type Place = [longitude: number, latitude: number] | object;

/** A map of an address; when the address can't be found, of the place where the device is. */
export class MapCard extends WidgetBase<MapCardProps, { show: boolean }> {
  static defaultProps = { title: '地图' };
  override state = { show: false };
  private block = createRef<HTMLDivElement>();

  override componentDidMount(): void {
    // Read once, on mounting: a later change of `address` doesn't move the map.
    const address = this.props.address ?? config.client.map?.defaultAddress;
    if (address) void this.renderMapStyle(address);
  }

  async renderMapStyle(address: string): Promise<void> {
    const found = await findAddress(address).catch(() => undefined);
    // The note stays even when the map then shows where the device is.
    if (!found) this.setState({ show: true });
    const place = found ?? (await findDevice().catch(() => undefined));
    if (place) await this.draw(place, address).catch(() => undefined);
  }

  private async draw(center: Place, title: string): Promise<void> {
    const service = await loadMapService('AMap.Geocoder');
    // The card may have left the page while the service was loading; its block is null by then.
    if (!this.block.current) return;
    const map = new service.Map(this.block.current, { zoom: 15, center });
    new service.Marker({ map, position: center, title });
  }

  override render() {
    const { title, mapStyle = '', titleStyle = '' } = this.props;
    return (
      <section className={`adm-list ${mapStyle}`}>
        <h2 className={`adm-list-header ${titleStyle}`}>{title}</h2>
        <div className="spacemap" id="spacemap" ref={this.block} />
        {this.state.show && (
          <p className="nomap gray-three-color size-14">未找到该地址，请确认该地址是否有误</p>
        )}
      </section>
    );
  }
}

async function findAddress(address: string): Promise<Place | undefined> {
  const service = await loadMapService('AMap.Geocoder');
  // The geocoder answers through a callback. Any status but "complete", or an empty list, resolves
  // to undefined instead of rejecting.
  return new Promise(resolve => {
    new service.Geocoder().getLocation(
      address,
      (status: string, result?: { geocodes?: { location: Place }[] }) =>
        resolve(status === 'complete' ? result?.geocodes?.[0]?.location : undefined),
    );
  });
}

async function findDevice(): Promise<Place | undefined> {
  const { Longitude, Latitude } = (await getLocation()) ?? {};
  return Longitude ? [Number(Longitude), Number(Latitude)] : undefined;
}
