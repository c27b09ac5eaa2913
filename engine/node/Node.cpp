/*
 * Keeps a tree of nodes that have a place, enter and leave the stage together and are drawn in
 * order. The setters of the place only raise dirty flags; nodeToParentTransform renews the local
 * matrix when asked, and visit renews the world matrix and hands it down through
 * DrawSpace::current, where a new serial tells the children to place themselves again. Parents
 * retain their children, but the pointer back is plain. Overrides may change the family while it
 * is walked, so the walks go through Walk, and childrenWillChange must run before m_children is
 * touched.
 */
#include "engine/node/Node.h"

#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/GLProgram.h"
#include "engine/input/Touch.h"

#include <algorithm>
#include <cmath>
#include <list>

static constexpr Affine identity;
// Serial 0 stands for the outermost space, as nextSerial gives 1 first. A new node remembers 0 as
// well, and only its m_moved flag makes its first visit place it.
DrawSpace DrawSpace::current{&identity, 0};
uint64_t DrawSpace::s_lastSerial = 0;

static float radians(float degrees)
{
    return degrees * static_cast<float>(M_PI / 180);
}

struct Node::Extras
{
    float skewX = 0;
    float skewY = 0;
    Ref<RefObject> userObject;
    void* userData = nullptr;
    std::function<void()> clean;

    struct Duty
    {
        std::function<void()> begin;
        std::function<void()> end;
        bool hasBegun = false;
    };
    std::list<Duty> duties; // one may add another

    /** Begins or ends each, as the node's presence asks; a duty may change even that. */
    void settleDuties(const bool& onStage)
    {
        for (Duty& duty : duties)
        {
            // The mark flips before the call, so a duty that leads back here is not run twice.
            // onStage refers to the node's own m_running: if a duty takes the node off stage, the
            // duties after it see false and do not begin.
            if (std::exchange(duty.hasBegun, onStage) != onStage)
                (onStage ? duty.begin : duty.end)();
        }
    }
};

/** Walks the children as they were when the walk began. The first change makes it keep copies of its own. */
class Node::Walk
{
public:
    explicit Walk(Node* node)
        : m_node(node), m_outer(s_innermost), m_next(node->m_children.data()),
          m_end(m_next + node->m_children.size())
    {
        // Walks nest like the calls that hold them, so a plain chain with the newest first is
        // enough, and the destructor only has to put the outer one back.
        s_innermost = this;
        ++node->m_walks;
    }
    ~Walk()
    {
        s_innermost = m_outer;
        // The node may have died during the walk. ended() has then cleared m_node, and the counter
        // is gone with it.
        if (m_node)
            --m_node->m_walks;
        for (Node* child : m_kept)
            child->release();
    }
    Walk(const Walk&) = delete;
    Walk& operator=(const Walk&) = delete;

    Node* next()
    {
        // Kept copies may hold children that were removed since; these are passed over. Without
        // copies the family is unchanged and the check is spared.
        while (!m_kept.empty() && m_next != m_end && (*m_next)->m_parent != m_node)
            ++m_next;
        if (m_next == m_end)
            return nullptr;
        // More than 8 left means that m_next[8] exists. What is fetched here as number 8 is number
        // 4 four steps later, so its m_moved flag is then likely at hand.
        if (m_end - m_next > 8)
        {
            // Of a node at rest the first lines are looked at, of one that moved all.
            fetch(m_next[8], 0, 2);
            if (m_next[4]->m_moved)
                fetch(m_next[4], 2, 6);
        }
        return *m_next++;
    }
    /** Those with a z below 0 only. */
    Node* nextBehind()
    {
        Node* child = next();
        if (child && child->m_z >= 0)
        {
            // Steps back, so that the child with z of 0 or more is not lost: the following next()
            // returns it, after visit has drawn the node itself.
            --m_next;
            return nullptr;
        }
        return child;
    }

    static void childrenWillChange(Node* node)
    {
        for (Walk* walk = s_innermost; walk; walk = walk->m_outer)
        {
            // A walk that has its copies already no longer depends on the vector and keeps the
            // list it has.
            if (walk->m_node == node && walk->m_kept.empty())
                walk->keep();
        }
    }
    static void ended(Node* node)
    {
        for (Walk* walk = s_innermost; walk; walk = walk->m_outer)
        {
            if (walk->m_node == node)
                walk->m_node = nullptr;
        }
    }

private:
    static void fetch(const Node* node, int first, int end)
    {
        for (int line = first; line < end; ++line)
            __builtin_prefetch(reinterpret_cast<const char*>(node) + line * 64);
    }
    void keep()
    {
        // Only the children still to come are copied; the one being served is already past and is
        // not retained here. With none left, both pointers end up equal and the walk is over, even
        // if children are added now.
        m_kept.assign(m_next, m_end);
        for (Node* child : m_kept)
            child->retain();
        m_next = m_kept.data();
        m_end = m_next + m_kept.size();
    }

    static inline Walk* s_innermost = nullptr;
    Node* m_node;
    Walk* m_outer;
    Node* const* m_next;
    Node* const* m_end;
    std::vector<Node*> m_kept;
};

Node* Node::create()
{
    return createWith<Node>(&Node::init);
}

Node::Node() = default;

Node::Node(const Node& other) : RefObject(other)
{
    *this = other;
}

Node& Node::operator=(const Node& other)
{
    if (this == &other)
        return *this;
    m_position = other.m_position;
    m_anchor = other.m_anchor;
    m_size = other.m_size;
    m_scaleX = other.m_scaleX;
    m_scaleY = other.m_scaleY;
    m_rotationX = other.m_rotationX;
    m_rotationY = other.m_rotationY;
    m_z = other.m_z;
    m_tag = other.m_tag;
    m_ignoreAnchor = other.m_ignoreAnchor;
    m_visible = other.m_visible;
    // The qualified calls pass by any overrides on both sides. A skew of 0 creates no Extras here.
    Node::setSkewX(other.Node::getSkewX());
    Node::setSkewY(other.Node::getSkewY());
    Node::setShaderProgram(other.m_program);
    reshape();
    return *this;
}

Node::~Node()
{
    if (m_walks)
        Walk::ended(this);
    for (Node* child : m_children)
    {
        if (child->m_running)
            child->onExit();
        // A child that others still retain lives on, and must not point to a dead parent.
        child->setParent(nullptr);
        child->release();
    }
    if (m_extras)
    {
        // The user object is let go before the clean function runs.
        m_extras->userObject = nullptr;
        if (m_extras->clean)
            m_extras->clean();
    }
}

Node::Extras& Node::extras()
{
    if (!m_extras)
        m_extras = std::make_unique<Extras>();
    return *m_extras;
}

// Place

void Node::reshape()
{
    m_shapeDirty = m_placeDirty = m_moved = true;
}

void Node::setPosition(const Point& position)
{
    m_position = position;
    // The matrix without its translation stays valid, so moving a node costs no sines and cosines.
    m_placeDirty = m_moved = true;
}

void Node::setScale(float x, float y)
{
    m_scaleX = x;
    m_scaleY = y;
    reshape();
}

void Node::setScaleX(float scale)
{
    m_scaleX = scale;
    reshape();
}

void Node::setScaleY(float scale)
{
    m_scaleY = scale;
    reshape();
}

void Node::setRotation(float degrees)
{
    m_rotationX = m_rotationY = degrees;
    reshape();
}

void Node::setRotationX(float degrees)
{
    m_rotationX = degrees;
    reshape();
}

void Node::setRotationY(float degrees)
{
    m_rotationY = degrees;
    reshape();
}

void Node::setSkewX(float degrees)
{
    // Without Extras the skew is 0 already, so setting 0 need not create them.
    if (degrees == 0 && !m_extras)
        return;
    extras().skewX = degrees;
    reshape();
}

void Node::setSkewY(float degrees)
{
    if (degrees == 0 && !m_extras)
        return;
    extras().skewY = degrees;
    reshape();
}

float Node::getSkewX() const
{
    return m_extras ? m_extras->skewX : 0;
}

float Node::getSkewY() const
{
    return m_extras ? m_extras->skewY : 0;
}

void Node::setAnchorPoint(const Point& anchor)
{
    m_anchor = anchor;
    m_placeDirty = m_moved = true;
}

void Node::setContentSize(const Size& size)
{
    m_size = size;
    m_placeDirty = m_moved = true;
}

void Node::setIgnoreAnchorPointForPosition(bool ignore)
{
    m_ignoreAnchor = ignore;
    m_placeDirty = m_moved = true;
}

bool Node::isVisibleInTree() const
{
    for (const Node* node = this; node; node = node->getParent())
    {
        if (!node->isVisible())
            return false;
    }
    return true;
}

Affine Node::nodeToParentTransform() const
{
    if (m_shapeDirty)
    {
        Affine& m = m_local;
        m.a = m.d = 1;
        m.b = m.c = 0;
        if (m_rotationX != 0 || m_rotationY != 0)
        {
            // Clockwise with y upwards: at 90 degrees a is 0 and b is -1, so the point (1, 0) goes
            // to (0, -1).
            m.a = std::cos(radians(m_rotationX));
            m.b = -std::sin(radians(m_rotationX));
            const bool plain = m_rotationX == m_rotationY;
            // With equal angles the second column follows from the first, which saves two calls.
            m.c = plain ? -m.b : std::sin(radians(m_rotationY));
            m.d = plain ? m.a : std::cos(radians(m_rotationY));
        }
        if (m_extras && (m_extras->skewX != 0 || m_extras->skewY != 0))
        {
            const Affine skew{1, std::tan(radians(m_extras->skewY)), std::tan(radians(m_extras->skewX)), 1, 0,
                              0};
            m.tx = m.ty = 0;
            m = m * skew;
        }
        // Scaling the columns equals multiplying by a scale on the right: points are scaled first,
        // then skewed, then rotated.
        m.a *= m_scaleX;
        m.b *= m_scaleX;
        m.c *= m_scaleY;
        m.d *= m_scaleY;
        m_shapeDirty = false;
        // The translation is worked out from a, b, c and d, so it is outdated as soon as they
        // change.
        m_placeDirty = true;
    }
    if (m_placeDirty)
    {
        const Point anchor = getAnchorPointInPoints();
        // Puts the anchor onto the position. Size (40, 20), anchor (0.5, 0.5), scale 2 and
        // position (100, 50) make the anchor (20, 10) and the translation (100 - 40, 50 - 20) =
        // (60, 30).
        m_local.tx = m_position.x - m_local.a * anchor.x - m_local.c * anchor.y;
        m_local.ty = m_position.y - m_local.b * anchor.x - m_local.d * anchor.y;
        if (m_ignoreAnchor)
        {
            // In the same example the translation becomes (80, 40). At scale 1 it would be (100,
            // 50), the position itself.
            m_local.tx += anchor.x;
            m_local.ty += anchor.y;
        }
        m_placeDirty = false;
    }
    return m_local;
}

Rect Node::boundingBox() const
{
    return nodeToParentTransform().apply(Rect({}, m_size));
}

Affine Node::nodeToWorldTransform() const
{
    // Built from the local matrices up to the root, not from m_world, which is only as fresh as
    // the last visit.
    Affine transform = nodeToParentTransform();
    for (const Node* node = m_parent; node; node = node->m_parent)
        transform = node->nodeToParentTransform() * transform;
    return transform;
}

Point Node::convertToNodeSpace(const Point& world) const
{
    return nodeToWorldTransform().inverse().apply(world);
}

Point Node::convertToWorldSpace(const Point& inNode) const
{
    return nodeToWorldTransform().apply(inNode);
}

Point Node::convertToNodeSpaceAR(const Point& world) const
{
    // In a node of size (40, 20) with its anchor in the middle, the node point (20, 10) becomes
    // (0, 0).
    return convertToNodeSpace(world) - getAnchorPointInPoints();
}

Point Node::convertToWorldSpaceAR(const Point& inNode) const
{
    return convertToWorldSpace(inNode + getAnchorPointInPoints());
}

Point Node::convertTouchToNodeSpace(const Touch* touch) const
{
    return convertToNodeSpace(touch->getLocation());
}

Point Node::convertTouchToNodeSpaceAR(const Touch* touch) const
{
    return convertToNodeSpaceAR(touch->getLocation());
}

// Family

void Node::childrenWillChange()
{
    if (m_walks)
        Walk::childrenWillChange(this);
}

void Node::insertSorted(Node* child)
{
    static unsigned arrivals = 0;
    child->m_arrival = ++arrivals;
    // Must come before the insertion, as running walks copy from the vector's memory, which may
    // move.
    childrenWillChange();
    auto behind = m_children.end();
    // The child goes behind those of equal z, which keeps them in order of arrival: 0 put into -1,
    // 0, 5 lands just before the 5. If the last z is not greater, the end is right without a
    // search.
    if (!m_children.empty() && m_children.back()->m_z > child->m_z)
        behind = std::upper_bound(m_children.begin(), m_children.end(), child->m_z,
                                  [](int z, const Node* other) { return z < other->m_z; });
    m_children.insert(behind, child);
}

bool Node::takeOut(Node* child)
{
    // Looked for from the end, where whole families are emptied from.
    const auto found = std::find(m_children.rbegin(), m_children.rend(), child);
    if (found == m_children.rend())
        return false;
    childrenWillChange();
    // base() of a reverse iterator points one element further on, hence the step before it. The
    // reference and the parent pointer are left to the caller.
    m_children.erase(std::next(found).base());
    return true;
}

void Node::addChild(Node* child, int z, int tag)
{
    if (!child)
    {
        LOG_WARN("addChild: no child given");
        return;
    }
    // Starts at this node, so adding a node to itself is refused too. A cycle would make the walks
    // up and down the tree endless.
    for (const Node* node = this; node; node = node->m_parent)
    {
        if (node == child)
        {
            LOG_ERROR("addChild: a node cannot be added below itself");
            return;
        }
    }
    // The old parent may hold the only reference, which removeChild gives up.
    KeepAlive keepChild(child);
    if (child->m_parent)
    {
        LOG_WARN("addChild: the child has a parent already and changes over");
        // No cleanup, so timers and actions survive the move.
        child->m_parent->removeChild(child, false);
    }
    child->m_tag = tag;
    child->m_z = z;
    child->retain();
    child->setParent(this);
    child->m_moved = true;
    insertSorted(child);
    if (!m_running)
        return;
    child->onEnter();
    // The entrance may have removed the child again or taken it off stage.
    if (child->m_parent == this && child->m_running)
        settle(child);
}

void Node::leave(Node* child, bool cleanup)
{
    if (std::find(m_children.rbegin(), m_children.rend(), child) == m_children.rend())
        return; // held in another way
    KeepAlive keepChild(child);
    if (child->m_running)
    {
        child->onExitTransitionDidStart();
        child->onExit();
    }
    if (cleanup)
        child->cleanup();
    // One of these calls may have taken it away already.
    if (child->m_parent != this || !takeOut(child))
        return;
    child->setParent(nullptr);
    // Gives back the reference taken in addChild; keepChild holds the child until the function
    // ends.
    child->release();
}

void Node::removeChild(Node* child, bool cleanup)
{
    if (child && child->m_parent == this)
        leave(child, cleanup);
}

void Node::removeChildByTag(int tag, bool cleanup)
{
    if (Node* child = getChildByTag(tag))
        removeChild(child, cleanup);
}

void Node::removeAllChildren(bool cleanup)
{
    if (m_children.empty())
        return;
    // What the leaving children call may release this node.
    KeepAlive keepMe(this);
    for (std::vector<Ref<Node>> leaving(m_children.begin(), m_children.end()); !leaving.empty();
         leaving.pop_back())
    {
        // The list holds references, so each pointer is good, but an earlier departure may have
        // moved this child elsewhere. Going from the back matches the search order of takeOut.
        if (leaving.back()->m_parent == this)
            leave(leaving.back(), cleanup);
    }
}

void Node::removeFromParent(bool cleanup)
{
    // The parent may hold the last reference, so the node may be gone when this returns.
    if (m_parent)
        m_parent->removeChild(this, cleanup);
}

Node* Node::getChildByTag(int tag) const
{
    // Untagged nodes all carry this value, so a search for it would find an arbitrary one. Of
    // several children with the same tag, the first in drawing order is returned.
    if (tag == invalidTag)
        return nullptr;
    for (Node* child : m_children)
    {
        if (child->m_tag == tag)
            return child;
    }
    return nullptr;
}

void Node::reorderChild(Node* child, int z)
{
    // An unchanged z keeps the place among equals; a changed one counts as a new arrival and goes
    // behind those of the same z.
    if (!child || child->m_parent != this || child->m_z == z)
        return;
    takeOut(child);
    child->m_z = z;
    insertSorted(child);
}

void Node::setZOrder(int z)
{
    if (m_parent)
        m_parent->reorderChild(this, z);
    // Without a parent the value is just noted, and addChild without a z uses it later.
    m_z = z;
}

void Node::setUserObject(RefObject* object)
{
    if (!object && !m_extras)
        return;
    extras().userObject = object;
}

RefObject* Node::getUserObject() const
{
    return m_extras ? m_extras->userObject.getObject() : nullptr;
}

void Node::setUserData(void* data)
{
    if (data || m_extras)
        extras().userData = data;
}

void* Node::getUserData() const
{
    return m_extras ? m_extras->userData : nullptr;
}

void Node::setCleanFunction(std::function<void()> function)
{
    if (function || m_extras)
        extras().clean = std::move(function);
}

// Life on the stage

void Node::onEnter()
{
    KeepAlive keepMe(this);
    // Set before the children enter, so that a child added meanwhile enters at once through
    // addChild.
    m_running = true;
    for (Walk walk(this); Node* child = walk.next();)
    {
        const KeepAlive keepChild(child); // its own entrance may remove it
        // A child that was taken out and added again during the walk has entered already.
        if (!child->m_running)
            child->onEnter();
    }
    // A child's entrance may have led to onExit; timers and actions then stay paused.
    if (m_running)
        resumeSchedulerAndActions();
    if (m_extras)
        m_extras->settleDuties(m_running);
}

void Node::whileOnStage(std::function<void()> begin, std::function<void()> end)
{
    extras().duties.push_back({std::move(begin), std::move(end)});
    // On stage this begins the new duty; the others already match m_running and are left alone.
    m_extras->settleDuties(m_running);
}

/** Once for each entrance, though a child may come while its parent still enters. */
void Node::settle(Node* child)
{
    if (std::exchange(child->m_settled, true))
        return;
    KeepAlive keepChild(child);
    child->onEnterTransitionDidFinish();
}

void Node::onEnterTransitionDidFinish()
{
    for (Walk walk(this); Node* child = walk.next();)
        settle(child);
}

void Node::onExitTransitionDidStart()
{
    for (Walk walk(this); Node* child = walk.next();)
        child->onExitTransitionDidStart();
}

void Node::onExit()
{
    // Cleared first, so that children added during the exit do not enter. Clearing m_settled lets
    // the next entrance be finished again.
    m_running = m_settled = false;
    if (m_extras)
        m_extras->settleDuties(m_running);
    pauseSchedulerAndActions();
    for (Walk walk(this); Node* child = walk.next();)
    {
        if (child->m_running)
            child->onExit();
    }
}

void Node::cleanup()
{
    stopAllActions();
    unscheduleAllSelectors();
    for (Walk walk(this); Node* child = walk.next();)
        child->cleanup();
}

Action* Node::runAction(Action* action)
{
    // Off stage the action is added paused, and onEnter resumes it. The same flag is passed for
    // timers and updates below.
    if (action)
        ActionManager::shared()->addAction(action, this, !m_running);
    else
        LOG_WARN("runAction: no action given");
    return action;
}

void Node::stopAllActions()
{
    ActionManager::shared()->removeAllActionsFromTarget(this);
}

void Node::stopAction(Action* action)
{
    if (action)
        ActionManager::shared()->removeAction(action);
}

void Node::stopActionByTag(int tag)
{
    ActionManager::shared()->removeActionByTag(tag, this);
}

Action* Node::getActionByTag(int tag) const
{
    return ActionManager::shared()->getActionByTag(tag, const_cast<Node*>(this));
}

unsigned Node::numberOfRunningActions() const
{
    return ActionManager::shared()->numberOfRunningActionsInTarget(const_cast<Node*>(this));
}

void Node::schedule(TimerHandler handler, float interval, unsigned repeat, float delay)
{
    Scheduler::shared()->schedule(handler, this, interval, repeat, delay, !m_running, Scheduler::weak);
}

void Node::scheduleOnce(TimerHandler handler, float delay)
{
    schedule(handler, 0, 0, delay);
}

void Node::unschedule(TimerHandler handler)
{
    Scheduler::shared()->unschedule(handler, this);
}

void Node::unscheduleAllSelectors()
{
    Scheduler::shared()->unscheduleAll(this);
}

void Node::scheduleUpdateWithPriority(int priority)
{
    Scheduler::shared()->scheduleUpdate(this, priority, !m_running, Scheduler::weak);
}

void Node::unscheduleUpdate()
{
    Scheduler::shared()->unscheduleUpdate(this);
}

void Node::pauseSchedulerAndActions()
{
    Scheduler::shared()->pauseTarget(this);
    ActionManager::shared()->pauseTarget(this);
}

void Node::resumeSchedulerAndActions()
{
    Scheduler::shared()->resumeTarget(this);
    ActionManager::shared()->resumeTarget(this);
}

// Drawing

void Node::setShaderProgram(GLProgram* program)
{
    if (program == m_program)
        return;
    m_program = program;
    // The place is still right, so only the renderer's mark is dropped and the children are not
    // placed again.
    markChanged();
}

void Node::placeIn(const DrawSpace& space)
{
    m_world = *space.transform * nodeToParentTransform();
    m_spaceSerial = space.serial;
    // A new serial each time, so the children find that theirs differs and follow. If this node
    // gets 12 and a child remembers 7, the child is placed on its visit and takes a new serial for
    // its own children.
    m_worldSerial = DrawSpace::nextSerial();
    m_drawn = 0;
    m_moved = false;
}

void Node::visit()
{
    // A hidden node keeps its flags and the old serial, so it catches up when it is next visited
    // visibly.
    if (!m_visible)
        return;
    const DrawSpace outer = DrawSpace::current;
    if (m_moved || m_spaceSerial != outer.serial)
        placeIn(outer);
    DrawSpace::current = {&m_world, m_worldSerial};
    // Needs no walk. Children that draw() adds here are first visited in the next pass.
    if (m_children.empty())
        draw();
    else
    {
        Walk walk(this);
        while (Node* child = walk.nextBehind())
            child->visit();
        // Comes between the two loops of one walk, so children moved here are placed anew in this
        // same pass, and removed ones are skipped.
        draw();
        while (Node* child = walk.next())
            child->visit();
    }
    // Siblings are drawn in the outer space, and the pointer to m_world must not outlast this
    // visit.
    DrawSpace::current = outer;
}
