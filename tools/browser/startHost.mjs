import {spawn} from "node:child_process";

/** Starts a host that serves the page in a folder, for new players. */
export async function startHost(page, data) {
    const child = spawn("build/release/bingo_host", ["--page", page, "--data", data], {stdio: ["ignore", "pipe", "inherit"]});
    const address = await new Promise((resolve, reject) => {
        child.stdout.once("data", text => resolve(String(text).trim()));
        child.once("exit", () => reject(new Error("The host has ended")));
    });
    return {site: `http://${address}:9093/`, stop: () => child.kill()};
}
