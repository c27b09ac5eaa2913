/*
 * Shows one running training queue as a countdown: the time left, a progress bar, a picture of the
 * soldiers and the gold that would end it now. Loading reads the queue's full length once; from
 * then on each tick asks the queue for the seconds left and derives bar, clock and price from that
 * one number. Running out of time and paying both end in closeHandle, which steps back one popup
 * or opens ProductionSoldiersView for the same building.
 */
#include "view/popup/army/MakingSoldierView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/army/ProductionSoldiersView.h"
#include "view/popup/army/TroopLooks.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <climits>
#include <cmath>

static constexpr Size barSize{436, 14};

MakingSoldierView* MakingSoldierView::create(const std::string& armyId, int qid, int buildKey)
{
    return createWith<MakingSoldierView>(&MakingSoldierView::load, armyId, qid, buildKey);
}

bool MakingSoldierView::load(const std::string& armyId, int qid, int buildKey)
{
    ArcPopupBaseView::init(5);
    m_qid = qid;
    m_buildKey = buildKey;
    useSheets(this, {4});
    loadLayout(this, "MakingSoldierView", Director::shared()->getWinSize());
    if (const QueueInfo* queue = QueueController::getQueue(qid))
        m_totalTime = static_cast<int>(queue->updateTime - queue->startTime);
    // The direct call fills the bar, the clock and the price at once, without waiting for the
    // first tick.
    tickOnStage(this, &MakingSoldierView::updateTime);
    updateTime(0);
    m_btnLabel->setString(localText("104903"));

    const TrainingBuilding building(buildKey);
    const ArmyInfo& kind = *building.record(armyId);
    if (kind.finishTime == 0)
    {
        LOG_INFO("error have no making soldier");
        return false;
    }
    m_desLabel->setString(kind.getDesc());
    addPicture(building, kind);
    return true;
}

void MakingSoldierView::addPicture(const TrainingBuilding& building, const ArmyInfo& kind)
{
    const bool isEngine = building.type() == FunBuildController::siegeWorkshop;
    // The calls with true and false enclose the creation of the sprite, whose picture is on the
    // building's own sheet. A fort skips both.
    if (!building.isFort())
        CCLoadSprite::doResourceByCommonIndex(building.sheet(), true);
    Sprite* picture = CCLoadSprite::createSprite(kind.getBodyIcon());
    picture->setPosition(isEngine ? Point(-60, 130) : Point(0, building.isFort() ? 93 : 168));
    m_soldierNode->addChild(picture);
    m_soldierBg->setVisible(!isEngine);
    if (building.isFort())
        addWorkshopFire(m_soldierNode, {0, 65});
    else
        CCLoadSprite::doResourceByCommonIndex(building.sheet(), false);
}

// Bindings

bool MakingSoldierView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_killCDBtn, m_desLabel, m_timeTxt, m_btnLabel, m_inBtnGoldNum, m_soldierNode,
                 m_timeProgress, m_soldierBg);
}

ControlHandler MakingSoldierView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("killCDClick", &MakingSoldierView::killCDClick);
}

// Data

int MakingSoldierView::getGoldByTime(int seconds)
{
    // The price is seconds / (k1 * hours ^ (k2 / 100)), with k1 and k2 cut to whole numbers first.
    // With k1 = 60 and k2 = 50, 14400 seconds are 4 hours, one gold covers 60 * 2 = 120 seconds,
    // and the price is 120.
    if (seconds <= 0)
        return 0;
    auto& factors = GlobalData::shared()->goldTimeFactors;
    const auto hours = static_cast<float>(seconds / 3600.0);
    const auto exponent = static_cast<float>(std::trunc(factors["k2"]) / 100.0);
    const float secondsForOne = std::trunc(factors["k1"]) * std::pow(hours, exponent);
    // A k1 below 1 is cut to 0 and would lead to a division by zero, so the lowest price is given
    // instead.
    if (secondsForOne <= 0)
        return 1;
    // Clamped while still a double, because casting a value beyond the range of int is undefined.
    // Any time left costs at least 1.
    return static_cast<int>(std::clamp<double>(seconds / static_cast<double>(secondsForOne), 1, INT_MAX));
}

int MakingSoldierView::secondsLeft() const
{
    QueueInfo* queue = QueueController::getQueue(m_qid);
    // A queue that is gone counts as finished, so updateTime closes the popup.
    return queue ? static_cast<int>(queue->updateTime - queue->getTime()) : 0;
}

void MakingSoldierView::updateTime(float /*seconds*/)
{
    const int left = secondsLeft();
    if (left <= 0)
    {
        unschedule(&MakingSoldierView::updateTime);
        m_killCDBtn->setEnabled(false);
        return closeHandle();
    }
    // With 90 of 120 seconds left, toCome is 0.75 and the bar is 0.25 * 436 = 109 wide. A total of
    // 0 never reaches the division, since a positive left is not below it.
    const float toCome = left < m_totalTime ? static_cast<float>(static_cast<double>(left) / m_totalTime) : 1;
    m_timeProgress->setContentSize({(1 - toCome) * barSize.width, barSize.height});
    m_inBtnGoldNum->setString(CC_ITOA(getGoldByTime(left)));
    m_timeTxt->setString(CC_SECTOA(left));
}

// Handlers

void MakingSoldierView::killCDClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The price is worked out anew from the time left at the click, not taken from the label.
    QueueController::getInstance()->startCCDQueue(m_qid, "", false, getGoldByTime(secondsLeft()), "",
                                                  TrainingBar::speedUpKind);
    closeHandle();
}

void MakingSoldierView::pressReturn()
{
    tellGuide("SO_back");
    PopupViewController::getInstance()->removeAllPopupView();
}

void MakingSoldierView::closeHandle()
{
    // Going back may release this view, and m_buildKey is still read afterwards.
    const KeepAlive keepAlive(this);
    PopupViewController* popups = PopupViewController::getInstance();
    if (popups->goBackPopupView() == -1)
        popups->addPopupInView(ProductionSoldiersView::create(m_buildKey));
}
