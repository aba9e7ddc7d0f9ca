// One column of the slot machine's payouts table, in a flickering frame.
#pragma once
#include "game/models/slots/SlotsModel.h"
#include "runtime/display/View.h"

class PayoutsRenderer;
class Scale9Image;
class XTextField;

class PayoutsBlock : public View {
public:
    PayoutsBlock(Color frameColor, Color titleColor, std::string title);
    ~PayoutsBlock() override;

    /// Lists the payouts, one in each row. `freeSpinsMinMax` is the range of free spins that a win
    /// gives, such as "3-10".
    void setContent(const std::vector<SlotsModel::Payout>& items, const std::string& freeSpinsMinMax);
    void resize(double width, double height);
    /// Stops the frame's flicker.
    void clean();

private:
    Ref<Scale9Image> frame_;
    Ref<XTextField> title_;
    std::vector<Ref<PayoutsRenderer>> rows_;
};
