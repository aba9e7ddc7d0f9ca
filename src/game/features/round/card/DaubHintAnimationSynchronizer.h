// Keeps the daub hints, the frames around called numbers, blinking in sync on all cards.
#pragma once

class AnimationContainer;

/// A hint that is added while others are blinking waits for the end of their cycle.
struct DaubHintAnimationSynchronizer {
    /// Starts the hint's clip in sync with the others.
    static void registerDaubHintSynchroneTarget(AnimationContainer* clip);
    /// Ends the synchronization of the hint's clip. Call this before the hint is removed.
    static void unRegisterDaubHintSynchroneSource(AnimationContainer* clip);
    /// Unregisters all hints; they keep blinking independently.
    static void clean();
};
