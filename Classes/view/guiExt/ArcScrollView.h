#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Handler.h"
#include "engine/base/WeakNode.h"
#include "engine/control/ScrollView.h"

#include <vector>

class ArcInfo;
class ArcScrollCell;
class NineSprite;
class ScrollTableView;
class ValueArray;

/**
 * A drum of item buttons that slide along an arc; the one in the frame in the middle is the selection. Its
 * origin is the middle of the frame's line.
 */
class ArcScrollView : public Node, public TouchDelegate, public ScrollViewDelegate
{
public:
    /** `items` holds `ArcInfo`s, the top one first; `startIndex` is one of theirs. Type 1 has no frame and
     * stands still. */
    static ArcScrollView* create(ValueArray* items, int type, int startIndex);
    ~ArcScrollView() override;
    using Node::init;
    bool init(ValueArray* items, int type, int startIndex);

    /** Called when the selection changes, and for every tap on the selected item. Not kept alive. */
    void setCallback(RefObject* target, Handler<> callback);
    /** Whether it is at rest; nothing should be decided while it moves. */
    bool getAniState() const;
    /** Whether the last touch began on the drum: whoever closes the view for a tap beside it asks. */
    bool hasTouchBegunInside() const { return m_touchedInside; }
    /** Jumps to the item with that index. */
    void setShowPos(int index);
    void moveOneCell(bool up);
    /** Where effects on that item go; null for none. */
    Node* getShowAreaByPos(int index) const;
    /** Builds the cells; the column unfolds out of the selected one. */
    void updateInfo();

    void onEnter() override;
    void onExit() override;
    void draw() override;
    void scrollViewDidScroll(ScrollView* view) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

    /** The index of the selected item. */
    int m_currentIndex = 0;

private:
    int rowOf(int index) const;
    void packLoaded(RefObject* texture);
    void onCellClick(RefObject* index);
    void select(int index);
    void addFrame();
    void followArc();

    bool m_fingerUp = false;
    bool m_movedByFinger = false; // since it touched; nothing was chosen meanwhile
    bool m_touchedInside = false;
    int m_type = 0;
    int m_count = 0;
    int m_startRow = 0;
    Point m_centre; // of the arc, in the world
    CCSafeObject<NineSprite> m_frame;
    CCSafeObject<NineSprite> m_touchArea;
    CCSafeObject<ScrollTableView> m_scroller;
    CCSafeObject<ValueArray> m_items; // by row, from the bottom
    std::vector<CCSafeObject<ArcScrollCell>> m_cells;
    WeakObject m_target;
    Handler<> m_callback;
};
