/*
 * Declares the window with the siege's rewards, which is its own touch delegate and layout owner.
 * One scrolled page is shared by all three tabs: m_tab names the one shown, and showRewardByTab
 * rebuilds the page for it. The add methods fill that page downward.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class ScrollView;
class ValueDict;

/** What the siege earns: by goals, and by the ranks of alliances and players. */
class AllianceActivityRewardView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum Tab
    {
        goals = 1,
        alliances = 2,
        players = 3
    };

    static AllianceActivityRewardView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void callBack(ValueDict* reply);
    void scheduleHandle(float seconds);

    void showRewardByTab(int tab);
    void showHeader();
    int addGoals();
    // Takes the height at which the goal starts and returns the one for the next.
    int addGoal(const ValueDict* goal, int y);
    /** Whether it is reached. */
    bool addNeed(const char* textId, int needed, int reached, int y);
    // Draws the first range for m_tab, which must be set before, and returns the lower end of the
    // page.
    int addFirstRange();
    CCLabelQJ* addLabel(const std::string& text, const Point& place, const Color3B& color);

    void onCloseClick(RefObject* sender, unsigned event);

    // Set by showRewardByTab before anything is drawn; the header, the ranges and the touch
    // handling read it.
    int m_tab = goals;
    CCSafeObject<ScrollView> m_scrollView;
    Bound<Node> m_clickArea;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Button> m_btnClose;
    Bound<Node> m_tab1;
    Bound<Node> m_tab2;
    Bound<Node> m_tab3;
    Bound<CCLabelQJ> m_tab1Txt1;
    Bound<CCLabelQJ> m_tab2Txt1;
    Bound<CCLabelQJ> m_tab3Txt1;
    Bound<Node> m_selectBg;
    Bound<CCLabelQJ> m_tipTxt;
    Bound<Button> m_infoBtn;
    Bound<Node> m_scNode;
    // The page
    Bound<Node> m_tabNode1;
    // Emptied and filled again on each change of tab.
    Bound<Node> m_tabRewardNode1;
    Bound<CCLabelQJ> m_tipTxt1;
    Bound<CCLabelQJ> m_tipTxt2;
    Bound<CCLabelQJ> m_tipTxt3;
    Bound<CCLabelQJ> m_tipTxt4;
    // Below the rewards of the ranks
    Bound<Node> m_btnNode;
    Bound<Button> m_rewardBtn;
    Bound<Button> m_playerBtn;
    Bound<Button> m_allianceBtn;
};
