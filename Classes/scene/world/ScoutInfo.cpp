/*
 * Shows what scouting a tile costs and how long it takes, and sends the scout on request. init
 * writes the texts known beforehand, hides m_hideNode and asks the server for the details.
 * onDetailCallback takes the matching answer, fills in the cost, time and picture, and reveals the
 * node. A press on the button checks the number of marches and then the wood, sends the march if
 * both allow it, and closes the panel in any case.
 */
#include "scene/world/ScoutInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/WorldMarchCommand.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/LocalController.h"
#include "controller/TouchSprite.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "scene/world/WorldMapView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
// Such a tile can be held by a garrison, whose name and picture then stand for the target instead
// of the tile's own.
bool isGarrisonable(const WorldCityInfo& tile)
{
    return tile.cityType == WorldCityType::fortress || tile.cityType == WorldCityType::banner;
}

std::string targetName(const WorldCityInfo& tile)
{
    if (!isGarrisonable(tile))
        return nameWithAlliance(tile.allianceShortName, tile.ownerName);
    const AllianceAreaOwnerInfo& garrison = tile.allianceAreaOwnerInfo;
    if (!garrison.name.empty())
        return nameWithAlliance(garrison.allianceAbbr, garrison.name);
    // With nobody in the garrison the territory itself is named, as in "(ABC)North".
    return "(" + tile.territoryAbbr + ")" + tile.territoryNickname;
}

std::string targetPicture(const WorldCityInfo& tile, const std::string& portrait)
{
    // An empty building has no portrait to show, so it gets a picture of its own kind.
    if (isGarrisonable(tile) && tile.allianceAreaOwnerInfo.name.empty())
        return tile.cityType == WorldCityType::fortress ? "territory_building_lv0.png"
                                                        : "territory_tower0.png";
    // A player without a portrait gets a default picture.
    return portrait.empty() ? "g026.png" : portrait + ".png";
}
} // namespace

ScoutInfo* ScoutInfo::create(WorldCityInfo& tile)
{
    auto* panel = new ScoutInfo(tile);
    panel->autorelease();
    return panel->init() ? panel : nullptr;
}

ScoutInfo::ScoutInfo(WorldCityInfo& tile) : BaseTileInfo(tile) {}

ScoutInfo::~ScoutInfo() = default;

bool ScoutInfo::init()
{
    BaseTileInfo::init(false);
    useSheets(this, {502, 504});
    loadOwnLayout("ScoutInfo");

    const WorldCityInfo& tile = *m_cityInfo;
    m_titleNew->setString(localText("108539"));
    m_owner->setString(localText("108563"));
    m_buttonName->setString(localText("108539"));
    m_country->setString("");
    m_information->setString(localText("108738"));
    m_information->setVisible(false);
    m_tilePoint->setString(coordinatesText(tile.cityTilePoint));
    m_name->setString(targetName(tile));
    m_scoutTime->setString(localText("137425") + ":");
    m_hideNode->setVisible(false);

    post(TouchSprite::paysBelow);
    // The observer is set up before the command is sent, so that the answer finds it in place.
    observeOnStage(this, WorldScoutDetailCommand::scoutDetail, &ScoutInfo::onDetailCallback, Missed::forget);
    (new WorldScoutDetailCommand(tile.cityIndex))->sendAndRelease();
    return true;
}

// Bindings

bool ScoutInfo::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The panel's own members are tried first; names that match none of them go on to the base
    // class.
    return bindMembers(this, target, name, node)
               .MEMBERS(m_titleNew, m_owner, m_name, m_country, m_tilePoint, m_information, m_hideNode,
                        m_picContainer, m_scoutTime, m_time, m_cost, m_btnScout, m_buttonName) ||
           BaseTileInfo::onAssignCCBMemberVariable(target, name, node);
}

ControlHandler ScoutInfo::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickButtonScout", &ScoutInfo::onClickButtonScout);
}

// Handlers

void ScoutInfo::onDetailCallback(RefObject* params)
{
    const ValueDict* detail = CCCommonUtils::castDict(params);
    // The node's visibility doubles as the mark that an answer has come, so a second one cannot
    // add another picture. The answer is a broadcast, so its point is also compared, in case it
    // concerns another tile.
    const bool isAnswered = m_hideNode->isVisible(); // the picture is there already
    if (isAnswered || detail->getInt("point") != static_cast<int>(m_cityInfo->cityIndex))
        return;
    m_scoutCost = detail->getInt("scoutCost");
    Sprite* picture = CCLoadSprite::createSprite(targetPicture(*m_cityInfo, detail->getText("pic")));
    m_picContainer->addChild(CCCommonUtils::setSpriteMaxSize(picture, 90));
    m_hideNode->setVisible(true);
    m_cost->setString(CC_ITOA(m_scoutCost));
    // The server tells milliseconds and the countdown takes whole seconds: 90500 becomes 90.
    m_time->setString(CCCommonUtils::timeLeftToCountDown(detail->getInt("scoutTime") / 1000));
}

void ScoutInfo::onClickButtonScout(RefObject* sender, unsigned /*event*/)
{
    // Disabled at once, so that a second tap cannot send another scout.
    if (auto* button = dynamic_cast<Button*>(sender))
        button->setEnabled(false);
    WorldController* world = WorldController::getInstance();
    // The limit on marches is tested before the wood, so a player short of both hears only of the
    // marches. Reaching the limit is enough to be refused.
    if (const int most = WorldController::getMaxMarchCount(); world->getCurrentMarchCount() >= most)
        world->showMarchAlert(most);
    else if (GlobalData::shared()->resourceInfo.wood < m_scoutCost)
        CCCommonUtils::flyText(localText("108654"));
    else
        sendScout();
    // The panel closes after a refusal, too.
    closeThis();
}

void ScoutInfo::sendScout()
{
    auto* command = new WorldMarchCommand(m_cityInfo->cityIndex, MarchMethodType::scout, "");
    // The map handles the reply to the march, so without a map the command goes out with no
    // callback.
    if (WorldMapView* map = WorldMapView::instance())
        command->setCallback(ObjectCallback::create(map, &WorldMapView::onMarchCallback));
    command->pay(&ResourceInfo::wood, m_scoutCost);
    command->sendAndRelease();
    post(ResourceInfo::resourcesUpdate);
}
