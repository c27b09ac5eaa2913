/*
 * Declares a popup with four tabs: an introduction, the war's targets and two rankings, one of
 * kingdoms and one of players. The layout hands its nodes to the Bound fields through
 * onAssignCCBMemberVariable and finds its button handlers by name through
 * onResolveCCBCCControlSelector. Server replies enter through getData and getData2. The ranking
 * rows, the score data and the id of the current target are fields, so they outlast the call that
 * delivers them.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueDict.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class ActivityEventObj;
class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class QuestInfo;
class ScrollView;

/** The war between servers from the inside: what it is, the player's targets, and the two rankings. */
class CrossServiceTargetView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static CrossServiceTargetView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    // Only the start of a touch is handled here; its later phases keep the inherited behaviour.
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    // The values count from 0, while the tab buttons, their labels and the click handlers are
    // numbered from 1.
    enum Tab
    {
        introduction = 0,
        targets = 1,
        kingdoms = 2,
        players = 3
    };
    // A declaration is enough here, because showRanking takes it by reference.
    struct Ranking;

    bool init() override;
    void addWall();
    void fitHeight();
    void writeTexts();
    void addLists();
    void askServer();
    void updateTime(float seconds);
    void selectTab(Tab tab);

    // The targets
    void freshScrollView();
    // The vector holds plain pointers and keeps no quest alive, so use the result at once and
    // don't store it.
    std::vector<QuestInfo*> sortedTargets() const;
    void showTarget(const QuestInfo& target);
    void showIcon(const QuestInfo& target);
    void showRewards(const ValueArray* rewards);
    void refreshTarget(RefObject* unused);
    void delayFresh(float seconds);

    // The rankings
    void getData(ValueDict* reply);
    void getData2(ValueDict* reply);
    void showRanking(const Ranking& ranking);
    void showNoScore();
    void countUp(double from, double to);
    void updateScore(float seconds);

    void onCloseClick(RefObject* sender, unsigned event);
    void onClickTab1(RefObject* sender, unsigned event);
    void onClickTab2(RefObject* sender, unsigned event);
    void onClickTab3(RefObject* sender, unsigned event);
    void onClickTab4(RefObject* sender, unsigned event);
    void onClickHelpBtn(RefObject* sender, unsigned event);
    void onInfoClick(RefObject* sender, unsigned event);
    void onClickRwdBtn(RefObject* sender, unsigned event);
    void onLianShengClick(RefObject* sender, unsigned event);

    // Holds a reference to the event. Check it for null before reading times or settings from it.
    CCSafeObject<ActivityEventObj> m_ckfEvent; // none without a war
    int m_tabIndex = introduction;
    CCSafeObject<ScrollView> m_introScrollView;
    CCSafeObject<ScrollView> m_rewardScrollView;
    CCSafeObject<ListView> m_rankTableView;
    std::vector<CCSafeObject<ValueDict>> m_rankRows; // the last one has the buttons
    CCSafeObject<ValueDict> m_scoreData;             // none before the reply
    // This, the goal and the shown score belong together and describe one count-up. They are
    // doubles, so a step such as 0.5 isn't rounded away.
    double m_scoreStep = 0;                          // a frame
    double m_scoreGoal = 0;
    double m_shownScore = 0;
    // An id and not a pointer, so it can't dangle when the QuestInfo goes away.
    std::string m_currentTargetId;

    // Binding goes by name, so renaming one of these fields also needs the matching name in the
    // layout. None of them can be used before the layout is loaded.
    Bound<Button> m_btnClose;
    Bound<Button> m_tab1;
    Bound<Button> m_tab2;
    Bound<Button> m_tab3;
    Bound<Button> m_tab4;
    Bound<CCLabelQJ> m_tabTxt1;
    Bound<CCLabelQJ> m_tabTxt2;
    Bound<CCLabelQJ> m_tabTxt3;
    Bound<CCLabelQJ> m_tabTxt4;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<Node> m_clickArea;
    Bound<Node> m_viewBg;
    Bound<Node> m_bottomNode;
    Bound<Node> m_parNode;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_descTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Button> m_helpBtn;
    // The introduction
    Bound<Node> m_scNode;
    Bound<Node> m_introNode;
    Bound<Node> m_tabNode1;
    Bound<Node> m_tabRewardNode1;
    // The targets
    Bound<Node> m_targetNode;
    Bound<CCLabelQJ> m_targetTip;
    Bound<CCLabelQJ> m_taskNameTxt;
    Bound<CCLabelQJ> m_perTxt;
    Bound<NineSprite> m_perSpr;
    Bound<CCLabelQJ> m_helpTxt;
    Bound<CCLabelQJ> m_helpTip;
    Bound<CCLabelQJ> m_rewardTxt;
    Bound<CCLabelQJ> m_tastTxt;
    Bound<Node> m_taskIcon;
    Bound<Node> m_rewardNode;
    Bound<Button> m_rwdBtn;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    // The rankings
    Bound<Node> m_rankNode;
    Bound<Node> m_tableNode;
    Bound<Node> m_scoreNode;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    Bound<CCLabelQJ> m_txt1Value;
    Bound<CCLabelQJ> m_txt2Value;
    Bound<CCLabelQJ> m_txt3Value;
};
