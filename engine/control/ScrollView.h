#pragma once

#include "engine/base/Ref.h"
#include "engine/node/Layer.h"

#include <vector>

class ScrollView;

class ScrollViewDelegate
{
public:
    virtual ~ScrollViewDelegate() = default;
    /** After every change of the offset, also by code. An offset set in here is not reported again. */
    virtual void scrollViewDidScroll(ScrollView* /*view*/) {}
    virtual void scrollViewDidZoom(ScrollView* /*view*/) {}
};

enum class ScrollDirection
{
    horizontal,
    vertical,
    both
};

/**
 * A window onto a container, which is moved by its offset: the container's position, 0 or less for content
 * larger than the view. Vertically the lowest offset shows the top and 0 the end; horizontally 0 shows the
 * beginning. Follows touches at priority 0 and never swallows them.
 */
class ScrollView : public Layer
{
public:
    /** Without a container it makes its own. */
    static ScrollView* create(const Size& viewSize, Node* container = nullptr);
    static ScrollView* create();
    bool init() override;
    virtual bool initWithViewSize(const Size& viewSize, Node* container = nullptr);

    virtual void setViewSize(const Size& size);
    virtual Size getViewSize() const { return m_viewSize; }
    /** The container's size. */
    void setContentSize(const Size& size) override;
    const Size& getContentSize() const;
    virtual void setDirection(ScrollDirection direction) { m_direction = direction; }
    virtual ScrollDirection getDirection() const { return m_direction; }
    virtual void setContainer(Node* container);
    virtual Node* getContainer() const { return m_container; }
    virtual void setDelegate(ScrollViewDelegate* delegate) { m_delegate = delegate; }
    virtual ScrollViewDelegate* getDelegate() const { return m_delegate; }

    /** Never clamped without animation; animated it takes 0.15 s. Ends whatever movement was going on. */
    virtual void setContentOffset(const Point& offset, bool animated = false);
    virtual void setContentOffsetInDuration(const Point& offset, float seconds);
    virtual Point getContentOffset() const;
    virtual Point minContainerOffset();
    virtual Point maxContainerOffset();

    /** Off: what is pulled beyond the ends stays there. */
    virtual void setBounceable(bool bounceable);
    /** A finger is moving the content. */
    virtual bool isDragging() const { return m_dragging && m_touchMoved; }
    virtual bool isTouchMoved() const { return m_touchMoved; }
    /** The content moves by itself, or the finger on it has just stopped it. */
    bool isUnderWay();

    // Children live in the container.
    using Node::addChild;
    void addChild(Node* child, int z, int tag) override;
    void removeChild(Node* child, bool cleanup = true) override;
    void removeAllChildren(bool cleanup = true) override;
    Node* getChildByTag(int tag) const override;

    /** Switched off in mid-drag it ends the drag. */
    void setTouchEnabled(bool enabled) override;
    void registerWithTouchDispatcher() override;
    bool isStoppedBy(Touch* touch) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;
    void onExit() override;
    void visit() override;

    /** Also off stage, and whatever is scrolled there. */
    bool isTouchInView(const Touch* touch) const;

protected:
    /** Tells the delegate. */
    virtual void reportScroll();
    /** The offset or a size changed: bring the shown content in line, without telling anybody. */
    virtual void layoutContent() {}
    /** Where the content comes to rest from there. */
    virtual Point restingOffset(const Point& offset);
    /** Ends the glide and the animated move. */
    virtual void stopMoving();

    /** Takes one out of the claimed touches. */
    void forgetTouch(Touch* touch);

    std::vector<Ref<Touch>> m_touches; // claimed
    Point m_scrollDistance;            // the last step of the drag
    bool m_dragging = false;
    bool m_touchMoved = false;

private:
    friend class ScrollTo;
    void offsetChanged();
    bool isReachedBy(const Touch* touch) const;
    void forgetTouches();
    void settle();
    void glide(float seconds);

    Ref<Node> m_container;
    ScrollViewDelegate* m_delegate = nullptr;
    Size m_viewSize;
    ScrollDirection m_direction = ScrollDirection::both;
    Point m_grip; // where the finger last moved the content
    double m_gripTime = 0;
    bool m_bounceable = true;
    bool m_reporting = false;
    bool m_gliding = false;  // inside a step of the glide
    bool m_settling = false; // on the way back from beyond an end
    bool m_caught = false;   // the touch stopped that, or the glide
};
