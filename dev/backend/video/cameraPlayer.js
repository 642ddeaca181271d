// Stands in for the camera maker's player kit: plays the sample clip, whatever span is asked for.
window.CameraPlayer = class {
  constructor({ element }) {
    this.video = document.createElement('video');
    this.video.muted = true;
    this.video.playsInline = true;
    this.video.className = 'video';
    document.getElementById(element).append(this.video);
  }

  stop() {
    this.video.pause();
  }

  play(url, _options, _window, start) {
    this.start = Date.parse(start.replace(' ', 'T'));
    this.video.src = url;
    return this.video.play();
  }

  async seek(_window, start) {
    const seconds = (Date.parse(start.replace('Z', '')) - this.start) / 1000;
    this.video.currentTime = seconds % (this.video.duration || 1);
  }
};
