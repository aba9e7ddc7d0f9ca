// Waiting, for checks and measurements of the web page.

export const wait = seconds => new Promise(done => setTimeout(done, 1000 * seconds));

/**
 * Waits until the condition returns something true, and returns that. The condition may throw, such as while a page is loading.
 * The usual limit is long enough for a busy machine.
 */
export async function waitUntil(what, condition, {limit = 300, pause = 0.3} = {}) {
    for (const end = Date.now() + 1000 * limit; ; await wait(pause)) {
        let problem = "";
        try {
            const result = await condition();
            if (result)
                return result;
        } catch (error) {
            problem = error;
        }
        if (Date.now() > end)
            throw new Error(`This did not happen in ${limit} seconds: ${what}. ${problem}`);
    }
}
