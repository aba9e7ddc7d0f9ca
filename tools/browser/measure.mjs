#!/usr/bin/env node
// Measures how light the web page is: what a visit downloads until the lobby, how long it keeps the main thread busy, and
// the memory that it takes. docs/figures.md explains the figures.
// Usage: measure.mjs [FOLDER [--files]]     the page's folder (default: build/browser-release/page). --files lists what arrived.
import {mkdtempSync, rmSync} from "node:fs";
import {tmpdir} from "node:os";
import {join} from "node:path";
import {Chromium, FRAME, wait} from "./Chromium.mjs";
import {Host} from "./Host.mjs";
import {countTextures} from "./countTextures.mjs";

// Slow enough that the first picture doesn't wait for the program on the same line. Milliseconds, and bytes per second.
const LINE = {offline: false, latency: 40, downloadThroughput: 2.5e6, uploadThroughput: 1.25e6};
const PATIENCE = 180; // seconds

/** A visit to the page. All times are seconds of the browser's clock. */
class Visit {
    #requests = new Map(); // by id: {url, time, bytes}
    #received = []; // {time, bytes}
    #clockAtEpoch; // the time in 1970

    static async begin(browser, site) {
        const visit = new Visit();
        Object.assign(visit, {site, page: await browser.openPage()});
        await visit.#listen(visit.page.sessionId);
        await visit.page.send("Network.emulateNetworkConditions", LINE);
        visit.page.on("Page.lifecycleEvent", ({name, timestamp}) => {
            if (name === "firstContentfulPaint")
                visit.firstPicture = timestamp;
            if (name === "init")
                visit.begun = timestamp;
        });
        await visit.page.send("Page.setLifecycleEventsEnabled", {enabled: true});
        visit.page.on("Target.attachedToTarget", async ({sessionId}) => { // the page's worker
            await visit.#listen(sessionId);
            await browser.send("Runtime.runIfWaitingForDebugger", {}, sessionId);
        });
        await visit.page.send("Target.setAutoAttach", {autoAttach: true, waitForDebuggerOnStart: true, flatten: true});
        await visit.page.send("Page.addScriptToEvaluateOnNewDocument", {source: `(${countTextures})()`});
        visit.endRecording = await visit.page.recordLongTasks();
        await visit.page.open(site);
        return visit;
    }

    async #listen(session) {
        const {browser} = this.page;
        const receive = ({requestId, timestamp: time}, bytes) => {
            this.#received.push({time, bytes});
            if (this.#requests.has(requestId))
                this.#requests.get(requestId).bytes += bytes;
        };
        const on = (event, call) => browser.on("Network." + event, call, session);
        on("requestWillBeSent", ({requestId, request: {url}, timestamp: time, wallTime}) => {
            this.#clockAtEpoch ??= time - wallTime;
            if (/^(http|ws)/.test(url))
                this.#requests.set(requestId, {url, time, bytes: 0});
        });
        on("responseReceived", event => receive(event, event.response.encodedDataLength));
        on("dataReceived", event => receive(event, event.encodedDataLength));
        on("webSocketFrameReceived", event => receive(event, Buffer.byteLength(event.response.payloadData, "base64")));
        await browser.send("Network.enable", {}, session);
    }

    /** Waits for the lobby. The game reports the time when it opens, to the host's analytics service. */
    async lobby() {
        for (let second = 0; second < PATIENCE; ++second) {
            await wait(1);
            const reports = await (await fetch(`${this.site}host/reports?kind=events`)).text();
            const times = reports.split("\n").filter(Boolean).flatMap(line => JSON.parse(line))
                .filter(event => event.loadingStage === "screenShown").map(event => event.timestamp / 1000);
            const time = times.at(-1) + this.#clockAtEpoch;
            if (time > this.firstPicture)
                return time;
        }
        throw new Error(`No lobby after ${PATIENCE} seconds. The page's messages:\n` + this.page.messages.join("\n"));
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

    /** Returns the longest task and the sum of all that are longer than a frame. */
    async longTasks(from, until) {
        const times = (await this.endRecording()).filter(({time}) => time >= from && time < until).map(({cpu}) => cpu);
        return {longest: Math.max(0, ...times), sum: times.reduce((sum, time) => sum + time, 0)};
    }

    /** Lists the files, the largest first. */
    files(time) {
        const requests = [...this.#requests.values()].filter(each => each.time <= time);
        requests.sort((one, other) => other.bytes - one.bytes);
        return requests.map(({url, bytes}) => `${Math.round(bytes / 1000)} kB\t${url.split("?")[0].replace(this.site, "")}`);
    }

    async memory() {
        return this.page.evaluate("({heap: HEAPU8.length / 1e6, textures: textureBytes() / 1e6})");
    }
}

const page = process.argv[2] ?? "build/browser-release/page";
const data = mkdtempSync(join(tmpdir(), "measure-"));
const host = await Host.start(join(data, "host"), [], page);
const browser = new Chromium(join(data, "profile"));
try {
    for (const name of ["First visit", "Second visit"]) {
        console.log(name);
        const visit = await Visit.begin(browser, host.page);
        const lobby = await visit.lobby();
        await visit.quiet();
        const tasks = await visit.longTasks(visit.begun, lobby), memory = await visit.memory();
        const amount = ({megabytes, requests}) => `${megabytes.toFixed(2)} MB, ${requests} requests`;
        console.table({
            "until the first picture": amount(visit.received(visit.firstPicture)),
            "until the lobby": amount(visit.received(lobby)),
            "until nothing more loads": amount(visit.received()),
            [`main thread until the lobby, in tasks above ${FRAME} ms`]: `${Math.round(tasks.sum)} ms`,
            "longest of them": `${Math.round(tasks.longest)} ms`,
            "memory of the program": `${Math.round(memory.heap)} MB`,
            "textures": `${Math.round(memory.textures)} MB`,
        });
        if (process.argv.includes("--files"))
            console.log(visit.files(lobby).join("\n"));
        await visit.page.close();
    }
} finally {
    await browser.close();
    await host.stop();
    rmSync(data, {recursive: true, force: true});
}
