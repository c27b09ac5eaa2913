/*
 * Shows one research in a popup, with its level, values, price and needs, and starts it or ends it
 * sooner for gold. updateInfo is the hub: when the popup opens and on each notice it observes, it
 * reads the research anew, picks one mode and has onUpdateRes rebuild the rows, the price and the
 * backgrounds. While the research runs, onEnterFrame renews the time and the price and closes the
 * popup when the time is up. The research button looks at m_isResearching when pressed, so it
 * either starts the research or offers to finish it.
 */
#include "view/popup/research/SciencePopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "Net/LogInData.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "controller/ScienceController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDispatcher.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/buildings/UpgradeCell.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/research/ResearchRecords.h"
#include "view/popup/research/ScienceView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int speedUpFromResearch = 4;

using enum RewardController::RewardType;

// Where the rows of needs lie: the first one's place, the distance to the next, and the part of
// the summed height that the list does not use.
struct Rows
{
    float x;
    float firstY;
    float step;
    float unusedHeight;
};

Rows rows()
{
    return isHD() ? Rows{40, 100, 92, 53} : Rows{30, 25, 46, 23};
}

/** For a bar: from 0 to 1. */
float share(int part, int whole)
{
    // Level 3 of 10 gives 0.3, and a part larger than the whole gives 1. A whole of 0 gives an
    // empty bar instead of a division by zero.
    return whole > 0 ? std::clamp(static_cast<float>(part) / static_cast<float>(whole), 0.f, 1.f) : 0;
}

bool hasFreeQueue(int seconds)
{
    return QueueController::getInstance()->canMakeItemByType(QueueInfo::research, seconds) !=
           QueueController::noQueue;
}
} // namespace

SciencePopupView* SciencePopupView::create(int researchId)
{
    return createWith<SciencePopupView>(&SciencePopupView::init, researchId);
}

bool SciencePopupView::init(int researchId)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerTouchPriority(2);
    m_researchId = researchId;
    loadLayout(this, "ScienceUpView", Director::shared()->getWinSize());
    loadSheets({5});
    // Both places are saved before updateInfo first runs, because onChangeBG moves these nodes for
    // a running research and needs the old places to put them back.
    m_upBtnPlace = m_upBtn->getPosition();
    m_infoPlace = m_infoNode->getPosition();

    // Must exist before updateInfo, which fills it with rows.
    m_scrollView = scrollIn(m_infoList);
    updateInfo(nullptr);

    observeOnStage(this, closeNotice, &SciencePopupView::closeView);
    // Each of these can change what is running, met or affordable, so the whole popup is worked
    // out again.
    for (const char* notice :
         {ScienceController::researchFinish, LogInData::renewed, ResourceInfo::resourcesUpdate})
        observeOnStage(this, notice, &SciencePopupView::updateInfo);
    tickOnStage(this, &SciencePopupView::onEnterFrame);
    return true;
}

// Bindings

bool SciencePopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_closeBtn, m_instantBtn, m_upBtn, m_picNode, m_bar, m_timeBar, m_nameLabel, m_desLabel,
                 m_barLabel, m_curLabel, m_nextLabel, m_curNumLabel, m_nextNumLabel, m_lockSpr, m_btnMsgLabel,
                 m_inBtnGoldNum, m_timeLabel, m_mateneeded, m_littleshadow, m_infoNode, m_infoList,
                 m_timeBarNode, m_maxMsgLabel, m_bigBG, m_smallBG, m_listBG, m_btnNode, m_mainNode, m_curNode,
                 m_nextNode, m_bigNode, m_smallNode);
}

ControlHandler SciencePopupView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCloseBtn", &SciencePopupView::onClickCloseBtn)
        .does("onInstantClick", &SciencePopupView::onInstantClick)
        .does("onResearchBtnClick", &SciencePopupView::onResearchBtnClick);
}

// On and off the stage

/** The rows have the same priority, and whoever comes later is asked first: they must enter after this. */
void SciencePopupView::onEnter()
{
    TouchDispatcher::shared()->addTargetedDelegate(this, 1, true);
    PopupBaseView::onEnter();
}

void SciencePopupView::onExit()
{
    // Undoes the registration made in onEnter, so a popup off the stage gets no more touches.
    TouchDispatcher::shared()->removeDelegate(this);
    PopupBaseView::onExit();
}

// Data

void SciencePopupView::updateInfo(RefObject* /*object*/)
{
    ScienceItemInfo& research = researchOf(m_researchId);
    // Both flags must be set before showIcon and showCaptions, which read them, and before the
    // mode is chosen below.
    m_isUnlocked = research.getCondition() <= 0;
    m_isResearching = isBeingResearched(research);

    const std::string id = std::to_string(m_researchId);
    m_nameLabel->setColor({254, 214, 119});
    m_nameLabel->setString(CCCommonUtils::getNameById(id));
    m_desLabel->setString(localText(CCCommonUtils::getPropById(id, "description")));
    m_barLabel->setString(std::to_string(research.level) + "/" + std::to_string(research.maxLevel));
    m_bar->setScaleX(share(research.level, research.maxLevel));
    showIcon();
    showCaptions();
    showValues(research);

    // The order settles cases where several hold: a running research shows as running even at a
    // level that would otherwise count as locked or maximum. Once unlocked and idle, level 5 of 5
    // is maximum and 4 of 5 is ready.
    if (m_isResearching)
        onUpdateRes(Mode::researching);
    else if (!m_isUnlocked)
        onUpdateRes(Mode::locked);
    else
        onUpdateRes(research.level >= research.maxLevel ? Mode::maximum : Mode::ready);
}

void SciencePopupView::showIcon()
{
    // Cleared before the frame is looked up, so repeated calls do not stack icons, and a frame
    // that is not found leaves the place empty.
    m_picNode->removeAllChildren();
    const std::string frame = CCCommonUtils::getIcon(std::to_string(m_researchId));
    if (!CCLoadSprite::getSF(frame))
        return;
    Sprite* icon = CCLoadSprite::createSprite(frame);
    CCCommonUtils::setSpriteGray(icon, !m_isUnlocked);
    CCCommonUtils::setSpriteMaxSize(icon, 109, true);
    m_picNode->addChild(icon);
}

/** The price and its caption lie on the button that costs gold, in place of a title. */
void SciencePopupView::showCaptions()
{
    CCCommonUtils::setButtonTitle(m_upBtn, m_isResearching ? "" : localText("121994"));
    CCCommonUtils::setButtonTitle(m_instantBtn, m_isResearching ? localText("108532") : "");
    // onInstantClick reads this caption back for the button of its dialog, so a change here shows
    // there too.
    m_btnMsgLabel->setString(localText(m_isResearching ? "104903" : "102102"));
    fitLabelWidth(m_btnMsgLabel, byScreen(180, 360));
}

void SciencePopupView::showValues(const ScienceItemInfo& research)
{
    // Keeps the first field alone and adds a percent sign when show is 1: "5|8" becomes "5%". If
    // the split gives no fields, nothing but the sign, if any, remains.
    const auto valueOf = [&research](const std::string& values)
    {
        const std::vector<std::string> fields = CCCommonUtils::splitString(values, "|");
        return (fields.empty() ? "" : fields.front()) + (research.show == 1 ? "%" : "");
    };
    // The captions get an empty argument, as the numbers stand in labels of their own.
    m_curLabel->setString(localText("121995", {std::string()}));
    m_nextLabel->setString(localText("121996", {std::string()}));
    m_curNumLabel->setString(valueOf(research.para2));
    m_nextNumLabel->setString(valueOf(research.nextPara2));
}

// Starts from zero on every call: rows, price and missing resources are reset and then added up
// again, so that a second notice does not count the same shortage twice.
void SciencePopupView::onUpdateRes(Mode mode)
{
    const ScienceItemInfo& research = researchOf(m_researchId);
    const float bonus = CCCommonUtils::getEffectValueByNum(EffectId::researchSpeed);
    // The bonus is a percentage of speed, not of time: 3600 seconds with a bonus of 25 take 3600 /
    // 1.25 = 2880, not 2700.
    const auto duration = static_cast<int>(integerOf(research.researchTime / (1 + bonus / 100.0)));
    // This is the price of the time alone. addResourceRows adds the missing resources to it, which
    // is why the label is set only after the rows.
    m_gold = CCCommonUtils::getGoldByTime(duration);
    m_timeLabel->setString(CC_SECTOA(duration));
    m_resourceGold = 0;
    m_missing.clear();

    m_scrollView->removeAllChildren();
    m_nextRowY = rows().firstY;
    // Comes before the rows, because addConditionRows may switch the button off again for an unmet
    // building.
    m_instantBtn->setEnabled(mode != Mode::locked);
    const bool hasRows = mode == Mode::ready || mode == Mode::locked;
    m_mateneeded->setVisible(hasRows);
    m_littleshadow->setVisible(hasRows);
    bool allMet = true;
    if (hasRows)
    {
        m_mateneeded->setString(localText("102130"));
        addResourceRows(research);
        allMet = addConditionRows(research, mode, duration);
    }
    m_inBtnGoldNum->setString(CC_ITOA(m_gold));
    // Missing resources are no obstacle: gold pays for them.
    m_upBtn->setEnabled(allMet && mode != Mode::locked);

    // m_nextRowY now lies one step past the last row. On an HD screen three rows give 100 + 3 * 92
    // = 376, less 53 makes 323.
    const float height = m_nextRowY - rows().unusedHeight;
    showFromTop(m_scrollView, height);
    // The list scrolls only when the rows are taller than the space for them.
    m_scrollView->setTouchEnabled(height > m_infoList->getContentSize().height);

    m_timeBarNode->setVisible(false);
    // -1 makes onEnterFrame return at once, so only a running research counts down.
    m_timeLeft = m_isResearching ? researchSecondsLeft(research) : -1;
    m_totalTime = research.researchTime;
    onChangeBG(mode);
    // Shows the time and price of a running research without waiting for a tick, replacing those
    // set above. With no seconds left this call already closes the popup.
    onEnterFrame(0);
}

/** The first row is the lowest. */
bool SciencePopupView::addRow(int kind, int id, int value, bool researchStyle)
{
    UpgradeCell* row = UpgradeCell::create(kind, id, value, researchStyle);
    row->setPosition(rows().x, m_nextRowY);
    row->setTouchNode(m_infoList, m_researchId, UpgradeCell::researchOwner);
    m_scrollView->addChild(row);
    m_nextRowY += rows().step;
    // The rows for resources and for the queue drop this answer: gold can pay for the first, and
    // onResearchBtnClick checks the second itself.
    return row->m_isOk;
}

void SciencePopupView::addResourceRows(const ScienceItemInfo& research)
{
    for (const auto& [type, amount] : pairsOf(research.researchNeed))
    {
        if (amount < 1)
            continue;
        addRow(UpgradeCell::resource, type, amount, true);
        // With 500 needed and 320 owned, 180 are missing. Their price goes into both sums: m_gold,
        // for the level at once, and m_resourceGold, for an ordinary start.
        const int missing = amount - CCCommonUtils::getCurResourceByType(type);
        if (missing <= 0)
            continue;
        const int price = CCCommonUtils::getResGlodByType(type, missing);
        m_gold += price;
        m_resourceGold += price;
        m_missing[type] = missing;
    }
}

bool SciencePopupView::addConditionRows(const ScienceItemInfo& research, Mode mode, int duration)
{
    bool allMet = true;
    // An unlocked research that already has a level leaves these rows out.
    if (mode == Mode::locked || research.level <= 0)
    {
        // The last two digits are split off as the row's value: 210305 gives the id 210300 and the
        // value 5. The &= still calls addRow after an unmet need, so every row appears; a
        // short-circuiting && would drop the rest.
        for (const int need : numbersOf(research.scienceCondition))
            allMet &= addRow(UpgradeCell::research, need - need % 100, need % 100, false);
    }
    for (const int need : numbersOf(research.buildingCondition, "|"))
    {
        if (addRow(UpgradeCell::building, need, 0, true))
            continue;
        // An unmet building bars the instant button too, while an unmet research above clears only
        // the result.
        allMet = false;
        m_instantBtn->setEnabled(false);
    }
    // A busy queue gets a row but leaves the result alone, so the button stays usable and a press
    // is answered with a hint.
    if (!hasFreeQueue(duration))
        addRow(UpgradeCell::queue, 3,
               QueueController::getInstance()->getMinTimeQidByType(QueueInfo::research), false);
    return allMet;
}

/** Sets all that differs between the modes: a research can end while its popup is open. */
void SciencePopupView::onChangeBG(Mode mode)
{
    const bool isRunning = mode == Mode::researching;
    const bool isComplete = mode == Mode::maximum;
    const bool isSmall = isRunning || isComplete;
    // ccTouchEnded tells inside from outside by whichever of the two backgrounds is visible, so
    // exactly one of them is shown.
    m_bigBG->setVisible(!isSmall);
    m_listBG->setVisible(!isSmall);
    m_smallBG->setVisible(isSmall);
    m_btnNode->setVisible(!isComplete);
    m_nextNode->setVisible(!isComplete);
    m_maxMsgLabel->setString(isComplete ? localText("121987") : "");

    m_instantBtn->setVisible(!isRunning);
    // Put back to the saved places first, or the shift for a running research would outlast it.
    m_upBtn->setPosition(m_upBtnPlace);
    m_infoNode->setPosition(m_infoPlace);
    if (!isRunning)
        return;
    m_instantBtn->setEnabled(false);
    if (isHD())
    {
        m_upBtn->setPositionX(-240);
        m_infoNode->setPositionX(0);
    }
    else
    {
        m_upBtn->setPositionX(0);
        // Follows the line that moves the button, so the info node takes the button's new x along
        // with its y.
        m_infoNode->setPosition(m_upBtn->getPosition());
    }
}

void SciencePopupView::onEnterFrame(float /*seconds*/)
{
    if (m_timeLeft < 0)
        return;
    // Allies' help and speed-ups may have shortened it.
    m_timeLeft = std::max(researchSecondsLeft(researchOf(m_researchId)), 0);
    m_timeBarNode->setVisible(true);
    m_timeLabel->setString(CC_SECTOA(m_timeLeft));
    // The label has shown the time before this step, and the bar uses the time after it: with 10
    // of 100 seconds left the label says 10 and the bar stands at 1 - 0.09 = 0.91. At 0 the count
    // drops to -1, which closes the popup below.
    --m_timeLeft;
    m_timeBar->setScaleX(1 - share(m_timeLeft, m_totalTime));
    // The price comes from the queue that does the work; if none is found, it is reckoned from the
    // time left.
    const QueueInfo* job = QueueController::getQueue(findQueue());
    m_gold = job ? QueueController::getGoldToEnd(*job) : CCCommonUtils::getGoldByTime(m_timeLeft);
    m_inBtnGoldNum->setString(CC_ITOA(m_gold));
    if (m_timeLeft < 0)
        closeSelf();
}

Node* SciencePopupView::getGuideNode(int researchId)
{
    // A disabled button gives null, so the guide does not point at something that cannot be
    // pressed.
    return researchId == m_researchId && m_upBtn->isEnabled() ? m_upBtn.getObject() : nullptr;
}

Node* SciencePopupView::getGuideNode(const std::string& researchId)
{
    return getGuideNode(wholeOf(researchId));
}

// Closing

void SciencePopupView::closeView(RefObject* /*object*/)
{
    closeSelf();
}

void SciencePopupView::onClickCloseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void SciencePopupView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The hidden background must not count, or a touch outside the visible one could fall inside
    // the other and leave the popup open.
    const bool isInside = (m_bigBG->isVisible() && isTouchInside(m_bigNode, touch)) ||
                          (m_smallBG->isVisible() && isTouchInside(m_smallNode, touch));
    if (!isInside)
        closeSelf();
}

// Researching

void SciencePopupView::onResearchBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The cases are tried in order: a running research is offered for finishing, a busy queue gets
    // a hint, missing resources get a dialog, and only what passes all three starts directly.
    if (m_isResearching)
    {
        // The dialog answers later, so the popup is held in a CCSafeObject instead of a bare
        // pointer.
        const auto end = [self = CCSafeObject<SciencePopupView>(this)](const QueueInfo& job, int gold)
        {
            // When this refuses, the popup stays open and isReturn keeps its value.
            if (!QueueController::getInstance()->endForGold(job, gold, speedUpFromResearch))
                return;
            ScienceView::isReturn = false;
            self->closeSelf();
        };
        if (const QueueInfo* job = QueueController::getQueue(findQueue()))
            YesNoDialog::showFinish(localText("102283"), *job, end);
    }
    else if (!hasFreeQueue(researchOf(m_researchId).researchTime))
    {
        CCCommonUtils::flyHint("icon_time.png", "", localText("102504"));
        post(UpgradeCell::rowsChanged);
    }
    else if (m_resourceGold > 0)
    {
        // A type that is not short has no entry, and [] then yields 0. The second callback given
        // to costs runs this whole handler again, so the queue and the resources are checked anew.
        openPopup(ConfirmDialogView::create(
                      m_missing[food], m_missing[wood], m_missing[iron], m_missing[stone], 0, m_resourceGold,
                      this, &SciencePopupView::lastResearch, localText("102314"), localText("121994"))
                      ->costs([this] { return m_resourceGold; }, [this] { onResearchBtnClick(nullptr, 0); }));
    }
    else
        lastResearch();
}

void SciencePopupView::lastResearch()
{
    // Only the missing resources are paid for here; the sum is 0 when nothing is short.
    if (!hasGold(m_resourceGold))
        return;
    ScienceView::isReturn = false;
    // Closing may be the end of this popup.
    const int id = m_researchId;
    const int gold = m_resourceGold;
    closeSelf();
    // From here on only the local copies are used, no members.
    ScienceController::getInstance()->startResearchScience(id, gold);
    tellGuide("SC3_", id, "_research");
}

void SciencePopupView::onInstantClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_isResearching)
        YesNoDialog::show(localText("101320"), VoidCallback::create(this, &SciencePopupView::onYesCancel));
    else
    {
        const CCSafeObject<SciencePopupView> self = this;
        // The condition given to about holds only while the research is idle and at the level it
        // had when the dialog opened: asked at level 4, it fails at 5. The price is read through
        // the popup each time, since updateInfo may have changed m_gold.
        YesNoDialog::showButtonAndGold(localText("102370"), nullptr, m_btnMsgLabel->getString(), m_gold, "")
            ->about([self, level = researchOf(m_researchId).level]
                    { return !self->m_isResearching && researchOf(self->m_researchId).level == level; })
            ->costs([self] { return self->m_gold; }, [self](int /*gold*/) { self->onOKInstantResearch(); });
    }
}

void SciencePopupView::onOKInstantResearch()
{
    ScienceView::isReturn = false;
    if (!hasGold(m_gold))
        return;
    // Called before closeSelf, because the id is a member of this popup.
    ScienceController::getInstance()->startDirResearchScience(m_researchId);
    closeSelf();
}

// A running research

/** 0 or less when no queue works on this research. */
int SciencePopupView::findQueue() const
{
    return QueueController::getInstance()->getQueueQidByKey(
        QueueController::getKey(m_researchId, QueueInfo::research));
}

void SciencePopupView::onYesCancel()
{
    // Looked up when the answer comes, not when the question was put: a research that has ended by
    // then has no queue to cancel.
    const int qid = findQueue();
    if (qid <= 0)
        return;
    // Cleared before cellState is posted, so whoever reads the finish time on that notice finds 0.
    researchOf(m_researchId).finishTime = 0;
    QueueController::getInstance()->startCancelQueue(qid);
    ScienceView::isReturn = false;
    post(ScienceController::cellState);
    closeSelf();
}
