#pragma once

#include "model/WorldTypes.h"
#include "view/popup/PopupBaseView.h"

/** The choice of troops for a march. */
class BattleView : public PopupBaseView
{
public:
    static BattleView* create(unsigned startIndex, unsigned targetIndex, unsigned haveOwner, float timeFactor,
                              int limitNum, MarchMethodType marchKind, int waitTimeIndex,
                              const std::string& teamId, WorldCityType targetType);
};
