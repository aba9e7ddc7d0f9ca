// A dialog in which the cat sits, with something to say beside it.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class AnimationContainer;
class MovieClipAsset;

class CatDialog : public BaseDialog {
public:
    ~CatDialog() override;
    void resize() override;

    /// None before addCat().
    AnimationContainer* cat() const { return cat_; }
    /// What the cat has to say.
    View* content() const { return content_; }

protected:
    enum class Arrangement : std::uint8_t {
        apart, // the cat at the left edge of the window, the content at the right end of the panel
        together, // side by side in the middle, or alone there
    };

    CatDialog(DialogProperties properties, Arrangement arrangement);

    /// It plays without end. Without its bundle there is no cat.
    void addCat(MovieClipAsset* asset, std::string timeline = "", double fps = -1);
    /// Fetches the bundle if need be; then the cat comes later.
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
