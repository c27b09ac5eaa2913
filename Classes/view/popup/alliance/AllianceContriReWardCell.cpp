/*
 * Shows how far the alliance's contribution has come towards its reward stages and lets the player
 * claim the next one. Everything hangs on greenState in the alliance's record, the index of the
 * last stage taken, with -1 for none: the buttons, the ticks and the stage that a claim asks for.
 * onClickGoto sends the claim, and take puts the stage from the reply into the record. It then
 * posts taken, which each cell observes from init on.
 */
#include "view/popup/alliance/AllianceContriReWardCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/NetResult.h"
#include "Net/command/AllianceRewardCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfo.h"
#include "view/popup/alliance/RwdShowView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <utility>

AllianceContriReWardCell* AllianceContriReWardCell::create()
{
    return createWith<AllianceContriReWardCell>(&AllianceContriReWardCell::init);
}

bool AllianceContriReWardCell::init()
{
    loadLayout(this, "AllianceContriReWardCell");
    setData();
    for (Slot& slot : m_slots)
        slot.giftIconBtn->setOpacity(1); // unseen, and still touched
    observeOnStage(this, taken, &AllianceContriReWardCell::updateData);
    return true;
}

bool AllianceContriReWardCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The layout counts its buttons through both slots: 0 and 1 are the first slot's explaining
    // and receiving button, 2 and 3 the second's. The handlers below follow the same numbering.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_Description, m_contriProgress)
        .as("m_giftCount0", m_slots[0].giftCount)
        .as("m_giftCount1", m_slots[1].giftCount)
        .as("m_getGiftBtn0", m_slots[0].explainBtn)
        .as("m_getGiftBtn1", m_slots[0].receiveBtn)
        .as("m_getGiftBtn2", m_slots[1].explainBtn)
        .as("m_getGiftBtn3", m_slots[1].receiveBtn)
        .as("m_giftIcon0", m_slots[0].giftIcon)
        .as("m_giftIcon1", m_slots[1].giftIcon)
        .as("m_giftIconBtn0", m_slots[0].giftIconBtn)
        .as("m_giftIconBtn1", m_slots[1].giftIconBtn)
        .MEMBERS(m_bar);
}

ControlHandler AllianceContriReWardCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickReceiveReward0", &AllianceContriReWardCell::onExplain)
        .does("onClickReceiveReward1", &AllianceContriReWardCell::onClickGoto)
        .does("onClickReceiveReward2", &AllianceContriReWardCell::onExplain)
        .does("onClickReceiveReward3", &AllianceContriReWardCell::onClickGoto)
        .does("onClickShowInfor0", &AllianceContriReWardCell::onClickShowInfor0)
        .does("onClickShowInfor1", &AllianceContriReWardCell::onClickShowInfor1);
}

// The slot after the last one taken: -1 gives 0, and 0 gives 1. When none is left, or the state is
// below -1, it gives slotCount, which matches no slot.
int AllianceContriReWardCell::nextSlot()
{
    const int taken = AllianceInfo::own().greenState + 1;
    return taken >= 0 && taken < slotCount ? taken : slotCount;
}

void AllianceContriReWardCell::setData()
{
    const AllianceInfo& alliance = AllianceInfo::own();
    m_Description->setString(localText("77000070"));
    std::vector<std::string> thresholds = CCCommonUtils::splitString(alliance.allianceContributionList, "|");
    // The last threshold stands for the full bar, so the list has to rise.
    const float full = thresholds.empty() ? 0 : static_cast<float>(integerOf(thresholds.back()));
    // Without thresholds the share is 0, which avoids a division by zero.
    const float share = full > 0 ? static_cast<float>(alliance.allianceCurrentContribution) / full : 0;
    // 552 is the width of the full bar. With thresholds "100|300" and a contribution of 150 the
    // share is 0.5 and the bar 276 wide; more than 300 does not lengthen it further.
    m_bar->setContentSize({552 * std::clamp(share, 0.f, 1.f), m_bar->getContentSize().height});

    // Filled up with empty texts, so that the loop can index every slot. An empty one never counts
    // as next.
    thresholds.resize(std::max<size_t>(thresholds.size(), slotCount));
    for (int i = 0; i < slotCount; ++i)
    {
        Slot& slot = m_slots[i];
        slot.giftCount->setString(thresholds[i]);
        const bool isNext = i == nextSlot() && !thresholds[i].empty();
        // With "100|300" and 150 contributed, a state of -1 lets the first slot receive, while the
        // second shows no button. At state 0 the second is next, but 300 is not reached, so it
        // shows the explaining button. showRewards uses canReceive, too.
        slot.canReceive = isNext && integerOf(thresholds[i]) <= alliance.allianceCurrentContribution;
        const std::pair<Button*, bool> buttons[] = {{slot.explainBtn, isNext && !slot.canReceive},
                                                    {slot.receiveBtn, slot.canReceive}};
        for (const auto& [button, isShown] : buttons)
        {
            // A button that the layout does not have is passed over.
            if (!button)
                continue;
            button->setVisible(isShown);
            button->setEnabled(isShown);
            CCCommonUtils::setButtonTitle(button, localText("105036"));
        }
    }
    showIcons();
}

void AllianceContriReWardCell::showIcons()
{
    for (int i = 0; i < slotCount; ++i)
    {
        Bound<Node>& holder = m_slots[i].giftIcon;
        // Runs again with each setData, so the earlier pictures have to go first.
        holder->removeAllChildren();
        holder->addChild(CCLoadSprite::createSprite("item302.png"));
        // Ticks the stages up to the last one taken; at -1 there is none.
        if (i <= AllianceInfo::own().greenState)
            holder->addChild(CCLoadSprite::createSprite("green_yes.png"));
    }
}

void AllianceContriReWardCell::onExplain(RefObject* /*sender*/, unsigned /*event*/)
{
    hint("77000070");
}

void AllianceContriReWardCell::onClickGoto(RefObject* /*sender*/, unsigned /*event*/)
{
    // Asks for the next stage whichever slot was pressed. The two agree because setData shows a
    // receiving button only on the next slot.
    request(this, new AllianceContriReceiveRewardCommand(AllianceInfo::own().greenState + 1))
        .then(&AllianceContriReWardCell::claimed);
}

void AllianceContriReWardCell::take(RefObject* result)
{
    // Ignores a null result and one of another type.
    auto* reply = dynamic_cast<NetResult*>(result);
    if (!reply)
        return;
    ValueDict* params = CCCommonUtils::castDict(reply->getData());
    AllianceInfo& alliance = AllianceInfo::own();
    const int stage = params->getInt("greenState");
    // Stores the new stage and tells whether the record had it already.
    const bool isKnown = std::exchange(alliance.greenState, stage) == stage; // from the log-in data
    PortActController::getInstance()->endTimeRwd(params);
    hint("5000302");
    // Counts a claimed reward off just once: going from stage 0 to 1 turns 2 waiting rewards into
    // 1, while a record already at 1 leaves the number alone. It does not fall below 0.
    if (!isKnown)
        alliance.allianceContributionRewardNum = std::max(alliance.allianceContributionRewardNum - 1, 0);
    // Sent after the stage and the number are written, since the receivers may read both.
    post(taken);
    post(AllianceManager::helpNumChange);
    post(PortActController::cargoRewardEnd, result);
}

// Slots are separated by semicolons and the rewards within one by bars: "a|b;c" gives the first
// slot a and b, the second c. The slot must be below slotCount.
void AllianceContriReWardCell::showRewards(int slot)
{
    const AllianceInfo& alliance = AllianceInfo::own();
    std::vector<std::string> lists = CCCommonUtils::splitString(alliance.allianceContributionRewardList, ";");
    // Makes sure that the slot has an entry, if only an empty one.
    lists.resize(std::max<size_t>(lists.size(), slotCount));
    PopupViewController::getInstance()->addPopupView(
        RwdShowView::create(CCCommonUtils::splitString(lists[slot], "|"), m_slots[slot].canReceive,
                            std::to_string(alliance.greenState + 1), RwdShowView::contribution),
        true);
}
