#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class ActivityEventObj;
class Button;
class CCLabelQJ;
class ValueDict;

/** The monsters' siege of the alliance: from the count-down through its waves to the rewards. */
class AllianceActivityView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceActivityView* create(ActivityEventObj* event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    enum PhaseMark
    {
        nothingSeen = 0,
        startSeen = 1,
        endSeen = 5
    };
    /** A button that works, because its group is shown. */
    struct ShownButton
    {
        Button* button;
        Node* group;
        void (AllianceActivityView::*action)();
    };

    bool init(ActivityEventObj* event);
    void askForInfo();
    void getInfoCallBack(ValueDict* info);
    void onNoInfo(RefObject* result);
    void delayCall(float seconds);

    void freshView(float seconds);
    Node* pageNow() const;
    void showReady();
    void showStart();
    void showSiege();
    void showMonsters();
    void scheduleHandle(float seconds);
    void markPhase(double sinceStart, double eventLeft);
    void showTimes();
    void showNextRound();

    std::vector<ShownButton> buttons() const;
    void highlight(Touch* touch);
    void onCloseClick();
    void onCheckReward();
    void onBattleClick();
    void onBattleDetail();
    void confirmFun();
    void battleCMDCallBack(ValueDict* reply);
    void goToWorld();

    CCSafeObject<ActivityEventObj> m_event;
    int m_refreshBudget = 5; // how often it may still ask for a round that is due
    int m_lastMark = 0;      // in world seconds
    PhaseMark m_phaseMark = nothingSeen;

    Bound<Node> m_clickArea;
    Bound<Node> m_bgNode;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<Button> m_btnClose;
    Bound<Button> m_infoBtn;
    Bound<Node> m_loadingNode;
    // Before the siege, and after it
    Bound<Node> m_readyNode;
    Bound<Button> m_btnCheck;
    Bound<CCLabelQJ> m_readyTime;
    Bound<CCLabelQJ> m_readyTip;
    // While it can be started
    Bound<Node> m_startNode;
    Bound<Button> m_btnReward;
    Bound<Button> m_btnBattle;
    Bound<CCLabelQJ> m_startTxt;
    Bound<CCLabelQJ> m_startTip;
    // While it goes on
    Bound<Node> m_detailNode;
    Bound<Button> m_bCheckReward;
    Bound<Button> m_bDetail;
    Bound<CCLabelQJ> m_bTxt1;
    Bound<CCLabelQJ> m_bTxt2;
    Bound<CCLabelQJ> m_bTxt3;
    Bound<CCLabelQJ> m_bTxt4;
    Bound<CCLabelQJ> m_bTxt5;
    Bound<Node> m_sNode;
    Bound<Node> m_coordinateNode;
};
