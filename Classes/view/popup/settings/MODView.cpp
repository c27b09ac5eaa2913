/*
 * Shows a moderator the countdown to his next gold, lets him collect it, and opens the manager
 * popup for senior ones. The server's answer puts the amount and the next time into ModController;
 * update compares that time with the game's clock on each tick and sets the button and the text. A
 * successful claim leads to a new request for the same data, which starts the next countdown.
 * Until the first answer the button stays disabled, whatever ModController still holds.
 */
#include "view/popup/settings/MODView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/ModeratorCommands.h"
#include "controller/LocalController.h"
#include "controller/ModController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "view/popup/settings/MODManagerPopUpView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <cmath>

/** Milliseconds until the gold can be collected. */
static double timeLeft()
{
    // Becomes negative once the time has passed. The fraction is dropped, so 1500.7 gives 1500.
    return std::trunc(ModController::getInstance()->m_nextGoldTime -
                      WorldController::getInstance()->getTime());
}

MODView* MODView::create()
{
    return createWith<MODView>(&MODView::init);
}

bool MODView::init()
{
    if (!load("MODView", OnPads::asOnPhones))
        return false;
    setTitleName(localText("132005"));
    CCCommonUtils::setButtonTitle(m_rewardBtn, localText("132008"));
    CCCommonUtils::setButtonTitle(m_managerBtn, localText("132009"));
    CCCommonUtils::setButtonTitle(m_listBtn, localText("132024"));
    constexpr int seniorModerator = 4;
    // Only a gmFlag of exactly 4 shows the two buttons that lead to other moderators.
    const bool isSenior = player().gmFlag == seniorModerator;
    m_managerBtn->setVisible(isSenior);
    m_listBtn->setVisible(isSenior);

    m_introText1->setString(localText("132010"));
    // Measured after the text is set, because the height depends on how many lines the translation
    // takes.
    const float height = std::trunc(m_introText1->getShownSize().height);
    m_introText2->setString(localText("132011"));
    // With the first text at y 300 and 80 high, the second goes to 300 - 80 - 40 = 180. Both then
    // move by the same growth, so the gap stays.
    m_introText2->setPositionY(m_introText1->getPositionY() - height - 40);
    m_introText1->moveBy(0, -getGrowth());
    m_introText2->moveBy(0, -getGrowth());
    addFires();
    getRewardData();
    // Sets the button at once instead of leaving it as the layout has it until the first tick. The
    // argument is not used.
    update(1);
    tickOnStage(this, &MODView::update, 0);
    return true;
}

bool MODView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
               .MEMBERS(m_rewardBtn, m_managerBtn, m_listBtn, m_timeText, m_introText1, m_introText2) ||
           ModeratorPanel::onAssignCCBMemberVariable(target, name, node);
}

ControlHandler MODView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickReward", &MODView::onClickReward)
        .does("onClickMODManager", &MODView::onClickMODManager)
        .does("onClickMODList", &MODView::onClickMODList);
}

// The gold

void MODView::getRewardData()
{
    request(this, new MODRewardInfoCommand).then(&MODView::getRewardDataBack);
}

void MODView::getRewardDataBack(ValueDict* reply)
{
    // Set before the call to update below, which would otherwise keep the button disabled and
    // leave the text alone.
    m_rewardInfoReady = true;
    ModController* moderation = ModController::getInstance();
    moderation->m_goldAmount = reply->getInt("modGoldAmount");
    // The time of the last collection plus the waiting time, in milliseconds: 1000000 and 3600000
    // give 4600000.
    moderation->m_nextGoldTime =
        reply->getDouble("lastModGoldGetTime") + reply->getDouble("modGoldGetTimeInterval");
    update(1);
}

/** The button changes only with its state: disabled for a moment, it would lose the finger on it. */
void MODView::update(float /*seconds*/)
{
    const ModController* moderation = ModController::getInstance();
    const double left = timeLeft();
    // A next time of 0 needs its own test: the time left would then be negative and look like gold
    // that is ready.
    m_rewardBtn->setEnabled(m_rewardInfoReady && moderation->m_nextGoldTime != 0 && left <= 0);
    if (!m_rewardInfoReady)
        return;
    // The countdown takes whole seconds, so 90500 milliseconds are passed as 90. Once the gold is
    // ready the text is emptied.
    m_timeText->setString(
        left <= 0 ? ""
                  : localText("132006", {CCCommonUtils::timeLeftToCountDown(static_cast<int>(left / 1000)),
                                         CC_ITOA(moderation->m_goldAmount)}));
}

void MODView::onClickReward(RefObject* /*sender*/, unsigned /*event*/)
{
    // The time is tested again here, and a claim still under way blocks a second one.
    if (timeLeft() >= 0 || m_rewardSent)
        return;
    // Set before the request goes out, so that a quick second tap finds it.
    m_rewardSent = true;
    request(this, new MODRewardCommand).orElse(&MODView::claimFailed).then(&MODView::getRewardBack);
}

/** He may claim again, unless the lost answer has brought the gold. */
void MODView::claimFailed(RefObject* result)
{
    m_rewardSent = false;
    // After a lost answer it is unknown whether the claim went through. If it did, the fresh data
    // moves the next time ahead and update disables the button again.
    if (isLostAnswer(result))
        getRewardData();
}

void MODView::getRewardBack(RefObject* /*result*/)
{
    // The answer to the claim is not read; amount and next time come from asking anew.
    getRewardData();
}

// The other moderators

void MODView::onClickMODManager(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(MODManagerPopUpView::create(0));
}

void MODView::onClickMODList(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(MODManagerPopUpView::create(1));
}
