/*
 * Lays out the coordinates of the world map and times what comes and goes around the player's
 * head: alliance tips, the list of entries, the badge with its sum and the first dragon egg.
 * Timers and action callbacks carry the control: a tip is removed by a later timer, the list's
 * state changes when an entry arrives, and the badge's loop ends in a new count. Tags on nodes and
 * actions let later calls find what is already there.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceNewPlayerTalkUI.h"
#include "view/popup/alliance/JoinRecAllianceTipView.h"
#include "view/popup/dragons/DragonGetTips.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"

// The world map's coordinates

void UIComponent::setSerchCoordState()
{
    const bool isHome = player().isInSelfServer();
    // Abroad the kingdom's number stands in front.
    m_xCoordLabel->setPositionX(isHome ? -78 : -22);
    m_yCoordLabel->setPositionX(isHome ? 20 : 76);
    for (Node* part : partsOf(m_xCoordText, m_xBG))
        part->setPositionX(isHome ? -38 : 14);
    for (Node* part : partsOf(m_yCoordText, m_yBG))
        part->setPositionX(isHome ? 58 : 114);
    // Comes after the labels are placed, since it stands 50 to the left of the first one: at -78 -
    // 50 = -128 at home.
    m_findIcon->setPositionX((isHome ? m_xCoordLabel : m_zCoordLabel)->getPositionX() - 50);
    CCCommonUtils::setNodeShow(!isHome, 3, m_zCoordLabel.getObject(), m_zCoordText.getObject(),
                               m_serverNode.getObject());
    m_kingdomBG->setVisible(false);
    if (!isHome)
        setServerText(player().currentServerId);
}

// During a fight between kingdoms server 4999 gets one text and server 5000 the other. Outside
// such a fight the number makes no difference.
void UIComponent::setServerText(int serverId)
{
    constexpr int lastKingdom = 4999; // fights take place on servers above
    m_serverIdText->setString("");
    m_homeText->setString(
        localText(GlobalData::shared()->crossKingdomFight && serverId <= lastKingdom ? "138000" : "108678"));
}

void UIComponent::setFavoriteIconVisible(bool show)
{
    m_newFavoriteIcon->setVisible(show);
}

// Tips

void UIComponent::onHideComponent(bool /*hide*/) {}

void UIComponent::delayShowTip(float /*seconds*/)
{
    hint("105552");
    GameController::callQMApi("action=fbShare");
}

/** Null leaves the place empty. */
static void showAlone(Node* place, Node* tip)
{
    if (!place)
        return;
    place->removeAllChildren();
    if (tip)
        place->addChild(tip);
}

// Both times count from now: the tip comes after 3 seconds and goes after 23, so it stays for 20.
void UIComponent::showAllianceTip()
{
    scheduleOnce(&UIComponent::addAllianceTip, 3);
    scheduleOnce(&UIComponent::removeAllianceTip, 23);
}

void UIComponent::addAllianceTip(float /*seconds*/)
{
    m_isAllianceTipShown = true;
    showAlone(m_allianceTipNode, JoinRecAllianceTipView::create());
}

void UIComponent::removeAllianceTip(float /*seconds*/)
{
    m_isAllianceTipShown = false;
    showAlone(m_allianceTipNode, nullptr);
}

// Shows one greeting after another. The flag stays set from the planning of a tip until its
// removal, so calls in between start no second chain.
void UIComponent::showAllianceTipNew()
{
    if (m_isAllianceTipNewPending || GlobalData::shared()->allianceNewPlayers.empty() ||
        SceneController::getInstance()->currentSceneId != SceneController::sceneCity ||
        GuideController::share()->isInNewGuide())
        return;
    scheduleOnce(&UIComponent::addAllianceTipNew, 3);
    m_isAllianceTipNewPending = true;
}

void UIComponent::addAllianceTipNew(float /*seconds*/)
{
    showAlone(m_allianceTipNode, AllianceNewPlayerTalkUI::create());
    scheduleOnce(&UIComponent::removeAllianceTipNew, 20);
}

void UIComponent::removeAllianceTipNew(float /*seconds*/)
{
    auto& greetings = GlobalData::shared()->allianceNewPlayers;
    // A greeting leaves the queue only when its tip goes; the queue may have been emptied in the
    // meantime.
    if (!greetings.empty())
        greetings.pop();
    showAlone(m_allianceTipNode, nullptr);
    // Has to be cleared first, or the call below would return at once and the chain would end
    // here.
    m_isAllianceTipNewPending = false;
    showAllianceTipNew();
}

// The list below the player's head

static constexpr int openingMoveTag = 1111;
static constexpr size_t hiddenEntries = 4; // the others, the build queues, only move up

// Takes the entries' present places as those of the open list, so it must run while they stand
// there. On a pad another call would move them again.
void UIComponent::initDownListData()
{
    m_downListNodes = {m_downListRole,  m_downListMail, m_downListBag,
                       m_downListQuest, m_buildNode,    m_buildNode2};
    m_downListPoints.clear();
    for (Node* entry : m_downListNodes)
    {
        // The number of points stored so far tells which entry this is: the first moves by 15, the
        // second by 30, the sixth by 90.
        if (CCCommonUtils::isPad()) // closer together
            entry->moveBy(0, 15 * static_cast<float>(m_downListPoints.size() + 1));
        m_downListPoints.push_back(entry->getPosition());
    }
}

// Later entries take longer, from 0.08 seconds for the first to 0.48 for the sixth, so the list
// unrolls.
static float moveTime(size_t entry)
{
    return 0.08F * static_cast<float>(entry + 1);
}

void UIComponent::showDownList()
{
    // The flag changes only when the first entry arrives. A second call before that gets past this
    // check and starts the moves over, which is why the old actions are stopped below.
    if (m_isDownListOpen)
        return;
    m_listMask->setVisible(true);
    for (size_t i = 0; i < m_downListNodes.size(); ++i)
    {
        Node* entry = m_downListNodes[i];
        entry->setVisible(true);
        entry->stopAllActions();
        Action* opening =
            Sequence::create(MoveTo::create(moveTime(i), m_downListPoints[i]),
                             NodeDataCallback::create(this, &UIComponent::listNdCallBack, this));
        opening->setTag(openingMoveTag);
        entry->runAction(opening);
    }
    touchHead(0);
}

void UIComponent::hideDownList()
{
    if (!m_isDownListOpen)
        return;
    m_listMask->setVisible(false);
    for (size_t i = 0; i < m_downListNodes.size(); ++i)
    {
        Node* entry = m_downListNodes[i];
        // An opening move cut short here must not reach its callback, which would mark the list as
        // open again.
        entry->stopAllActions();
        // The first four move away and are hidden. The build queues take over the places at the
        // top: entry 4 goes to point 0 and entry 5 to point 1.
        if (i < hiddenEntries)
            entry->runAction(
                Sequence::create(MoveTo::create(moveTime(i), {2, -100}),
                                 NodeDataCallback::create(this, &UIComponent::listNdCallBack, nullptr)));
        else
            entry->runAction(MoveTo::create(moveTime(i), m_downListPoints[i - hiddenEntries]));
    }
    touchHead(1);
}

/** The head gives way to the finger; its badge shows only over the closed list. */
void UIComponent::touchHead(float badgeScale)
{
    for (Node* part : partsOf(m_playerBG, m_pic, m_expBarNode))
        CCCommonUtils::runTouchNodeScale(part);
    all_tipsNode->runAction(ScaleTo::create(0.4F, badgeScale));
}

/** With data the list has opened, with null it has closed. */
void UIComponent::listNdCallBack(Node* node, void* data)
{
    m_isDownListOpen = data != nullptr;
    node->setVisible(m_isDownListOpen);
}

static constexpr int badgeLoopTag = 1001;
static constexpr Point badgePoint(95, -66.2F);

// Adds up the texts of two labels, so these have to be written before: 3 in the one and 2 in the
// other give 5.
void UIComponent::refreshAllTipsNum()
{
    const long long total = integerOf(m_mailBtnTimes->getString()) + integerOf(m_questTipNum->getString());
    m_allTipsTimes->setString(CC_ITOA(static_cast<long>(total)));
    // Stopped by its tag, because touchHead may be scaling the same node.
    all_tipsNode->stopActionByTag(badgeLoopTag);
    all_tipsNode->setVisible(total >= 1);
    if (total < 1)
        return;
    // A loop cut off in the middle of a jump leaves the badge out of place.
    all_tipsNode->setPosition(badgePoint);
    playAllTimesLoop();
}

// Three rounds of 0.8 seconds and a pause of 5, then refreshAllTipsNum counts again and, if the
// sum is at least 1, starts the next turn.
void UIComponent::playAllTimesLoop()
{
    const auto jump = [](float way)
    { return EaseExponentialIn::create(MoveTo::create(0.2F, badgePoint + Point(0, way))); };
    Action* loop =
        Sequence::create(Repeat::create(Sequence::create(jump(10), DelayTime::create(0.2F), jump(-10),
                                                         MoveTo::create(0.2F, badgePoint)),
                                        3),
                         DelayTime::create(5), VoidCallback::create(this, &UIComponent::refreshAllTipsNum));
    loop->setTag(badgeLoopTag);
    all_tipsNode->runAction(loop);
}

// The first dragon egg

static constexpr int giftPanelTag = 30022;

void UIComponent::checkAddDragonGetTips()
{
    m_dragonGetTipsNode->removeAllChildren();
    if (GlobalData::shared()->dragonEggFetchTime < 1)
        return;
    if (Node* tips = DragonGetTips::create())
    {
        tips->setPositionX(m_dragonGetTipsNode->getContentSize().width / 2);
        m_dragonGetTipsNode->addChild(tips);
    }
}

/** For new data. The panel that announces the egg brings it by itself. */
void UIComponent::checkDragonEgg()
{
    const bool isShown = m_dragonGetTipsNode->getChildrenCount() > 0;
    const bool isThere = GlobalData::shared()->dragonEggFetchTime >= 1;
    // The tag also finds the clock of delayShowDragonGetPanel, so tips do not appear during the
    // wait for the panel either.
    if (!getChildByTag(DragonGetUnLockTile::eggPanelTag) && isShown != isThere)
        checkAddDragonGetTips();
}

/** The tile's own reward comes first. */
void UIComponent::delayShowDragonGetPanel()
{
    GuideController* guide = GuideController::share();
    const bool isInTutorial = guide->isInTutorial();
    if (isInTutorial && !guide->willPointAtDragonPanel())
    {
        checkAddDragonGetTips(); // the panel would lie on top of what the guide points at by now
        return;
    }
    Node* clock = Node::create();
    addChild(clock, 0, DragonGetUnLockTile::eggPanelTag);
    // The panel gets the clock's tag before the clock goes, so checkDragonEgg finds one or the
    // other. RemoveSelf takes away only the node it runs on.
    clock->runAction(Sequence::create(DelayTime::create(1.8F),
                                      VoidCallback::create(this, &UIComponent::playDragonGetUnLockView),
                                      RemoveSelf::create()));
    if (!isInTutorial)
        guide->setGuide("3070100"); // it may wait for the panel, which is due by now
}

/** The egg flies to the middle of the lower edge of `target`. */
static void showEggPanel(UIComponent* hud, int tag, Node* target, Handler<> whenClosed)
{
    DragonGetUnLockTile* panel = DragonGetUnLockTile::create();
    if (!panel)
        return;
    panel->setCallBack(VoidCallback::create(hud, whenClosed));
    panel->setFlyWorldPoint(target->convertToWorldSpace({target->getContentSize().width / 2, 0}));
    hud->addChild(panel, 0, tag);
}

void UIComponent::playDragonGetUnLockView()
{
    // Closing the panel puts the tips where the egg flew to.
    showEggPanel(this, DragonGetUnLockTile::eggPanelTag, m_dragonGetTipsNode,
                 &UIComponent::checkAddDragonGetTips);
}

void UIComponent::playDragonGetView()
{
    // Uses a tag of its own, so checkDragonEgg does not take this panel for the one that announces
    // the egg; onGetDragonCloseSelf removes it by that tag.
    showEggPanel(this, giftPanelTag, m_downListNode, &UIComponent::onGetDragonCloseSelf);
}

void UIComponent::onGetDragonCloseSelf()
{
    if (getChildByTag(giftPanelTag))
        removeChildByTag(giftPanelTag);
}
