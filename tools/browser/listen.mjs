// Listens to the web page while the game loads and plays a round, and fails if the music has a gap or a click. Run it from
// the project's folder after "tools/build.sh release bingo_host" and "tools/build.sh browser page".
import {mkdirSync, rmSync} from "node:fs";
import {Chromium} from "./Chromium.mjs";
import {Host} from "./Host.mjs";

const FOLDER = "build/browser/listen";

// Buttons on a screen of 1280x720 pixels
const PLAY = {x: 540, y: 450, color: "green"};
const ONE_CARD = {x: 165, y: 445, color: "blue"};
const BINGO = {x: 490, y: 610, color: "red"};

/** Runs in the page: every connection to the speakers gets a second one, to a recorder on the browser's audio thread. */
function recordSpeakers() {
    const processor = `registerProcessor("recorder", class extends AudioWorkletProcessor {
        process([[left]]) {
            this.port.postMessage([currentFrame, left?.slice()]);
            return true;
        }
    });`;
    window.recordedBlocks = [];
    const {connect} = AudioNode.prototype;
    AudioNode.prototype.connect = function(target, ...rest) {
        if (target === this.context.destination)
            this.context.audioWorklet.addModule(URL.createObjectURL(new Blob([processor], {type: "text/javascript"})))
                .then(() => {
                    const recorder = new AudioWorkletNode(this.context, "recorder", {numberOfOutputs: 0});
                    recorder.port.onmessage = ({data}) => recordedBlocks.push(data);
                    connect.call(this, recorder);
                });
        return connect.call(this, target, ...rest);
    };
}

/** Runs in the page. Returns how many seconds the music was recorded, and after how many it had its first gap. */
async function findGap() {
    const RATE = 44100, BLOCK = RATE / 100;
    // The game gets only the headers of the file. The browser loads all of it afterwards.
    const addresses = performance.getEntriesByType("resource").map(({name}) => name);
    const address = addresses.findLast(name => name.includes("/sounds/music/"));
    const file = await (await fetch(address)).arrayBuffer();
    const music = (await new OfflineAudioContext(1, 1, RATE).decodeAudioData(file)).getChannelData(0);

    const blocks = recordedBlocks.filter(([, samples]) => samples), [start] = blocks[0];
    const heard = new Float32Array(blocks.at(-1)[0] - start + 128);
    for (const [frame, samples] of blocks)
        heard.set(samples, frame - start);

    // 1 if only the volume differs
    const likeness = (begin, offset, step = 1) => {
        let product = 0, heardEnergy = 1e-9, energy = 1e-9;
        for (let i = 0; i < BLOCK; i += step) {
            const sample = heard[begin + i], expected = music[(offset + i) % music.length];
            product += sample * expected;
            heardEnergy += sample ** 2;
            energy += expected ** 2;
        }
        return energy > 1e-7 * BLOCK / step ? product / Math.sqrt(energy * heardEnergy) : 1; // the music can be silent
    };
    // How far a sample is off, whatever the volume
    const click = (begin, offset) => {
        let product = 0, energy = 1e-9, largest = 0;
        for (let i = 0; i < BLOCK; ++i) {
            const expected = music[(offset + i) % music.length];
            product += heard[begin + i] * expected;
            energy += expected ** 2;
        }
        for (let i = 0; i < BLOCK; ++i)
            largest = Math.max(largest, Math.abs(heard[begin + i] - product / energy * music[(offset + i) % music.length]));
        return largest;
    };
    const first = heard.findIndex(sample => Math.abs(sample) > 1e-3);
    let offset = 0;
    while (likeness(first, offset, 10) < 0.99 || likeness(first, offset) < 0.999)
        if (++offset === music.length)
            throw new Error("The music is not heard");
    let length = 0;
    while (first + length + BLOCK < heard.length && likeness(first + length, offset + length) > 0.99
        && click(first + length, offset + length) < 0.005)
        length += BLOCK;
    const recorded = heard.length - first;
    return {seconds: recorded / RATE, gap: length + BLOCK < recorded ? length / RATE : null};
}

rmSync(FOLDER, {recursive: true, force: true});
mkdirSync(FOLDER, {recursive: true});
const host = await Host.start(`${FOLDER}/host`, ["--countdown", "3000", "--player", "games_count: 9 xp_count: 9000"]);
const browser = new Chromium(`${FOLDER}/profile`);
try {
    const page = await browser.openPage();
    await page.send("Page.setBypassCSP", {enabled: true}); // for the recorder
    await page.send("Page.addScriptToEvaluateOnNewDocument", {source: `(${recordSpeakers})()`});
    for (const name of ["SfxEnabled", "VoiceoverEnabled"]) // leaves only the music
        await page.send("Network.setCookie", {name, value: "false", url: host.page});
    await page.open(host.page);
    await page.tap(640, 100); // browsers allow no sound before
    await page.press(PLAY, "The cards are for sale", () => page.shows(ONE_CARD));
    await page.press(ONE_CARD, "A round has begun", () => page.shows(BINGO));
    const recordedSeconds = "(recordedBlocks.at(-1)[0] - recordedBlocks[0][0]) / 44100";
    const beginning = await page.evaluate(recordedSeconds);
    await page.waitUntil("The round has been heard", async () => await page.evaluate(recordedSeconds) > beginning + 30);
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
