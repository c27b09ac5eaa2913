#pragma once

#include "engine/control/ScrollView.h"

/**
 * The scroller of the arc selector: let go, it rolls on a little and stops with a row in the frame. A tap
 * beside the frame moves it by one row. Rows are counted from the bottom.
 */
class ScrollTableView : public ScrollView
{
public:
    static ScrollTableView* create(const Size& viewSize, int rowHeight, int count);

    /** Only touches that begin in it count; without it none do. Not kept alive. */
    void setTouchArea(Node* area) { m_touchArea = area; }
    void setFrameNode(Node* frame) { m_frame = frame; }
    /** Of the arc, in the world. */
    void setCentre(const Point& centre) { m_centre = centre; }

    /** Neither a finger nor a movement is at work. */
    bool isIdle() const;
    /** The offset that brings a row into the frame. */
    Point offsetOfRow(int row) const;
    /** Up moves the column up. */
    void moveOneCell(bool up);
    /** Rolls to the nearest row; a clear drag always gets to another one. */
    void setScrollPostion();
    void scrollingPos(float seconds);
    void scrollFinish(Node* node);
    void scrollAniEnd(Node* node);

    void setContentOffset(const Point& offset, bool animated = false) override;
    Point minContainerOffset() override;
    Point maxContainerOffset() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;
    void onExit() override;

protected:
    void stopMoving() override;

private:
    int nearestRow() const;
    void rollTo(int row);
    void letGo();

    int m_rowHeight = 0;
    int m_count = 0;
    Node* m_touchArea = nullptr;
    Node* m_frame = nullptr;
    Point m_centre;
    Point m_beginLocation;
    Point m_endLocation;
    Point m_offsetAtBegin;
    double m_beginTime = -1; // seconds; of the last touch that was taken
    int m_speed = 0;
    int m_position = 0; // the row that it came to rest at
    bool m_beganOutsideFrame = false;
    bool m_rolling = false;
};
