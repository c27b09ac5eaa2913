/*
 * Shows a wheel of twelve awards and runs a spin from the tap on the start button to the claim of
 * the award. The button checks stamina and gold, then posts spinAgreed or opens a confirm dialog;
 * playTruntableGet() answers that notice and sends the request. Success is not reported by a
 * callback: a timer watches m_isAwardPending in the shared controller and turns the wheel only
 * once it is set. That controller also holds cost, free spins, tokens and the award index, and its
 * notices redraw the labels. After the stop, claim() sends a second request, for the type in the
 * cell's table row.
 */
#include "view/popup/TrainDragon/DragonTurntableView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/DragonTurntableCommands.h"
#include "Net/command/StaminaCommands.h"
#include "controller/DragonTurntableController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "view/popup/TrainDragon/DragonActionView.h"
#include "view/popup/TrainDragon/UseGoldConfirmDialog.h"
#include "view/popup/buildings/UnlockItemInfoView.h"
#include "view/popup/items/StaminaInfoView.h"
#include "view/popup/items/UseEneryToolsPopView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
using Wheel = DragonTurntableController;

Wheel* wheel()
{
    return Wheel::getInstance();
}

// Rows are numbered like m_cells, from award_0 to award_11, so the icon, the item shown on a touch
// and the type that is claimed belong to the same cell.
std::string propOfCell(int index, const char* key)
{
    return CCCommonUtils::getPropById("award_" + std::to_string(index), key);
}

ToolInfo& itemOfCell(int index)
{
    return toolOf(wholeOf(propOfCell(index, "itemId")));
}

// The check before a spin, the label, the request and the refund all read the price here, so they
// agree on the amount.
int staminaPrice()
{
    return rowOf("DragonAction")->getInt("stamina");
}
} // namespace

DragonTurntableView* DragonTurntableView::create(int dragonPos)
{
    // init is overloaded, since the class also brings in the init of its base. The cast picks the
    // one that takes a position.
    return createWith<DragonTurntableView>(
        static_cast<bool (DragonTurntableView::*)(int)>(&DragonTurntableView::init), dragonPos);
}

bool DragonTurntableView::init(int dragonPos)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {507, 305});
    // The layout fills the Bound members, so whatever touches the cells, labels or button has to
    // come after it.
    loadLayout(this, "DragonTurntable");
    setTitleName(localText("180037"));
    for (int i = 0; i < cellCount; ++i)
        changeSelectPostion(i, false);

    auto* dragons = TrainDragonController::getInstance();
    dragons->initDragonVector();
    // Positions count from 1 and the vector from 0, so position 1 reads element 0. Outside the
    // list m_dragonInfo keeps its default. It is a copy, so a later rebuild of the list does not
    // change it.
    if (dragonPos >= 1 && dragonPos <= static_cast<int>(dragons->m_dragonList.size()))
        m_dragonInfo = dragons->m_dragonList[dragonPos - 1];
    setUserInfo(nullptr);
    setRewardIcon();
    setCostInfo(nullptr);

    touchesOnStage(this, 1, Swallow::yes);
    // This notice sends a request, so it is registered with Missed::forget. The others keep the
    // default.
    observeOnStage(this, spinAgreed, &DragonTurntableView::playTruntableGet, Missed::forget);
    observeOnStage(this, Wheel::refreshCostInfo, &DragonTurntableView::setCostInfo);
    observeOnStage(this, Wheel::updateUserInfo, &DragonTurntableView::setUserInfo);
    observeOnStage(this, WorldController::staminaChange, &DragonTurntableView::setUserInfo);
    observeOnStage(this, Wheel::getLastReward, &DragonTurntableView::getLastRewardInfo);
    return true;
}

// Bindings

bool DragonTurntableView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_iconNode0", m_cells, &Cell::icon)
        .asFamily("m_selectSpr0", m_cells, &Cell::light)
        .asFamily("m_touchNode0", m_cells, &Cell::touchArea)
        .asFamily("m_effectNode0", m_cells, &Cell::effect)
        .MEMBERS(m_headNode, m_lvLabel, m_percentLabel, m_processbar, m_defSprNode, m_resNum, m_goldNum,
                 m_startBtn);
}

ControlHandler DragonTurntableView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onStartBtnClick", &DragonTurntableView::onStartBtnClick);
}

// What it shows

void DragonTurntableView::setRewardIcon()
{
    for (int i = 0; i < cellCount; ++i)
    {
        m_cells[i].icon->removeAllChildren();
        m_cells[i].icon->addChild(CCLoadSprite::createSprite(itemOfCell(i).icon + ".png"));
    }
}

void DragonTurntableView::setCostInfo(RefObject* /*object*/)
{
    // playTruntableGet() uses the same test to decide what it charges, so the label and the
    // request agree.
    m_goldNum->setString(wheel()->m_restFreeTime != 0 ? localText("180040") : CC_ITOA(wheel()->m_goldCost));
    m_resNum->setString(CC_ITOA(staminaPrice()));
    CCCommonUtils::setButtonTitle(m_startBtn, localText("180039"));
}

void DragonTurntableView::setUserInfo(RefObject* /*object*/)
{
    const int stamina = WorldController::getInstance()->currentStamina;
    const int most = GlobalData::shared()->worldConfig.staminaMax;
    m_percentLabel->setString(std::to_string(stamina) + "/" + std::to_string(most));
    // The bar is capped at full while the label is not: 120 of 100 reads "120/100" with a scale of
    // 1. A maximum of zero gives an empty bar instead of a division by zero.
    m_processbar->setScaleX(most > 0 ? static_cast<float>(std::min(stamina, most)) / most : 0);

    m_lvLabel->setString(std::to_string(player().level));
    m_headNode->removeAllChildren();
    m_headNode->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(player().pic + ".png"), 100));

    m_defSprNode->removeAllChildren();
    for (int i = 0; i < wheel()->m_defenceNum; ++i)
    {
        Sprite* token = CCLoadSprite::createSprite("item524.png");
        token->setScale(0.6f);
        // Tokens stand in a row, 63 apart: the third one is at 126.
        token->setPositionX(static_cast<float>(i * 63));
        m_defSprNode->addChild(token);
    }
}

// A spin

void DragonTurntableView::onStartBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Stamina is tested first, so a player who lacks it is led to refill it before gold is looked
    // at.
    if (WorldController::getInstance()->currentStamina < staminaPrice())
        return popupUseEnergy();
    if (!hasGold(wheel()->m_goldCost))
        return;
    const bool isFree = wheel()->m_restFreeTime > 0;
    const UserDefaults* saved = UserDefaults::shared();
    // dontAsk skips the dialog for both kinds of spin, dontAskWhenFree just for a free one.
    if (saved->getBool(dontAsk) || (isFree && saved->getBool(dontAskWhenFree)))
        return post(spinAgreed);
    openPopup(UseGoldConfirmDialog::create(isFree ? UseGoldConfirmDialog::freeSpin
                                                  : UseGoldConfirmDialog::paidSpin));
}

void DragonTurntableView::popupUseEnergy()
{
    // No popup opens during the tutorial; the guide is set instead.
    if (GuideController::share()->isInTutorial())
        return GuideController::share()->setGuide("");
    auto* tools = ToolController::getInstance();
    // One stamina item of any of the three sizes is enough to offer the player's own items.
    // Without one, the stamina data is requested and the info popup opens.
    for (const int staminaItem : {ItemId::largeStamina, ItemId::stamina, ItemId::smallStamina})
        if (tools->getToolInfoById(staminaItem).getCNT() > 0)
            return openPopup(UseEneryToolsPopView::create());
    (new StaminaInfoCommand)->sendAndRelease();
    openPopup(StaminaInfoView::create());
}

void DragonTurntableView::playTruntableGet(RefObject* /*object*/)
{
    for (int i = 0; i < cellCount; ++i)
        changeSelectPostion(i, false);
    // Keeps a second spin from starting while this one runs. stopAt() frees the button, and so
    // does spinFailed() when the answer is lost.
    m_startBtn->setEnabled(false);
    // Kept from before the request, because refund() runs after the wheel has stopped, when the
    // controller may already hold the cost of the next spin.
    m_paidGold = wheel()->m_restFreeTime != 0 ? 0 : wheel()->m_goldCost;
    wheel()->m_isAwardPending = false; // of a spin that nobody saw to its end
    request(this, new DragonActionRandomCommand(m_dragonInfo.uuid, m_paidGold, staminaPrice()))
        .orElse(&DragonTurntableView::spinFailed)
        .send();
    // The first step raises this to 0 while cell 0 lights up, so the count and the lit cell start
    // level.
    m_stepCount = -1;
    schedule(&DragonTurntableView::runTurntableAct, 0.1f);
}

/** After a refusal it waits for an award until it is closed. */
void DragonTurntableView::spinFailed(RefObject* result)
{
    if (!isLostAnswer(result))
        return;
    unschedule(&DragonTurntableView::runTurntableAct);
    m_startBtn->setEnabled(true);
}

/** Two full turns, each step slower than the one before, and on to the award. */
void DragonTurntableView::runTurntableAct(float /*seconds*/)
{
    constexpr int baseSteps = 2 * cellCount;
    // Until the award is known, the timer just comes back every 0.1 seconds and the wheel stands
    // still.
    if (!wheel()->m_isAwardPending)
        return;
    m_curIndex %= cellCount;
    changeSelectPostion(m_curIndex, true);
    // Adding cellCount before the remainder keeps the index from going negative: at cell 0 this
    // darkens cell 11.
    changeSelectPostion((m_curIndex + cellCount - 1) % cellCount, false);
    ++m_curIndex;
    ++m_stepCount;
    unschedule(&DragonTurntableView::runTurntableAct);
    // For award 5 the count ends at 2 * 12 + 5 = 29, and 29 % 12 is cell 5. Each wait is 0.02
    // seconds longer than the last, up to 28 * 0.02 = 0.56. As the interval changes, the timer is
    // removed and set anew at each step.
    if (m_stepCount < baseSteps + wheel()->m_curAward)
        schedule(&DragonTurntableView::runTurntableAct, static_cast<float>(m_stepCount) * 0.02f);
    else
        stopAt(wheel()->m_curAward);
}

void DragonTurntableView::changeSelectPostion(int index, bool visible)
{
    m_cells[index].light->setVisible(visible);
}

void DragonTurntableView::stopAt(int index)
{
    m_awardIndex = index;
    if (index >= 0 && index < cellCount)
    {
        Node* holder = m_cells[index].effect.operator->();
        holder->removeAllChildren();
        addParticles(holder, "MallBagUse_", 3);
    }
    // Leaves half a second to see the particles before the claim may open a popup over the wheel.
    scheduleOnce(&DragonTurntableView::delayPopupActionView, 0.5f);
    m_curIndex = 0;
    m_stepCount = 0;
    wheel()->m_isAwardPending = false;
    m_startBtn->setEnabled(true);
}

// What it brings

void DragonTurntableView::delayPopupActionView(float /*delay*/)
{
    // Read before claim() sends its request, so that the token won now cannot count as one already
    // held.
    const bool hasAllTokens = wheel()->m_defenceNum >= wheel()->m_maxDefenceNum;
    if (claim(m_awardIndex) != Wheel::defence || !hasAllTokens)
        return;
    hint("180092");
    refund();
}

int DragonTurntableView::claim(int index)
{
    const int type = wholeOf(propOfCell(index, "type"));
    request(this, new DragonActionGetCommand(m_dragonInfo.uuid, type))
        .orElse(&DragonTurntableView::claimFailed)
        .send();
    // These two types need a further choice in a popup of their own; for the others the request is
    // enough.
    if (type == Wheel::steal || type == Wheel::support)
        openPopup(DragonActionView::create(type, m_dragonInfo.uuid));
    return type;
}

/** The list of players has put up a sign until they come. */
void DragonTurntableView::claimFailed(RefObject* /*result*/)
{
    GameController::getInstance()->removeWaitInterface();
}

void DragonTurntableView::refund()
{
    // Gives back locally what the spin took. m_paidGold is 0 after a free spin, so then just the
    // stamina returns. The two notices redraw the gold and, through setUserInfo(), the stamina
    // bar.
    player().gold += m_paidGold;
    post(ResourceInfo::resourcesUpdate);
    WorldController::getInstance()->currentStamina += staminaPrice();
    post(Wheel::updateUserInfo);
}

void DragonTurntableView::getLastRewardInfo(RefObject* /*object*/)
{
    // Claims an award without turning the wheel. The type that claim() returns is not used, so the
    // hint and the refund for full tokens do not apply here.
    if (!wheel()->m_hasLastAward)
        return;
    wheel()->m_hasLastAward = false; // else each further spin would claim it again
    claim(wheel()->m_lastAward);
}

// Looking at an award

int DragonTurntableView::cellUnder(Touch* touch) const
{
    for (int i = 0; i < cellCount; ++i)
        if (isTouchInside(m_cells[i].touchArea, touch))
            return i;
    return -1;
}

bool DragonTurntableView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return cellUnder(touch) >= 0;
}

void DragonTurntableView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The cell under the finger at release counts, not the one first touched: sliding from cell 2
    // to cell 5 shows the item of cell 5.
    const int cell = cellUnder(touch);
    if (cell < 0)
        return;
    ToolInfo& item = itemOfCell(cell);
    openPopup(UnlockItemInfoView::create(item.getName(), localText(item.des), item.icon + ".png"));
}
