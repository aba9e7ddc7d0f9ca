#include "runtime/device/share.h"

#include "runtime/device/Program.h"
#include "runtime/device/playerFiles.h"

void share(const std::string& text, const Bitmap* picture, const std::string& address)
{
    if (picture)
        keepFile("shared.png", encodePng(*picture));
    keepFile("shared.txt", text + "\n" + address + "\n");
    startProgram({"xdg-open", playerFolder}, nullptr);
}
