#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/ActivityEventObj.h"
#include "view/popup/PopupBaseView.h"

#include <array>

class CCLabelQJ;

/** An event that can't be entered now: what it is about, when it begins, and what there is to win. */
class ActivityTipView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static ActivityTipView* create(ActivityEventObj* event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ActivityEventObj* event);
    void initReward();
    void updateTime(float seconds);
    void onCloseClick(RefObject* sender, unsigned event);

    CCSafeObject<ActivityEventObj> m_event;
    std::array<Bound<CCLabelQJ>, 5> m_txt; // name, description, time, and two that are always the same
    Bound<Node> m_clickArea;
    // The last place stands for the further rewards.
    std::array<Bound<Node>, 4> m_rewardIcon;
    std::array<Bound<CCLabelQJ>, 4> m_rewardTxt;
    std::array<Bound<CCLabelQJ>, 3> m_numTxt;
};
