// A particle image in the particle editor: a row with the image, its tint, and buttons to remove or duplicate it.
#pragma once
#include "game/ui/effects/MirvoParticleItem.h"
#include "runtime/controls/TextInput.h"

class ParticlePreviewRenderer : public View {
public:
    struct Callbacks {
        Callback<> refresh; // the entry was created or its colour has changed
        Callback<ParticlePreviewRenderer*> remove, duplicate;
    };

    ParticlePreviewRenderer(Texture texture, Callbacks callbacks);

    Color color() const { return color_; }
    Ref<MirvoParticleItem> getParticle() const;
    /// The copy has the same colour, although its colour input shows the default value until edited.
    Ref<ParticlePreviewRenderer> clone() const;

private:
    void onTextChange();
    void onFocusIn();
    void onFocusOut();

    Callbacks callbacks_;
    Ref<Image> image_;
    Ref<TextInput> colorInput_;
    Color color_ = WHITE;
};
