import { GlobalFunc } from "#client/framework/global-func";
import { Component, director, Label } from "#engine";
import type { OwnProp } from "#protocol/bodies/login";
import { EffectiveMode } from "#protocol/const";

type Validity = Pick<OwnProp, "effective_mode" | "end_date">;

/** How long the player has something, as they read it now. */
export function validityText({ effective_mode, end_date }: Validity): string {
  if (effective_mode === EffectiveMode.eCount) return "有效期：使用一次消耗一个";
  if (effective_mode === EffectiveMode.eLast) return "有效期：永久";
  if (effective_mode !== EffectiveMode.eDay) return "免费使用";
  return `有效期：${GlobalFunc.CDTime(end_date, director.clock.now() / 1000)}`;
}

/** Keeps the label on its node true. */
export class ValidityLine extends Component {
  prop: Validity | null = null;

  override onLoad(): void {
    const write = () => {
      this.node.need("", Label).string = this.prop ? validityText(this.prop) : "";
    };
    write();
    this.schedule(write, 1);
  }
}
