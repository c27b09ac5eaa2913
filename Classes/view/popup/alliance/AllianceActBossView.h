/*
 * Declares the popup for one boss event, created from an ActivityEventObj that it holds for as
 * long as it lives. Its nodes fall into two groups, one for the time before the start and one for
 * the time after, and scheduleHandle shows one group at a time.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class ActivityEventObj;
class Button;
class CCLabelQJ;
class Sprite;
class Touch;

/** The alliance's boss: when it comes, and the way to it. */
class AllianceActBossView : public PopupBaseView, public LayoutOwner
{
public:
    static AllianceActBossView* create(ActivityEventObj* event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    // Returns false when the event is null.
    bool init(ActivityEventObj* event);
    void addBoss();
    void scheduleHandle(float seconds);

    void onCloseClick(RefObject* sender, unsigned event);
    void onAddAlliance(RefObject* sender, unsigned event);
    void onJijie(RefObject* sender, unsigned event);
    void onLookTroops(RefObject* sender, unsigned event);

    // Source of the start time for the countdown and of the end time that onJijie checks.
    CCSafeObject<ActivityEventObj> m_event;
    Bound<Node> m_clickArea;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<Button> m_btnClose;
    Bound<Sprite> m_monsterSp;
    Bound<Node> m_loadingNode;
    // Before the start
    Bound<Node> m_readyNode;
    Bound<CCLabelQJ> m_readyTime;
    Bound<CCLabelQJ> m_readyTip;
    // From then on
    Bound<Node> m_startNode;
    Bound<Button> m_btnLook;
    Bound<Button> m_btnBattle;
    Bound<Button> m_btnAddAlliance;
    Bound<CCLabelQJ> m_startTxt;
    Bound<CCLabelQJ> m_startTip;
    Bound<CCLabelQJ> m_joinAllianceTips;
};
