// A developer dialog for designing the particle effect of a daub. It changes nothing outside its own preview.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class FFParticlesView;
class LayoutGroup;
class MirvoParticleItem;
class NumericStepper;
class ParticlePreviewRenderer;
class ScrollContainer;
class SkinningDauberData;
struct EffectStepper;

class DauberParticlesServiceDialog : public BaseDialog {
public:
    DauberParticlesServiceDialog();
    ~DauberParticlesServiceDialog() override;

    void resize() override;

    /// Shows the dauber as soon as its atlas is loaded, and switches to its type of effect.
    void setSkinningDauberData(SkinningDauberData* dauber);
    /// Bounces the dauber and plays its effect.
    void animate();
    /// Returns the ParticleExplosion or FFParticlesView. After an edit that discards the view, returns null
    /// until the next animate().
    View* particlesView() const { return particlesView_; }
    /// Returns the numeric input that edits a property. effectSteppers.h lists the keys.
    NumericStepper* control(std::string_view key) const;

protected:
    void initialize() override;

private:
    Ref<View> createPreview();
    Ref<View> createChoices();
    Ref<View> createSteppers();
    Ref<View> createStepper(const EffectStepper& row);

    void createView();
    void animateParticles();
    void removeParticlesView();
    FFParticlesView* emitterView() const;
    void setEffectType(const std::string& type);

    void setControlsFromCurrentDauber();
    void setEffectFromCurrentControls();
    void callback_changeProperties();

    // An entry is a row of the dialog with a particle image and its colour.
    void callback_buttonAddParticles();
    void addParticleFiles(const std::vector<std::string>& paths);
    void removeEntry(ParticlePreviewRenderer* entry);
    void duplicateEntry(ParticlePreviewRenderer* entry);
    void rebuildEntries();
    /// Creates a particle with the image and colour of a random entry.
    Ref<MirvoParticleItem> getParticlesTexture() const;

    void handler_exportXML();
    void handler_importXML();
    void importFile(const std::string& path, FFParticlesView* view);

    bool controlsChangeHandlersEnabled_ = true; // false while the dialog itself sets the inputs
    std::map<std::string, Ref<NumericStepper>, std::less<>> inputs_; // by property key
    Ref<SkinningDauberData> skinningDauberData_;
    std::string effectType_;
    Ref<View> particlesView_;
    Ref<Image> dauberImage_;
    std::vector<Ref<ParticlePreviewRenderer>> particleRenderers_; // the entries
    int paletteIndex_ = 0; // selects the colour of the next control that is created

    Ref<ScrollContainer> scrollArea_;
    Ref<LayoutGroup> content_, entriesColumn_;
    Ref<View> preview_, addButton_, stepperBlock_;
};
