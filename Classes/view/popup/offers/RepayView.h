#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;
class ListView;
class NineSprite;
class ProgressTimer;

/** The event that pays back for purchases: the way to the next level, and what each level brings. */
class RepayView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice with a reward's name, its description, and the place for them. */
    static constexpr const char* showReward = "msg.repay.view.show.des";

    /** Null for an event without levels. */
    static RepayView* create();

    HudModes hudModes() const override { return {.opened = HudModes::eventPanel}; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    /** The part of the levels that shows, in slots of equal width. */
    struct Strip
    {
        int slots;
        int first; // levels
        int last;
    };

    bool init() override;
    void makeBars();
    void makeList();
    void onTimer(float seconds);
    void refreshData(RefObject* object);
    void showDes(RefObject* reward);
    void onTipClick(RefObject* sender, unsigned event);

    void initPointNode(bool isOpening);
    void showPoints(int nextLevel);
    /** Where on the strip so many points lie, in slots, between two levels. */
    static float placeOf(int points, int from, int to, const Strip& strip);
    /** Gives what moves when the strip goes on by two slots. */
    Node* showThresholds(const Strip& strip, float scrollTime);
    void growBar(float start, float now, const Strip& strip);

    CCSafeObject<ListView> m_tableView;
    CCSafeObject<ProgressTimer> m_progress;
    CCSafeObject<NineSprite> m_greenBar;
    bool m_hasTold = false;
    float m_captionX = 0;
    float m_captionWidth = 0;
    Bound<CCLabelQJ> m_lblTime, m_lblTitle, m_lblPointTitle, m_lblPointNum, m_lblDes, m_lblRewardTitle;
    Bound<Node> m_numPointsNode, m_clipBarNode, m_nodeRewards, m_desNode, m_timeBarNode;
};
