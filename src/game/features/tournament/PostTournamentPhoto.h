// Posts a framed screenshot, captioned with the player's tournament place, to their photos on the social network.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/drawing/Bitmap.h"

/// Finishes as soon as the upload has started. A failed upload is only logged.
class PostTournamentPhoto : public CommandBase {
public:
    PostTournamentPhoto(std::string accessToken, std::uint32_t place)
        : accessToken_(std::move(accessToken)), place_(place)
    {
    }

    /// Scales and centres the screenshot, cropping it to the share frame image, and draws the frame over it.
    static Bitmap frameStageBD(const Bitmap& bitmap);
    static std::string caption(std::uint32_t place, const std::string& link);

protected:
    void startExecution() override;

private:
    void scheduleUpload();
    void upload();

    std::string accessToken_;
    std::uint32_t place_;
    Bitmap screenshot_;
    bool uploadScheduled_ = false;
};
