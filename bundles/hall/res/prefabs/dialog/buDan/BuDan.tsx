/*
 * Shows a waiting ring around a purse while a top-up order is looked for, with a button to cancel.
 * `Content` takes no facts, so it looks the same at each draw.
 */
import { Image, Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { NightBar } from "#bundles/kit/night";
import { Ring } from "#bundles/kit/values";
import { BuDan } from "#client/hall/pay/bu-dan";
import { Question } from "#client/online/question";
import { Layout } from "#engine";

/**
 * The bar is given no width: its layout fits it to the words plus 26 on either side.
 */
const Content = () => (
  <node name="content">
    <Ring name="circle" />
    <Image picture={enamel("purse", 56)} />
    <NightBar y={-84}>
      <Layout type="row" fit="content" padding={{ left: 26, right: 26 }} />
      <Text look="light" string="正在检测充值订单..." />
    </NightBar>
    <TextButton name="close" text="取消" width={150} y={-168} onClick="onBtnClose" />
  </node>
);

export default (
  <node name="BuDan">
    <Question />
    <BuDan draw={() => <Content />} />
    <Curtain />
  </node>
);
