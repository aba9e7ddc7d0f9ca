// Keeps the daub hints on all cards blinking in sync.
#pragma once

class AnimationContainer;

/// A hint that is added while others are blinking waits for the end of their cycle.
struct DaubHintAnimationSynchronizer {
    static void registerDaubHintSynchroneTarget(AnimationContainer* clip);
    static void unRegisterDaubHintSynchroneSource(AnimationContainer* clip);
    /// Unregisters all hints; they keep blinking independently.
    static void clean();
};
