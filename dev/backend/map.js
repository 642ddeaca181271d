// Stands in for the map service: the phone is at the place of work, and so is every address.
const place = [120.2107, 30.2086];

window.AMap = {
  plugin: (_name, ready) => ready(),
  Geolocation: class {
    getCurrentPosition(answer) {
      const [lng, lat] = place;
      answer('complete', { position: { lng, lat }, formattedAddress: '杭州市滨江区江南大道588号' });
    }
  },
  Geocoder: class {
    getLocation(_address, answer) {
      answer('complete', { geocodes: [{ location: place }] });
    }
  },
  Map: class {
    constructor(element) {
      this.element = element;
      element.style.background = 'repeating-linear-gradient(45deg, #e8edf5 0 24px, #dde5f0 24px 48px)';
    }
  },
  Marker: class {
    constructor({ map, title }) {
      map.element.textContent = `📍 ${title}`;
    }
  },
};
