/*
 * Shows the splash image, waits for the first frame and, inside a web page, for the page's answer,
 * then loads the fonts and adds Main as a child. stageChanged subscribes to frames, and onFrame
 * unsubscribes itself before it starts the game, so the start is tried once. The status marks live
 * outside the view in one shared StatusStrip, which refers to the preloader weakly; the static
 * methods therefore work even when no preloader exists.
 */
#include "game/Preloader.h"

#include "game/Main.h"
#include "game/platform/canvas/pageBridge.h"
#include "game/session/loading/PreloaderImage.h"
#include "runtime/core/Timers.h"
#include "runtime/core/shared.h"
#include "runtime/core/time.h"
#include "runtime/device/Device.h"
#include "runtime/display/Stage.h"
#include "runtime/storage/files.h"
#include "runtime/text/FontBook.h"

namespace {

constexpr int REFRESH_INTERVAL = 300; // milliseconds; also the double-tap interval
// Taps count only where both coordinates are below this, that is, in the top left corner.
constexpr double REVEAL_AREA = 100;
constexpr int TAPS_TO_REVEAL = 8;

struct StatusStrip : Object {
    Weak<Preloader> preloader;
    std::vector<Ref<Quad>> pixels;
    TimerId refresh = 0;
    bool hasTapListener = false;
    bool visible = false;
    std::int64_t lastTap = 0;
    int tapCount = 10; // preset so that a double tap is enough

    void onTap(Point position);
};

StatusStrip& strip()
{
    return *shared<StatusStrip>();
}

void StatusStrip::onTap(Point position)
{
    const Preloader* shown = preloader;
    // The position is converted to the preloader's coordinates; without a preloader, or if the
    // conversion gives nothing, it is used as it came.
    const Point pixel = shown ? shown->globalToLocal(position).value_or(position) : position;
    if (pixel.x >= REVEAL_AREA || pixel.y >= REVEAL_AREA)
        return;
    const std::int64_t now = uptime();
    // A tap counts if it follows the previous one in the corner by less than 300 ms; a slower tap
    // leaves the count alone but restarts the interval. From the preset 10, the first quick pair
    // gives 11, which passes the limit of 8.
    if (now - std::exchange(lastTap, now) < REFRESH_INTERVAL && ++tapCount >= TAPS_TO_REVEAL) {
        tapCount = 0;
        // This only sets the flag; the marks follow at the next refreshStatusPixels.
        visible = true;
    }
}

bool isInPage()
{
    return device.edition == Edition::canvas;
}

}

Preloader::Preloader(std::string pack, Callback<const std::string&> onStartFailed)
    : pack_(std::move(pack))
    , onStartFailed_(std::move(onStartFailed))
    , background_(make<PreloaderImage>(
          Texture(make<GpuImage>(decodeBitmap(readFile(pack_ + "packaged/preload.png"))))))
{
    strip().preloader = this;
    // Inside a page the image starts hidden, because showBackground must first compare the stage
    // size with the page's default sizes.
    background_->setVisible(!isInPage());
    addChild(background_);
}

Preloader::~Preloader() = default;

View* Preloader::backgroundContainer() const
{
    return background_;
}

const Image* Preloader::backgroundBitmap() const
{
    return background_->image();
}

void Preloader::stageChanged(bool shown)
{
    if (!shown)
        return;
    stage()->addEventListener(Stage::RESIZE, {this, &Preloader::sizeBackground});
    addEventListener(ENTER_FRAME, {this, &Preloader::onFrame});
    showBackground();
    if (isInPage())
        pageBridge()->open({this, [this] { pageReady_ = true; }});
}

void Preloader::onFrame()
{
    showBackground();
    // The first frame only shows the splash image.
    if (++frames_ == 1 || !isPackageLoaded())
        return;
    // Unsubscribing comes before the risky part, so a failed start is not repeated on the next
    // frame.
    removeEventListener(ENTER_FRAME, {this, &Preloader::onFrame});
    try {
        FontBook::shared().load(pack_ + "fonts");
        addChild(make<Main>(this));
    } catch (const std::exception& error) {
        if (!onStartFailed_)
            throw;
        onStartFailed_(error.what());
    }
}

bool Preloader::isPackageLoaded() const
{
    return pageReady_ || !isInPage();
}

// If the game has the default width or one of the two default heights, the web page shows its own image behind it.
void Preloader::showBackground()
{
    // The image is only ever switched on here: once visible, it stays so when the window is
    // resized.
    if (!background_->visible())
        background_->setVisible(stage()->screenWidth() != 1280 && stage()->screenHeight() != 720
            && stage()->screenHeight() != 800);
    sizeBackground();
}

void Preloader::sizeBackground()
{
    const double width = stage()->screenWidth(), height = stage()->screenHeight();
    // The longer side is taken as the width, so a 720 by 1280 window gets the image fitted into
    // 1280 by 720.
    background_->fitInto(std::max(width, height), std::min(width, height));
}

void Preloader::showStatusPixels(Color color, int height)
{
    const auto pixel = make<Quad>(1, height, color);
    pixel->setTouchable(false);
    pixel->setVisible(false);
    strip().pixels.push_back(pixel);
    // Restarting the timer for each new mark keeps a single timer running for the whole strip.
    timers.stop(strip().refresh);
    strip().refresh = timers.start(REFRESH_INTERVAL, {shared<StatusStrip>(), [] { refreshStatusPixels(); }});
}

void Preloader::refreshStatusPixels()
{
    Preloader* preloader = strip().preloader;
    // Without a preloader on a stage the marks simply wait in the list.
    if (!preloader || !preloader->stage())
        return;
    // This method runs repeatedly, so the exchange makes sure that the listener is added once.
    if (!std::exchange(strip().hasTapListener, true))
        preloader->stage()->addEventListener(Stage::RELEASED, {shared<StatusStrip>(), &StatusStrip::onTap});
    double x = 0;
    for (const Ref<Quad>& pixel : strip().pixels) {
        // Marks stand 20 apart and end one pixel above the bottom edge: on a stage 720 high, a
        // mark of height 3 is placed at 716.
        pixel->setPosition(x, preloader->stage()->screenHeight() - pixel->bounds().height - 1);
        pixel->setVisible(strip().visible);
        preloader->stage()->overlay()->addChild(pixel);
        x += 20;
    }
}

void Preloader::removeStatusPixels()
{
    // The tap listener and the visible flag survive this, so marks added later still appear if the
    // gesture was made before.
    timers.stop(strip().refresh);
    for (const Ref<Quad>& pixel : std::exchange(strip().pixels, {}))
        pixel->removeFromParent();
}
