// Listens to the web page while the game loads and plays a round, and fails if the music has a gap or a click. Run it from
// the project's folder after "tools/build.sh release bingo_host" and "tools/build.sh browser page".
import {mkdirSync, rmSync} from "node:fs";
import {Chromium} from "./Chromium.mjs";
import {Host} from "./Host.mjs";
import {BINGO, ONE_CARD, PLAY} from "./Page.mjs";

const FOLDER = "build/browser/listen";

/** Runs in the page before its own scripts: remembers when the game plays which part of a sound. */
function recordStarts() {
    window.starts = [];
    const {start} = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function(time, offset, duration) {
        const {context, buffer} = this;
        starts.push({context, buffer, time: Math.max(time, context.currentTime), offset, duration});
        start.call(this, time, offset, duration);
    };
}

/**
 * Runs in the page. Plays everything again into a buffer, because on a busy machine, the browser itself leaves out some sound.
 * Returns how many seconds of music there were, and after how many they differ from the music's file.
 */
async function findGap() {
    const RATE = 44100;
    const played = starts.splice(0); // what is played from here on is not the game's
    const speakers = new OfflineAudioContext(2, Math.floor(played[0].context.currentTime * RATE), RATE);
    // The game gets only the headers of the file. The browser loads all of it afterwards.
    const addresses = performance.getEntriesByType("resource").map(({name}) => name);
    const file = await (await fetch(addresses.findLast(name => name.includes("/sounds/music/")))).arrayBuffer();
    const music = (await speakers.decodeAudioData(file)).getChannelData(0);

    for (const {buffer, time, offset, duration} of played) {
        const source = new AudioBufferSourceNode(speakers, {buffer});
        source.connect(speakers.destination);
        source.start(time, offset, duration);
    }
    const heard = (await speakers.startRendering()).getChannelData(0).subarray(Math.round(played[0].time * RATE));
    const gap = heard.findIndex((sample, i) => Math.abs(sample - music[i % music.length]) > 0.005);
    return {seconds: heard.length / RATE, gap: gap < 0 ? null : gap / RATE};
}

rmSync(FOLDER, {recursive: true, force: true});
mkdirSync(FOLDER, {recursive: true});
const host = await Host.start(`${FOLDER}/host`, ["--countdown", "3000", "--player", "games_count: 9 xp_count: 9000"]);
const browser = new Chromium(`${FOLDER}/profile`);
try {
    const page = await browser.openPage();
    await page.prepare(recordStarts);
    for (const name of ["SfxEnabled", "VoiceoverEnabled"]) // leaves only the music
        await page.send("Network.setCookie", {name, value: "false", url: host.page});
    await page.open(host.page);
    await page.tap(640, 100); // browsers allow no sound before
    await page.press(PLAY, "The cards are for sale", () => page.shows(ONE_CARD));
    await page.press(ONE_CARD, "A round has begun", () => page.shows(BINGO));
    const beginning = await page.evaluate("starts[0].context.currentTime");
    await page.waitUntil("It has gone on for half a minute", () =>
        page.evaluate(`starts[0].context.currentTime > ${beginning + 30}`));
    await page.saveScreenshot(`${FOLDER}/round.png`);

    const tasks = await page.evaluate(`new Promise(done => new PerformanceObserver(list =>
        done(list.getEntries().map(({duration}) => duration))).observe({type: "longtask", buffered: true}))`);
    const {seconds, gap} = await page.evaluate(`(${findGap})()`);
    console.log(`${seconds.toFixed(1)} seconds of music. The longest task of the main thread took ${Math.max(...tasks)} ms.`);
    if (gap !== null) {
        console.log(`After ${gap.toFixed(2)} seconds, the music has a gap or a click.`);
        process.exitCode = 1;
    }
} finally {
    await browser.close();
    await host.stop();
}
