/*
 * Draws one row of the territory popups: a player's troops, a free or locked place, or the science
 * hint, told apart by the record's index. Rows are refilled for other records, so each filling
 * resets visibility, children and timer. The base class lays out the row and recognises taps; the
 * troops row adds texts, the button that sends troops home and the wait for a march. Taps go out
 * as notices, while requests go through the frame popup if it is on top.
 */
#include "view/popup/alliance/TerritoryDetailRow.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/alliance/AllianceScienceView.h"
#include "view/popup/alliance/TerritoryDetailFrame.h"
#include "view/popup/alliance/YuanJunSoldierCell.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int portraitSize = 78;

// Null when there is no popup or the top one is of another class, so callers must check.
TerritoryDetailFrame* popupOnTop()
{
    return dynamic_cast<TerritoryDetailFrame*>(PopupViewController::getInstance()->getCurrentPopupView());
}
} // namespace

TerritoryDetailRow::TerritoryDetailRow() = default;
TerritoryDetailRow::~TerritoryDetailRow() = default;

// Soldiers stand two abreast in lines of 100, and an odd one still takes a line. Three need 2
// lines: 220 with the margin of 20, or 260 with the 60 that a button takes, and twice that on an
// HD pad. None or a null array gives just the margin.
float TerritoryDetailRow::getSoldiersHeight(const YuanJunInfo& info, bool hasButton)
{
    const int count = info.getSoldiers() ? info.getSoldiers()->count() : 0;
    const float height = static_cast<float>((count + 1) / 2 * 100 + (hasButton ? 60 : 20));
    return byScreen(height, 2 * height);
}

void TerritoryDetailRow::loadRow()
{
    loadLayout(this, "TerritoryInfoDetailCell");
    touchesOnStage(this, 2, Swallow::no);
}

bool TerritoryDetailRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameTxt, m_armyNum, m_statusTxt, m_woodTxt, m_foodTxt, m_ironTxt, m_stoneTxt, m_tipTxt,
                 m_scienceTxt, m_renderBg, m_jiaruBg, m_icon, m_resNode, m_unUseNode, m_moveNode, m_arrow,
                 m_clickArea, m_scienceNode, m_bgNodee, m_joinNode);
}

// Must run before showSoldiers, which measures from the height set here. The open height has to
// equal what the list adds for this row, or the row overlaps its neighbour.
void TerritoryDetailRow::show(YuanJunInfo* info, float openHeight)
{
    m_info = info;
    useSheets(this, {204});
    m_nameTxt->setString(withoutMarkup(plainLine(info->getName())));
    m_tipTxt->setColor({169, 183, 189});

    const int kind = info->getIndex();
    const bool isPlace = kind == freePlace || kind == lockedPlace;
    m_bgNodee->setVisible(kind != scienceHint);
    m_scienceNode->setVisible(kind == scienceHint);
    m_unUseNode->setVisible(isPlace);
    m_moveNode->setVisible(!isPlace && kind != scienceHint);
    m_resNode->setVisible(false);

    const bool isOpen = info->getOpen();
    // Positions count from the bottom, so an open row lifts its head by the open height and the
    // soldiers get the space beneath.
    const Point raised = {0, isOpen ? openHeight : 0};
    m_moveNode->setPosition(raised);
    m_bgNodee->setPosition(raised);
    m_renderBg->setPosition(raised);
    m_renderBg->setVisible(isOpen);
    // Clears the soldiers and the button of the record shown before.
    m_renderBg->removeAllChildren();
    m_renderBg->setContentSize({byScreen(620.f, 1470.f), openHeight});
    m_arrow->setRotation(isOpen ? 270 : 180);
    m_icon->removeAllChildren();
}

void TerritoryDetailRow::showSoldiers()
{
    const float scale = byScreen(1, 2);
    const float top = m_renderBg->getContentSize().height;
    for (int i = 0; m_info->getSoldiers() && i < m_info->getSoldiers()->count(); ++i)
    {
        Node* soldiers = YuanJunSoldierCell::create(CCCommonUtils::castDict(m_info->getSoldiers()->get(i)));
        // Even indices stand left, odd ones right. Index 3 comes to x 340 and 210 below the top,
        // since 3 / 2 is 1; an HD pad doubles both.
        soldiers->setPosition(i % 2 ? 340 * scale : 20 * scale,
                              top - scale * static_cast<float>(110 + i / 2 * 100));
        m_renderBg->addChild(soldiers);
    }
}

/** Into a node of its own, so that a late picture does not come to the row's next player. */
void TerritoryDetailRow::showPortrait()
{
    Node* holder = Node::create();
    m_icon->addChild(holder);
    CCCommonUtils::createHeadImg(holder, m_info->getUid(), portraitOrDefault(m_info->getPic()),
                                 m_info->getpicVer(), portraitSize);
}

void TerritoryDetailRow::showIcon(const std::string& frame)
{
    m_icon->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(frame), portraitSize));
}

bool TerritoryDetailRow::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A part of the row that is scrolled out of the list's view does not react.
    return isTouchInside(m_clickArea, touch) && isTouchUnclipped(this, touch);
}

void TerritoryDetailRow::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // Tested again at the end, as the list may have moved under the finger. A vertical move of 29
    // is still a tap, one of 30 is a scroll.
    if (isTouchInside(m_clickArea, touch) && isTouchUnclipped(this, touch) && movedY(touch) < dragDistance)
        onTap();
}

// Troops

bool TerritoryTroopsRow::canSendHome(const YuanJunInfo& info, bool isOwnAlliance)
{
    // The building must be the player's own alliance's, his rank at most one below the leader's,
    // and the troops not his own.
    return isOwnAlliance && AllianceInfo::own().rank >= AllianceInfo::leaderRank - 1 &&
           info.getUid() != player().uid;
}

bool TerritoryTroopsRow::init(YuanJunInfo* info, const Building& building)
{
    // Binds the layout's nodes, which setData uses at once.
    loadRow();
    setData(info, building);
    return true;
}

void TerritoryTroopsRow::setData(YuanJunInfo* info, const Building& building)
{
    m_building = building;
    // Decides the height as well as the button. The room is kept even where hasHomeButton then
    // refuses the button.
    const bool hasRoom = canSendHome(*info, building.isOwnAlliance);
    show(info, getSoldiersHeight(*info, hasRoom));
    m_armyNum->setString(localText("108557") + ":" + CC_CMDITOA(info->getNum()));
    m_scienceTxt->setString(localText("115146"));
    const bool isLocked = info->getIndex() == lockedPlace;
    m_tipTxt->setString(isLocked ? localText("115403") : getPlaceText());
    // Set in both cases, because the row may have shown a locked place before.
    CCCommonUtils::setSpriteGray(m_joinNode, isLocked);
    if (info->getOpen())
    {
        showSoldiers();
        if (hasRoom && hasHomeButton())
            addHomeButton();
    }
    // Places and the hint get no picture. A player with generals has his portrait shown, one
    // without them the icon of his main soldier.
    if (info->getIndex() == person)
    {
        if (info->getGenerals() && info->getGenerals()->count() > 0)
            showPortrait();
        else
            showIcon(CCCommonUtils::getPropById(info->getMainSoldier(), "icon") + "_small.png");
    }
    showMarch();
}

void TerritoryTroopsRow::addHomeButton()
{
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
    CCCommonUtils::setButtonTitle(button, localText("115157"));
    button->addTargetWithActionForControlEvents(this, &TerritoryTroopsRow::onQianfanClick,
                                                ControlEvent::touchUpInside);
    button->setPreferredSize({250, 70});
    button->setAnchorPoint({0.5f, 0.5f});
    button->setScale(byScreen(0.6f, 1.2f));
    // Its centre is 30 above the bottom and it is 70 * 0.6 = 42 high, so it spans 9 to 51 within
    // the 60 that getSoldiersHeight keeps for it.
    button->setPosition(byScreen(Point(310, 30), Point(735, 60)));
    // As a child of m_renderBg it goes away with the soldiers when the row is filled again.
    m_renderBg->addChild(button);
}

void TerritoryTroopsRow::showMarch()
{
    // The timer may still run for the player whom this row showed before.
    unschedule(&TerritoryTroopsRow::updateTime);
    const bool isOnTheWay = m_info->getArrivalTime() > worldTime();
    m_statusTxt->setString(isOnTheWay ? localText("115351") : getStatusText());
    if (isOnTheWay)
        schedule(&TerritoryTroopsRow::updateTime, 1);
}

void TerritoryTroopsRow::updateTime(float /*seconds*/)
{
    if (m_info->getArrivalTime() > worldTime())
        return;
    // Stopped before the request, so one arrival asks once and not every second until the reply
    // comes.
    unschedule(&TerritoryTroopsRow::updateTime);
    if (TerritoryDetailFrame* popup = popupOnTop())
        popup->requestDetail();
}

void TerritoryTroopsRow::onTap()
{
    WorldController* world = WorldController::getInstance();
    switch (m_info->getIndex())
    {
    case freePlace:
        // With 3 marches out of 3 under way no new one can start, and the alert is given the 3.
        if (const int most = WorldController::getMaxMarchCount(); world->getCurrentMarchCount() < most)
            attendRally();
        else
            world->showMarchAlert(most);
        break;
    case scienceHint:
        openPanel(AllianceScienceView::create());
        break;
    case lockedPlace:
        break;
    default:
        // The key is the march's uuid, so the popup's form needs byMarch set and this same notice
        // as rowTapped.
        post(getTapNotice(), m_info->getUuid());
    }
}

/** Not when the building has gone meanwhile: the troops would camp on empty land. */
void TerritoryTroopsRow::attendRally()
{
    WorldController* world = WorldController::getInstance();
    const WorldCityInfo* tile = world->findTile(m_building.tileIndex);
    if (tile && tile->cityType == m_building.kind)
        world->openMarchDeploy(m_building.tileIndex, 0);
}

void TerritoryTroopsRow::onQianfanClick(RefObject* /*sender*/, unsigned /*event*/)
{
    TerritoryDetailFrame* popup = popupOnTop();
    if (!popup)
        return;
    // The server is told the march, the notice the member's uid, by which replaceByPlace finds the
    // row.
    popup->sendHome(m_info->getUuid());
    post(getSentHomeNotice(), m_info->getUid()); // this row may be another's now
}
