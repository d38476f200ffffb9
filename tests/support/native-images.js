/** What the picture packages need of a phone. It refuses what Android's loader and encoder refuse. */
const { randomUUID } = require('node:crypto');
const { fileURLToPath } = require('node:url');

// Most tests have no pictures, and need not wait for this.
const open = (uri) => require('sharp')(fileURLToPath(uri));

/** What the graphics chip of many phones takes a side, and what a cheap one has room for. */
const CHIP_EDGE = 8192;
const MOST_BYTES = 128 * 1024 * 1024;

/** Of a larger file, it reads each second, fourth or eighth pixel, and scales those. */
function decode(file, size) {
  const ratio = Math.floor(Math.min(file.width / size.width, file.height / size.height));
  const step = 2 ** Math.floor(Math.log2(Math.max(1, ratio)));
  const bytes = (file.width / step) * (file.height / step) * 4;
  if (Math.max(size.width, size.height) > CHIP_EDGE || bytes > MOST_BYTES) {
    throw new Error('Loading bitmap failed');
  }
}

/** Both sides are scaled alike and rounded, and then divided by, so neither may come to 0. */
function scaled({ width, height }, { maxWidth = width, maxHeight = height } = {}) {
  const scale = Math.min(1, maxWidth / width, maxHeight / height);
  const size = { width: Math.round(width * scale), height: Math.round(height * scale) };
  if (size.width === 0 || size.height === 0) throw new Error('divide by zero');
  return size;
}

async function loadAsync({ uri }, limits) {
  const file = await open(uri).metadata();
  const size = scaled(file, limits);
  decode(file, size);
  return { uri, ...size, release() {} };
}

/** It gets an address, or a picture that the loader has loaded. */
function manipulate(source) {
  const { uri, width, height } = typeof source === 'string' ? { uri: source } : source;
  let size = { width, height };

  async function render() {
    const picture = open(uri);
    const file = await picture.metadata();
    // A drawing has no pixels of its own.
    if (file.format === 'svg') throw new Error('Loading bitmap failed');
    if (typeof source === 'string') decode(file, file);
    return picture
      .rotate()
      .resize({ ...size, fit: 'fill' })
      .png()
      .toBuffer();
  }
  async function renderAsync() {
    const pixels = await render();
    const saveAsync = async ({ format, compress }) => {
      const folder = `${require('./native-files').default.cacheDirectory}ImageManipulator/`;
      require('node:fs').mkdirSync(fileURLToPath(folder), { recursive: true });
      const file = `${folder}${randomUUID()}.${format}`;
      const encoded = require('sharp')(pixels).toFormat(format, { quality: compress * 100 });
      const { width, height } = await encoded.toFile(fileURLToPath(file));
      return { uri: file, width, height };
    };
    return { saveAsync, release() {} };
  }
  return {
    renderAsync,
    resize(next) {
      size = next;
    },
    release() {},
  };
}

module.exports = { ExpoImage: { loadAsync }, ExpoImageManipulator: { manipulate } };
