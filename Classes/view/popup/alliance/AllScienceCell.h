/*
 * Declares a row that is redrawn from the controller's data and holds little state of its own: the
 * id, two flags, and the stars and bar it creates. The other nodes come from the layout by name.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

class AllianceScienceInfo;
class CCLabelQJ;
class CCStarBar;
class Sprite;

/** One science of the alliance: how far its donations are, or its research. */
class AllScienceCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static AllScienceCell* create(int floor, int scienceId, bool locked);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int floor, int scienceId, bool locked);
    AllianceScienceInfo& science() const;
    void showIcon();
    /** Shows its state; `animate` reveals a research that has just begun. */
    void onUpdateInfo(bool animate);
    void onRefreshData(RefObject* scienceId);
    /* Runs as a tick, and is called directly with 0 to show the time at once. */
    void onEnterFrame(float seconds);
    void startResearch();
    void openDonation();
    /* Hides the start button and resets its scale and glows, both after the shrinking and before
       the button is offered again. */
    void playTouchSearchAnim();
    void playTouchSearchShowTimeBarAnim();
    void playTouchSearchShowTimeBarAnimFinish();

    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_iconNode;
    Bound<Node> m_touchNode;
    /* The button that starts the research, and the parent of its glows. */
    Bound<Node> m_yesTouchNode;
    Bound<Node> m_starNode;
    Bound<Node> m_lvNode;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<CCLabelQJ> m_curLvLabel;
    Bound<CCLabelQJ> m_nextLvLabel;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<CCLabelQJ> m_masterLabel;
    Bound<CCLabelQJ> m_researshLabel;
    Bound<Node> m_timeBarNode;
    /* Its width is the length of the full bar. */
    Bound<Node> m_clipBarNode;
    Bound<Sprite> m_timeRotationBGSpr1;
    Bound<Sprite> m_timeRotationBGSpr2;

    int m_scienceId = 0;
    CCSafeObject<CCStarBar> m_stars;
    CCSafeObject<Sprite> m_bar;
    /* Set when a running research is shown and cleared by onEnterFrame() when no time is left. */
    bool m_isResearching = false;
    /* Given at creation; once cleared, nothing here sets it again. */
    bool m_isLocked = false;
};
