/*
 * Shows how one super mine stands and lets ranks above 3 in the owning alliance remove it. init
 * loads the layout, then refreshView fills it through showGathering or showBuilding, depending on
 * the mine's state. While the popup is on stage, update works out the running figures from the
 * server time and the mine's speeds, so no request is needed to keep them current. Removal goes
 * from the button through two questions, and only withDraw sends the command. These steps share
 * one held tile, m_cityInfo.
 */
#include "view/popup/alliance/TerritoryResourceInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/TerritoryMapCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/Clamped.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// Officers begin above this rank: with rank 4 the mine can be removed, with rank 3 a tap on the
// button only brings a hint.
constexpr int highestMemberRank = 3;
} // namespace

// The tile goes in through the constructor because init takes no arguments and already reads it.
// autorelease comes before init, so a view whose init fails is still freed.
TerritoryResourceInfoView* TerritoryResourceInfoView::create(WorldCityInfo& tile)
{
    auto* view = new TerritoryResourceInfoView(tile);
    view->autorelease();
    return view->init() ? view : nullptr;
}

bool TerritoryResourceInfoView::init()
{
    // The layout must be loaded before refreshView, which writes to the bound labels without
    // checking them.
    PopupBaseView::init();
    useSheets(this, {502, 504});
    if (const WorldMapView* map = WorldMapView::instance())
        CCCommonUtils::setNodeShow(false, 2, map->m_directionArrow, map->m_distanceLabel);
    loadLayout(this, "TerritoryResourceInfoView");
    touchesOnStage(this, 1, Swallow::no);
    // The frame updates start and stop with the stage, so update does not run for a popup that is
    // not shown.
    whileOnStage([this] { scheduleUpdate(); }, [this] { unscheduleUpdate(); });
    refreshView();
    return true;
}

bool TerritoryResourceInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameAndLevelText, m_capLabel, m_capText, m_speedText, m_alreadyGetText, m_defLabel,
                 m_timeLabel, m_icon, m_buildBG, m_withdrawBtn, m_smalIntoTxt, m_withdrawLabel);
}

ControlHandler TerritoryResourceInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onWithdrawBtnClick", &TerritoryResourceInfoView::onWithdrawBtnClick);
}

void TerritoryResourceInfoView::onExit()
{
    // init hid the map's arrow and distance label, so the map is told to work out its direction
    // display again.
    if (WorldMapView* map = WorldMapView::instance())
        map->updateDirection();
    PopupBaseView::onExit();
}

// What it shows

std::string TerritoryResourceInfoView::getMineName() const
{
    return AllianceTerritoryInfo::getSuperMineName(static_cast<int>(m_cityInfo->superMineInfo.resourceType));
}

// Takes what has been gathered since gatherStartTime off the quantity at that time: 10000 at a
// speed of 2 leaves 8800 after 600 seconds. The result is not held at zero and turns negative once
// the time runs past the end, so update cuts it off there.
double TerritoryResourceInfoView::getLeft() const
{
    const SuperMineInfo& mine = m_cityInfo->superMineInfo;
    return mine.quantity - mine.gatherSpeed * (serverTime() - mine.gatherStartTime);
}

void TerritoryResourceInfoView::refreshView()
{
    const WorldCityInfo& tile = *m_cityInfo;
    const Point place = WorldController::getPointByIndex(tile.cityIndex);
    m_nameAndLevelText->setString(CCCommonUtils::format("(%s) %s (%d,%d)", tile.territoryAbbr.c_str(),
                                                        getMineName().c_str(), static_cast<int>(place.x),
                                                        static_cast<int>(place.y)));
    // A state not listed here leaves the labels as the layout has them, apart from the colour and
    // the texts set below.
    switch (tile.superMineInfo.state)
    {
    case AAreaState::ungarrisoned:
    case AAreaState::damaged:
    case AAreaState::depleting:
        showGathering();
        break;
    case AAreaState::building:
    case AAreaState::unfinished:
        showBuilding();
        break;
    default:
        break;
    }
    for (const auto& label : {m_capLabel, m_capText, m_speedText, m_alreadyGetText, m_defLabel, m_timeLabel})
        label->setColor({52, 24, 7});
    m_smalIntoTxt->setString(localText("135010"));

    m_withdrawBtn->setVisible(true);
    // Both conditions are needed: an officer of another alliance sees the button disabled too.
    // ccTouchEnded explains the disabled button only to those whose rank is too low.
    m_withdrawBtn->setEnabled(player().allianceInfo.rank > highestMemberRank &&
                              tile.territoryAllianceId == player().allianceInfo.uid);
    m_withdrawLabel->setString(localText("115343"));
    m_withdrawLabel->setColor({219, 207, 197});
    // Puts in the figures that depend on time at once, without waiting for the first frame.
    update(0);
}

void TerritoryResourceInfoView::showGathering()
{
    // Without this a second refresh would lay a new picture over the old one.
    m_icon->removeAllChildren();
    const int kind = static_cast<int>(m_cityInfo->superMineInfo.resourceType);
    m_icon->addChild(CCCommonUtils::setSpriteMaxSize(
        CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(kind)), 30));
    m_capLabel->setString(localText("115382", {""}));
    // The width can be measured only after the text is set, as it changes with the language. A
    // label at x 100 that is 80 wide puts the icon at 200 and the amount at 220.
    const int width = static_cast<int>(m_capLabel->getShownSize().width);
    m_icon->setPositionX(m_capLabel->getPositionX() + static_cast<float>(width) + 20);
    m_capText->setString(CC_CMDITOA(clamped<int>(getLeft())));
    m_capText->setPositionX(m_icon->getPositionX() + 20);
    m_speedText->setString(localText("108869", {CC_CMDITOA(0)}));
    m_alreadyGetText->setString(localText("108868", {CC_CMDITOA(0)}));
    m_defLabel->setVisible(false);
    m_timeLabel->setVisible(false);
}

void TerritoryResourceInfoView::showBuilding()
{
    m_icon->removeAllChildren();
    m_icon->setVisible(false);
    for (const auto& label : {m_capLabel, m_capText, m_speedText, m_alreadyGetText})
        label->setVisible(false);
    // These two texts are what an unfinished mine keeps. For one in building, update replaces both
    // with the running defence and the time left.
    m_defLabel->setString(localText("115345", {CC_CMDITOA(m_cityInfo->superMineInfo.currentDefence)}));
    m_timeLabel->setString(localText("115306"));
}

void TerritoryResourceInfoView::update(float /*seconds*/)
{
    const SuperMineInfo& mine = m_cityInfo->superMineInfo;
    if (mine.state == AAreaState::building)
    {
        // Once updateTime has passed, the countdown stays at zero and does not go negative.
        const int secondsLeft = static_cast<int>(std::max(mine.updateTime - serverTime(), 0.0));
        m_timeLabel->setString(localText("115305") + ": " + CC_SECTOA(secondsLeft));
        // Defence grows steadily from startTime: 1000 with a building speed of 5 makes 1300 after
        // 60 seconds. The label below stops at maxDefence, however late the tile's state changes.
        const double defence = mine.currentDefence + mine.buildingSpeed * (serverTime() - mine.startTime);
        m_defLabel->setString(
            localText("115345", {CC_CMDITOA(static_cast<int>(std::min<double>(defence, mine.maxDefence)))}));
    }
    else if (mine.state == AAreaState::depleting)
        m_capText->setString(CC_CMDITOA(clamped<int>(std::max(getLeft(), 0.0))));
}

// Touches

bool TerritoryResourceInfoView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Taking every touch is what makes ccTouchEnded get its end, both beside the panel and on the
    // disabled button.
    return true;
}

void TerritoryResourceInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_buildBG, touch))
        closeSelf();
    const int rank = player().allianceInfo.rank;
    // A disabled button does not call its handler, so a tap on it has to be noticed here.
    if (isTouchInside(m_withdrawBtn, touch) && !m_withdrawBtn->isEnabled() && rank <= highestMemberRank)
        CCCommonUtils::flyHint("", "", localText("115286"), 3, 0, true);
}

// Removing the mine

void TerritoryResourceInfoView::onWithdrawBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    // The first callback leads on to the second question, the other one only closes.
    YesNoDialog::marchAlertShow(localText("115344", {getMineName()}),
                                VoidCallback::create(this, &TerritoryResourceInfoView::secondConfirm),
                                VoidCallback::create(this, &TerritoryResourceInfoView::closeSelf));
}

void TerritoryResourceInfoView::secondConfirm()
{
    // Nothing has been sent up to this point; only agreeing here as well leads to withDraw.
    YesNoDialog::marchAlertShow(localText("115355", {getMineName()}),
                                VoidCallback::create(this, &TerritoryResourceInfoView::withDraw),
                                VoidCallback::create(this, &TerritoryResourceInfoView::closeSelf));
}

void TerritoryResourceInfoView::withDraw()
{
    const WorldCityInfo& tile = *m_cityInfo;
    (new WorldTerritoryResCancelCommand(tile.superMineInfo.uid, tile.parentCityIndex,
                                        tile.superMineInfo.resourceType))
        ->sendAndRelease();
    // The popups are cleared without waiting for the server's answer.
    PopupViewController::getInstance()->removeAllPopupView();
}
