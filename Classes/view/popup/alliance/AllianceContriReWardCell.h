#pragma once

#include "Ext/Bindings.h"

#include <array>

class Button;
class CCLabelQJ;
class NineSprite;

/** The two rewards for what the members contribute, which are taken in order. */
class AllianceContriReWardCell : public Node, public LayoutOwner
{
public:
    /** A notice: the player has taken a reward. */
    static constexpr const char* taken = "alliance_aontri_reWard_cell";

    static AllianceContriReWardCell* create();
    bool init() override;
    void setData();
    /** What the reply to a claim brings, whether or not a cell still shows. */
    static void take(RefObject* result);
    void updateData(RefObject* /*object*/) { setData(); }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    static constexpr int slotCount = 2;
    struct Slot
    {
        Bound<CCLabelQJ> giftCount;
        Bound<Node> giftIcon;
        Bound<Button> giftIconBtn, explainBtn, receiveBtn;
        bool canReceive = false;
    };

    /** The slot whose reward comes next; behind the last one all are taken. */
    static int nextSlot();
    void showIcons();
    void onExplain(RefObject* sender, unsigned event);
    void onClickGoto(RefObject* sender, unsigned event);
    void claimed(RefObject* result) { take(result); }
    void onClickShowInfor0(RefObject* /*sender*/, unsigned /*event*/) { showRewards(0); }
    void onClickShowInfor1(RefObject* /*sender*/, unsigned /*event*/) { showRewards(1); }
    void showRewards(int slot);

    std::array<Slot, slotCount> m_slots;
    Bound<CCLabelQJ> m_Description;
    Bound<Node> m_contriProgress;
    Bound<NineSprite> m_bar;
};
