// The positions of the slot machine's parts, in design pixels of its 1280 x 720 area. The animation clips in
// content/animations/heaven_hell_slot are drawn to match these positions.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/ui/designPixels.h"
#include "runtime/core/angle.h"
#include "runtime/display/Image.h"

#include <numbers>

namespace slots {

inline constexpr Rect REEL_WINDOW{354, 212, 572, 335};
inline constexpr std::array REEL_WIDTHS{179.0, 187.0, 179.0};
// The space between two reels, and between the outer reels and the window's edge
inline constexpr double REEL_GAP = 8, REEL_MARGIN = 5.5;
inline constexpr Rect INDICATOR{360, 110, 560, 84}; // the text screen
inline constexpr Rect CONTROL_PANEL{306, 562, 668, 120};

inline constexpr Point GEAR{316, 290}; // the centre of a decoration that turns while the reels spin
inline constexpr Point INFO_BUTTON{272, 152}; // its centre
// The outer ends of the decorative arrows at both sides of the reels
inline constexpr Point LEFT_ARROW{328, 368}, RIGHT_ARROW{952, 368};
inline constexpr Point CHEST_PILE{85, 590}; // the left end of the pile
/// Where the particles start when the theme changes between heaven and hell.
inline constexpr Point TOP{640, 80};
/// The top of the lever, where stars and gears fly out while the player taps SPIN quickly.
inline constexpr Point LEVER{975, 300};

/// Returns a texture of the scratch-card atlas, which also holds those of the slot machine.
inline Texture texture(std::string_view name)
{
    return AtlasAsset::ScratchCardAtlas()->getTexture(name);
}

/// Returns an image that shows texture(name) and has its pivot in the centre.
inline Ref<Image> centeredImage(std::string_view name)
{
    auto image = make<Image>(texture(name));
    image->centerPivot();
    return image;
}

}
