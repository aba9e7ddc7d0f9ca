// A row of the particle editor (DauberParticlesServiceDialog) for one particle image: the image, an input for its
// tint, and buttons to remove or duplicate the row.
#pragma once
#include "game/ui/effects/MirvoParticleItem.h"
#include "runtime/controls/TextInput.h"

class ParticlePreviewRenderer : public View {
public:
    struct Callbacks {
        Callback<> refresh; // called when the row has been created and when its colour changes
        Callback<ParticlePreviewRenderer*> remove, duplicate;
    };

    ParticlePreviewRenderer(Texture texture, Callbacks callbacks);

    Color color() const { return color_; }
    /// Creates a particle with this image and colour.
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
