import { extensions, MeshPipe, NineSliceSpritePipe, StencilMask } from "pixi.js";

// What the drawers need of Pixi besides sprites. It would register much more by itself: see vite.config.ts.
extensions.add(StencilMask, MeshPipe, NineSliceSpritePipe);
