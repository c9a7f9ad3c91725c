// The part of a libSQL server that the game server uses, with tables in memory, to be run as a worker. A real one forgets
// a connection that has been idle for some seconds; this one does as soon as no transaction is open.
import { createServer } from "node:http";
import { parentPort } from "node:worker_threads";
import Libsql from "libsql";

const database = new Libsql(":memory:");

const written = (value) => {
  if (value === null) return { type: "null" };
  return typeof value === "string" ? { type: "text", value } : { type: "float", value };
};

function execute({ sql, args }) {
  const statement = database.prepare(sql);
  const rows = statement.all(args.map(({ value = null }) => value));
  return {
    cols: statement.columns().map(({ name }) => ({ name })),
    rows: rows.map((row) => Object.values(row).map(written)),
    affected_row_count: 0,
    last_insert_rowid: null,
  };
}

const answers = {
  describe: ({ sql }) => {
    const cols = database.prepare(sql).columns();
    const params = [...sql.matchAll(/\?/g)].map(() => ({ name: null }));
    return { result: { params, cols, is_explain: false, is_readonly: false } };
  },
  batch({ batch }) {
    const result = { step_results: [], step_errors: [] };
    for (const { stmt } of batch.steps) {
      let [done, error] = [null, null];
      try {
        done = execute(stmt);
      } catch ({ message, code }) {
        error = { message, code };
      }
      result.step_results.push(done);
      result.step_errors.push(error);
    }
    return { result };
  },
  get_autocommit: () => ({ is_autocommit: !database.inTransaction }),
  close() {
    if (database.inTransaction) database.exec("ROLLBACK");
    return {};
  },
};

/** The answer to several requests at once. */
const pipeline = ({ requests }) => ({
  results: requests.map((request) => {
    try {
      return { type: "ok", response: { type: request.type, ...answers[request.type](request) } };
    } catch ({ message, code }) {
      return { type: "error", error: { message, code } };
    }
  }),
});

/** The answer to a statement that gives rows, line by line. */
function* cursor({ batch }) {
  yield {};
  const { cols, rows, ...end } = execute(batch.steps[0].stmt);
  yield { type: "step_begin", step: 0, cols };
  for (const row of rows) yield { type: "row", row };
  yield { type: "step_end", ...end };
}

const http = createServer(async (request, response) => {
  let text = "";
  for await (const part of request) text += part;
  const body = JSON.parse(text);
  if (body.baton === "idle") return response.writeHead(400).end('{"code":"STREAM_EXPIRED"}');
  const lines = request.url.endsWith("/cursor") ? [...cursor(body)] : [pipeline(body)];
  const isClosed = body.requests?.some(({ type }) => type === "close");
  const baton = isClosed ? null : database.inTransaction ? "busy" : "idle";
  response.end(
    [{ ...lines[0], baton, base_url: null }, ...lines.slice(1)]
      .map((line) => JSON.stringify(line))
      .join("\n"),
  );
});
http.listen(0, "127.0.0.1", () => parentPort.postMessage(`http://127.0.0.1:${http.address().port}`));
