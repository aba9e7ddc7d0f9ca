/*
 * Drives the pattern renderer with a manual clock and reads the visible pattern back from the
 * textures of its cells.
 */
#include "game/features/round/hud/CardPatternHintRenderer.h"
#include "testing/GameViewTest.h"

namespace {

using MinimapTest = GameViewTest;

TEST_F(MinimapTest, cyclesThroughPatterns)
{
    const Texture daub = Texture::filled(16, 16, 0xff0000), empty = Texture::filled(16, 16, 0x0000ff);
    auto map = make<CardPatternHintRenderer>();
    map->setEmptySlot(empty);
    map->setDaubTexture(daub);
    // The first pattern marks the four corners and the second a run of five cells. Each one stays
    // for a second.
    map->setPatternList(CardPattern::fromStrings(
        {"o...o...............o...o", "ooooo....................", "..o....o....o"}, ""));
    const auto shown = [&] {
        std::string mask;
        for (std::size_t i = 1; i < map->children().size(); ++i) // skip the background
            mask += static_cast<const Image*>(map->children()[i].get())->texture() == daub ? 'o' : '.';
        return mask;
    };
    stage->addChild(map);
    EXPECT_EQ(shown(), "o...o...............o...o");
    animationClock.advance(1);
    EXPECT_EQ(shown(), "o...o...............o...o");
    animationClock.advance(0.1);
    EXPECT_EQ(shown(), "ooooo....................");
    animationClock.advance(2.5); // skips the third pattern and ends 0.6 s into the first
    EXPECT_EQ(shown(), "o...o...............o...o");
    // Time off the stage doesn't count, and the pattern starts its second afresh on return.
    // Continuing from 0.6 s, the next 0.9 s would already have reached the second pattern.
    map->removeFromParent();
    animationClock.advance(5);
    stage->addChild(map);
    animationClock.advance(0.9);
    EXPECT_EQ(shown(), "o...o...............o...o");
    animationClock.advance(0.2);
    EXPECT_EQ(shown(), "ooooo....................");
}

}
