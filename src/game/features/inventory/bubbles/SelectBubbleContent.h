// The first page of the card overlay's speech bubble for a customizer: a preview, the number of copies, and the
// SELECT and BURN buttons.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

class CardsIconView;

class SelectBubbleContent : public BubbleContentBase {
public:
    /// Refreshes the page even if the card is the same, because its count may have changed.
    void setCard(Ref<ICardData> card) override;

    // The preview of a caller's voice plays a sound sample (see VoiceoverPreview). These functions control it.

    /// Lets the next preview play its sample automatically. Called whenever the overlay is shown.
    static void resetSampleVoiceoverPlayed();
    /// Forgets which sample was played last, so that the next one starts without a crossfade. Called when the inventory
    /// opens the tab with the voices.
    static void cleanLastPlayedVoiceoverId();
    /// Fades the sample out over `time` milliseconds. A sample that is still loading will not start.
    static void stopCurrentPreviewVoiceover(int time = 400);

protected:
    void initialize() override;
    void draw() override;
    /// The header button is shown if the missing half of the customizer's set is for sale, and opens the page that
    /// sells it.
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
