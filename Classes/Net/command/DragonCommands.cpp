/*
 * Handles the first dragon egg, from clicks to hatching, and the feeding and selling of owned
 * dragons. The egg's fetch time in `GlobalData` is the shared state: the telephone's notice is
 * planned from it, and fetching the dragon resets it to 0. Replies about owned dragons go
 * unchanged to the `DragonController`.
 */
#include "Net/command/DragonCommands.h"

#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/DragonController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/RewardKinds.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/dragons/DragonGetCdPopView.h"
#include "view/popup/hud/UIComponent.h"

void takeDragonGifts(ValueArray* rewards)
{
    PortActController::getInstance()->flyToolReward(rewards, true);
    // All rewards fly, but only those with a `value` record are added to the bag.
    for (const ValueDict* reward : recordsOf(rewards))
        if (const ValueDict* item = reward->getDict("value"))
            takeItem(item);
}

// The first egg

ClickDragonEggCmd::ClickDragonEggCmd(int isCrit) : DragonEggCommand("dragon.egg.click")
{
    putParam("isCrit", isCrit);
}

void planEggNotice()
{
    constexpr int eggReadyNotice = 210002;
    const int left = secondsUntil(GlobalData::shared()->dragonEggFetchTime);
    // The old notice is cancelled first, so that replanning does not leave two for one egg. With
    // 600 seconds left a new one is set for 600; with a time already past, cancelling is all that
    // happens.
    CCDevice::cancelNotice(eggReadyNotice);
    if (left > 0)
        CCDevice::pushNotice(eggReadyNotice, left, localText("7100180"), "", "");
}

void GetDragonEggCmd::take(ValueDict* params)
{
    GlobalData::shared()->dragonEggFetchTime = 0;
    UIComponent::getInstance()->checkAddDragonGetTips();
    // The cast gives null when another popup, or none, is on top, so only the egg's own window is
    // closed.
    if (auto* egg =
            dynamic_cast<DragonGetCdPopView*>(PopupViewController::getInstance()->getCurrentPopupView()))
        egg->closeSelf();
    ValueArray* rewards = params->getArray("reward");
    if (!rewards)
        return;
    takeDragonGifts(rewards);
    SoundController::sharedSound()->playEffects("city_complete");
    post(ToolController::refreshToolData);
    // The fetch time is 0 by now, so this only cancels the notice.
    planEggNotice();
}

// The dragons that the player owns

DragonFeedCommand::DragonFeedCommand(const std::string& uuid, const std::string& key) : CommandBase(key)
{
    putParam("uuid", uuid);
}

// Overrides `takeAnswer` instead of `take`, so replies with an `errorCode` reach the controller
// too. Selling does the same.
void DragonFeedCommand::takeAnswer(ValueDict* params)
{
    DragonController::getInstance()->endFeedDragon(params);
}

DragonSellCommand::DragonSellCommand(const std::string& uuid, const std::string& key) : CommandBase(key)
{
    putParam("uuid", uuid);
}

void DragonSellCommand::takeAnswer(ValueDict* params)
{
    DragonController::getInstance()->endSellDragon(params);
}
