// Covers the whole game screen, its dialogs too, with something in the middle.
#pragma once
#include "game/ui/widgets/Blackout.h"

class GameScreenCover : public View, public IResizable {
public:
    void resize() override;

protected:
    /// The content lies with its pivot in the middle of the stage.
    GameScreenCover(double blackoutAlpha, double tweenTime, Ref<View> content);

    void stageChanged(bool shown) override;

    Blackout* blackout() const { return blackout_; }

    /// There is one of each kind at most: the one that is shown already, or a new one. None, and nothing happens,
    /// while another screen than the game's is shown.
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

private:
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

    Ref<Blackout> blackout_;
    Ref<View> content_;
};
