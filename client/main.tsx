/*
 * Shows one hand-built scene on the page's canvas, without bundles, login or server. Two drawn
 * pictures serve as panel and button, and the nodes try out labels, a partial radial fill and a
 * grey sprite. The view is opened first, then the scene is run and the director started.
 */
import { Button, director, instantiateScene, Label, onTouch, picture, Sprite, TouchInput } from "#engine";
import { View } from "#engine/view/view";

const panel = picture({
  width: 200,
  height: 160,
  margin: 14,
  insets: 60,
  draw: (pen) => {
    pen.shadow({ blur: 5, y: 5 }, () =>
      pen.box(0, 0, 200, 160, { radius: 22, fill: [0xfffaf0, 0xf3e6c8], edge: 0x8c5a24, edgeWidth: 3 }),
    );
    // An inner line at the same distance from all sides: 9 + 182 + 9 is 200, and 9 + 142 + 9 is
    // 160.
    pen.box(9, 9, 182, 142, { radius: 15, edge: 0xd8b36a, edgeWidth: 2 });
  },
});
const amber = picture({
  width: 120,
  height: 70,
  margin: 10,
  insets: { left: 28, right: 28, top: 30, bottom: 30 },
  // Drawn in order: the light strip has to follow the box, or the box would cover it.
  draw: (pen) => {
    pen.shadow({ blur: 3, y: 4 }, () =>
      pen.box(0, 0, 120, 70, { radius: 20, fill: [0xffcf5e, 0xe58a1c], edge: 0x9c5607, edgeWidth: 2 }),
    );
    pen.box(6, 4, 108, 30, { radius: 14, fill: ["rgba(255,255,255,.55)", "rgba(255,255,255,0)"] });
  },
});
const scene = (
  <scene name="Test" width={1334} height={750}>
    <node name="panel" width={600} height={400}>
      <Sprite picture={panel} />
      <node name="go" y={-100} width={220} height={70}>
        <Sprite picture={amber} />
        <Button onClick={() => console.log("clicked")} />
        <node name="text">
          <Label string="创建房间" font="title" fontSize={34} outline={0x7a4a08} spacing={4} />
        </node>
      </node>
      <node name="t" y={60}>
        <Label string={"你好 hello 123\n第二行"} color={0x5b3d22} fontSize={30} />
      </node>
      <node name="r" x={200} y={60} width={80} height={80}>
        <Sprite picture={amber} fill="radial" fillRange={0.7} />
      </node>
      <node name="r" x={-200} y={60} width={80} height={80}>
        <Sprite picture={amber} grey />
      </node>
    </node>
  </scene>
);
const canvas = document.querySelector<HTMLCanvasElement>("#game")!;
await View.open(canvas, director);
director.runScene(instantiateScene(scene));
director.run();
// Puts these within reach of the browser's console.
Object.assign(globalThis, { director, TouchInput, onTouch });
