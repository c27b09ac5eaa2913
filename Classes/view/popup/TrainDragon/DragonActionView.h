#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Chooses whom a dragon visits. */
class DragonActionView : public PopupBaseView
{
public:
    static DragonActionView* create(int type, const std::string& dragonUuid);
};
