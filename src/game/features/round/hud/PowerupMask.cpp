#include "game/features/round/hud/PowerupMask.h"

#include <numbers>

void PowerupMask::setProgress(double progress)
{
    progress_ = std::clamp(progress, 0.0, 1.0);
    clear();
    if (progress_ == 0)
        return;
    // Trace the square clockwise from the top centre, corner by corner, up to the current angle.
    const double angle = 2 * std::numbers::pi * progress_;
    std::vector<Point> corners{{0, 0}, {0, -size_}};
    for (int i = 0; i < 4 && angle > (2 * i + 1) * std::numbers::pi / 4; ++i)
        corners.push_back({i < 2 ? size_ : -size_, i == 1 || i == 2 ? size_ : -size_});
    const double reach = size_ / std::max(std::abs(std::sin(angle)), std::abs(std::cos(angle)));
    corners.push_back({reach * std::sin(angle), -reach * std::cos(angle)});
    addPolygon(std::move(corners));
}
