/**
 * What the node tree costs: the same scene (300 sprites and 60 texts, a third of them moving) in our engine and written
 * directly in PixiJS, frame by frame in turns, so that both meet the same machine.
 */
import { Container, Sprite as PixiSprite, Text, Texture, WebGLRenderer } from "pixi.js";
import "pixi.js/text";
import { Component, director, instantiateScene, Label, Node, picture, Sprite } from "#engine";
import { CanvasPen } from "#engine/view/pen";
import { View } from "#engine/view/view";

const SPRITES = 300;
const LABELS = 60;
const ROUNDS = 60;
/** A browser's clock is coarse: frames are timed by the dozen. */
const ROUND = 12;
const [WIDTH, HEIGHT] = [1334, 750];

const CARD = { radius: 8, fill: 0xfffdf6, edge: 0xc9b98f };
const card = picture({
  width: 60,
  height: 80,
  draw: (pen) => pen.box(0, 0, 60, 80, CARD),
});

/** Where thing `i` is at a moment; two of three rest. */
const placeOf = (i: number, time: number) => {
  const wave = i % 3 === 0 ? Math.sin(time * 2 + i) * 20 : 0;
  return {
    x: ((i * 97) % WIDTH) - WIDTH / 2 + wave,
    y: ((i * 57) % HEIGHT) - HEIGHT / 2 + wave,
    angle: wave,
  };
};

class Mover extends Component {
  #time = 0;

  override update(seconds: number): void {
    this.#time += seconds;
    const { children } = this.node;
    for (let i = 0; i < children.length; i += 3) {
      const { x, y, angle } = placeOf(i, this.#time);
      children[i]!.setPosition(x, y);
      children[i]!.angle = angle;
    }
  }
}

async function ownScene(): Promise<Frame> {
  const canvas = document.querySelector<HTMLCanvasElement>("#own")!;
  await View.open(canvas, director);
  const scene = instantiateScene(<scene name="Bench" width={WIDTH} height={HEIGHT} />);
  for (let i = 0; i < SPRITES + LABELS; i++) {
    const node = Object.assign(new Node(), placeOf(i, 0));
    if (i < SPRITES) node.addComponent(Sprite).picture = card;
    else node.addComponent(Label).string = `玩家 ${i}`;
    scene.addChild(node);
  }
  scene.addComponent(Mover);
  director.runScene(scene);
  return { draw: () => director.frame(1 / 60), gl: canvas.getContext("webgl2")! };
}

function drawnCard(): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement("canvas"), { width: 60, height: 80 });
  new CanvasPen(canvas.getContext("2d")!).box(0, 0, 60, 80, CARD);
  return canvas;
}

async function directScene(own: HTMLCanvasElement): Promise<Frame> {
  const renderer = new WebGLRenderer();
  await renderer.init({
    canvas: document.querySelector<HTMLCanvasElement>("#direct")!,
    width: own.clientWidth,
    height: own.clientHeight,
    antialias: true,
    skipExtensionImports: true,
  });
  const stage = new Container();
  const texture = Texture.from(drawnCard());
  const things = Array.from({ length: SPRITES + LABELS }, (_, i) => {
    const thing =
      i < SPRITES
        ? new PixiSprite({ texture, anchor: 0.5 })
        : new Text({ text: `玩家 ${i}`, anchor: 0.5, style: { fontSize: 24, fill: 0xffffff } });
    stage.addChild(thing);
    return thing;
  });
  let time = 0;
  const place = (i: number) => {
    const { x, y, angle } = placeOf(i, time);
    things[i]!.position.set(x + WIDTH / 2, y + HEIGHT / 2);
    things[i]!.angle = angle;
  };
  for (const i of things.keys()) place(i);
  const draw = () => {
    time += 1 / 60;
    for (let i = 0; i < things.length; i += 3) place(i);
    renderer.render({ container: stage });
  };
  return { draw, gl: renderer.gl };
}

/** Ours and the same in plain PixiJS, in milliseconds a frame. */
interface Cost {
  own: number;
  direct: number;
}

type Frame = { draw: () => void; gl: WebGL2RenderingContext };

/** The time of a round of frames; with `whole`, until the graphics card has drawn them. */
function timeOf({ draw, gl }: Frame, whole: boolean): number {
  const start = performance.now();
  for (let n = 0; n < ROUND; n++) {
    draw();
    // Reading a pixel waits for all that was drawn before.
    if (whole) gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
  }
  return (performance.now() - start) / ROUND;
}

/** Other work on the machine only ever adds time, so the best rounds tell most. */
const typical = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 2]!;

async function compare(own: Frame, direct: Frame, whole: boolean): Promise<Cost> {
  const times: { own: number[]; direct: number[] } = { own: [], direct: [] };
  for (let i = 0; i < ROUNDS; i++) {
    await new Promise(requestAnimationFrame);
    if (i % 2) times.own.push(timeOf(own, whole));
    times.direct.push(timeOf(direct, whole));
    if (i % 2 === 0) times.own.push(timeOf(own, whole));
  }
  return { own: typical(times.own), direct: typical(times.direct) };
}

export async function measure(): Promise<{ whole: Cost; script: Cost }> {
  const own = await ownScene();
  const direct = await directScene(document.querySelector("#own")!);
  // The first frames draw pictures and compile shaders.
  await compare(own, direct, false);
  return { whole: await compare(own, direct, true), script: await compare(own, direct, false) };
}

Object.assign(globalThis, { measure });
