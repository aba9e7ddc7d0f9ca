// An overlay with centred content, such as a loading spinner. It covers the whole GameScreen: the lobby or round, and
// all dialogs. Not related to the cover of a card.
#pragma once
#include "game/ui/widgets/Blackout.h"

class GameScreenCover : public View, public IResizable {
public:
    void resize() override;

protected:
    /// The content's pivot is placed at the centre of the stage. Behind the content, a black layer with the alpha
    /// `blackoutAlpha` fades in over `tweenTime` seconds.
    GameScreenCover(double blackoutAlpha, double tweenTime, Ref<View> content);

    void stageChanged(bool shown) override;

    Blackout* blackout() const { return blackout_; }

    /// Returns the existing cover of this type, or shows a new one. Returns null if there is no GameScreen.
    template <class Cover, class... Args>
    static Cover* showOne(const Args&... args)
    {
        View* layer = frontLayer();
        if (Cover* shown = find<Cover>(layer))
            return shown;
        return layer ? layer->addChild(make<Cover>(args...)) : nullptr;
    }

    template <class Cover>
    static void removeOne()
    {
        if (Cover* shown = find<Cover>(frontLayer()))
            shown->destroy();
    }

    static View* frontLayer();

    template <class Cover>
    static Cover* find(const View* layer)
    {
        if (layer)
            for (const Ref<View>& child : layer->children())
                if (auto* cover = dynamic_cast<Cover*>(child.get()))
                    return cover;
        return nullptr;
    }

private:
    Ref<Blackout> blackout_;
    Ref<View> content_;
};
