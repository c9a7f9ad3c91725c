/**
 * What the node tree costs: the same scene (300 sprites and 60 texts, a third of them moving) in our engine and written
 * directly in PixiJS, frame by frame in turns, so that both meet the same machine.
 */
import { Container, Sprite as PixiSprite, Text, WebGLRenderer } from "pixi.js";
import "pixi.js/text";
import { Component, director, instantiateScene, Label, Node, picture, Sprite } from "#engine";
import { View } from "#engine/view/view";

const SPRITES = 300;
const LABELS = 60;
const ROUNDS = 60;
/** A browser's clock is coarse: frames are timed by the dozen. */
const ROUND = 12;
const [WIDTH, HEIGHT] = [1334, 750];

const card = picture({
  width: 60,
  height: 80,
  draw: (pen) => pen.box(0, 0, 60, 80, { radius: 8, fill: 0xfffdf6, edge: 0xc9b98f }),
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

async function ownScene(): Promise<() => void> {
  await View.open(document.querySelector<HTMLCanvasElement>("#own")!, director);
  const scene = instantiateScene(<scene name="Bench" width={WIDTH} height={HEIGHT} />);
  for (let i = 0; i < SPRITES + LABELS; i++) {
    const node = Object.assign(new Node(), placeOf(i, 0));
    if (i < SPRITES) node.addComponent(Sprite).picture = card;
    else node.addComponent(Label).string = `玩家 ${i}`;
    scene.addChild(node);
  }
  scene.addComponent(Mover);
  director.runScene(scene);
  return () => director.frame(1 / 60);
}

async function directScene(own: HTMLCanvasElement): Promise<() => void> {
  const renderer = new WebGLRenderer();
  await renderer.init({
    canvas: document.querySelector<HTMLCanvasElement>("#direct")!,
    width: own.clientWidth,
    height: own.clientHeight,
    antialias: true,
    skipExtensionImports: true,
  });
  const stage = new Container();
  const texture = renderer.generateTexture(new PixiSprite({ width: 60, height: 80 }));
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
  return () => {
    time += 1 / 60;
    for (let i = 0; i < things.length; i += 3) place(i);
    renderer.render({ container: stage });
  };
}

const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!;

async function measure(): Promise<{ own: number; direct: number }> {
  const frames = { own: await ownScene(), direct: await directScene(document.querySelector("#own")!) };
  const times: { own: number[]; direct: number[] } = { own: [], direct: [] };
  for (let i = 0; i < ROUNDS; i++) {
    await new Promise(requestAnimationFrame);
    for (const which of i % 2 ? (["own", "direct"] as const) : (["direct", "own"] as const)) {
      const start = performance.now();
      for (let n = 0; n < ROUND; n++) frames[which]();
      times[which].push((performance.now() - start) / ROUND);
    }
  }
  // The first frames draw pictures and compile shaders.
  return { own: median(times.own.slice(20)), direct: median(times.direct.slice(20)) };
}

Object.assign(globalThis, { measure, ownScene, directScene });
