#include "model/ServerDay.h"

#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"

void beginNextDay()
{
    constexpr double day = 86400;
    GlobalData::shared()->nextDayTime += day;
    for (auto& [id, card] : GlobalData::shared()->monthCards)
        card.resetCard();
}
