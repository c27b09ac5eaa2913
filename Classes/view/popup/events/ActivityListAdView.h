/*
 * Declares the strip of event banners that turns page by page, and the cells on its pages. Each
 * page cell takes one event and shows it through either a banner that binds its labels from a
 * layout or one that has no layout members and is drawn by the script pack. ActivityListView makes
 * the strip near the end of its set-up, and isScripted() tells which events belong to the script
 * pack.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class ActivityEventObj;
class CCClipNode;
class CCLabelQJ;
class ListView;

/** A banner that the game draws itself. */
class ActivityListAdCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static ActivityListAdCell* create(ActivityEventObj* event);
    void setData(ActivityEventObj* event);
    void onGameTick(float seconds);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ActivityEventObj* event);
    void enlargeTexts();
    void placeTexts();

    CCSafeObject<ActivityEventObj> m_event;
    CCSafeObject<CCClipNode> m_clipNode;
    Bound<Node> m_activityAdNode;
    Bound<CCLabelQJ> m_timeLabel1;
    Bound<CCLabelQJ> m_nameTTF;
    Bound<CCLabelQJ> m_infoTTF;
    Bound<Node> m_bgNode;
};

/** A banner that the script pack draws. */
class ActivityAdLuaCell : public Node, public TouchDelegate
{
public:
    // Is no LayoutOwner and has no Bound members, so there are no layout names here that must
    // match.
    static ActivityAdLuaCell* create(ActivityEventObj* event);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ActivityEventObj* event);

    CCSafeObject<ActivityEventObj> m_event;
};

/** A page with either. */
class ActivityListAdNewCell : public TableViewCell
{
public:
    static ActivityListAdNewCell* create(ActivityEventObj* event);
    void setData(ActivityEventObj* event);
};

/** The events' banners, a page each. They turn by themselves until a finger holds them. */
class ActivityListAdView : public Node, public LayoutOwner, public TouchDelegate
{
public:
    // Takes no events as arguments: ActivityListView::init() sorts the controller's event list
    // before it calls this, so the banners start from the sorted order.
    static ActivityListAdView* create();
    void onGameTick(float seconds);
    /** Marks the page that lies at that offset. */
    void initPageNode(int offsetX);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void maskNeighbours();
    int minimum() const;
    int withinEnds(int offset) const;

    // The rows below the banners use a copy of this list made on opening, so the two can differ
    // once the controller's list changes.
    CCSafeObject<ValueArray> m_events; // the controller's own
    CCSafeObject<ListView> m_pages;
    int m_dragStart = 0;
    Bound<Node> m_pageNode;
    Bound<Node> m_listNode;
    Bound<CCLabelQJ> m_actTxt;
    Bound<Node> m_layerNode; // on large tablets
};
