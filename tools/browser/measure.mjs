// Measures how soon the web page opens its lobby and how light it is: what a visit downloads until then, how long it keeps the
// main thread busy, and the memory that it takes. docs/figures.md explains the figures.
// Usage: measure.mjs [--slower TIMES] [--timeline] [FOLDER...]
// Compares the pages in these folders (default: build/browser-release/page), with a processor that is so many times slower.
// --timeline lists what was loaded and the long tasks.
import {mkdtempSync, rmSync} from "node:fs";
import {tmpdir} from "node:os";
import {join} from "node:path";
import {parseArgs} from "node:util";
import {Chromium, FRAME} from "./Chromium.mjs";
import {Host} from "./Host.mjs";
import {countTextures} from "./countTextures.mjs";
import {wait, waitUntil} from "./wait.mjs";

// Slow enough that the first picture doesn't wait for the program on the same line. Milliseconds, and bytes per second.
const LINE = {offline: false, latency: 40, downloadThroughput: 2.5e6, uploadThroughput: 1.25e6};

/** A visit to the page. All times are seconds of the browser's clock. */
class Visit {
    #requests = new Map(); // by id: {url, time, end, bytes}
    #received = []; // {time, bytes}
    #clockAtEpoch; // the time in 1970

    static async begin(browser, site, slower) {
        const visit = new Visit();
        Object.assign(visit, {site, page: await browser.openPage()});
        await visit.#listen(visit.page.sessionId);
        await visit.page.send("Network.emulateNetworkConditions", LINE);
        visit.page.on("Page.lifecycleEvent", ({name, timestamp}) => {
            if (name === "firstContentfulPaint")
                visit.firstPicture = timestamp;
        });
        await visit.page.send("Page.setLifecycleEventsEnabled", {enabled: true});
        visit.page.on("Target.attachedToTarget", async ({sessionId}) => { // the page's worker
            await visit.#listen(sessionId);
            await browser.send("Runtime.runIfWaitingForDebugger", {}, sessionId);
        });
        await visit.page.send("Target.setAutoAttach", {autoAttach: true, waitForDebuggerOnStart: true, flatten: true});
        await visit.page.prepare(countTextures);
        await visit.page.send("Emulation.setCPUThrottlingRate", {rate: slower});
        visit.endRecording = await visit.page.recordLongTasks();
        await visit.page.open(site);
        return visit;
    }

    async #listen(session) {
        const {browser} = this.page;
        const receive = ({requestId, timestamp: time}, bytes) => {
            this.#received.push({time, bytes});
            const request = this.#requests.get(requestId);
            if (request)
                Object.assign(request, {end: time, bytes: request.bytes + bytes});
        };
        const on = (event, call) => browser.on("Network." + event, call, session);
        on("requestWillBeSent", ({requestId, request: {url}, timestamp: time, wallTime}) => {
            this.#clockAtEpoch ??= time - wallTime;
            this.begun ??= time;
            if (/^(http|ws)/.test(url))
                this.#requests.set(requestId, {url, time, end: time, bytes: 0});
        });
        on("responseReceived", event => receive(event, event.response.encodedDataLength));
        on("dataReceived", event => receive(event, event.encodedDataLength));
        on("webSocketFrameReceived", event => receive(event, Buffer.byteLength(event.response.payloadData, "base64")));
        const maxTotalBufferSize = 0; // or the page's thread would copy each response for us
        await browser.send("Network.enable", {maxTotalBufferSize}, session);
    }

    /** Waits for the lobby. The game reports the time when it opens, to the host's analytics service. */
    async lobby() {
        return waitUntil("The lobby is open", async () => {
            const reports = await (await fetch(`${this.site}host/reports?kind=events`)).text();
            const times = reports.split("\n").filter(Boolean).flatMap(line => JSON.parse(line))
                .filter(event => event.loadingStage === "screenShown").map(event => event.timestamp / 1000);
            const time = times.at(-1) + this.#clockAtEpoch;
            return time > this.firstPicture && time;
        }, {pause: 1});
    }

    /** Returns what has arrived until then, and how many requests had begun. */
    received(time = Infinity) {
        const megabytes = this.#received.reduce((sum, each) => sum + (each.time <= time ? each.bytes : 0), 0) / 1e6;
        const requests = [...this.#requests.values()].filter(each => each.time <= time);
        return {megabytes, requests: requests.length};
    }

    /** Waits until the game has loaded what it loads in the lobby. */
    async quiet() {
        const pause = 5, little = 0.02; // seconds, and megabytes: messages of the server
        for (let before = -1, now = 0; now > before + little; before = now, now = this.received().megabytes)
            await wait(pause);
    }

    /** Lists what was loaded, and the long tasks. */
    timeline(tasks, until) {
        const seconds = time => (time - this.begun).toFixed(2);
        const lines = [...this.#requests.values()].map(({url, time, end, bytes}) => [time,
            `until ${seconds(end)} s  ${Math.round(bytes / 1000)} kB  ${url.split("?")[0].replace(this.site, "")}`]);
        lines.push(...tasks.map(({time, cpu, cause}) => [time, `${Math.round(cpu)} ms of work: ${cause}`]));
        return lines.filter(([time]) => time <= until).sort(([one], [other]) => one - other)
            .map(([time, text]) => `${seconds(time)} s  ${text}`).join("\n");
    }

    async memory() {
        return this.page.evaluate("({heap: HEAPU8.length / 1e6, textures: textureBytes() / 1e6})");
    }
}

/** Opens the page, and returns its figures by their names. */
async function measure(browser, site, {slower, timeline}) {
    const visit = await Visit.begin(browser, site, Number(slower));
    const lobby = await visit.lobby();
    await visit.quiet();
    const tasks = (await visit.endRecording()).filter(({time}) => time >= visit.begun && time < lobby);
    const work = tasks.map(({cpu}) => cpu), sum = work.reduce((sum, each) => sum + each, 0), memory = await visit.memory();
    const amount = ({megabytes, requests}) => `${megabytes.toFixed(2)} MB, ${requests} requests`;
    if (timeline)
        console.log(visit.timeline(tasks, lobby));
    await visit.page.close();
    return {
        "from the link to the lobby": `${(lobby - visit.begun).toFixed(2)} s`,
        "until the first picture": amount(visit.received(visit.firstPicture)),
        "until the lobby": amount(visit.received(lobby)),
        "until nothing more loads": amount(visit.received()),
        [`main thread until the lobby, in tasks above ${FRAME} ms`]: `${Math.round(sum)} ms`,
        "longest of them": `${Math.round(Math.max(0, ...work))} ms`,
        "memory of the program": `${Math.round(memory.heap)} MB`,
        "textures": `${Math.round(memory.textures)} MB`,
    };
}

const {values: options, positionals: pages} = parseArgs({allowPositionals: true,
    options: {slower: {type: "string", default: "1"}, timeline: {type: "boolean", default: false}}});
for (const page of pages.length > 0 ? pages : ["build/browser-release/page"]) {
    const data = mkdtempSync(join(tmpdir(), "measure-"));
    const host = await Host.start(join(data, "host"), [], page);
    const browser = new Chromium(join(data, "profile"));
    try {
        const first = await measure(browser, host.page, options), second = await measure(browser, host.page, options);
        console.log(page);
        console.table(Object.fromEntries(
            Object.keys(first).map(name => [name, {"First visit": first[name], "Second visit": second[name]}])));
    } finally {
        await browser.close();
        await host.stop();
        rmSync(data, {recursive: true, force: true});
    }
}
