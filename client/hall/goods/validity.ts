import { GlobalFunc } from "#client/framework/global-func";
import { Component, director, Label } from "#engine";
import type { OwnProp } from "#protocol/bodies/login";
import { EffectiveMode } from "#protocol/const";

type Validity = Pick<OwnProp, "effective_mode" | "end_date">;

/** How long the player has something, as they read it now. */
function validityText({ effective_mode, end_date }: Validity): string {
  if (effective_mode === EffectiveMode.eCount) return "有效期：使用一次消耗一个";
  if (effective_mode === EffectiveMode.eLast) return "有效期：永久";
  if (effective_mode !== EffectiveMode.eDay) return "免费使用";
  return `有效期：${GlobalFunc.CDTime(end_date, director.clock.now() / 1000)}`;
}

const HOUR = 3600;

/** The same in a word or two, for a row of things; `ends` when less than a day is left. */
export function shortValidity(prop: Validity & Pick<OwnProp, "prop_count">): { text: string; ends: boolean } {
  const { effective_mode, end_date, prop_count } = prop;
  if (effective_mode === EffectiveMode.eCount) return { text: `${prop_count}个`, ends: false };
  if (effective_mode === EffectiveMode.eLast) return { text: "永久", ends: false };
  if (effective_mode !== EffectiveMode.eDay) return { text: "免费", ends: false };
  const hours = Math.max(0, Math.ceil((end_date - director.clock.now() / 1000) / HOUR));
  return hours > 24
    ? { text: `剩${Math.floor(hours / 24)}天`, ends: false }
    : { text: `剩${hours}小时`, ends: true };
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
