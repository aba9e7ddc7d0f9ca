// The layout of the card purchase panel, in stage units.
#pragma once
#include "game/core/LayoutHelper.h"
#include "runtime/drawing/Geometry.h"

/// The cards are those that the player can buy for a round. They are numbered from 1 and positioned by their centres.
/// In the lobby they form two piles; in the open panel they form a row.
struct BuyCardsLayout {
    static constexpr double CARD_WIDTH = 219, CARD_HEIGHT = 250; // design pixels (720p)
    static constexpr double BACKGROUND_HEIGHT_COEFFFICIENT = 1.512; // the background is this many cards high

    double width = 0; // of the panel
    double cardsBackGroundY = 0; // top of the background
    double extraScale = 1; // of the whole panel; below 1 on short screens
    double cardsLobbyExtraScale = 1; // additional scale of the piles

    /// Fits four cards, the gaps between them and the margins into the width.
    static double cardScale(double width, double extraScale)
    {
        return width * extraScale / (1279 * pxScale());
    }
    static double backgroundHeight(double width, double extraScale)
    {
        return CARD_HEIGHT * pxScale() * cardScale(width, extraScale) * BACKGROUND_HEIGHT_COEFFFICIENT;
    }

    double cardScale() const { return cardScale(width, extraScale); }
    double backgroundHeight() const { return backgroundHeight(width, extraScale); }
    /// The vertical scale of the background image; its width is stretched separately.
    double backgroundScale() const { return backgroundHeight() / (378 * pxScale()); }
    double backgroundWidth() const { return 0.9859375 * width * extraScale; }
    double backgroundX() const { return (width - backgroundWidth()) / 2 - 4 * pxScale(); }

    // The two piles
    double lobbyCardScale() const { return cardScale() * cardsLobbyExtraScale; }
    double lobbyY() const { return layoutHelper()->stageHeight() * 16 / 30; }
    double leftPileX() const { return width / 2 - 14 * pxScale() * cardScale(); }
    double rightPileX() const { return width / 2 + 11 * pxScale() * cardScale(); }

    // The row
    double buyY() const
    {
        return cardsBackGroundY + CARD_HEIGHT / 2 * pxScale() * cardScale() + 0.249 * backgroundHeight();
    }
    double slotX(int card) const
    {
        const double one = CARD_WIDTH * pxScale() * cardScale(), gap = 37 * pxScale();
        return (width - 4 * one - 3 * gap) / 2 + (card - 1) * (one + gap) + one / 2;
    }

    double titleY() const { return cardsBackGroundY + 0.158 * backgroundHeight(); }
    /// The centre of the lobby's PLAY button, which is in front of the two piles.
    Point playButton() const { return {width / 2, lobbyY() + 42 * pxScale() * lobbyCardScale()}; }
    /// The area of the mini-games chooser, which replaces the row.
    Rect miniGames() const
    {
        const double height = backgroundHeight();
        return {(width - backgroundWidth()) / 2, cardsBackGroundY + 0.228 * height, backgroundWidth(),
            0.772 * height};
    }
};
