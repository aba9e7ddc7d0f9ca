// The first page of the card overlay's bubble for a customizer: a preview, the number of copies, and the
// SELECT and BURN buttons.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

class CardsIconView;

class SelectBubbleContent : public BubbleContentBase {
public:
    /// Refreshes the page even if the card is the same, because its count may have changed.
    void setCard(Ref<ICardData> card) override;

    /// Lets the next voice preview play its sample. Called whenever the overlay is shown.
    static void resetSampleVoiceoverPlayed();
    static void cleanLastPlayedVoiceoverId();
    /// Fades the sample out over `time` milliseconds. A sample that is still loading will not start.
    static void stopCurrentPreviewVoiceover(int time = 400);

protected:
    void initialize() override;
    void draw() override;
    void handler_triggeredHeaderButton() override { dispatchEvent(EVENT_SHOW_SET_PURCHASE_CONTENT); }

private:
    void updatePreview();
    /// Returns the current preview if it is of this class, and otherwise replaces it.
    template <class Preview>
    Preview* usePreview();
    void removePreview();
    void onSelect();
    void onBurn();

    Ref<View> previewHolder_, preview_;
    Ref<CardsIconView> cardsIcon_;
};
