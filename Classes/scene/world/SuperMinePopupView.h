#pragma once

#include "model/WorldTypes.h"
#include "view/popup/PopupBaseView.h"

/** Chooses the place for a super mine. */
class SuperMinePopupView : public PopupBaseView
{
public:
    static SuperMinePopupView* create(WorldResourceType type, int tileIndex);
};
