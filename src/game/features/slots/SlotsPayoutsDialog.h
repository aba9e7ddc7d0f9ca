// The full-screen table of what the slot machine pays.
#pragma once
#include "game/ui/dialogs/MiniGameDialogBase.h"

class PayoutsBlock;
class StarTitle;

class SlotsPayoutsDialog : public MiniGameDialogBase {
public:
    SlotsPayoutsDialog();
    ~SlotsPayoutsDialog() override;

    void close() override;
    void resize() override;

protected:
    void initialize() override;
    void appear() override;

private:
    Ref<StarTitle> title_;
    Ref<View> blocks_ = make<View>();
    Ref<PayoutsBlock> cashBlock_, itemsBlock_;
};
