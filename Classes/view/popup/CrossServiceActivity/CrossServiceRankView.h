/*
 * Declares the ranking window, which is created for one war event and switches between a kingdom
 * tab and a player tab. It listens to touches, binds layout nodes by name, and keeps the chosen
 * tab in m_tabIndex, so that a late reward reply and the reward button both act on the tab in
 * view.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class ActivityEventObj;
class Button;
class CCLabelQJ;
class ScrollView;
class ValueArray;
class ValueDict;

/** Where the kingdom and the player stand in the war between servers, and what the first rank earns. */
class CrossServiceRankView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum Tab
    {
        kingdoms = 0,
        players = 1
    };

    static CrossServiceRankView* create(ActivityEventObj* event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ActivityEventObj* event);
    void getData2(ValueDict* reply);
    /* Values other than kingdoms are drawn as the player tab. */
    void refreshData(int tab);
    void showRewards(const ValueArray* ranges);
    void updateTime(float seconds);

    /* Set in init, which refuses null, so the other methods use it unchecked. */
    CCSafeObject<ActivityEventObj> m_event;
    int m_tabIndex = kingdoms;
    CCSafeObject<ScrollView> m_scrollView;
    Bound<Button> m_btnClose;
    Bound<Button> m_infoBtn;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_tab1Txt1;
    Bound<CCLabelQJ> m_tab2Txt1;
    Bound<CCLabelQJ> m_tipTxt1;
    Bound<CCLabelQJ> m_tipTxt2;
    Bound<Node> m_tab1;
    Bound<Node> m_tab2;
    Bound<Node> m_clickArea;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    Bound<Button> m_rewardBtn;
    Bound<Button> m_kingdomBtn;
    Bound<Button> m_playerBtn;
    Bound<Node> m_btnNode;
    Bound<Node> m_tabRewardNode1;
    Bound<Node> m_tabNode1;
    Bound<Node> m_scNode;
};
