/*
 * Gathers the figures behind one resource's hourly income. The constructor picks the building
 * type, output, opening level and bonus percentage; getBoostBonus then relies on the type and
 * percentage to add up the boosted buildings.
 */
#include "view/popup/city/ResourceIncome.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/FunBuildController.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"

// For an unknown resource the type stays farm and base stays 0; the effect is looked up all the
// same, with number 0.
ResourceIncome::ResourceIncome(int resource) : buildingType(FunBuildController::farm)
{
    const auto* city = FunBuildController::getInstance();
    const auto& hourly = city->m_hourlyOutput;
    const auto set = [this](int type, int number, double sum, int level)
    {
        buildingType = type;
        effectNumber = number;
        base = static_cast<int>(sum);
        openLevel = level;
    };
    switch (resource)
    {
    case 0:
        set(FunBuildController::lumberMill, EffectId::woodOutput, hourly.wood, 0);
        break;
    case 1:
        set(FunBuildController::quarry, EffectId::stoneOutput, hourly.stone, city->m_stoneOpenLv);
        break;
    case 2:
        set(FunBuildController::ironMine, EffectId::ironOutput, hourly.iron, city->m_ironOpenLv);
        break;
    case 3:
        set(FunBuildController::farm, EffectId::foodOutput, hourly.food, 0);
        break;
    default:
        break;
    }
    effect = CCCommonUtils::getEffectValueByNum(effectNumber);
}

bool ResourceIncome::isBoosted(const FunBuildInfo& building)
{
    // What is left of the boost is cut to a whole number, so with 0.6 left it already counts as
    // over.
    return building.effectTime > 0 && static_cast<int>(building.effectTime - worldTime()) > 0;
}

// Adds to the bonus passed in, cutting fractions after each building. From 250, with an effect of
// 25 and two boosted buildings whose para1 is 400, each adds 400 * 1.25 = 500, which makes 1250.
int ResourceIncome::getBoostBonus(int bonus) const
{
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        if (building.type == buildingType && isBoosted(building))
            bonus = static_cast<int>(bonus + building.para1 * (effect / 100.0 + 1));
    return bonus;
}
