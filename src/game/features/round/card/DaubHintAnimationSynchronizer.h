// Keeps the frames around called numbers blinking in step, on all cards.
#pragma once

class AnimationContainer;

/// What comes while others blink waits for the end of their pass.
struct DaubHintAnimationSynchronizer {
    static void registerDaubHintSynchroneTarget(AnimationContainer* clip);
    static void unRegisterDaubHintSynchroneSource(AnimationContainer* clip);
    /// Forgets them all; they blink on by themselves.
    static void clean();
};
