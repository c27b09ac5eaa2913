#include "scene/world/PlayerTile.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/FunBuildInfo.h"
#include "model/NameAndPortrait.h"
#include "model/OfficeInfo.h"
#include "model/PlayerInfo.h"
#include "model/QueueInfo.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/TileActions.h"
#include "scene/world/TroopInformationView.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/AllianceOrderView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/items/ItemStatusView.h"
#include "view/popup/kingdom/KingdomAppointView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <climits>

namespace
{
constexpr int firstScoutingLevel = 2;

// The kinds of queue under which the player's marches are shown
constexpr int rallyQueue = 19;
constexpr int reinforcementQueue = 20;

constexpr float slowedMarchFactor = 5;

WorldController* world()
{
    return WorldController::getInstance();
}

/** The highest of its type; null when the player has none. */
const FunBuildInfo* buildingOf(int type)
{
    FunBuildController* city = FunBuildController::getInstance();
    return city->getFunbuildById_2(city->getMaxLvBuildByType(type));
}

bool canScout()
{
    const FunBuildInfo* tower = buildingOf(FunBuildController::watchTower);
    return tower && tower->level >= firstScoutingLevel;
}

int mapSecondsUntil(double time)
{
    return static_cast<int>(std::clamp<double>((time - world()->getTime()) / 1000, 0, INT_MAX));
}

/** Whether an account made at that time, in seconds, is still spared. */
bool isNewAccount(double registerTime)
{
    const AccountConfig& config = GlobalData::shared()->accountConfig;
    return config.k2 == 1 && config.k4 >= (serverTime() - registerTime) / 3600;
}
} // namespace

bool PlayerTile::init()
{
    NewBaseTileInfo::init(false, false);
    requestDetail();
    refreshView();
    observeOnStage(this, WorldMapView::areaLoaded, &PlayerTile::refreshView);
    addToParent();
    return true;
}

BaseTileInfo* PlayerTile::getFavoriteView()
{
    return AddFavorite::create(getTileIndex(), m_cityInfo->ownerName, FavoriteType::plain);
}

// The owner

const PlayerTileInfo& PlayerTile::owner() const
{
    return world()->playerTileInfo[m_ownerName];
}

bool PlayerTile::hasGone() const
{
    return m_cityInfo->cityType != m_kind || m_cityInfo->ownerName != m_ownerName;
}

void PlayerTile::requestDetail()
{
    const WorldCityInfo& tile = *m_cityInfo;
    const bool isLarge = tile.cityType == WorldCityType::city || tile.cityType == WorldCityType::monsterCamp;
    request(this, new WorldDetailCommand(isLarge ? tile.getMainIndex() : tile.cityIndex, tile.serverId))
        .then(&PlayerTile::onDetailCallback);
}

void PlayerTile::onDetailCallback(ValueDict* detail)
{
    m_uid = detail->getText("uid");
    m_targetTooStrong = detail->getBool("targetTooStrong");
    m_slowDown = detail->getBool("slowDown");
    m_registerTime = detail->getDouble("registerTime") / 1000;
}

bool PlayerTile::isInProtect() const
{
    return mapSecondsUntil(owner().protectTime) > 0;
}

bool PlayerTile::isInResourceProtect() const
{
    return mapSecondsUntil(owner().resourceProtectTime) > 0;
}

bool PlayerTile::refuseProtected() const
{
    if (!isInProtect())
        return false;
    hint("108623");
    return true;
}

// The buttons

void PlayerTile::refreshView(RefObject*)
{
    if (hasGone())
        return closeThis();
    const WorldCityInfo& tile = *m_cityInfo;
    const bool isCompatriot = tile.srcServer >= 1 && tile.srcServer == player().crossFightSrcServerId;
    if (!WorldController::isInSelfServer(tile.serverId) || tile.crossServer == 1 ||
        (GlobalData::shared()->crossKingdomFight && isCompatriot))
        addForeignButtons(isCompatriot);
    else if (tile.cityType == WorldCityType::camp)
        addCampButtons();
    else
        addCityButtons();
    for (unsigned place = 1; place <= placeCount; ++place)
        setButtonCallback(place, &PlayerTile::onClickButton);
}

void PlayerTile::addForeignButtons(bool isCompatriot)
{
    if (isCompatriot && owner().relation == WorldRelation::ally && player().isInAlliance())
    {
        setButtonCount(2);
        setButton(2, "108721", TileButtonInfo);
    }
    setButtonCount(1);
    setButton(1, "108721", TileButtonInfo);
}

void PlayerTile::addCampButtons()
{
    m_title->setString(localText("108632"));
    if (m_cityInfo->ownerName != player().name)
        addNameNode();
    switch (owner().relation)
    {
    case WorldRelation::ally:
        setButtonCount(1);
        setButton(1, "108721", TileButtonInfo);
        break;
    case WorldRelation::other:
        addEnemyCampButtons();
        break;
    case WorldRelation::own:
        setButtonCount(2);
        setButton(2, "108724", TileButtonTroops);
        setButton(3, "108725", TileButtonRecall);
        if (findDig())
            setButton(1, "108558", TileButtonSpeedUpDig);
        break;
    }
}

/** While the player takes its zone, he has troops there too. */
void PlayerTile::addEnemyCampButtons()
{
    const bool scouts = canScout();
    setButtonCount(scouts ? 3 : 2);
    if (!m_cityInfo->holdZoneInfo.isSelfHolding())
    {
        if (scouts)
            setButton(1, "108722", TileButtonScout);
        setButton(2, "108721", TileButtonInfo);
        setButton(3, "108723", TileButtonAttack);
        return;
    }
    if (scouts)
        setButton(5, "108722", TileButtonScout);
    setButton(scouts ? 1 : 2, "108721", TileButtonInfo);
    setButton(scouts ? 4 : 1, "108723", TileButtonAttack);
    setButton(scouts ? 6 : 3, "108724", TileButtonStationedTroops);
}

void PlayerTile::addCityButtons()
{
    m_title->setString(nameWithAlliance(m_cityInfo->allianceShortName, m_cityInfo->ownerName));
    switch (owner().relation)
    {
    case WorldRelation::own:
        setButtonCount(3);
        setButton(2, "108742", TileButtonInfo);
        setButton(1, "102282", TileButtonItemStatus);
        setButton(3, "108727", TileButtonEnterCity);
        break;
    case WorldRelation::ally:
        addAlliedCityButtons();
        break;
    case WorldRelation::other:
        addEnemyCityButtons();
        break;
    }
}

void PlayerTile::addAlliedCityButtons()
{
    setButtonCount(6); // opens the ring without the leader's timelines
    const int city = m_cityInfo->parentCityIndex;
    bool isInRally = false;
    m_isReinforced = false;
    for (const auto& [qid, queue] : GlobalData::shared()->queueMap)
    {
        const MarchInfo* march = world()->findMarch(queue.uuid);
        if (!march)
            continue;
        if (queue.type == reinforcementQueue && march->endPointIndex == city)
            m_isReinforced = true;
        if (queue.type == rallyQueue && (march->endPointIndex == city || march->startPointIndex == city))
            isInRally = true;
    }

    setButtonCount(isInRally ? 4 : 1);
    unsigned place = isInRally ? 2 : 1;
    setButton(place, "108552", TileButtonInfo);
    if (m_isReinforced)
    {
        place = 3;
        setButton(place, "108741", TileButtonReinforce);
    }
    if (isInRally)
        setButton(++place, "108739", TileButtonAllianceWar);
    if (canAppoint())
        setButton(++place, "110064", TileButtonAppoint);
    setButton(++place, "108729", TileButtonResourceHelp);
}

void PlayerTile::addEnemyCityButtons()
{
    const int firstRallyLevel = GlobalData::shared()->allianceWarTimes[0];
    const bool canRally = buildingOf(FunBuildController::hallOfWar) && player().isInAlliance() &&
                          (owner().level >= firstRallyLevel || !m_cityInfo->allianceShortName.empty());
    const bool scouts = canScout();
    if (scouts)
        setButtonCount(3);
    else
        setButtonCount(canRally ? 1 : 2);
    setButton(3, "108723", TileButtonAttack);
    setButton(2, "108721", TileButtonInfo);
    if (canRally)
        setButton(1, "115132", TileButtonRally);
    if (scouts)
        setButton(canRally ? 5 : 1, "108722", TileButtonScout);
    if (canAppoint())
        setButton(6, "110064", TileButtonAppoint);
}

bool PlayerTile::canAppoint() const
{
    return OfficeInfo::isKing(player().officer) && !GlobalData::shared()->crossKingdomFight;
}

// Handlers

void PlayerTile::onClickButton(RefObject* sender, unsigned /*event*/)
{
    const KeepAlive keepAlive(this);
    if (act(getButtonState(sender)))
        closeThis();
}

bool PlayerTile::act(TileButtonState state)
{
    if (hasGone())
    {
        hint("103730");
        return true;
    }
    const int anchor = m_cityInfo->getMainIndex();
    switch (state)
    {
    case TileButtonInfo:
        if (m_uid.empty())
            break;
        playConfirm();
        RoleInfoView::createInfoByUid(m_uid);
        break;
    case TileButtonScout:
        playConfirm();
        if (!refuseProtected())
            askIfShielded([anchor] { openScoutPanel(anchor); });
        break;
    case TileButtonAttack:
        attack();
        break;
    case TileButtonTroops:
    case TileButtonStationedTroops:
        viewTroopInfo();
        break;
    case TileButtonRecall:
        return recall();
    case TileButtonRally:
        return rally();
    case TileButtonEnterCity:
        if (WorldMapView* map = WorldMapView::instance())
            map->leaveWorld();
        return false;
    case TileButtonReinforce:
        if (m_isReinforced)
            viewTroopInfo();
        else
            AllianceManager::getInstance()->openYuanYunView(anchor);
        break;
    case TileButtonResourceHelp:
        if (!m_uid.empty())
            offerResources();
        break;
    case TileButtonAllianceWar:
        openPanel(AllianceWarView::create(0));
        break;
    case TileButtonAppoint:
        if (!m_uid.empty())
            openPanel(KingdomAppointView::create(m_uid, m_cityInfo->ownerName));
        break;
    case TileButtonItemStatus:
        openPanel(ItemStatusView::create());
        break;
    case TileButtonSpeedUpDig:
        offerDigSpeedUp();
        break;
    case TileButtonLeaderOrder:
        GameController::callQMApi("action=alOrder_open_w");
        openPopup(AllianceOrderView::create(m_uid));
        break;
    default:
        break;
    }
    return true;
}

void PlayerTile::viewTroopInfo()
{
    const std::string uuid = stationedMarchAt(m_cityInfo->getMainIndex());
    WorldMapView* map = WorldMapView::instance();
    if (map && !uuid.empty())
        map->addPopupView(TroopInformationView::create(uuid));
}

void PlayerTile::offerResources()
{
    if (!buildingOf(FunBuildController::market))
        hint("115075");
    else if (isNewAccount(player().registerTime))
        YesNoDialog::showVariableTitle(
            localText("108793"), VoidCallback::create(this, &PlayerTile::closeThis), localText("confirm"));
    else
        AllianceManager::getInstance()->openAllianceTradeView(m_uid, owner().level,
                                                              m_cityInfo->getMainIndex());
}

// An attack and a rally

void PlayerTile::attack()
{
    playConfirm();
    if (m_cityInfo->cityType != WorldCityType::camp && refuseProtected())
        return;
    noteFightIntent(*m_cityInfo);
    const auto goOn = [ring = CCSafeObject<PlayerTile>(this)]
    { ring->spareNewPlayer(&PlayerTile::openMarchDeployWithTips); };
    if (!hasShield() && isInResourceProtect())
        YesNoDialog::show(localText("103764"), goOn);
    else
        askIfShielded(goOn);
}

bool PlayerTile::rally()
{
    playConfirm();
    if (refuseProtected())
        return true;
    if (!player().isInAlliance())
    {
        hint("115218");
        return true;
    }
    askIfShielded([ring = CCSafeObject<PlayerTile>(this)]
                  { ring->spareNewPlayer(&PlayerTile::openAllianceMassView); });
    return !hasShield();
}

void PlayerTile::spareNewPlayer(Handler<> goOn)
{
    if (isNewAccount(m_registerTime) && owner().level < GlobalData::shared()->accountConfig.k3)
        YesNoDialog::marchAlertShow(localText("108792"), VoidCallback::create(this, goOn),
                                    VoidCallback::create(this, &PlayerTile::closeThis));
    else
        goOn(this);
}

void PlayerTile::openMarchDeployWithTips()
{
    if (m_targetTooStrong)
        warnBefore("105152", &PlayerTile::isPlayerUseSlowDownSkill);
    else
        isPlayerUseSlowDownSkill();
}

void PlayerTile::isPlayerUseSlowDownSkill()
{
    if (m_slowDown)
        warnBefore("118008", &PlayerTile::gotoOpenMarchDeploy);
    else
        gotoOpenMarchDeploy();
}

void PlayerTile::warnBefore(const char* textId, Handler<> goOn)
{
    YesNoDialog* dialog = YesNoDialog::showVariableTitle(localText(textId), VoidCallback::create(this, goOn),
                                                         localText("105153"));
    if (!dialog)
        return;
    dialog->setNoButtonTitle(localText("cancel_btn_label"));
    dialog->showCancelButton();
}

void PlayerTile::gotoOpenMarchDeploy()
{
    if (hasGone())
        return hint("103730");
    world()->openMarchDeploy(m_cityInfo->getMainIndex(), 1, 0, MarchMethodType::undecided, -1, "",
                             WorldCityType::empty, m_slowDown ? slowedMarchFactor : 1);
}

void PlayerTile::openAllianceMassView()
{
    if (hasGone())
        return hint("103730");
    AllianceManager::getInstance()->openAllianceMassView(m_cityInfo->getMainIndex());
    closeThis();
}

// The player's camp

bool PlayerTile::recall()
{
    const std::string uuid = stationedMarchAt(m_cityInfo->getMainIndex());
    if (uuid.empty())
        return false;
    if (m_cityInfo->cityType == WorldCityType::camp)
        showCampHomeBackTip();
    else
        recallMarch(uuid);
    return true;
}

void PlayerTile::showCampHomeBackTip()
{
    const auto digsHere = [this](const auto& entry)
    {
        const MarchInfo& march = entry.second;
        return march.endPointIndex == m_cityInfo->cityIndex && march.treasureMapTime > 0 &&
               march.treasureMapFinishTime > world()->getTime();
    };
    YesNoDialog::show(localText(std::ranges::any_of(world()->marchInfo, digsHere) ? "111503" : "110098"),
                      VoidCallback::create(this, &PlayerTile::onCampBachHome));
}

void PlayerTile::onCampBachHome()
{
    const std::string uuid = stationedMarchAt(m_cityInfo->getMainIndex());
    if (uuid.empty())
        return;
    forgetAttacksOn(m_cityInfo->cityIndex);
    recallMarch(uuid);
}

const MarchInfo* PlayerTile::findDig() const
{
    for (const auto& [uuid, march] : world()->marchInfo)
    {
        if (march.isOwn() && march.targetType == WorldCityType::camp &&
            march.endPointIndex == m_cityInfo->cityIndex && march.treasureMapFinishTime > world()->getTime())
            return &march;
    }
    return nullptr;
}

void PlayerTile::offerDigSpeedUp()
{
    if (const MarchInfo* dig = findDig())
        YesNoDialog::showTime(localText("102283"), VoidCallback::create(this, &PlayerTile::onCostGoldBack),
                              mapSecondsUntil(dig->treasureMapFinishTime), localText("104903"), false);
}

void PlayerTile::onCostGoldBack()
{
    const MarchInfo* dig = findDig();
    if (dig && hasGold(CCCommonUtils::getGoldByTime(mapSecondsUntil(dig->treasureMapFinishTime))))
        world()->speedupTreasureMap(dig->uuid);
}
