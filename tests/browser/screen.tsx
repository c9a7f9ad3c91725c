/** A scene and nothing else on the game's page, for screen.test.ts. */
import {
  capture,
  director,
  EditBox,
  instantiateScene,
  Label,
  Mask,
  picture,
  type Scene,
  Sound,
  Sprite,
  sounds,
} from "#engine";
import { VirtualClock } from "#engine/core/virtual-clock";
import { fontsReady } from "#engine/view/fonts";
import { View } from "#engine/view/view";

const card = picture({
  width: 300,
  height: 300,
  draw: (pen) => pen.box(0, 0, 300, 300, { radius: 40, fill: [0xffe0a0, 0xc23a22] }),
});

const sceneOf = (width: number, height: number) => (
  <scene name="Cards" width={width} height={height}>
    <node name="plain" x={-350}>
      <Sprite picture={card} />
    </node>
    <node name="masked" width={300} height={300}>
      <Mask shape="round" />
      <Sprite picture={card} grey />
    </node>
    <node name="text" x={380}>
      <Label string={"888\n888"} fontSize={150} outline={0} />
    </node>
  </scene>
);

/** A text of many lines behind a window that shows a few of them. */
const longText = (
  <scene name="Text" width={1334} height={750}>
    <node name="window" width={600} height={600}>
      <Mask />
      <node name="text" anchorY={1} y={300}>
        <Label string={"888\n".repeat(30).trim()} fontSize={150} />
      </node>
    </node>
  </scene>
);

const form = (
  <scene name="Form" width={1334} height={750}>
    <node name="box" x={300} y={200} width={300} height={80}>
      <EditBox />
    </node>
  </scene>
);

const canvas = document.querySelector("canvas")!;
director.clock = new VirtualClock();
await View.open(canvas, director);
await fontsReady(new Promise(() => {}), "8");
canvas.style.visibility = "visible";

/** A scene is not drawn before its second frame. */
function run(scene: Scene): void {
  director.runScene(scene);
  director.frame(0);
}

/** The calls that the test makes from outside. */
export const stage = {
  /** Begins a scene of that design size. */
  begin(width: number, height: number): void {
    run(instantiateScene(sceneOf(width, height)));
  },

  /** Shows the long text, scrolled by that many lines. */
  read(lines: number): void {
    const open = director.scene?.name === "Text" ? director.scene : instantiateScene(longText);
    const text = open.need("window/text");
    text.y = 300 + (lines * text.height) / 30;
    if (open !== director.scene) run(open);
  },

  /** Shows a form. */
  fillIn(): void {
    run(instantiateScene(form));
  },

  covered: () => director.covered,

  /** How much of the text's own picture is covered with letters, line by line. */
  async photograph(): Promise<number[]> {
    const file = await capture(director.scene!.need("window/text"), { width: 10, height: 30 });
    const copy = new OffscreenCanvas(10, 30).getContext("2d")!;
    copy.drawImage(await createImageBitmap(file!), 0, 0);
    return Array.from({ length: 30 }, (_, line) => {
      const { data } = copy.getImageData(0, line, 10, 1);
      return data.reduce((sum, value, i) => sum + (i % 4 === 3 ? value : 0), 0);
    });
  },

  /** Hides all that the scene holds, or shows it again. */
  show(shown: boolean): void {
    for (const node of director.scene!.children) node.active = shown;
  },

  /** As a phone does with a page in the background. */
  async loseGraphicsCard(): Promise<void> {
    const card = canvas.getContext("webgl2")!.getExtension("WEBGL_lose_context")!;
    const event = (name: string) => new Promise((happened) => canvas.addEventListener(name, happened));
    const [lost, restored] = [event("webglcontextlost"), event("webglcontextrestored")];
    card.loseContext();
    await lost;
    // Not before everybody has heard of the loss.
    await new Promise((next) => setTimeout(next));
    card.restoreContext();
    await restored;
  },

  /** A player calls something, and the device has no voice. Completes when something was heard. */
  call(words: string): Promise<void> {
    speechSynthesis.getVoices = () => [];
    return new Promise((heard) => sounds.playEffect(new Sound({ words, voice: "man" }), false, heard));
  },

  /** The next frame, as the brightness of a few spots. What is not drawn anew now is dark. */
  look(): number[] {
    director.frame(0);
    const copy = new OffscreenCanvas(40, 20).getContext("2d")!;
    copy.imageSmoothingQuality = "high";
    copy.drawImage(canvas, 0, 0, 40, 20);
    const { data } = copy.getImageData(0, 0, 40, 20);
    return Array.from({ length: 40 * 20 }, (_, i) => data[4 * i]! + data[4 * i + 1]! + data[4 * i + 2]!);
  },
};
Object.assign(globalThis, { stage });
