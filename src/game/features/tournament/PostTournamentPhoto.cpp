#include "game/features/tournament/PostTournamentPhoto.h"

#include "game/Constants.h"
#include "game/assets/loading/LoadManager.h"
#include "game/logging/sosTrace.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "game/ui/ScreenshotUtils.h"
#include "game/ui/widgets/SharingScreenBlock.h"
#include "runtime/core/Clock.h"
#include "runtime/core/Worker.h"
#include "runtime/core/guarded.h"
#include "runtime/drawing/jpeg.h"
#include "runtime/net/HttpRequest.h"
#include "runtime/net/address.h"
#include "runtime/storage/files.h"

namespace {

constexpr double UPLOAD_DELAY = 0.2; // seconds
constexpr int JPEG_QUALITY = 90;

}

Bitmap PostTournamentPhoto::frameStageBD(const Bitmap& bitmap)
{
    constexpr double width = 780, height = 720; // the scaled screenshot covers at least this
    const Bitmap frame = decodeBitmap(readFile(programFolder() + "pack/packaged/tourney_share.png"));
    Bitmap framed(frame.width, frame.height, WHITE);
    if (bitmap.width > 0 && bitmap.height > 0) {
        const double scale = std::max(width / bitmap.width, height / bitmap.height);
        const Bitmap image =
            bitmap.scaled(int(std::round(bitmap.width * scale)), int(std::round(bitmap.height * scale)));
        framed.draw(image, (frame.width - image.width) / 2, (frame.height - image.height) / 2);
    }
    framed.draw(frame, 0, 0);
    return framed;
}

void PostTournamentPhoto::shareStage(const std::string& text, const std::string& url)
{
    LoadManager::instance()->worker()->run([screenshot = ScreenshotUtils::drawStageToBD()] {
        return frameStageBD(screenshot);
    }, always([text, url](const ::Outcome<Bitmap>& framed) {
        if (!framed.value)
            sosTrace("The shared screenshot could not be framed: " + framed.error, SOSLog::ERROR);
        PlatformServices::interceptor()->systemShare(text, framed.value ? &*framed.value : nullptr, url);
    }));
}

std::string PostTournamentPhoto::caption(std::uint32_t place, const std::string& link)
{
    return "Awesome!!! I just scored #" + std::to_string(place) + " Place in an Pellora Bingo Tournament! "
        + link;
}

void PostTournamentPhoto::startExecution()
{
    screenshot_ = ScreenshotUtils::drawStageToBD();
    // Only the pending callback owns the command from here on, so that both are freed if the game ends.
    const auto proceed = [self = Ref(this)] { self->scheduleUpload(); };
    releaseSelf();
    SharingScreenBlock* block = SharingScreenBlock::show();
    if (!block)
        return scheduleUpload();
    block->addEventListener(View::COMPLETE, {this, proceed});
    // A screen change or another screenshot removes the block before it has faded in.
    block->addEventListener(View::REMOVED_FROM_STAGE, {this, proceed});
}

void PostTournamentPhoto::scheduleUpload()
{
    if (std::exchange(uploadScheduled_, true))
        return;
    animationClock.delayedCall(UPLOAD_DELAY, always([self = Ref(this)] { self->encode(); }));
}

void PostTournamentPhoto::encode()
{
    LoadManager::instance()->worker()->run([screenshot = std::move(screenshot_)] {
        return encodeJpeg(frameStageBD(screenshot), JPEG_QUALITY);
    }, always([self = Ref(this)](const ::Outcome<std::string>& image) {
        if (image.value)
            guarded([&] { self->upload(*image.value); });
        else
            sosTrace("The tournament photo could not be encoded: " + image.error, SOSLog::ERROR);
        SharingScreenBlock::removeIfAny();
        self->finish();
    }));
}

void PostTournamentPhoto::upload(const std::string& image)
{
    HttpForm form;
    form.add("caption", caption(place_, Constants::FAN_PAGE_URL()));
    form.addFile("source", "tournament_end.jpg", "image/jpeg", image);
    const std::string address = Constants::SOCIAL_HOST() + "/"
        + PlatformServices::facebookManager()->graphApiVersion()
        + "/me/photos?access_token=" + percentEncode(accessToken_);
    make<HttpRequest>(address)->post(form.body(), always([](HttpAnswer& answer) {
        if (!answer.complete())
            sosTrace("PostTournamentPhoto.loader_ioErrorHandler > e : " + answer.error, SOSLog::ERROR);
    }));
}
