import { describe, expect, it } from "vitest";
import { atlas } from "../pictures/picture";
import { instantiate } from "../prefab/instantiate";
import { escapeRich } from "../text/rich";
import { Label, type Overflow } from "./label";
import { RichText } from "./rich-text";
import type { TextWidget } from "./text-widget";

/** Without a screen, a Chinese character is as wide as the font's size, any other 0.56 of it. */
const label = (string: string, width = 0, overflow: Overflow = "free") =>
  instantiate(
    <node width={width} height={width && 30}>
      <Label string={string} fontSize={20} overflow={overflow} />
    </node>,
  ).need("", Label);

/**
 * Joins the spans of each line, so a change of look inside a line doesn't show in the result.
 */
const linesOf = (text: TextWidget) =>
  text.layout().lines.map(({ spans }) => spans.map((span) => span.text).join(""));

describe("a label", () => {
  it("gives its node the size of the text, or keeps to the box", () => {
    expect(label("三打哈").node.size).toEqual({ width: 60, height: 26 });
    expect(label("三打哈\n二").node.height).toBe(52);
    // An empty text keeps the height of one line, though it has no width.
    expect(label("").node.size).toEqual({ width: 0, height: 26 });
    // Eight characters need 160 at size 20, so they are halved to fill the 80 exactly.
    const shrunk = label("湘水渔翁湘水渔翁", 80, "shrink");
    expect([shrunk.layout().width, shrunk.node.width]).toEqual([80, 80]);
    // Fifteen characters would have to shrink to about 5 units. Shrinking stops before that, and
    // an ellipsis replaces the rest.
    expect(linesOf(label("一二三四五六七八九十一二三四五", 80, "shrink"))).toEqual(["一二三四五六七八九…"]);
    expect(linesOf(label("湘水渔翁湘水渔翁", 80, "clip"))).toEqual(["湘水渔翁"]);
  });

  it.each([
    ["between Chinese characters, not inside a number", "房号是683201请加入", ["房号是", "683201请", "加入"]],
    [
      "never before punctuation or after an opening bracket",
      "请您稍等一，好（一）",
      ["请您稍等", "一，好", "（一）"],
    ],
    ["inside a word that is wider than the line", "网址abcdefghijklm", ["网址abcde", "fghijklm"]],
    [
      "at line breaks, and drops the space at a break",
      "wait here now\n\n好",
      ["wait ", "here now", "", "好"],
    ],
  ])("breaks lines %s", (_where, string, lines) => {
    // The box is 100 wide. 房号是 takes 60 and 683201 another 67.2, so the number moves down whole,
    // and 请 still fits behind it at 87.2. In the second case five characters would fill the line,
    // but the comma may not open the next one and takes 一 down with it.
    expect(linesOf(label(string, 100, "wrap"))).toEqual(lines);
  });

  it("breaks its lines anew when its box or its look changes", () => {
    const text = label("湘水渔翁湘水", 40, "wrap");
    expect(linesOf(text)).toEqual(["湘水", "渔翁", "湘水"]);
    // The width is set on the node, so the widget isn't told. layout() notices by itself that the
    // room differs from the one it kept its lines for.
    text.node.width = 60;
    expect(linesOf(text)).toEqual(["湘水渔", "翁湘水"]);
    text.fontSize = 10;
    expect(linesOf(text)).toEqual(["湘水渔翁湘水"]);
  });

  it("copies its look, and its size still follows the text", () => {
    // The clone starts with the measured 60 × 26 of its model. That must not turn into a fixed
    // box: at size 30 the height has to become 30 × 1.3 = 39.
    const copy = instantiate(label("三打哈").node).need("", Label);
    copy.fontSize = 30;
    expect([copy.string, copy.node.height]).toEqual(["三打哈", 39]);
  });
});

describe("a rich text", () => {
  const icons = atlas({ gold: { width: 50, height: 60, draw: () => {} } });

  const rich = (string: string, maxWidth = 0) =>
    instantiate(
      <node>
        <RichText string={string} fontSize={20} color={0x111111} maxWidth={maxWidth} atlas={icons} />
      </node>,
    ).need("", RichText);

  /** What differs from the plain look, by stretch of text. */
  const looks = (text: RichText) =>
    text
      .layout()
      .lines.flatMap(({ spans }) =>
        spans.map(({ text, look: { color, size, bold, underline, outline, outlineWidth } }) =>
          [
            text,
            color !== 0x111111 && color.toString(16),
            size !== 20 && size,
            bold && "bold",
            underline && "underline",
            outline !== null && `outline ${outline.toString(16)} ${outlineWidth}`,
          ]
            .filter(Boolean)
            .join(" "),
        ),
      );

  // Tags that are understood vanish from the text even when their value is useless or they close
  // nothing, while unknown ones such as <bold> stay as typed. Entities are decoded once, so
  // &amp;lt; ends as &lt; and not as a bracket.
  it.each([
    [
      "nested tags",
      "<color=#D3E037>单局<size=30><b>2</b></size>次</color>吧",
      ["单局 d3e037", "2 d3e037 30 bold", "次 d3e037", "吧"],
    ],
    ["a short closing tag", "<color=#455066>是否</c>用", ["是否 455066", "用"]],
    [
      "spaces and crossed tags",
      "<color =#cfcbd6>余<size =22><color =#f7f94d>0</size></color> 张</color>",
      ["余 cfcbd6", "0 f7f94d 22", " 张 cfcbd6"],
    ],
    ["an unclosed tag that ends like an empty one", "<color = #d9f8fe/>冒留", ["冒留 d9f8fe"]],
    [
      "outline and underline",
      "<outline color='#00ff00' width=4>好</outline><u>吧</u><i>!</i>",
      ["好 outline ff00 4", "吧 underline", "!"],
    ],
    [
      "values that make no sense",
      "<color=red>一</color><size=-3>二</size></b></color>三",
      ["一", "二", "三"],
    ],
    ["signs that are no tags", "1 < 2 <小明> <3 <bold> & &amp;lt;", ["1 < 2 <小明> <3 <bold> & &lt;"]],
  ])("reads %s", (_what, string, expected) => {
    expect(looks(rich(string))).toEqual(expected);
  });

  it("shows inserted text as it was typed", () => {
    // Holds an opening tag, an entity, a short closing tag and a picture, each of which would
    // change the result if it were read as markup.
    const name = "<color=#ff0000>&lt;</c><img src='gold'/>";
    expect(looks(rich(`<b>${escapeRich(name)}</b>!`))).toEqual([`${name} bold`, "!"]);
  });

  it("breaks lines across looks and grows with large letters and pictures", () => {
    const text = rich(
      "一二<color=#ff0000>三四</color>，<size=30>五</size><br/>六<img src='gold'/><img src='none'/>",
      80,
    );
    expect(linesOf(text)).toEqual(["一二三", "四，五", "六\ufffc\ufffc"]);
    // Both lower lines are 70 wide: 20 + 20 + 30, and 20 + 50 with nothing for the unknown
    // picture. The heights are 26 for plain letters, 30 × 1.3 = 39 for the large one, and 60 for
    // the gold picture.
    expect(text.node.size).toEqual({ width: 70, height: 26 + 39 + 60 });
    const [, second, third] = text.layout().lines;
    expect(second!.spans.map(({ x }) => x)).toEqual([0, 20, 40]);
    // Small letters stand on the line of the large ones.
    expect(second!.spans[0]!.y - second!.spans[2]!.y).toBeCloseTo(0.38 * 10);
    // y grows downwards and marks the middle of a picture: the third line begins at 65, and half
    // of 60 is added.
    expect(third!.spans[1]!.y).toBe(26 + 39 + 30);
  });
});
