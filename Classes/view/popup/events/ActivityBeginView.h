#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class NineSprite;
class ScrollView;
class ValueDict;

/** A deed that earns points, and how many. */
class ActivityEarnPointCell : public Node, public LayoutOwner
{
public:
    static ActivityEarnPointCell* create(const std::string& id);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& id);

    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_pointTxt;
};

/**
 * The score event: the targets of its phase, the deeds that earn points, and what the ranks win, one below
 * the other. The tabs lead to a part each. It closes with the event.
 */
class ActivityBeginView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice: whoever has changed the event's scores has them shown anew. */
    static constexpr const char* eventChanged = "msg_activity_event_change";

    static ActivityBeginView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    enum Tab
    {
        ownScore,
        rank,
        totalRank
    };
    static constexpr size_t tabs = 3;
    static constexpr size_t targets = 3;

    bool init() override;
    void setTexts();
    void placeSections(int earnHeight);
    void selectTab(size_t tab);
    void updateTime(float seconds);
    void close(float seconds = 0);

    // The data
    void askFirst(ValueDict* unused = nullptr);
    void updateEventData(RefObject* unused);
    void askQuietly(ValueDict* unused = nullptr);
    void getServerData(ValueDict* params);
    void showRanks(const ValueDict* params);
    void showTargets(const ValueArray* rewards, int score);
    void showTarget(size_t i, const ValueDict* target, int score);
    void showEarnPoints(const std::string& ids);
    void showRewards(int earnHeight);
    /** Below that height; gives the height below it. */
    float addFirstRank(ValueArray* ranks, float y);

    // The buttons, which this view presses itself: a finger on them may also scroll
    void highlightUnder(Touch* touch);
    void pressUnder(Touch* touch);
    void onInfoBtnClick();
    void onCloseClick(RefObject* sender, unsigned event);

    CCSafeObject<ScrollView> m_scroll;
    std::vector<std::string> m_earnPoints;
    CCSafeObject<ValueArray> m_rankRewards;
    CCSafeObject<ValueArray> m_totalRankRewards;
    int m_contentHeight = 0;
    std::array<int, tabs> m_anchors{}; // heights in the content; that of the first is its top
    bool m_beganInside = false;
    bool m_isAsking = false; // for the first time

    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_timeTxt;
    std::array<Bound<Node>, tabs> m_tab;
    std::array<Bound<Node>, tabs> m_tabUnselect;
    std::array<Bound<CCLabelQJ>, tabs> m_tabTxt;
    std::array<Bound<CCLabelQJ>, tabs> m_tabNum;
    Bound<Node> m_funList;
    Bound<Node> m_clickNode;
    Bound<Node> m_clipperNode;

    Bound<Node> m_targetNode;
    std::array<Bound<CCLabelQJ>, targets> m_targetTxt;
    std::array<Bound<CCLabelQJ>, targets> m_trTxt;
    std::array<Bound<CCLabelQJ>, targets> m_tRewardTxt;
    std::array<Bound<CCLabelQJ>, targets> m_trNum;
    std::array<Bound<Node>, targets> m_targetIcon;
    std::array<Bound<Node>, targets> m_targetTxtBg;
    float m_captionY = 0; // before the target is reached
    Bound<NineSprite> m_process;
    Bound<CCLabelQJ> m_lordTxt;
    Bound<CCLabelQJ> m_targetSorceTxt;
    Bound<Button> m_sorceTargetBtn;

    Bound<Node> m_earnNode;
    Bound<Node> m_eNode;
    Bound<CCLabelQJ> m_earnTxt;
    Bound<Button> m_infoBtn;

    Bound<Node> m_rankNode;
    Bound<CCLabelQJ> m_rankTitle1;
    Bound<CCLabelQJ> m_rankTitle2;
    Bound<Node> m_rewardListNode;
    Bound<Node> m_titleNode3;
    Bound<CCLabelQJ> m_totalRankTip;
    Bound<Button> m_btnRankReward;
    Bound<Button> m_btnReward;
    Bound<Button> m_btnRecord;
    Bound<Button> m_btnHistory;
    Bound<Button> m_infoBtn2;
    Bound<Button> m_infoBtn3;
    Bound<NineSprite> m_scBG;
    Bound<Node> m_bottomFix;
};
