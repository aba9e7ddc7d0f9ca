#include "game/logging/NativeStageRedErrorPlate.h"

#include "runtime/text/Label.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"

TEST_F(GameViewTest, errorPlateCountsErrorsAndIsHiddenFromPlayers)
{
    NativeStageRedErrorPlate::prodShow(5);
    EXPECT_FALSE(NativeStageRedErrorPlate::isActivated());
    NativeStageRedErrorPlate::show(5, "the first");
    NativeStageRedErrorPlate::show(5, "the second");
    EXPECT_TRUE(stage->overlay()->children().empty());
    NativeStageRedErrorPlate::prodShow(5);
    const View* plate = stage->overlay()->children().at(0);
    EXPECT_EQ(findView<Label>(stage->overlay())->text(), "2, the first");
    EXPECT_EQ(plate->y(), 0);
    wait(7);
    EXPECT_EQ(plate->y(), 5 - plate->height()) << "a strip stays visible";
    tap({stage->stageWidth() - 10, 60});
    EXPECT_EQ(plate->y(), 0);
}
