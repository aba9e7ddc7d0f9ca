#include "game/features/devtools/particles/DauberParticlesServiceDialog.h"

#include "game/features/devtools/particles/ParticlePreviewRenderer.h"
#include "game/features/devtools/particles/effectSteppers.h"
#include "game/logging/SOSLog.h"
#include "game/models/skinning/SkinningData.h"
#include "game/ui/effects/FFParticlesView.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/controls/NumericStepper.h"
#include "runtime/controls/PickerList.h"
#include "runtime/core/time.h"
#include "runtime/device/playerFiles.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"
#include "testing/loadFromPack.h"
#include "testing/tap.h"

namespace {

/// Runs without file dialogs, so the editor saves to and reads from the player's folder.
class ParticleEditorTest : public GameViewTest {
protected:
    ParticleEditorTest()
    {
        std::filesystem::create_directories(playerFolder);
        loadFromPack({AtlasAsset::CommonAtlas(), AtlasAsset::LoadingAtlas()});
        loadFromPack(gameManager()->skinningData()->getAssets());
        editor = stage->addChild(make<DauberParticlesServiceDialog>());
        wait(1);
    }

    ~ParticleEditorTest() override { playerFolder = playerFolder_; }

    /// Advances the clock with the frames: an explosion emits particles by the clock and moves them once per frame.
    void wait(double seconds)
    {
        for (double left = seconds; left > 1e-9; left -= FRAME) {
            time.pass(FRAME * 1000);
            GameViewTest::wait(FRAME);
        }
    }

    void press(std::string_view text, View* within = nullptr)
    {
        for (Button* button : findViews<Button>(within ? within : editor))
            if (button->label() && button->label()->text() == text) {
                ::tap(button);
                return wait(0.1);
            }
        FAIL() << "No button " << text;
    }

    void pickEffect(int index) { findViews<PickerList>(editor).at(2)->setSelectedIndex(index); }
    void pickEmitter()
    {
        pickEffect(5);
        editor->animate();
    }

    ParticleExplosion* explosion() { return dynamic_cast<ParticleExplosion*>(editor->particlesView()); }
    ParticleOptions emitterOptions()
    {
        return dynamic_cast<FFParticlesView&>(*editor->particlesView())
            .getParticleSystemByIndex(0)
            ->options();
    }

    HeldTime time;
    DauberParticlesServiceDialog* editor;

private:
    const std::string playerFolder_ = std::exchange(playerFolder, device.dataFolder + "player/");
};

TEST_F(ParticleEditorTest, steppersShowThePresetAndEditTheExplosion)
{
    for (const EffectStepper& row : EFFECT_STEPPERS)
        ASSERT_TRUE(ParticleExplosion::parameter(row.key)) << row.key;
    ASSERT_TRUE(explosion());
    EXPECT_EQ(editor->control("playMilliseconds")->value(), 160) << "150 snapped to the step";
    EXPECT_EQ(explosion()->playMilliseconds, 150u) << "reading the preset writes nothing back";

    press("+", editor->control("speed"));
    EXPECT_DOUBLE_EQ(explosion()->speed, 6.1);
    EXPECT_EQ(explosion()->playMilliseconds, 160u);

    pickEffect(1);
    EXPECT_FALSE(editor->particlesView());
    editor->animate();
    EXPECT_DOUBLE_EQ(editor->control("speed")->value(), 0.9) << "edits are not carried over";
}

TEST_F(ParticleEditorTest, exportedEmitterImportsUnchanged)
{
    press("Export XML");
    EXPECT_TRUE(std::filesystem::is_empty(playerFolder)) << "an explosion has no description";

    pickEmitter();
    EXPECT_EQ(editor->control("speed")->value(), 8) << "30 clamped";
    press("-", editor->control("maxParticles"));
    const ParticleOptions tuned = emitterOptions();
    EXPECT_EQ(tuned.maxParticles, 43);
    EXPECT_EQ(tuned.speed, 8);
    press("Export XML");

    pickEffect(0);
    pickEmitter();
    EXPECT_NE(emitterOptions(), tuned);
    press("Import XML");
    EXPECT_EQ(emitterOptions(), tuned);
    EXPECT_EQ(editor->control("maxParticles")->value(), 43);
}

TEST_F(ParticleEditorTest, badFilesAreReportedAndChangeNothing)
{
    pickEmitter();
    const ParticleOptions before = emitterOptions();
    for (const std::string& text : {std::string("not xml"), std::string("<html/>"),
             std::string(R"(<particleEmitterConfig><blendFuncSource value="5"/></particleEmitterConfig>)"),
             "<particleEmitterConfig/>" + std::string(9 << 20, ' ')}) {
        writeFile(playerFolder + "bad.pex", text);
        const std::size_t lines = SOSLog::linesWritten();
        press("Import XML");
        EXPECT_EQ(emitterOptions(), before) << text.substr(0, 40);
        EXPECT_GT(SOSLog::linesWritten(), lines);
    }
    writeFile(playerFolder + "broken.png", "not an image");
    writeFile(playerFolder + "huge.png", encodePng(Bitmap(1025, 1)));
    press("ADD Particles");
    EXPECT_TRUE(findViews<ParticlePreviewRenderer>(editor).empty());
}

TEST_F(ParticleEditorTest, explosionUsesTintedEntriesUntilTheLastIsRemoved)
{
    writeFile(playerFolder + "spark.png", encodePng(Bitmap(7, 7, WHITE)));
    press("ADD Particles");
    ParticlePreviewRenderer* entry = findView<ParticlePreviewRenderer>(editor);
    EXPECT_EQ(entry->x(), 0) << "further left, it would cover the pickers";
    ::tap(findView<TextInput>(entry));
    EXPECT_EQ(entry->color(), 0u) << "focusing clears the default text";
    stage->dispatchEvent(Stage::TEXT_INPUT, "0x12ab34");
    press("+", entry);
    ASSERT_EQ(findViews<ParticlePreviewRenderer>(editor).size(), 2u);

    editor->animate();
    ASSERT_FALSE(findViews<MirvoParticleItem>(explosion()).empty());
    for (const MirvoParticleItem* particle : findViews<MirvoParticleItem>(explosion())) {
        EXPECT_EQ(particle->texture().width(), 7);
        EXPECT_EQ(particle->tint(), 0x12ab34u);
    }

    for (int i = 0; i < 2; ++i)
        press("-", findView<ParticlePreviewRenderer>(editor));
    wait(1); // 150 ms of emission, and 40 frames for the largest particle to shrink
    ASSERT_FALSE(explosion()->stage());
    explosion()->cleanParticlesPool();
    editor->animate();
    EXPECT_TRUE(explosion()->stage()) << "a finished explosion plays again";
    EXPECT_NE(findView<MirvoParticleItem>(explosion())->texture().width(), 7);
}

}
