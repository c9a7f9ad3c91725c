import { Component, type Picture, type Sprite } from "#engine";
import { Tools } from "./tools";

/** A player's picture, wherever one is shown. The node's own picture stands in until it comes, and for who has none. */
export class Head extends Component {
  spHead!: Sprite;
  /** The picture that stands in: the one that the prefab shows, unless it names another. */
  standIn: Picture | null | undefined;

  #headUrl = "";

  /** In a copy, the picture of whoever the old one showed must go. */
  override onBuilt(): void {
    if (this.standIn === undefined) this.standIn = this.spHead.picture;
    else this.spHead.picture = this.standIn;
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "standIn"];
  }

  get headUrl(): string {
    return this.#headUrl;
  }
  /** The address of a picture, with or without "00" before it. Other digits name a built-in head; there are none so far. */
  set headUrl(text: string) {
    this.#headUrl = text;
    this.reset();
    const address = text.replace(/^00/, "");
    if (!/^\d\d/.test(address)) void Tools.setWechatHead(this.spHead, address);
  }

  /** What most callers have of a player. Without a text the picture stays. */
  setHeadImg(text: string | undefined): void {
    if (text) this.headUrl = text;
  }

  /** The picture that stands in. */
  reset(): void {
    this.#show(this.standIn ?? null);
  }

  #show(picture: Picture | null): void {
    // One that is on its way is not wanted any more.
    void Tools.setWechatHead(this.spHead, "");
    this.spHead.picture = picture;
  }
}
