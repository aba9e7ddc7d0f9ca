#include "game/assets/AtlasAsset.h"
#include "game/features/rewards/AwardImageAssetContainer.h"
#include "game/ui/widgets/AnimatedImageAssetContainer.h"
#include "game/ui/widgets/FlipImageAssetContainer.h"
#include "runtime/display/Quad.h"
#include "testing/GameViewTest.h"
#include "testing/loadFromPack.h"
#include "testing/waitUntil.h"

namespace {

class ImageAssetContainerTest : public GameViewTest {
protected:
    static constexpr const char* IMAGE = "customizers/cards/classic_blue.png";

    ImageAssetContainerTest() { LoadManager::instance()->setApplicationFolder(programFolder() + "pack"); }

    template <class Container>
    Ref<Container> show(Ref<Container> container, ImageAssetContainer::Source source)
    {
        container->addEventListener(ImageAssetContainer::LOADED, {container, [this] { ++arrived; }});
        container->setLoadingSkin(Ref<View>(skin));
        container->setFailSkin(Ref<View>(failSkin));
        container->setSource(std::move(source));
        stage->addChild(container);
        layoutPhase.run();
        return container;
    }

    bool waitForEnd(const ImageAssetContainer& container)
    {
        const bool ended = waitUntil([&] {
            wait(FRAME);
            return container.state() > ImageAssetContainer::STATE_LOADING;
        });
        layoutPhase.run();
        return ended;
    }

    static View* content(const View& container)
    {
        return container.children().empty() ? nullptr : container.children().front();
    }

    const Ref<View> skin = make<Quad>(100, 50), failSkin = make<Quad>(10, 10);
    int arrived = 0;
};

TEST_F(ImageAssetContainerTest, showsPlaceholderUntilLoaded)
{
    auto container = show(make<ImageAssetContainer>(), IMAGE);
    EXPECT_EQ(content(*container), skin);
    EXPECT_EQ(container->width(), 100);
    container->setPivot(HAlign::center, VAlign::bottom);
    ASSERT_TRUE(waitForEnd(*container));
    EXPECT_TRUE(container->loaded());
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ(container->width(), 217);
    EXPECT_EQ(container->pivotX(), 217 / 2.0);
    EXPECT_EQ(container->pivotY(), 259);

    auto second = show(make<ImageAssetContainer>(), Ref(container->asset()));
    EXPECT_TRUE(second->loaded());
    EXPECT_NE(content(*second), skin);
    EXPECT_EQ(arrived, 2);

    container->setSource("nobody.png");
    ASSERT_TRUE(waitForEnd(*container));
    EXPECT_EQ(container->state(), ImageAssetContainer::STATE_FAILED);
    EXPECT_EQ(content(*container), failSkin);
    container->setSource({});
    layoutPhase.run();
    EXPECT_EQ(content(*container), nullptr);
}

TEST_F(ImageAssetContainerTest, holdsAssetWhileOnStage)
{
    auto container = show(make<ImageAssetContainer>(), IMAGE);
    ASSERT_TRUE(waitForEnd(*container));
    const Ref<ImageAsset> asset = container->asset();
    EXPECT_TRUE(asset->isInUse());
    container->removeFromParent();
    EXPECT_FALSE(asset->isInUse());
    stage->addChild(container);
    EXPECT_TRUE(asset->isInUse()) << "otherwise it could be purged while shown";

    container->removeFromParent();
    asset->purge();
    stage->addChild(container);
    ASSERT_TRUE(waitUntil([&] {
        wait(FRAME);
        return asset->loaded();
    })) << "reloaded after a purge";
    EXPECT_EQ(arrived, 1);

    container->keepAssetWhileRemoved = true;
    container->removeFromParent();
    EXPECT_TRUE(asset->isInUse());
    container->setSource({});
    EXPECT_FALSE(asset->isInUse());
}

TEST_F(ImageAssetContainerTest, loadedImageGrowsOrFlipsIn)
{
    auto grows = show(make<AnimatedImageAssetContainer>(), IMAGE);
    auto flips = show(make<FlipImageAssetContainer>(), IMAGE);
    ASSERT_TRUE(waitForEnd(*flips));
    ASSERT_TRUE(grows->loaded());
    EXPECT_LT(content(*grows)->alpha(), 0.5);
    EXPECT_TRUE(content(*flips)->contains(skin)) << "the placeholder flips away first";
    wait(0.35);
    EXPECT_FALSE(content(*flips)->contains(skin));
    EXPECT_LT(content(*flips)->turnY(), 0);
    wait(0.5);
    EXPECT_EQ(content(*flips)->turnY(), 0);
    EXPECT_EQ(content(*grows)->alpha(), 1);

    auto atOnce = show(make<FlipImageAssetContainer>(), Ref(flips->asset()));
    EXPECT_EQ(content(*atOnce)->turnY(), 0);
    EXPECT_FALSE(animationClock.hasTweens(content(*atOnce)));
    atOnce->forceAnimationOnSet = true;
    atOnce->setSource({});
    atOnce->setSource(Ref(flips->asset()));
    layoutPhase.run();
    EXPECT_TRUE(animationClock.hasTweens(content(*atOnce)));
    atOnce->asset()->purge();
    wait(0.35);
    EXPECT_LT(content(*atOnce)->turnY(), 0) << "the flip continues after the asset was purged";
}

TEST_F(ImageAssetContainerTest, onlyImagesOfAnotherSizeAreScaled)
{
    for (const auto& [device, name, scale] : {std::tuple("phone", IMAGE, 1.0), {"small", IMAGE, 1.0},
             {"phone", "avatars/1.png", 150 / 217.0}, {"phone", "avatars/large/1.png", 243 / 217.0}}) {
        SCOPED_TRACE(name);
        startWithStage(Edition::google, device);
        LoadManager::instance()->setApplicationFolder(programFolder() + "pack");
        auto container = make<ImageAssetContainer>();
        container->setImageSize(217, 259);
        show(container, name);
        ASSERT_TRUE(waitForEnd(*container));
        EXPECT_NEAR(container->width(), 217 * pxScale(), 0.5);
        EXPECT_NEAR(container->height(), 259 * pxScale(), 0.5);
        EXPECT_EQ(dynamic_cast<const Image&>(*content(*container)).texture().scale, scale);
    }
}

TEST_F(ImageAssetContainerTest, awardIsCenteredOnCard)
{
    auto award = make<AwardImageAssetContainer>(Texture::filled(117, 59, WHITE));
    stage->addChild(award);
    layoutPhase.run();
    EXPECT_EQ(award->boundsIn(stage), (Rect{-58.5, -29.5, 117, 59}));
}

TEST_F(ImageAssetContainerTest, settingTheSameSkinsDoesNotReapplyTheImage)
{
    auto container = show(make<ImageAssetContainer>(), IMAGE);
    ASSERT_TRUE(waitForEnd(*container));
    container->setLoadingSkin(Ref<View>(skin));
    container->setFailSkin(Ref<View>(failSkin));
    wait(0.1);
    EXPECT_EQ(arrived, 1);
}

}
