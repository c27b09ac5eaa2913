/*
 * Shows a boss event as a popup with two states, a countdown until the event starts and the
 * buttons for taking part from then on. init keeps the event, loads the layout and fills in the
 * fixed texts; scheduleHandle then picks the state from the event's start time on each tick. The
 * click handlers either send a request or close this popup and open another panel.
 */
#include "view/popup/alliance/AllianceActBossView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/EventCommands.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/ActivityEventObj.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

AllianceActBossView* AllianceActBossView::create(ActivityEventObj* event)
{
    return createWith<AllianceActBossView>(&AllianceActBossView::init, event);
}

bool AllianceActBossView::init(ActivityEventObj* event)
{
    // Without an event there would be no start time to count down to, so nothing is built.
    if (!event)
        return false;
    PopupBaseView::init();
    // Must be set before scheduleHandle runs at the end of init, as that reads the start time from
    // it.
    m_event = event;
    setIsHDPanel(true);
    useSheets(this, {206, 1006}, {CCLoadSpriteType::monster});
    setModelLayerOpacity(160);
    // A touch outside m_clickArea closes the popup; one inside is left to the buttons.
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_clickArea, touch))
                closeSelf();
        });
    // Loading fills the bound members, so the lines that use labels and buttons have to come after
    // it.
    loadLayout(this, "AllianceActBossView");

    m_titleTxt->setString(localText("137444"));
    m_joinAllianceTips->setString(localText("137448"));
    m_startTip->setString(localText("137443"));
    CCCommonUtils::setButtonTitle(m_btnLook, localText("137462"));
    CCCommonUtils::setButtonTitle(m_btnBattle, localText("137447"));
    CCCommonUtils::setButtonTitle(m_btnAddAlliance, localText("7100218"));
    addBoss();
    tickOnStage(this, &AllianceActBossView::scheduleHandle);
    // Called once by hand so that the right state shows at once and not only after the first tick.
    scheduleHandle(0);
    return true;
}

// The sprite in the layout serves only as a marker: it is hidden, and the bust goes into the same
// parent at the same position, so both share one coordinate system. If the layout has no such
// sprite, no bust is added.
void AllianceActBossView::addBoss()
{
    Node* place = m_monsterSp ? m_monsterSp->getParent() : nullptr;
    if (!place)
        return;
    m_monsterSp->setVisible(false);
    Sprite* boss = CCLoadSprite::createSprite("scws_bust01.png", true, CCLoadSpriteType::monsterBust);
    boss->setPosition(m_monsterSp->getPosition());
    place->addChild(boss);
}

bool AllianceActBossView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnClose, m_clickArea, m_titleTxt, m_readyNode, m_readyTime, m_readyTip, m_startNode,
                 m_btnLook, m_btnBattle, m_btnAddAlliance, m_startTxt, m_startTip, m_joinAllianceTips,
                 m_loadingNode, m_monsterSp);
}

ControlHandler AllianceActBossView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &AllianceActBossView::onCloseClick)
        .does("onAddAlliance", &AllianceActBossView::onAddAlliance)
        .does("onJijie", &AllianceActBossView::onJijie)
        .does("onLookTroops", &AllianceActBossView::onLookTroops);
}

void AllianceActBossView::scheduleHandle(float /*seconds*/)
{
    // With a start at 1000 and a time of 940 this is 60 and the countdown shows; at 1000 it is 0
    // and the started state takes over.
    const int untilStart = m_event->startTime - worldTime();
    m_readyNode->setVisible(untilStart > 0);
    m_startNode->setVisible(untilStart <= 0);
    if (untilStart > 0)
    {
        m_readyTime->setString(localText("137445", {localText("137444"), CC_SECTOA(untilStart)}));
        return;
    }
    // Read again on each tick, so the buttons follow when the player joins or leaves an alliance
    // while the popup is open.
    const bool isMember = player().isInAlliance();
    m_btnAddAlliance->setVisible(!isMember);
    m_joinAllianceTips->setVisible(!isMember);
    m_btnBattle->setVisible(isMember);
    m_btnLook->setVisible(isMember);
}

void AllianceActBossView::onJijie(RefObject* /*sender*/, unsigned /*event*/)
{
    // The end itself still counts: the request goes out while the time is at most endTime, and
    // after that the player gets only a hint with the event's name.
    if (m_event->endTime >= worldTime())
        request(this, new GetACTBossCommand()).waitOn(m_btnBattle).send();
    else
        CCCommonUtils::flyHint("", "", localText("133048", {localText("137444")}), 2);
}

void AllianceActBossView::onLookTroops(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    openPanel(AllianceWarView::create(AllianceWarView::ofPlayers));
}

void AllianceActBossView::onAddAlliance(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    openPanel(JoinAllianceView::create(11));
}

void AllianceActBossView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
