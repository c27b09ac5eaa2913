#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Handler.h"
#include "engine/base/Ref.h"

#include <climits>
#include <functional>
#include <memory>
#include <string>
#include <vector>

class Action;
class ColorProtocol;
class GLProgram;
class Touch;

/** Where children are drawn: the node being visited hands it down. The same serial means the same place. */
struct DrawSpace
{
    const Affine* transform;
    uint64_t serial;

    static DrawSpace current;
    static uint64_t nextSerial() { return ++s_lastSerial; }

private:
    static uint64_t s_lastSerial;
};

/**
 * A place in the scene graph. Costs little and needs no GL context, so model records may derive from it.
 * Every operation can be overridden but `getContentSize`, which labels hide.
 */
class Node : public RefObject
{
public:
    static constexpr int invalidTag = -1;

    static Node* create();
    Node();
    /** Copies place, size and marks; family, timers, actions and user data stay with the original. */
    Node(const Node& other);
    Node& operator=(const Node& other);
    ~Node() override;
    virtual bool init() { return true; }

    // Place, in the parent's space. Rotation in degrees, clockwise.
    virtual void setPosition(const Point& position);
    virtual void setPosition(float x, float y) { setPosition(Point(x, y)); }
    virtual const Point& getPosition() const { return m_position; }
    virtual void setPositionX(float x) { setPosition(Point(x, getPosition().y)); }
    virtual void setPositionY(float y) { setPosition(Point(getPosition().x, y)); }
    virtual float getPositionX() const { return getPosition().x; }
    virtual float getPositionY() const { return getPosition().y; }
    void moveBy(float x, float y) { setPosition(getPosition() + Point(x, y)); }
    virtual void setScale(float scale) { setScale(scale, scale); }
    virtual void setScale(float x, float y);
    virtual float getScale() const { return m_scaleX; }
    virtual void setScaleX(float scale);
    virtual void setScaleY(float scale);
    virtual float getScaleX() const { return m_scaleX; }
    virtual float getScaleY() const { return m_scaleY; }
    virtual void setRotation(float degrees);
    virtual float getRotation() const { return m_rotationX; }
    /** Turning each axis on its own; equal values are a plain rotation. */
    virtual void setRotationX(float degrees);
    virtual void setRotationY(float degrees);
    /** Degrees. X leans the upright edges to the right, Y lifts the right end of the level ones. */
    virtual void setSkewX(float degrees);
    virtual void setSkewY(float degrees);
    virtual float getSkewX() const;
    virtual float getSkewY() const;
    /** A share of the content size: (0, 0) lower left, (1, 1) upper right. */
    virtual void setAnchorPoint(const Point& anchor);
    virtual const Point& getAnchorPoint() const { return m_anchor; }
    Point getAnchorPointInPoints() const { return {m_anchor.x * m_size.width, m_anchor.y * m_size.height}; }
    virtual void setContentSize(const Size& size);
    const Size& getContentSize() const { return m_size; }
    /** The content size. */
    void growBy(float width, float height) { setContentSize({m_size.width + width, m_size.height + height}); }
    /** When set, the position means the lower-left corner; scale and rotation stay about the anchor. */
    virtual void setIgnoreAnchorPointForPosition(bool ignore);
    virtual void setVisible(bool visible) { m_visible = visible; }
    virtual bool isVisible() const { return m_visible; }
    /** Visible itself and through every ancestor. */
    bool isVisibleInTree() const;

    // Family. Children are kept, drawn and walked by z order, then arrival. All may change while they are
    // walked: what was removed gets no further call, what was added is served from the next pass on.
    virtual void addChild(Node* child) { addChild(child, child ? child->getZOrder() : 0); }
    virtual void addChild(Node* child, int z) { addChild(child, z, child ? child->getTag() : invalidTag); }
    virtual void addChild(Node* child, int z, int tag);
    virtual void removeChild(Node* child, bool cleanup = true);
    virtual void removeChildByTag(int tag, bool cleanup = true);
    virtual void removeAllChildren(bool cleanup = true);
    virtual void removeFromParent(bool cleanup = true);
    virtual Node* getChildByTag(int tag) const;
    /** Sorted; don't keep it across a change. */
    virtual const std::vector<Node*>& getChildren() const { return m_children; }
    int getChildrenCount() const { return static_cast<int>(m_children.size()); }
    virtual Node* getParent() const { return m_parent; }
    virtual void setParent(Node* parent) { m_parent = parent; }
    virtual void reorderChild(Node* child, int z);
    virtual void setZOrder(int z);
    virtual int getZOrder() const { return m_z; }
    /** Counts up over all nodes; whoever needs it to count from 1 somewhere sets it there. */
    virtual unsigned getOrderOfArrival() const { return m_arrival; }
    virtual void setOrderOfArrival(unsigned order) { m_arrival = order; }

    virtual void setTag(int tag) { m_tag = tag; }
    virtual int getTag() const { return m_tag; }
    virtual void setUserObject(RefObject* object); // retained
    virtual RefObject* getUserObject() const;
    virtual void setUserData(void* data);
    virtual void* getUserData() const;
    /** Runs once, when the node is destroyed, after the subclass destructors. A later one replaces it unrun.
     */
    void setCleanFunction(std::function<void()> function);

    // Life on the stage
    virtual void onEnter();
    virtual void onEnterTransitionDidFinish();
    virtual void onExit();
    virtual void onExitTransitionDidStart();
    virtual bool isRunning() const { return m_running; }
    /**
     * `begin` runs at each entrance, after the children's, and at once on stage; `end` at each exit, before
     * the children's. They are the node's for life, so they must not hold it.
     */
    void whileOnStage(std::function<void()> begin, std::function<void()> end);
    /** Ends timers and actions, of the children too. */
    virtual void cleanup();

    // Actions and timers run while the node is on stage; they never keep it alive.
    virtual Action* runAction(Action* action);
    virtual void stopAllActions();
    virtual void stopAction(Action* action);
    virtual void stopActionByTag(int tag);
    virtual Action* getActionByTag(int tag) const;
    virtual unsigned numberOfRunningActions() const;
    void schedule(TimerHandler handler, float interval = 0, unsigned repeat = UINT_MAX, float delay = 0);
    void scheduleOnce(TimerHandler handler, float delay);
    void unschedule(TimerHandler handler);
    void unscheduleAllSelectors();
    void scheduleUpdate() { scheduleUpdateWithPriority(0); }
    void scheduleUpdateWithPriority(int priority);
    void unscheduleUpdate();
    virtual void pauseSchedulerAndActions();
    virtual void resumeSchedulerAndActions();

    // Drawing: `draw` runs before the children with z of 0 and more, and may move them.
    virtual void visit();
    virtual void draw() {}
    /** Retained; null for the standard one. */
    virtual void setShaderProgram(GLProgram* program);
    virtual GLProgram* getShaderProgram() const { return m_program; }
    /** This node as what has colour and opacity, or null: a cast that costs nothing. */
    virtual ColorProtocol* asColored() { return nullptr; }

    // Spaces; all work off stage too.
    virtual Rect boundingBox() const; // in the parent's space, with scale and anchor
    virtual Affine nodeToParentTransform() const;
    Affine nodeToWorldTransform() const;
    Point convertToNodeSpace(const Point& world) const;
    Point convertToWorldSpace(const Point& inNode) const;
    /** Relative to the anchor. */
    Point convertToNodeSpaceAR(const Point& world) const;
    Point convertToWorldSpaceAR(const Point& inNode) const;
    Point convertTouchToNodeSpace(const Touch* touch) const;
    Point convertTouchToNodeSpaceAR(const Touch* touch) const;

protected:
    /** The transform to the drawing target during `visit`. */
    const Affine& drawTransform() const { return m_world; }
    /** Call when something but the place changes how the node looks. */
    void markChanged() { m_drawn = 0; }
    /** Call when something changes how all looks that is drawn below this node. */
    void markFamilyChanged() { m_moved = true; }

private:
    friend class Renderer;
    class Walk;    // over the children, bearing their change
    struct Extras; // what few nodes have: skew, user object and data, clean-up function, duties
    Extras& extras();
    void reshape();
    void placeIn(const DrawSpace& space);
    void insertSorted(Node* child);
    bool takeOut(Node* child);
    void leave(Node* child, bool cleanup);
    static void settle(Node* child);
    void childrenWillChange();

    // What a frame touches of a node at rest comes first and fits one cache line.
    uint64_t m_drawn = 0; // the renderer's mark on what it keeps of this node; 0 when that is outdated
    uint64_t m_spaceSerial = 0;
    uint64_t m_worldSerial = 0;
    std::vector<Node*> m_children;
    bool m_visible = true;
    bool m_moved = true;              // m_world is outdated
    mutable bool m_placeDirty = true; // m_local's translation is outdated,
    mutable bool m_shapeDirty = true; // or all of it
    bool m_running = false;
    bool m_settled = false; // its entrance is over
    bool m_ignoreAnchor = false;
    uint8_t m_walks = 0;

    Affine m_world;
    mutable Affine m_local;
    Point m_position;
    Point m_anchor;
    Size m_size;
    float m_scaleX = 1;
    float m_scaleY = 1;
    float m_rotationX = 0;
    float m_rotationY = 0;
    int m_z = 0;
    int m_tag = invalidTag;
    unsigned m_arrival = 0;
    Node* m_parent = nullptr;
    Ref<GLProgram> m_program;
    std::unique_ptr<Extras> m_extras;
};
static_assert(sizeof(Node) <= 400);
