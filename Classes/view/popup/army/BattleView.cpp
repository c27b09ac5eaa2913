#include "view/popup/army/BattleView.h"

#include "engine/base/Log.h"

BattleView* BattleView::create(unsigned /*startIndex*/, unsigned /*targetIndex*/, unsigned /*haveOwner*/,
                               float /*timeFactor*/, int /*limitNum*/, MarchMethodType /*marchKind*/,
                               int /*waitTimeIndex*/, const std::string& /*teamId*/,
                               WorldCityType /*targetType*/)
{
    PENDING();
    return nullptr;
}
