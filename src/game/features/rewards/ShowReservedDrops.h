// Plays the drop animations of newly won cards and customizers in the lobby, then updates the lobby's resource bars.
#pragma once
#include "game/core/CommandBase.h"

class ShowReservedDrops : public CommandBase {
public:
    /// `delay` is the extra time before the bars update, in seconds.
    explicit ShowReservedDrops(double delay = 0) : delay_(delay) { }

protected:
    void startExecution() override;

private:
    double delay_;
};
