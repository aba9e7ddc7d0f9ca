#include "runtime/device/share.h"

#include "runtime/core/Worker.h"
#include "runtime/core/shared.h"
#include "runtime/device/Program.h"
#include "runtime/device/Sheet.h"
#include "runtime/device/playerFiles.h"

namespace {

/// `png` is empty if there is no image.
void saveForSharing(const std::string& png, const std::string& text, const std::string& address)
try {
    std::string files;
    if (!png.empty())
        files = saveToPlayerFolder("shared.png", png) + "\n";
    files += saveToPlayerFolder("shared.txt", text + "\n" + address + "\n");
    Sheet::notify("Saved for sharing", files);
    startProgram({"xdg-open", playerFolder}, nullptr);
} catch (const std::runtime_error& error) {
    Sheet::notify("Cannot share", error.what());
}

}

void share(const std::string& text, const Bitmap* image, const std::string& address)
{
    if (!image)
        return saveForSharing("", text, address);
    shared<Worker>()->run([image = *image] { return encodePng(image); },
        always([text, address](const Outcome<std::string>& png) {
        if (png.value)
            saveForSharing(*png.value, text, address);
        else
            Sheet::notify("Cannot share", png.error);
    }));
}
