import { Dialog } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { bundles, type Color, Label, type Node, type ProgressBar, tween } from "#engine";
import type { Pack } from "#protocol/const";

/** What comes sooner is not worth a word. */
const PATIENCE_SECONDS = 0.4;

/** Tells the player how far the files of a scene are, and that it goes on trying when the network fails. */
export class UpdateGame extends Dialog {
  static override __path = "prefabs/dialog/UpdateGame";
  static override __bundle = "resources";

  override zOrder = 100;
  /** What is on its way. */
  rcText: Label | null = null;
  lbPercent: Label | null = null;
  /** The percent's colours: as long as it goes on, and while the network fails. */
  percentColors: readonly [Color, Color] = [0, 0];
  spProgress: ProgressBar | null = null;
  /** Goes along at the end of the bar. */
  lightPoint: Node | null = null;
  /** One of them is seen: what the player may know, or what is wrong. */
  hint: Node | null = null;
  failure: Node | null = null;

  #packs: readonly Pack[] = [];
  #work: Promise<unknown> | null = null;
  #seconds = 0;

  /** Shows how far the bundles are until `work`, which needs them, has ended. */
  static async follow(packs: readonly Pack[], work: Promise<unknown>): Promise<void> {
    const dialog = await DialogHelper.getDialogAsync(UpdateGame);
    await dialog?.updateGame(packs, work);
  }

  async updateGame(packs: readonly Pack[], work: Promise<unknown>): Promise<void> {
    this.#packs = packs;
    this.#work = work;
    this.spProgress!.progress = 0;
    await work.catch(() => {});
    // Meanwhile the player may have been called to another table.
    if (this.#work === work) this.close();
  }

  /** Only its end ends it. */
  override onBack(): void {}

  override start(): void {
    this.node.opacity = 0;
    tween(this.failure!.need("circle")).to(1.3, { angle: -360 }).set({ angle: 0 }).forever().start();
  }

  override update(seconds: number): void {
    this.#seconds += seconds;
    if (this.#seconds > PATIENCE_SECONDS) this.node.opacity = 255;
    if (this.#packs.length === 0) return;
    const progress = ({ bundle }: Pack) => bundles.updater.progress([bundle]);
    const { share, failures } = bundles.updater.progress(this.#packs.map(({ bundle }) => bundle));
    const next = this.#packs.find((pack) => progress(pack).share < 1) ?? this.#packs.at(-1)!;
    // What has come by halves comes anew, but nobody likes to see that.
    this.show(`正在${next.text}，请稍后...`, Math.max(share, this.spProgress!.progress), failures);
  }

  show(what: string, share: number, failures: number): void {
    this.rcText!.string = what;
    this.lbPercent!.string = `${Math.floor(share * 100)}%`;
    this.lbPercent!.color = this.percentColors[failures > 0 ? 1 : 0];
    const bar = this.spProgress!;
    bar.progress = share;
    this.lightPoint!.x = (share - 0.5) * bar.node.width;
    this.hint!.active = failures === 0;
    this.failure!.active = failures > 0;
    this.failure!.need("text", Label).string = `网络连接失败！正在重试(${failures})！请检查网络环境!`;
  }
}
