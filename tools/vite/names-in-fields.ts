import type { Plugin } from "vite";

/**
 * Where two classes have the same name, the build gives one of them another, and its own back in a static block. Phones
 * from before 2023 can't read those, and so nothing of the game. A static field does the same at the same moment.
 */
export const namesInFields = (): Plugin => ({
  name: "names-in-fields",
  renderChunk: (code) => code.replace(/static \{\s*(__name\(this, .+?\));\s*\}/g, "static #itsName = $1;"),
});
