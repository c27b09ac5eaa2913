/*
 * Shows the alliance's sign-in rewards: up to three slots, each opening once enough members have
 * signed in, and a progress bar. setData derives the state from the reward track, the sign count
 * and the player's reward log, and picks at most one slot to act on. That slot's button either
 * claims the reward or, for the leader, sends a reminder to the members. m_remindIndex tells the
 * two apart when the button is tapped, and m_rewardCondition holds the threshold to claim. After a
 * claim, take updates the log and the counters and then posts the notices that refresh the views.
 */
#include "view/popup/alliance/AllianceSignItemCell02.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/NetResult.h"
#include "Net/command/AllianceRewardCommands.h"
#include "Net/command/MailSendCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/RwdShowView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <utility>

namespace
{
constexpr const char* reminderTime = "AllianceSignSendMassage";

ValueDict* track()
{
    // Null when there is no reward data. Of its keys, "k0" is the number of slots, "k1" to "k3"
    // are the thresholds, and "r" with a threshold gives that slot's rewards.
    return AllianceInfo::own().signrewards;
}

/** "threshold_alliance", the latest first. */
std::vector<std::string> signInLog()
{
    return CCCommonUtils::splitString(player().allianceSignRewardLog, ",");
}

void showIcon(Node* holder, const char* frame)
{
    holder->removeAllChildren();
    holder->addChild(CCLoadSprite::createSprite(frame));
}
} // namespace

AllianceSignItemCell02* AllianceSignItemCell02::create()
{
    return createWith<AllianceSignItemCell02>(&AllianceSignItemCell02::init);
}

bool AllianceSignItemCell02::init()
{
    CCBLoadFile("AllianceSignItemCell02", this, this);
    for (Slot& slot : m_slots)
    {
        slot.giftIconBtn->setOpacity(1); // unseen, and still touched
        CCCommonUtils::setButtonTitle(slot.rewardButton, localText("5000109"));
        CCCommonUtils::setButtonTitle(slot.unrewardButton, localText("5000109"));
    }
    setData();
    observeOnStage(this, taken, &AllianceSignItemCell02::updateData);
    return true;
}

bool AllianceSignItemCell02::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_giftCount0", m_slots, &Slot::giftCount)
        .asFamily("m_rewardButton0", m_slots, &Slot::rewardButton)
        .asFamily("m_unrewardButton0", m_slots, &Slot::unrewardButton)
        .asFamily("m_giftIconBtn0", m_slots, &Slot::giftIconBtn)
        .asFamily("m_giftIcon0", m_slots, &Slot::giftIcon)
        .asFamily("m_gift0", m_slots, &Slot::gift)
        .asFamily("m_isRes0", m_slots, &Slot::isRes)
        .MEMBERS(m_Description, m_progressNode, m_bar, m_barEnd);
}

ControlHandler AllianceSignItemCell02::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickReceiveReward0", &AllianceSignItemCell02::onClickReceiveReward)
        .does("onClickReceiveReward1", &AllianceSignItemCell02::onClickReceiveReward)
        .does("onClickReceiveReward2", &AllianceSignItemCell02::onClickReceiveReward)
        .does("onClickReward0", &AllianceSignItemCell02::onClickReward)
        .does("onClickReward1", &AllianceSignItemCell02::onClickReward)
        .does("onClickReward2", &AllianceSignItemCell02::onClickReward)
        .does("onClickShowInfor0", &AllianceSignItemCell02::onClickShowInfor1)
        .does("onClickShowInfor1", &AllianceSignItemCell02::onClickShowInfor2)
        .does("onClickShowInfor2", &AllianceSignItemCell02::onClickShowInfor3);
}

// What is known

bool AllianceSignItemCell02::isLeader()
{
    return AllianceInfo::own().leaderUid == player().uid;
}

bool AllianceSignItemCell02::wasReminderSentToday()
{
    // The time is kept on the device under one key, with no account or alliance in it.
    const int sent = UserDefaults::shared()->getInt(reminderTime);
    // Calendar days are compared, not 24 hours: a reminder sent shortly before the day changes can
    // be repeated shortly after. A value below 1 means that none was sent yet.
    return sent >= 1 &&
           CCCommonUtils::timeStampToYMD(sent) == CCCommonUtils::timeStampToYMD(integerOf(Clock::now()));
}

void AllianceSignItemCell02::noteReminder()
{
    UserDefaults::shared()->setInt(reminderTime, static_cast<int>(Clock::now()));
}

CommandBase* AllianceSignItemCell02::createReminder()
{
    return new MailUnSignSendCommand(localText("77000015"), "盟主通知", localText("77000016"),
                                     AllianceInfo::own().uid, "", 31, true);
}

std::string AllianceSignItemCell02::thresholdOf(int slot)
{
    // Slots count from 0 and the keys from 1, so slot 0 reads "k1". Without a track the text is
    // empty.
    return track() ? track()->getText("k" + std::to_string(slot + 1)) : "";
}

int AllianceSignItemCell02::lastTaken(int count)
{
    const std::vector<std::string> log = signInLog();
    // The newest entry is the furthest reward taken. With thresholds 10, 20 and 30 and the log
    // "20_7,10_7", the front entry gives 20 and so slot 1. An empty log or an unknown threshold
    // gives -1, which makes slot 0 the next one.
    for (int slot = 0; slot < count && !log.empty(); ++slot)
        if (integerOf(thresholdOf(slot)) == integerOf(log.front()))
            return slot;
    return -1;
}

bool AllianceSignItemCell02::hasSignedInElsewhere()
{
    return std::ranges::any_of(signInLog(),
                               [](const std::string& entry)
                               {
                                   const auto fields = CCCommonUtils::splitString(entry, "_");
                                   // A single entry from another alliance is enough to bar
                                   // claiming here. Entries without an alliance part are passed
                                   // over.
                                   return fields.size() > 1 && fields[1] != AllianceInfo::own().uid;
                               });
}

// What shows

void AllianceSignItemCell02::setData()
{
    // Cleared before the check for a track, so that without one no slot still passes for claimable
    // in getGuideNodeByBtn.
    for (Slot& slot : m_slots)
        slot.canReceive = false;
    if (!track())
        return;
    // There are three slots in the layout, so a larger "k0" must not lead the loop past m_slots.
    const int count = std::clamp(track()->getInt("k0"), 0, slotCount);
    const int next = lastTaken(count) + 1;
    // With thresholds 10, 20 and 30, the first one taken and 22 members signed in, next is 1 and
    // 20 <= 22 makes it reached; m_rewardCondition becomes "20". When every slot is taken, next
    // equals count and the first test keeps thresholdOf from being asked for a slot that does not
    // exist.
    const bool isReached = next < count && integerOf(thresholdOf(next)) <= AllianceInfo::own().signcount;
    m_canClaimHere = !hasSignedInElsewhere();
    m_rewardCondition = isReached ? thresholdOf(next) : "";
    // Back to claiming; showReminder sets it again if the next slot is to remind.
    m_remindIndex = -1;
    m_Description->setString(localText(m_canClaimHere ? "77000029" : "77000031"));

    for (int i = 0; i < count; ++i)
    {
        Slot& slot = m_slots[i];
        slot.giftCount->setString(thresholdOf(i));
        showIcon(slot.giftIcon, "item302.png");
        // Every slot first gets its resting look: taken ones a tick, the others the unreward
        // button. The one slot to act on is changed after the loop, so the order matters.
        slot.gift->setVisible(false);
        slot.rewardButton->setVisible(true);
        slot.rewardButton->setEnabled(false);
        slot.unrewardButton->setVisible(i >= next);
        slot.isRes->removeAllChildren();
        if (i < next)
            showIcon(slot.isRes, "green_yes.png");
    }
    // Rewards are taken in order, so just the next slot can become active. One that is reached but
    // barred by a sign-in elsewhere goes to showReminder too, and when all are taken neither
    // branch runs.
    if (isReached && m_canClaimHere)
        showReceivable(m_slots[next]);
    else if (next < count)
        showReminder(next);
    showProgress();
}

void AllianceSignItemCell02::showReceivable(Slot& slot)
{
    slot.canReceive = true;
    slot.gift->setVisible(true);
    slot.rewardButton->setEnabled(true);
    // The title is set again because showReminder may have put the leader's text on this button.
    CCCommonUtils::setButtonTitle(slot.rewardButton, localText("5000109"));
    slot.unrewardButton->setVisible(false);
}

/** The next slot is not open yet: its button is the leader's to remind the members, widened to its text. */
void AllianceSignItemCell02::showReminder(int index)
{
    Slot& slot = m_slots[index];
    m_remindIndex = index;
    slot.gift->setVisible(true);
    if (!isLeader())
    {
        // A member who is not the leader has nothing to send, so he keeps the plain unreward
        // button; m_remindIndex is set for him as well, but the button that uses it is hidden.
        slot.rewardButton->setVisible(false);
        CCCommonUtils::setButtonTitle(slot.unrewardButton, localText("5000109"));
        return;
    }
    CCCommonUtils::setButtonTitle(slot.rewardButton, localText("77000017"));
    const Size size(SystemLabel::measure(localText("77000017"), "", 20).width + 50,
                    slot.rewardButton->getContentSize().height);
    slot.rewardButton->setPreferredSize(size);
    // The outer ones stay on the screen.
    const float right = Director::shared()->getWinSize().width - size.width / 2 - 30;
    // Middles of the buttons in screen coordinates. In a window 640 wide, a button of 200 gets 100
    // on the left and 640 - 100 - 30 = 510 on the right, so it ends at 610. The 0 is a filler: the
    // middle button keeps its place.
    const float places[slotCount] = {size.width / 2, 0, right};
    // Positions are relative to the parent, so the screen coordinate has to be converted first.
    // Just x is taken, and the height in the layout stays.
    if (Node* parent = slot.rewardButton->getParent(); parent && index != 1)
        slot.rewardButton->setPositionX(parent->convertToNodeSpace({places[index], size.height / 2}).x);
    slot.rewardButton->setVisible(true);
    slot.rewardButton->setEnabled(!wasReminderSentToday());
    slot.unrewardButton->setVisible(false);
}

void AllianceSignItemCell02::showProgress()
{
    // At least 1, so that a missing or zero last threshold does not divide by zero.
    const int full = std::max(track()->getInt("k3"), 1);
    const float share = static_cast<float>(static_cast<double>(AllianceInfo::own().signcount) / full);
    // The bar stops at its full length: 15 of 30 gives 0.5, and 45 of 30 gives 1.5, which is cut
    // to 1. The end piece appears from a share of 1 on.
    m_bar->setScaleX(std::clamp(share, 0.f, 1.f));
    m_barEnd->setVisible(share >= 1);
}

Node* AllianceSignItemCell02::getGuideNodeByBtn() const
{
    // setData leaves at most one slot claimable, so the first match is the one. Null means there
    // is nothing to point the guide at.
    const auto open = std::ranges::find(m_slots, true, &Slot::canReceive);
    return open != m_slots.end() ? open->rewardButton.getObject() : nullptr;
}

// Handlers

void AllianceSignItemCell02::onClickReceiveReward(RefObject* /*sender*/, unsigned /*event*/)
{
    // A negative index means that the enabled button is a claim, and the threshold set by setData
    // goes with the request. Otherwise the same button is the leader's reminder.
    if (m_remindIndex < 0)
    {
        request(this, new AllianceSignReceiveRewardCommand(m_rewardCondition))
            .then(&AllianceSignItemCell02::claimed);
        return;
    }
    request(this, createReminder()).then(&AllianceSignItemCell02::setBtnState);
}

void AllianceSignItemCell02::setBtnState(RefObject* /*result*/)
{
    // Noted once the answer has come, not when the button is tapped. setData may have run in
    // between and reset the index, so it is checked before use.
    noteReminder();
    if (m_remindIndex >= 0)
        m_slots[m_remindIndex].rewardButton->setEnabled(false);
}

void AllianceSignItemCell02::take(RefObject* result)
{
    auto* reply = dynamic_cast<NetResult*>(result);
    if (!reply)
        return;
    ValueDict* params = CCCommonUtils::castDict(reply->getData());
    const std::string log = params->getText("alsignrewardlog");
    // The exchange stores the new log and compares the old one with it. Going from "10_7" to
    // "20_7,10_7" is a new reward and lowers the open count by one; an unchanged log was already
    // counted, and lowering again would make the badge too small.
    const bool isKnown = std::exchange(player().allianceSignRewardLog, log) == log; // from the log-in data
    PortActController::getInstance()->endTimeRwd(params);
    if (!isKnown)
        --AllianceInfo::own().allianceWageNum;
    // Posted after the log and the count are updated, because the listeners read them: the slots
    // are set from the log, and the badge in AllianceSignCell from allianceWageNum.
    post(taken);
    post(AllianceManager::helpNumChange);
    post(PortActController::cargoRewardEnd, result);
}

void AllianceSignItemCell02::onClickReward(RefObject* /*sender*/, unsigned /*event*/)
{
    hint(m_canClaimHere ? "77000030" : "77000031");
}

void AllianceSignItemCell02::showRewards(int slot)
{
    if (!track())
        return;
    // The rewards are stored by threshold, not by slot: a threshold of 20 reads "r20", a list
    // separated by bars. m_rewardCondition belongs to the next slot, which is also the one that
    // can have canReceive set, so the two fit together whenever a claim is possible.
    const std::string rewards = track()->getText("r" + thresholdOf(slot));
    openPopup(RwdShowView::create(CCCommonUtils::splitString(rewards, "|"), m_slots[slot].canReceive,
                                  m_rewardCondition, RwdShowView::signIn));
}
