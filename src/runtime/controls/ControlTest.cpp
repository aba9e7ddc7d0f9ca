#include "runtime/controls/Control.h"

#include "runtime/core/Clock.h"
#include "runtime/core/Phase.h"
#include "runtime/core/guarded.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"

namespace {

std::string log;

// Records its calls: its name, "+" for initialize(), and the flags of each draw().
class Probe : public Control {
public:
    static constexpr Flags GLOW = OWN;

    explicit Probe(std::string name) : name_(std::move(name)) { }

    using Control::setSizeInternal;
    std::function<void()> onDraw;

protected:
    void initialize() override { log += name_ + "+ "; }

    void draw() override
    {
        log += name_;
        for (const auto& [flag, letter] : {std::pair{DATA, 'd'}, {STATE, 's'}, {SIZE, 'z'}, {GLOW, 'g'}})
            if (isInvalid(flag))
                log += letter;
        log += ' ';
        if (onDraw)
            onDraw();
    }

private:
    std::string name_;
};

struct ControlTest : testing::Test {
    ~ControlTest() override { stage->destroy(); }

    std::string frame()
    {
        layoutPhase.run();
        return std::exchange(log, {});
    }

    Ref<Stage> stage = make<Stage>(1280, 720);
    Ref<Probe> card = make<Probe>("card");
    Ref<Probe> cell = make<Probe>("cell");
};

TEST_F(ControlTest, initializesOnceAndDrawsOncePerFrame)
{
    card->invalidate(Probe::DATA);
    EXPECT_EQ(frame(), "") << "not on the stage yet";
    stage->addChild(card);
    EXPECT_EQ(frame(), "card+ carddszg ");
    EXPECT_EQ(frame(), "");
    card->invalidate(Probe::STATE);
    card->invalidate(Probe::GLOW);
    card->invalidate(Probe::STATE);
    EXPECT_TRUE(card->isInvalid(Probe::GLOW));
    EXPECT_FALSE(card->isInvalid(Probe::DATA));
    EXPECT_EQ(frame(), "cardsg ");
    EXPECT_FALSE(card->isInvalid());

    card->removeFromParent();
    card->invalidate(Probe::DATA);
    EXPECT_EQ(frame(), "");
    stage->addChild(card);
    EXPECT_EQ(frame(), "cardd ");
}

TEST_F(ControlTest, drawsParentsBeforeTheirChildren)
{
    auto row = make<View>();
    card->addChild(row);
    row->addChild(cell);
    stage->addChild(card);
    frame();
    cell->invalidate(Probe::DATA);
    card->invalidate(Probe::DATA);
    EXPECT_EQ(frame(), "cardd celld ");
    card->onDraw = [this] { cell->invalidate(Probe::STATE); };
    card->invalidate(Probe::DATA);
    EXPECT_EQ(frame(), "cardd cells ") << "children invalidated by their parent are drawn in the same frame";
}

TEST_F(ControlTest, invalidationDuringDrawWaitsForTheNextFrame)
{
    stage->addChild(card);
    card->onDraw = [this] {
        if (card->isInvalid(Probe::DATA)) {
            card->invalidate(Probe::STATE);
            EXPECT_TRUE(card->isInvalid(Probe::DATA));
        }
    };
    frame();
    EXPECT_EQ(frame(), "cards ");
    EXPECT_EQ(frame(), "");
}

TEST_F(ControlTest, validateDrawsImmediately)
{
    card->validate();
    card->validate();
    EXPECT_EQ(frame(), "card+ carddszg ");
    stage->addChild(card);
    EXPECT_EQ(frame(), "") << "already validated";
    card->invalidate(Probe::DATA);
    card->validate();
    EXPECT_EQ(frame(), "cardd ");
}

TEST_F(ControlTest, sizeIgnoresChildren)
{
    stage->addChild(card);
    card->addChild(make<Quad>(500, 500));
    frame();
    card->setSizeInternal(200, 80);
    EXPECT_EQ(card->width(), 200);
    EXPECT_EQ(card->bounds(), (Rect{0, 0, 200, 80}));
    EXPECT_FALSE(card->isInvalid()) << "setSizeInternal() does not invalidate";

    card->setScale(0.5);
    EXPECT_EQ(card->width(), 100);
    EXPECT_EQ(frame(), "cardz ");
    card->setWidth(150);
    EXPECT_EQ(card->scaleX(), 0.5);
    EXPECT_EQ(card->bounds().width, 300);
    EXPECT_EQ(frame(), "cardz ");
    card->setSizeInternal(200, 90);
    EXPECT_EQ(card->bounds(), (Rect{0, 0, 300, 90})) << "an explicit width is kept";
    card->setWidth(150);
    EXPECT_EQ(frame(), "");

    animationClock.tween(card, 1).to(WIDTH, 0);
    animationClock.advance(1);
    EXPECT_EQ(card->width(), 0);
}

TEST_F(ControlTest, errorInOneControlDoesNotAffectOthers)
{
    int errors = 0;
    const auto before = std::exchange(onUncaughtError, [&errors](const auto&) { ++errors; });
    card->onDraw = [] { throw std::runtime_error("no picture"); };
    stage->addChild(card);
    stage->addChild(cell);
    EXPECT_EQ(frame(), "card+ cell+ carddszg celldszg ");
    EXPECT_EQ(frame(), "") << "it is not retried in every frame";
    onUncaughtError = before;
    EXPECT_EQ(errors, 1);
}

}
