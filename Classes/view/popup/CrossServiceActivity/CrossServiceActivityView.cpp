/*
 * Runs the event window from which the player joins or leaves the war between servers. init fills
 * the layout, starts a clock and asks for the scores, which getData stores in ActivityController,
 * where the ranking window reads them as well. The clock rearranges buttons and labels for the
 * current phase, and showRunning handles the running one. A tap on the main button leads to the
 * ranking, or through mayEnter to enterCKF; wounded troops divert the player to healSoldier. m_qid
 * and m_gold carry a healing queue and its price from there to onCostGoldBack.
 */
#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/CrossServerCommands.h"
#include "controller/ActivityController.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QuestInfo.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
#include "view/popup/CrossServiceActivity/CrossServiceRankView.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int healing = 3; // a type of queue

ActivityController& events()
{
    return *ActivityController::getInstance();
}

bool isAway()
{
    return GlobalData::shared()->crossKingdomFight;
}

bool isFree()
{
    return GlobalData::shared()->crossFightFirstEnter;
}

ToolInfo& entryItem()
{
    return toolOf(events().m_ckfEnterItem);
}

bool isHealing()
{
    return QueueController::getInstance()->getQueueNumByType(healing) > 0;
}

/** The complete target of the lowest phase, or null. */
const QuestInfo* firstCompleteTarget()
{
    const QuestInfo* first = nullptr;
    // The strict comparison keeps the task met first when two share a phase; with complete phases
    // 3, 1 and 2 the result is phase 1.
    for (const auto& [id, task] : QuestController::getInstance()->m_ckfTasks)
        if (task->type == QuestInfo::crossServer && task->state == QuestInfo::complete &&
            (!first || task->currPhase < first->currPhase))
            first = task;
    return first;
}
} // namespace

CrossServiceActivityView* CrossServiceActivityView::create(ActivityEventObj* event)
{
    return createWith<CrossServiceActivityView>(&CrossServiceActivityView::init, event);
}

bool CrossServiceActivityView::init(ActivityEventObj* event)
{
    if (!event)
        return false;
    PopupBaseView::init();
    m_event = event;
    setIsHDPanel(true);
    usePictures();
    loadLayout(this, "CrossServiceActivity", Director::shared()->getWinSize());
    // Read before the first updateTime, which may move both labels to the places used outside a
    // war; showRunning needs these layout heights to put them back.
    m_timeY = m_readyTime->getPositionY();
    m_tipY = m_readyTip->getPositionY();
    m_titleTxt->setString(m_event->name);
    m_readyTip->setString(m_event->desc);
    showPrice();
    for (CCLabelQJ* score : {m_txt1.getObject(), m_txt2.getObject(), m_txt3.getObject()})
        if (score)
            score->setString(""); // until the server has told it
    for (Button* button : {m_btn1.getObject(), m_exitBtn.getObject()})
        if (button)
            button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Btn_grey.png"),
                                                ControlState::disabled);
    CCCommonUtils::setButtonTitle(m_exitBtn, localText("138061"));
    m_exitBtn->setVisible(isAway());

    // Touches are not swallowed, so the buttons still receive theirs while ccTouchEnded watches
    // for taps outside the panel.
    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &CrossServiceActivityView::updateTime);
    updateTime(0);
    request(this, new CrossServerScoreCommand("simple"))
        .waitOn(m_clickArea)
        .then(&CrossServiceActivityView::getData);
    return true;
}

/** The list of events has most of them already, and keeps them. */
void CrossServiceActivityView::usePictures()
{
    if (CCLoadSprite::getSF("Ativity_iconLogo_3.png"))
        useSheets(this, {504});
    else
        useSheets(this, {500, 504, 8, 7});
}

// The price is an icon and a count, or a single text while the first entry is free. The count
// turns red when the player holds none of the item, the same condition on which mayEnter refuses.
void CrossServiceActivityView::showPrice()
{
    constexpr int iconSize = 52;
    m_tipTxt->setString(isFree() ? localText("138020") : "");
    m_icon->setVisible(!isFree());
    m_numTxt->setVisible(!isFree());
    m_numTxt->setString("X " + std::to_string(events().m_ckfEnterItemNum));
    if (entryItem().getCNT() <= 0)
        m_numTxt->setColor({255, 0, 0});
    m_icon->removeAllChildren();
    const std::string picture = CCCommonUtils::getIcon(std::to_string(events().m_ckfEnterItem));
    m_icon->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), iconSize));
}

bool CrossServiceActivityView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnClose, m_btn1, m_exitBtn, m_titleTxt, m_readyTime, m_readyTip, m_tipTxt, m_numTxt,
                 m_txt1, m_txt2, m_txt3, m_icon, m_requireNode, m_clickArea, m_infoNode);
}

ControlHandler CrossServiceActivityView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickBtn1", &CrossServiceActivityView::onClickBtn1)
        .does("onCloseClick", &CrossServiceActivityView::onCloseClick)
        .does("onInfoClick", &CrossServiceActivityView::onInfoClick)
        .does("onClickExitBtn", &CrossServiceActivityView::onClickExitBtn);
}

void CrossServiceActivityView::onExit()
{
    GameController::getInstance()->removeWaitInterface();
    PopupBaseView::onExit();
}

// The scores

void CrossServiceActivityView::getData(ValueDict* reply)
{
    // A part missing from the reply leaves the stored values and its labels as they were. The rank
    // shown in m_txt1 is the best one reached, while the current rank goes to the controller.
    if (const ValueDict* own = reply->getDict("userScore"))
    {
        events().m_ckfUserScore = own->getDouble("userScore");
        events().m_ckfUserRank = own->getInt("userRank");
        m_txt1->setString(localText("138101", {CC_CMDITOAL(own->getInt("userMaxRank"))}));
        m_txt3->setString(localText("138034", {CC_CMDITOAD(events().m_ckfUserScore)}));
    }
    if (const ValueDict* kingdom = reply->getDict("kingdomScore"))
    {
        events().m_ckfKingdomScore = kingdom->getDouble("kingdomScore");
        events().m_ckfKingdomRank = kingdom->getInt("kingdomRank");
        m_txt2->setString(localText("138102", {CC_CMDITOAL(events().m_ckfKingdomRank)}));
    }
    // Rank 0 is treated as no rank: its line is emptied and the other two move up by 15. The move
    // is relative, so a second call on the same window would shift them again; init asks once.
    if (events().m_ckfUserRank == 0)
    {
        m_txt1->setString("");
        for (Node* label : partsOf(m_txt2, m_txt3))
            label->moveBy(0, 15);
    }
    showHint();
}

// Runs last because it may overwrite the score getData has just put in m_txt3. For a player who is
// away, a complete target in phase 2 of 5 passes "2" and "5" to the text.
void CrossServiceActivityView::showHint()
{
    if (events().m_ckfUserScore == 0 && worldTime() < m_event->endTime)
        m_txt3->setString(localText("138104"));
    else if (const QuestInfo* target = isAway() ? firstCompleteTarget() : nullptr)
        m_txt3->setString(
            localText("138104", {std::to_string(target->currPhase), std::to_string(target->maxPhase)}));
}

// The clock

void CrossServiceActivityView::updateTime(float /*seconds*/)
{
    constexpr float middle = 320;
    m_readyTime->setString(ServerWar::timeText(*m_event));
    // The running phase has its own arrangement. What follows serves the others: the entry
    // requirements go, and the exit button stays for a player who is away, unless the phase is
    // unknown.
    const ServerWar::Phase phase = ServerWar::phaseOf(*m_event);
    if (phase == ServerWar::Phase::running)
        return showRunning();

    m_requireNode->setVisible(false);
    CCCommonUtils::setButtonTitle(m_btn1, localText("138003"));
    const bool mayLeave = isAway() && phase != ServerWar::Phase::unknown;
    m_exitBtn->setVisible(mayLeave);
    if (mayLeave)
        m_btn1->setVisible(true);
    else
        m_btn1->setPositionX(middle);
    // After the war the details and the label heights stay as they are; the remaining phases hide
    // the details and move time and tip to fixed heights.
    if (phase == ServerWar::Phase::over)
    {
        m_btn1->setVisible(true);
        return;
    }
    m_infoNode->setVisible(false);
    m_readyTime->setPositionY(234);
    m_readyTip->setPositionY(300);
}

// Undoes what updateTime does outside the war, since the phase can change while the window is
// open. The main button's title follows what a tap would do: ranking when away, entry otherwise.
void CrossServiceActivityView::showRunning()
{
    CCCommonUtils::setButtonTitle(m_btn1, localText(isAway() ? "138003" : "138019"));
    if (!isAway())
        m_btn1->setPositionX(320);
    m_infoNode->setVisible(true);
    m_readyTime->setPositionY(m_timeY);
    m_readyTip->setPositionY(m_tipY);
    m_requireNode->setVisible(!isAway());
    m_exitBtn->setVisible(isAway());
    m_btn1->setVisible(true);
}

// The way there

void CrossServiceActivityView::onClickBtn1(RefObject* /*sender*/, unsigned /*event*/)
{
    const int now = worldTime();
    // Both ends count as open: with start 1000 and end 2000, a tap at 1000 or 2000 passes and one
    // at 2001 does not. A start time of 0 means the war is not open.
    const bool isOpen = m_event->startTime != 0 && now >= m_event->startTime && now <= m_event->endTime;
    if (!isOpen || isAway())
        openPopup(CrossServiceRankView::create(m_event));
    else if (!mayEnter())
        return;
    else if (isFree())
        enterCKF();
    else
        YesNoDialog::show(localText("138090", {entryItem().getName()}),
                          VoidCallback::create(this, &CrossServiceActivityView::enterCKF));
}

// Checks run in the order city level, wounded or healing troops, then entry item, and the first
// failure alone is told. The wounded case offers healSoldier as its yes action; an entry that is
// free skips the item.
bool CrossServiceActivityView::mayEnter()
{
    if (FunBuildController::getInstance()->getMainCityLv() < events().m_ckfEnterLevel)
    {
        YesNoDialog::show(localText("138021", {std::to_string(events().m_ckfEnterLevel)}));
        return false;
    }
    if (ArmyController::getInstance()->getTotalDead() > 0 || isHealing())
    {
        if (YesNoDialog* dialog = YesNoDialog::show(
                localText("138110"), VoidCallback::create(this, &CrossServiceActivityView::healSoldier)))
            dialog->setYesButtonTitle(localText("138113"));
        return false;
    }
    if (!isFree() && entryItem().getCNT() < 1)
    {
        YesNoDialog::show(localText("138022"));
        return false;
    }
    return true;
}

// An empty uuid goes out when the entry is free, so no item is named. The lock on the button holds
// off a second tap while the request is open.
void CrossServiceActivityView::enterCKF()
{
    request(this, new CrossServiceActivityCommand(isFree() ? "" : entryItem().uuid))
        .locks(m_btn1)
        .waitOnScreen()
        .send();
}

void CrossServiceActivityView::healSoldier()
{
    FunBuildController* buildings = FunBuildController::getInstance();
    const int hospital = buildings->getMaxLvBuildByType(FunBuildController::hospital);
    if (hospital <= 0)
        return;
    PopupViewController* popups = PopupViewController::getInstance();
    // With no healing under way the hospital window is opened. removeAllPopupView takes this
    // window down too, so nothing after it touches a member.
    if (!isHealing())
    {
        popups->removeAllPopupView();
        popups->addPopupInView(BuildingHospitalPopUpView::create(buildings->getFunbuildById(hospital)));
        return;
    }
    // Picks the healing queue that ends first. Dividing the building's id by 1000 gives its type:
    // 123004 becomes 123.
    m_qid = QueueController::getInstance()->getMinTimeQidByType(
        CCCommonUtils::getQueueTypeByBuildType(hospital / 1000));
    const int left = priceHealing();
    if (left <= 0)
        return;
    // Where m_canShowPushPop is false, the gold is spent without a question.
    if (popups->m_canShowPushPop)
        YesNoDialog::showTime(localText("138111"),
                              VoidCallback::create(this, &CrossServiceActivityView::onCostGoldBack), left,
                              localText("104903"), false);
    else
        onCostGoldBack();
}

/** The seconds that are left of it; 0 when it has ended. */
int CrossServiceActivityView::priceHealing()
{
    // Also sets m_gold, but leaves the old price standing when the queue is not found or has no
    // key, so callers must look at the result first.
    const auto& queues = GlobalData::shared()->queueMap;
    const auto queue = queues.find(m_qid);
    if (queue == queues.end() || queue->second.key.empty())
        return 0;
    const int left = secondsLeft(queue->second);
    m_gold = CCCommonUtils::getGoldByTime(left);
    return left;
}

/** Time has passed while the question stood. */
void CrossServiceActivityView::onCostGoldBack()
{
    // Prices again so that m_gold fits the time left now. A result above 0 also proves that m_qid
    // is in the map, without which at would throw.
    if (priceHealing() > 0)
        QueueController::getInstance()->endForGold(GlobalData::shared()->queueMap.at(m_qid), m_gold, 1);
}

// The way back

void CrossServiceActivityView::onClickExitBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string item = CCCommonUtils::getNameById(std::to_string(events().m_ckfEnterItem));
    YesNoDialog::show(localText("138091", {item}),
                      VoidCallback::create(this, &CrossServiceActivityView::leaveCKF));
}

void CrossServiceActivityView::leaveCKF()
{
    request(this, new CSALeaveCommand()).locks(m_exitBtn).waitOnScreen().send();
}

void CrossServiceActivityView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void CrossServiceActivityView::onInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45209");
}

bool CrossServiceActivityView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void CrossServiceActivityView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A tap meant for a dialog on top may lie outside the panel as well; without the first check
    // it would close this window underneath.
    if (PopupViewController::getInstance()->getCurrentPopupView() == this &&
        !isTouchInside(m_clickArea, touch))
        closeSelf();
}
