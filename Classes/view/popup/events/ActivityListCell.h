#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/ActivityEventObj.h"

class Button;
class CCLabelQJ;

/** What the rows of the event list have in common. A touch counts only inside the list. */
class EventRow : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

protected:
    void keep(ActivityEventObj* event, Node* listArea);
    virtual Node* touchArea() = 0;

    CCSafeObject<ActivityEventObj> m_event;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_infoTTF;
    Bound<CCLabelQJ> m_timeLabel1;
    Bound<Node> m_aIcon;
    Bound<Node> m_cardNode;
    Bound<Node> m_cellNode;

private:
    WeakNode m_listArea;
};

/** An event that the game itself draws. */
class ActivityListCell : public EventRow
{
public:
    static ActivityListCell* create(ActivityEventObj* event, Node* listArea);
    void setData(ActivityEventObj* event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ActivityEventObj* event, Node* listArea);
    Node* touchArea() override { return m_touchNode; }
    void styleTexts();
    void placeTime();
    void refreshData(RefObject* unused);
    void onGameTick(float seconds);
    void payReturn(RefObject* packId);

    Bound<Node> m_touchNode;
    Bound<Button> m_btnInfo;
    Bound<Node> m_cardRewardNode;
    // On the card of a special event
    Bound<CCLabelQJ> m_lblItem1;
    Bound<CCLabelQJ> m_lblItem2;
    Bound<CCLabelQJ> m_moreLabel;
    Bound<CCLabelQJ> m_desText1;
    Bound<CCLabelQJ> m_rewardName;
    Bound<CCLabelQJ> m_timeLabel2;
};

/** An event whose picture the script pack draws. */
class ActivityListLuaCell : public EventRow
{
public:
    static ActivityListLuaCell* create(ActivityEventObj* event, Node* listArea);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ActivityEventObj* event, Node* listArea);
    Node* touchArea() override { return this; }
    void onGameTick(float seconds);
};

/** The list's row around either. */
class ActivityListNewCell : public TableViewCell
{
public:
    static ActivityListNewCell* create(ActivityEventObj* event, Node* listArea);
    void setData(ActivityEventObj* event, Node* listArea);
};

/** Whether the script pack draws the event's row and banner. */
bool isScripted(const ActivityEventObj* event);
