/** What there is to do, one line after the other. */
import type { Piece } from "#bundles/kit/basics";
import { ListRow } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { Layout, RichText } from "#engine";

/** What is to be found stands out. */
const marked = (step: string): string =>
  step.replace(/【.*?】/g, (found) => `<color=#c23a22>${found}</color>`);

/** With `spoken`, the others step back behind that one. */
export const Steps = ({
  steps,
  spoken,
  width = 640,
  ...node
}: Piece<{ steps: readonly string[]; spoken?: number | undefined }>) => (
  <node name="steps" width={width} {...node}>
    <Layout type="column" spacing={12} fit="content" />
    {steps.map((step, i) => (
      <ListRow width={width} height={78} opacity={spoken === undefined || spoken === i ? 255 : 130}>
        <Seal text={String(i + 1)} x={44 - width / 2} />
        <node x={84 - width / 2} anchorX={0}>
          <RichText string={marked(step)} fontSize={26} color={ink.paper} />
        </node>
      </ListRow>
    ))}
  </node>
);
