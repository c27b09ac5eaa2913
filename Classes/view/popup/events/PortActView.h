#pragma once

#include "view/popup/PopupBaseView.h"

/** The port's rewards. */
class PortActView : public PopupBaseView
{
public:
    static PortActView* create(int openDailyFirst, int openVipOnClose);
};
