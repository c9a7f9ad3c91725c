/** Who runs the server, and where players reach them. Both are settings; the pages read well without them. */
export interface Operator {
  OPERATOR?: string | undefined;
  OPERATOR_ADDRESS?: string | undefined;
}

const PLACE = /(<p class="operator">)(.*?)(?=<\/p>)/s;

/** A page of the agreements or of help, which then names them. */
export const withOperator = (html: string, { OPERATOR: name, OPERATOR_ADDRESS: address }: Operator): string =>
  html.replace(PLACE, (_, tag: string, usual: string) => {
    const who = name ? `运营方：${escaped(name)}` : usual;
    return `${tag}${who}${address ? `<br />联系方式：${escaped(address)}` : ""}`;
  });

const escaped = (text: string): string => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
