// A dialog that shows the game's animated cat beside its content.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class AnimationContainer;
class MovieClipAsset;

class CatDialog : public BaseDialog {
public:
    ~CatDialog() override;
    void resize() override;

    /// Null until addCat() is called.
    AnimationContainer* cat() const { return cat_; }
    /// The view beside the cat.
    View* content() const { return content_; }

protected:
    enum class Arrangement : std::uint8_t {
        apart, // the cat at the left edge of the dialog, the content at the right edge
        together, // side by side and centred; either one alone is centred too
    };

    CatDialog(DialogProperties properties, Arrangement arrangement);

    /// Adds the cat as a looping clip, if the asset is loaded. By default the clip plays its main timeline at its own
    /// frame rate.
    void addCat(MovieClipAsset* asset, std::string timeline = "", double fps = -1);
    /// Like addCat(), but loads the asset first if necessary.
    void fetchCat(MovieClipAsset* asset, const std::string& timeline = "", double fps = -1);

    /// Sets the view beside the cat. It fades in after the window opens.
    template <class T>
    T* addContent(Ref<T> content)
    {
        content_ = content;
        return addToFadeList(addChild(std::move(content)));
    }

private:
    Arrangement arrangement_;
    Ref<AnimationContainer> cat_;
    Ref<View> content_;
};
