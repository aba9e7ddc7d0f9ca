// The amount and name of a claimed reward, which pop up over the quest's card and fade.
#pragma once
#include "runtime/display/View.h"

class CommodityItem;

/// Shows nothing for reward types without a text.
void tweenShowRewardText(View* container, const CommodityItem& reward, Point cardCenter, double delay);
