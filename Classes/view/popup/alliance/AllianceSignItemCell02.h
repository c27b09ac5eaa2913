#pragma once

#include "Ext/Bindings.h"

#include <array>

class Button;
class CCLabelQJ;
class CommandBase;
class NineSprite;

/**
 * The rewards for members who sign in: each opens when enough of them have, and they are taken in order. A
 * leader can remind the members once a day.
 */
class AllianceSignItemCell02 : public Node, public LayoutOwner
{
public:
    /** A notice: the player has taken a reward. */
    static constexpr const char* taken = "update_charged_signi_tem_cell_02";

    static AllianceSignItemCell02* create();
    bool init() override;
    void setData();
    /** What the reply to a claim brings, whether or not a cell still shows. */
    static void take(RefObject* result);
    void updateData(RefObject* /*object*/) { setData(); }
    void setBtnState(RefObject* result);
    Node* getGuideNodeByBtn() const;

    static bool isLeader();
    /** On this device, by its calendar. */
    static bool wasReminderSentToday();
    static void noteReminder();
    /** The leader's mail to the members who have not signed in. */
    static CommandBase* createReminder();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    static constexpr int slotCount = 3;
    struct Slot
    {
        Bound<CCLabelQJ> giftCount;
        Bound<Button> rewardButton, unrewardButton, giftIconBtn;
        Bound<Node> giftIcon, gift, isRes;
        bool canReceive = false;
    };

    static std::string thresholdOf(int slot);
    /** The slot whose reward was taken last; -1 for none. */
    static int lastTaken(int count);
    static bool hasSignedInElsewhere();
    void showReceivable(Slot& slot);
    void showReminder(int index);
    void showProgress();
    void onClickReceiveReward(RefObject* sender, unsigned event);
    void claimed(RefObject* result) { take(result); }
    void onClickReward(RefObject* sender, unsigned event);
    void onClickShowInfor1(RefObject* /*sender*/, unsigned /*event*/) { showRewards(0); }
    void onClickShowInfor2(RefObject* /*sender*/, unsigned /*event*/) { showRewards(1); }
    void onClickShowInfor3(RefObject* /*sender*/, unsigned /*event*/) { showRewards(2); }
    void showRewards(int slot);

    std::array<Slot, slotCount> m_slots;
    std::string m_rewardCondition; // the threshold of the slot that can be received
    bool m_canClaimHere = true;    // today's sign-in was in no other alliance
    int m_remindIndex = -1;        // the slot whose button reminds the members
    Bound<CCLabelQJ> m_Description;
    Bound<Node> m_progressNode;
    Bound<NineSprite> m_bar, m_barEnd;
};
