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

    /// Scales and crops a screenshot to the size of the frame image, and draws the frame over it. ("BD"
    /// stands for bitmap data.)
    static Bitmap frameStageBD(const Bitmap& bitmap);
    /// Takes a screenshot, draws the frame image over it on a worker thread, and then opens the system share sheet with
    /// the result.
    static void shareStage(const std::string& text, const std::string& url = {});
    /// Returns the text that is posted with the photo.
    static std::string caption(std::uint32_t place, const std::string& link);

protected:
    void startExecution() override;

private:
    void scheduleUpload();
    /// Draws the frame image over the screenshot and encodes the result, on a worker thread because it is slow.
    void encode();
    void upload(const std::string& image);

    std::string accessToken_;
    std::uint32_t place_;
    Bitmap screenshot_;
    bool uploadScheduled_ = false;
};
