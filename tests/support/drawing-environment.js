const CanvasKitInit = require('canvaskit-wasm/bin/full/canvaskit');

const UnitEnvironment = require('./unit-environment');

/** For tests that draw real pixels: the drawing library's browser build, which runs here as well. */
module.exports = class DrawingEnvironment extends UnitEnvironment {
  async setup() {
    await super.setup();
    this.global.CanvasKit = await CanvasKitInit();
  }
};
