#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class GoldExchangeItem;

/** The ways to pay for a pack on the channel "norq337". */
class RechargePopupView : public PopupBaseView
{
public:
    static RechargePopupView* create(GoldExchangeItem* pack, const std::string& uid);
};
