/*
 * Opens the alliance's views and first checks, for most of them, that the player can make use of
 * them. The market and the trade share one needed building and the mass view has another; hasBuilt
 * looks for it and shows the hint itself, so its callers just stop. openYuanYunView depends on a
 * free march instead.
 */
#include "controller/AllianceManager.h"

#include "Ext/Everyday.h"
#include "controller/FunBuildController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "view/popup/alliance/AllianceMarketView.h"
#include "view/popup/alliance/AllianceMassTeamView.h"
#include "view/popup/alliance/AllianceResourceTradeView.h"
#include "view/popup/alliance/YuanJunTipView.h"

// The alliance's views that tiles, buildings and members lead to.

namespace
{
// Ties a type of building to the key of the text shown while it is lacking, so that views with the
// same need give the same hint.
struct Need
{
    int building;
    const char* hint;
};
constexpr Need market = {FunBuildController::market, "115075"};
constexpr Need hallOfWar = {FunBuildController::hallOfWar, "115127"};

/** Tells the player what to build when he has not. */
bool hasBuilt(const Need& need)
{
    // The highest level among the buildings of that type; 0 means that none stands yet.
    if (FunBuildController::getInstance()->getMaxLvBuildByType(need.building) > 0)
        return true;
    hint(need.hint);
    return false;
}
} // namespace

void AllianceManager::openYuanYunView(int tileIndex)
{
    WorldController* world = WorldController::getInstance();
    const int slots = world->getMaxMarchCount();
    // The marches are checked before the tile, so a player with none left gets the alert even for
    // a tile of 0. With a march free, such a tile opens nothing.
    if (world->getCurrentMarchCount() >= slots)
        world->showMarchAlert(slots);
    else if (tileIndex > 0)
        openPopup(YuanJunTipView::create(tileIndex));
}

void AllianceManager::openMarketView()
{
    if (hasBuilt(market))
        openPanel(AllianceMarketView::create());
}

void AllianceManager::openAllianceTradeView(const std::string& uid, int castleLevel, int tileIndex)
{
    if (hasBuilt(market))
        AllianceResourceTradeView::createResurceTradeByUid(uid, tileIndex, castleLevel);
}

void AllianceManager::openAllianceMassView(int tileIndex)
{
    if (!hasBuilt(hallOfWar))
        return;
    openPopup(AllianceMassTeamView::create(tileIndex));
    SoundController::sharedSound()->playEffects("world_atcbutton");
}

void AllianceManager::onAttackView(int tileIndex)
{
    // Neither a building nor a free march is checked here before the call.
    WorldController::getInstance()->openMarchDeploy(tileIndex, 1, 0, MarchMethodType::ordinary, -1, "",
                                                    WorldCityType::empty, 1);
}
