/*
 * Declares a node that owns its layout and binds the layout's parts to its members; the default
 * null arguments let the same methods serve as observers and as plain calls.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/shapes/WaitSign.h"

class Button;
class Sprite;
class SystemLabel;

/** The tax that each member can collect from the alliance's territory once a day. */
class AllianceterritoryTax : public Node, public LayoutOwner
{
public:
    static AllianceterritoryTax* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    void ask(RefObject* = nullptr);
    void refresh(RefObject* = nullptr);
    void rmWait(RefObject* = nullptr);
    void onGetReward(RefObject* sender, unsigned event);

    /* Shared by ask and onGetReward, which show it on the button, and by rmWait, which removes it. */
    WaitSign m_wait;
    Bound<SystemLabel> m_des1;
    Bound<SystemLabel> m_des2;
    Bound<Sprite> m_rewardedIcon;
    Bound<Sprite> m_noRewardedIcon;
    Bound<Button> m_rwdBtn;
};
