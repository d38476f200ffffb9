/** What the picture packages need of a phone. It refuses what Android's loader and encoder refuse. */
const { randomUUID } = require('node:crypto');
const { fileURLToPath } = require('node:url');

// Most tests have no pictures, and need not wait for this.
const open = (uri) => require('sharp')(fileURLToPath(uri));

/** Both sides are scaled alike and rounded, and then divided by, so neither may come to 0. */
function scaled({ width, height }, { maxWidth = width, maxHeight = height } = {}) {
  const scale = Math.min(1, maxWidth / width, maxHeight / height);
  const size = { width: Math.round(width * scale), height: Math.round(height * scale) };
  if (size.width === 0 || size.height === 0) throw new Error('divide by zero');
  return size;
}

async function loadAsync({ uri }, limits) {
  return { uri, ...scaled(await open(uri).metadata(), limits), release() {} };
}

/** It gets an address, or a picture that the loader has loaded. */
function manipulate(source) {
  const { uri, width, height } = typeof source === 'string' ? { uri: source } : source;
  let size = { width, height };

  async function render() {
    const picture = open(uri);
    const { format } = await picture.metadata();
    // A drawing has no pixels of its own.
    if (format === 'svg') throw new Error('Loading bitmap failed');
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
