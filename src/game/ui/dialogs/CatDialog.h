// A dialog with the animated cat beside its content.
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
        apart, // the cat at the left edge of the window, the content at the right end of the panel
        together, // side by side and centered; either one alone is centered too
    };

    CatDialog(DialogProperties properties, Arrangement arrangement);

    /// Adds the looping cat animation, unless its bundle is not loaded.
    void addCat(MovieClipAsset* asset, std::string timeline = "", double fps = -1);
    /// Like addCat(), but loads the bundle first if necessary.
    void fetchCat(MovieClipAsset* asset, const std::string& timeline = "", double fps = -1);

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
