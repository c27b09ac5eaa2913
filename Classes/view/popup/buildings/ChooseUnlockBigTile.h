#pragma once

#include "view/popup/PopupBaseView.h"

/** Opens a zone of which only so many may be open. */
class ChooseUnlockBigTile : public PopupBaseView
{
public:
    static ChooseUnlockBigTile* create(int zone);
};
