import "pixi.js/unsafe-eval";
import { Container, WebGLRenderer } from "pixi.js";
import { bundles } from "../assets/bundles";
import { loadImagesWith } from "../assets/remote-picture";
import { cssColor } from "../core/color";
import type { Director } from "../core/director";
import { Rect, type Size } from "../core/geometry";
import type { Node } from "../core/node";
import { TouchInput } from "../input/touch";
import { captureWith } from "../pictures/capture";
import { sounds } from "../sound/player";
import { fonts, measureWith } from "../text/fonts";
import { Mask } from "../widgets/mask";
import { Sprite } from "../widgets/sprite";
import { TextWidget } from "../widgets/text-widget";
import { AudioOutput } from "./audio";
import { imagesOf, picturesOf } from "./bundle-pictures";
import { photograph } from "./capture";
import { MaskDrawer } from "./drawers/mask";
import { SpriteDrawer } from "./drawers/sprite";
import { TextDrawer } from "./drawers/text";
import { Dusk } from "./dusk";
import { onFontsLoaded, registerFonts } from "./fonts";
import { decodeImages, lateImage, loadImage } from "./images";
import { Drawers, Mirror, Patience } from "./mirror";
import { PictureStore } from "./pictures";
import { listenToPage } from "./pointer";
import "./pixi-parts";
import { Ruler } from "./ruler";
import { TextField } from "./text-field";
import { TextSheets } from "./text-sheets";

/** Phones have up to four pixels to a unit; the fourth is not seen, but paid for. */
const SHARPEST = 3;
/**
 * How much of a frame goes into the picture of what is new, in milliseconds. When a scene or dialog begins, the player
 * goes on seeing what was there for some frames, but for so many at most.
 */
const PATIENCE_MS = 20;
const MOST_POSTPONED = 15;
/** Behind everything, and where a scene leaves the screen free. */
const BACKGROUND = 0x0b2a25;

/** The screen: mirrors the running scene into a canvas, and draws only frames in which something changed. */
export class View {
  readonly pictures = new PictureStore();
  readonly text = { scale: 1, version: 0, fonts: 0 };
  readonly touches: TouchInput;
  /** Which scenes, by their names, follow each other without a moment of dark between them. Until it is set, all do. */
  isHard: ((from: string, to: string) => boolean) | null = null;

  #dusk: Dusk;
  #textField: TextField;
  #textSheets = new TextSheets();
  #renderer = new WebGLRenderer<HTMLCanvasElement>();
  #stage = new Container();
  #root: Mirror | null = null;
  #mirrors = new WeakMap<Node, Mirror>();
  #stale = true;
  /** The canvas has just got another size, and lost what it showed. */
  #isEmpty = false;
  /** How many frames in a row were not drawn since something is not ready. There is nothing to see before the first one. */
  #postponed = MOST_POSTPONED;
  /** The scene has been seen, whole. */
  #isSeen = false;
  #drawers = new Drawers()
    .add(Sprite, (sprite) => new SpriteDrawer(sprite, this.pictures))
    .add(TextWidget, (text) => new TextDrawer(text, this.text, this.pictures, this.#textSheets))
    .add(Mask, (mask, mirror) => new MaskDrawer(mask, mirror));

  private constructor(
    readonly canvas: HTMLCanvasElement,
    private readonly director: Director,
  ) {
    this.touches = new TouchInput(() => director.scene);
    this.#textField = new TextField(canvas, director);
    this.#dusk = new Dusk(canvas, director.clock);
  }

  static async open(canvas: HTMLCanvasElement, director: Director): Promise<View> {
    const view = new View(canvas, director);
    // They take longest to come.
    registerFonts(director.clock);
    await view.#renderer.init({
      canvas,
      antialias: true,
      backgroundColor: BACKGROUND,
      skipExtensionImports: true,
      autoDensity: true,
    });
    sounds.output = new AudioOutput(director);
    loadImagesWith(loadImage);
    bundles.prepare = async (bundle) => {
      await decodeImages(imagesOf(bundle));
      view.pictures.expect(picturesOf(bundle));
    };
    bundles.renewed.add(() => view.pictures.redraw());
    lateImage.add(() => view.pictures.finish());
    view.#openFonts();
    view.resize();
    director.resized.add(() => view.#fit());
    director.drawn.add(() => view.draw());
    const observer = new ResizeObserver(() => view.resize());
    for (const element of [document.documentElement, canvas.parentElement!]) observer.observe(element);
    listenToPage(canvas, director, view.touches);
    // Phones take the graphics card away from pages in the background, and with it what canvases held.
    canvas.addEventListener("webglcontextrestored", () => {
      view.#renderer.resetState();
      view.pictures.redraw();
      view.text.version += 1;
      view.#stale = true;
    });
    captureWith((node, size) => view.capture(node, size));
    if (new URLSearchParams(location.search).has("statistics")) {
      const { showStatistics } = await import("./statistics");
      showStatistics(director, view.#renderer.gl);
    }
    return view;
  }

  /** Texts are measured and drawn with what is there, and again when more has come. */
  #openFonts(): void {
    const ruler = new Ruler();
    measureWith((text, style) => ruler.widthOf(text, style));
    onFontsLoaded((isNew) => {
      ruler.forget();
      this.text.fonts += 1;
      this.pictures.finish();
      for (const text of this.director.scene?.componentsBelow(TextWidget) ?? []) {
        const spans = text.layout().lines.flatMap((line) => line.spans);
        if (spans.some((span) => isNew(fonts[span.look.font], span.text))) text.refit();
      }
    });
  }

  /** The canvas has another size now. */
  resize(): void {
    const page = document.documentElement;
    if (this.#textField.coveredByKeyboard({ width: page.offsetWidth, height: page.offsetHeight })) return;
    // A game on its side is as wide. By themselves, styles count the bars that older browsers lay over the page.
    page.style.setProperty("--page-height", `${page.offsetHeight}px`);
    const { clientWidth: width, clientHeight: height } = this.canvas.parentElement!;
    this.#renderer.resize(width, height, Math.min(devicePixelRatio, SHARPEST));
    this.#isEmpty = true;
    this.director.screen = { width, height };
    this.#fit();
  }

  draw(): void {
    const { scene } = this.director;
    if (!scene) return;
    if (this.#root?.node !== scene) {
      if (this.#root && this.isHard && !this.isHard(this.#root.node.name, scene.name)) this.#dusk.fall();
      this.#root = this.#mirrorOf(scene);
      this.#stage.removeChildren();
      this.#stage.addChild(this.#root.container);
      this.#fit();
      this.pictures.beginScene();
      this.#isSeen = false;
    }
    // Also the frame after the first picture has taken long to come.
    this.director.isPreparing = !this.#isSeen;
    const hasChanged = this.#prepare(this.#root);
    this.#isSeen ||= this.#postponed === 0;
    if (!hasChanged || !this.#dusk.lift()) return;
    this.#stale = false;
    this.#upload();
    this.#renderer.render({ container: this.#stage });
  }

  /** Brings the picture up to date. False when there is nothing to draw, or not yet. */
  #prepare(root: Mirror): boolean {
    const { clock } = this.director;
    const end = clock.elapsed() + PATIENCE_MS;
    const patience = new Patience(() => this.#postponed < MOST_POSTPONED && clock.elapsed() > end);
    if (root.sync(this.#quality, patience)) this.#stale = true;
    if (patience.ranOut) {
      this.#postponed += 1;
      this.#upload();
      return false;
    }
    this.#postponed = 0;
    this.pictures.renewed();
    this.pictures.drawAhead();
    return this.#stale;
  }

  /** See `capture` of the engine. */
  async capture(node: Node | null, size?: Size): Promise<Blob | null> {
    const { scene, visible } = this.director;
    if (!scene) return null;
    const mirror = this.#mirrorOf(node ?? scene);
    // What changed since the last frame is still to be seen on the screen.
    if (mirror.sync(this.#quality)) this.#stale = true;
    this.#upload(true);
    // Scenes measure from their middle, the world from its corner.
    const screen = new Rect(visible.x - scene.x, visible.y - scene.y, visible.width, visible.height);
    const background = node ? null : cssColor(BACKGROUND);
    return photograph(this.#renderer, mirror.container, node?.box ?? screen, background, size);
  }

  /** What is drawn for this frame goes to the graphics card; with `all`, what is out of sight too. */
  #upload(all = false): void {
    this.pictures.upload();
    this.#textSheets.upload(this.text.scale, all);
  }

  /** Grows whenever texts or pictures must be drawn anew. */
  get #quality(): number {
    return this.text.version + this.text.fonts + this.pictures.version;
  }

  /** Puts the world's visible part on the screen and draws everything as sharply as that asks for. */
  #fit(): void {
    const { scale, visible } = this.director;
    this.#stage.scale.set(scale);
    this.#stage.position.set(-visible.x * scale, visible.top * scale);
    // To draw everything as sharply as another size asks for may take several frames.
    if (this.#isEmpty && this.#root) this.#renderer.render({ container: this.#stage });
    this.#isEmpty = false;
    const pixels = scale * this.#renderer.resolution;
    this.pictures.scale = pixels;
    if (Math.abs(pixels - this.text.scale) > 0.01) {
      this.text.scale = pixels;
      this.text.version += 1;
    }
    this.#stale = true;
  }

  #mirrorOf = (node: Node): Mirror => {
    let mirror = this.#mirrors.get(node);
    if (!mirror) {
      mirror = new Mirror(node, this.#drawers, this.#mirrorOf);
      this.#mirrors.set(node, mirror);
      node.on("destroyed", mirror.destroy.bind(mirror));
    }
    return mirror;
  };
}
