#pragma once

#include "view/popup/PopupBaseView.h"

class WatchtowerView : public PopupBaseView
{
public:
    static WatchtowerView* create(int buildKey);
};
