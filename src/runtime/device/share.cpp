#include "runtime/device/share.h"

#include "runtime/device/Program.h"
#include "runtime/device/Sheet.h"
#include "runtime/device/playerFiles.h"

void share(const std::string& text, const Bitmap* picture, const std::string& address)
try {
    std::string files;
    if (picture)
        files = keepFile("shared.png", encodePng(*picture)) + "\n";
    files += keepFile("shared.txt", text + "\n" + address + "\n");
    Sheet::notify("Saved for sharing", files);
    startProgram({"xdg-open", playerFolder}, nullptr);
} catch (const std::runtime_error& error) {
    Sheet::notify("Cannot share", error.what());
}
