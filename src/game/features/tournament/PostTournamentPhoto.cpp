#include "game/features/tournament/PostTournamentPhoto.h"

#include "runtime/storage/files.h"

Bitmap PostTournamentPhoto::frameStageBD(const Bitmap& bitmap)
{
    constexpr double width = 780, height = 720; // are covered at least
    const Bitmap frame = decodePng(readFile(programFolder() + "pack/packaged/tourney_share.png"));
    Bitmap framed(frame.width, frame.height, WHITE);
    if (bitmap.width > 0 && bitmap.height > 0) {
        const double scale = std::max(width / bitmap.width, height / bitmap.height);
        const Bitmap picture =
            bitmap.scaled(int(std::round(bitmap.width * scale)), int(std::round(bitmap.height * scale)));
        framed.draw(picture, (frame.width - picture.width) / 2, (frame.height - picture.height) / 2);
    }
    framed.draw(frame, 0, 0);
    return framed;
}
