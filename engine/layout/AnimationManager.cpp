/*
 * Plays keyframed timelines on the nodes of a layout. AnimationManager keeps the targets,
 * durations and handlers, and start() makes a TimelineAction that the root node runs. The action
 * moves its clock, sets node properties in show(), fires handlers in call(), and at the end calls
 * ended(), which tells the listener and may start the follower. Targets and handlers must be
 * complete before the first start. A handler can start another timeline or stop this one in the
 * middle of a step, so the code after such a call checks again before it goes on.
 */
#include "engine/layout/AnimationManager.h"

#include "engine/action/ActionManager.h"
#include "engine/action/Easings.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/LayoutOwner.h"

#include <algorithm>
#include <cmath>

/** One run of a timeline, on the layout's root. */
class TimelineAction : public FiniteTimeAction
{
public:
    // A negative `late` is a fresh start: the clock begins at minus the tween time, so a tween of
    // 0.5 gives -0.5, and the first step stands still. Zero or more means that it follows another
    // timeline: the clock begins that far in, and the first step already adds its seconds.
    TimelineAction(AnimationManager* manager, int id, float tween, float late)
        : m_manager(manager), m_id(id), m_tween(tween), m_time(late < 0 ? -tween : late), m_stands(late < 0)
    {
        for (const LayoutTrack& track : timeline(manager).tracks)
        {
            for (const AnimationManager::Target& target : manager->m_targets)
            {
                // Several nodes can share a name, and each gets a run of its own. The value read
                // here is the look before the start, from which a tween sets out.
                if (target.name == track.target)
                    m_runs.push_back({&track, &target, valueOf(track, target)});
            }
        }
        if (tween <= 0)
            show(); // no frame shows the look from before
    }

    /** Leaves to a newer one what that animates, and reports no end. False when nothing is left. */
    bool leaveTo(const LayoutTimeline& newer)
    {
        // Holds even when some tracks go on. Those run out silently, and no follower starts, since
        // ended() is what would start it.
        m_reports = false;
        for (Run& run : m_runs)
        {
            for (const LayoutTrack& track : newer.tracks)
            {
                // Both must match: a new timeline that moves a node leaves an older fade of the
                // same node running.
                if (track.target == run.track->target && track.property == run.track->property)
                    run.isOver = true;
            }
        }
        return std::any_of(m_runs.begin(), m_runs.end(), [](const Run& run) { return !run.isOver; });
    }

    void step(float seconds) override
    {
        AnimationManager* manager = getManager();
        if (!manager)
        {
            // The targets that m_runs points to went with the manager, so nothing in it may be
            // touched.
            m_done = true;
            return;
        }
        KeepAlive alive(manager);
        const bool isFirst = m_stands;
        if (m_stands)
            m_stands = false;
        else
            m_time += seconds;
        // Read at each step, so that setSequenceDuration acts on a timeline that is already
        // running.
        const float duration = manager->m_durations[static_cast<size_t>(m_id)];
        show();
        call(manager, duration);
        // The end comes on a later frame than the start.
        if (isFirst || m_time < 0 || !hasReached(m_time, duration) ||
            ActionManager::shared()->isCurrentRemoved())
            return;
        // Set before ended(), because a start from in there drops actions that are done instead of
        // asking them to leave tracks. The overrun goes along: a clock of 1.02 at duration 1
        // passes on 0.02.
        m_done = true;
        if (m_reports)
            manager->ended(m_id, std::max(static_cast<float>(m_time - duration), 0.f));
    }

    bool isDone() const override { return m_done; }

private:
    struct Value
    {
        float parts[3] = {0, 0, 0};
    };
    // One track on one node. The pointers lead into the file's timelines and the manager's
    // m_targets, so neither list may change while an action lives.
    struct Run
    {
        const LayoutTrack* track;
        const AnimationManager::Target* target;
        Value from;     // where a tween begins
        size_t key = 0; // the next one
        bool isOver = false;
    };

    AnimationManager* getManager() const { return static_cast<AnimationManager*>(m_manager.get()); }
    const LayoutTimeline& timeline(AnimationManager* manager) const
    {
        return manager->m_file->timelines[static_cast<size_t>(m_id)];
    }

    // The node's present look in the same three parts that keys use. Switched tracks and calls
    // have nothing to blend and give zeros, as does a node that is gone.
    static Value valueOf(const LayoutTrack& track, const AnimationManager::Target& target)
    {
        const Node* node = target.node.get();
        if (!node)
            return {};
        const ColorProtocol* colored = target.node->asColored();
        switch (track.property)
        {
        case LayoutTrack::place:
            return {{node->getPositionX(), node->getPositionY()}};
        case LayoutTrack::scale:
            return {{node->getScaleX(), node->getScaleY()}};
        case LayoutTrack::rotation:
            return {{node->getRotation()}};
        case LayoutTrack::skew:
            return {{node->getSkewX(), node->getSkewY()}};
        case LayoutTrack::opacity:
            return {{colored ? static_cast<float>(colored->getOpacity()) : 0}};
        case LayoutTrack::color:
        {
            const Color3B color = colored ? colored->getColor() : Color3B();
            return {{static_cast<float>(color.r), static_cast<float>(color.g), static_cast<float>(color.b)}};
        }
        default:
            return {};
        }
    }

    static Value valueOf(const LayoutKey& key, const AnimationManager::Target& target)
    {
        // Shares refer to the target's area: the first part to its width, the second to its
        // height. The third has none, as only a colour uses it.
        return {{key.values[0].of(target.area.width), key.values[1].of(target.area.height),
                 key.values[2].points}};
    }

    static Value between(const Value& from, const Value& to, float share)
    {
        Value value;
        for (int i = 0; i < 3; ++i)
            value.parts[i] = from.parts[i] + (to.parts[i] - from.parts[i]) * share;
        return value;
    }

    static void set(Node* node, LayoutTrack::Property property, const Value& value)
    {
        const auto& [x, y, z] = value.parts;
        // Rounds, then clamps before the cast: 127.5 becomes 128 and 260 becomes 255. A float
        // outside the byte's range must not reach the cast, whose result would be undefined.
        const auto byte = [](float part)
        { return static_cast<uint8_t>(std::clamp(std::round(part), 0.f, 255.f)); };
        ColorProtocol* colored = node->asColored();
        switch (property)
        {
        case LayoutTrack::place:
            node->setPosition(Point(x, y));
            break;
        case LayoutTrack::scale:
            node->setScaleX(x);
            node->setScaleY(y);
            break;
        case LayoutTrack::rotation:
            node->setRotation(x);
            break;
        case LayoutTrack::skew:
            node->setSkewX(x);
            node->setSkewY(y);
            break;
        case LayoutTrack::opacity:
            if (colored)
                colored->setOpacity(byte(x));
            break;
        case LayoutTrack::color:
            if (colored)
                colored->setColor({byte(x), byte(y), byte(z)});
            break;
        default:
            break;
        }
    }

    static void setPicture(Node* node, const std::string& name)
    {
        SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(name);
        // An unknown name leaves the old picture in place.
        if (!frame)
            return;
        if (auto* sprite = dynamic_cast<Sprite*>(node))
            sprite->setDisplayFrame(frame);
        else if (auto* nine = dynamic_cast<NineSprite*>(node))
        {
            // The size is put back after the change, so a stretched picture keeps its extent
            // whatever the new frame measures.
            const Size size = nine->getContentSize();
            nine->setSpriteFrame(frame);
            nine->setContentSize(size);
        }
    }

    /** Brings all tracks to the time. One that has shown its last key leaves the node alone. */
    void show()
    {
        for (Run& run : m_runs)
        {
            Node* node = run.target->node.get();
            if (run.isOver || !node || run.track->property == LayoutTrack::call)
                continue;
            const std::vector<LayoutKey>& keys = run.track->keys;
            // run.key counts the keys reached so far: keys[run.key - 1] is the last one passed and
            // keys[run.key] the next. A long frame may pass several at once.
            const size_t shown = run.key;
            while (run.key < keys.size() && hasReached(m_time, keys[run.key].time))
                ++run.key;
            const bool isSwitched =
                run.track->property == LayoutTrack::visible || run.track->property == LayoutTrack::picture;
            if (isSwitched)
            {
                const LayoutKey& key = keys[run.key == 0 ? 0 : run.key - 1];
                // A switched track is set when a key has been passed, and then to the latest one.
                // Before its first key it holds that key's value, but not during a tween, where
                // the old look stays.
                if (run.key == shown && (run.key > 0 || m_time < 0))
                    continue;
                if (run.track->property == LayoutTrack::visible)
                    node->setVisible(key.values[0].points != 0);
                else
                    setPicture(node, key.text);
            }
            else if (m_time < 0)
                set(node, run.track->property,
                    between(run.from, valueOf(keys[0], *run.target),
                            static_cast<float>(1 + m_time / m_tween)));
            else if (run.key == 0)
                set(node, run.track->property, valueOf(keys[0], *run.target));
            else if (run.key == keys.size())
                set(node, run.track->property, valueOf(keys.back(), *run.target));
            else
            {
                const LayoutKey& last = keys[run.key - 1];
                const LayoutKey& next = keys[run.key];
                // With keys at 1 and 3 seconds, a clock of 1.5 gives a share of 0.25. The curve
                // that bends it belongs to the key ahead.
                const auto share = static_cast<float>((m_time - last.time) / (next.time - last.time));
                set(node, run.track->property,
                    between(valueOf(last, *run.target), valueOf(next, *run.target),
                            next.curve ? next.curve->at(share) : share));
            }
            // From here on, other code may change this property and the timeline won't pull it
            // back.
            run.isOver = run.key == keys.size();
        }
    }

    /** A handler may start another timeline, or take the layout from the stage. */
    void call(AnimationManager* manager, float duration)
    {
        for (size_t i = 0; i < m_runs.size(); ++i)
        {
            // show() skips these tracks, so run.key moves on here alone. Unlike switched looks,
            // calls are not merged: each key reached in a long frame fires, in order.
            if (m_runs[i].track->property != LayoutTrack::call)
                continue;
            const std::vector<LayoutKey>& keys = m_runs[i].track->keys;
            while (!m_runs[i].isOver && m_runs[i].key < keys.size())
            {
                const LayoutKey& key = keys[m_runs[i].key];
                // The clock is capped at the duration: with a duration shortened to 1, a call at
                // 1.5 does not fire even if the last frame jumps to 1.6.
                if (!hasReached(std::min<double>(m_time, duration), key.time))
                    break;
                // Counted before the handler runs, so the same key can't fire twice. The handler
                // may also start a timeline that sets isOver on this very run, which is why the
                // loop reads it anew each time.
                ++m_runs[i].key;
                RefObject* owner = manager->m_owner.get();
                Node* node = m_runs[i].target->node.get();
                KeepAlive ownerAlive(owner);
                KeepAlive nodeAlive(node);
                manager->m_calls[static_cast<size_t>(key.values[0].points)](owner, node);
                if (ActionManager::shared()->isCurrentRemoved())
                    return;
            }
            m_runs[i].isOver = m_runs[i].isOver || m_runs[i].key == keys.size();
        }
    }

    // Weak, since the manager holds its actions by Ref, and a strong reference back would be a
    // cycle.
    WeakRef<RefObject> m_manager;
    int m_id;
    float m_tween;
    double m_time; // below 0: on the way to the beginning
    bool m_stands; // the first step shows the beginning, however long the frame was that started it
    bool m_reports = true;
    bool m_done = false;
    std::vector<Run> m_runs;
};

AnimationManager::AnimationManager(std::shared_ptr<const LayoutFile> file, Node* root, RefObject* owner)
    : m_file(std::move(file)), m_root(root), m_owner(owner)
{
    // Copied out of the file, which may be shared, so that a changed duration stays with this
    // manager.
    for (const LayoutTimeline& timeline : m_file->timelines)
        m_durations.push_back(timeline.duration);
}

AnimationManager::~AnimationManager() = default;

void AnimationManager::addTarget(int name, Node* node, const Size& area)
{
    // Has to come before begin(): running actions keep pointers into this list, and growth could
    // move its elements.
    m_targets.push_back({name, area, node});
    for (const LayoutTimeline& timeline : m_file->timelines)
    {
        for (const LayoutTrack& track : timeline.tracks)
        {
            const bool needsColor =
                track.property == LayoutTrack::opacity || track.property == LayoutTrack::color;
            if (track.target == name && needsColor && !node->asColored())
                m_file->report(track.line, m_file->targets[static_cast<size_t>(name)] +
                                               " has no colour and no opacity: change what lies in it");
        }
    }
}

void AnimationManager::begin(LayoutOwner* hooks)
{
    // Without hooks an empty handler takes the place, so the indices in the keys still match the
    // file's list.
    for (const std::string& name : m_file->calls)
        m_calls.push_back(hooks ? hooks->onResolveCCBCCCallFuncSelector(m_owner.get(), name.c_str())
                                : KeyframeHandler());
    if (m_file->starts >= 0)
        start(m_file->starts, 0, justNow);
}

int AnimationManager::getSequenceId(const std::string& name) const
{
    for (size_t i = 0; i < m_file->timelines.size(); ++i)
    {
        if (m_file->timelines[i].name == name)
            return static_cast<int>(i);
    }
    return -1;
}

void AnimationManager::runAnimationsForSequenceNamed(const std::string& name, float tween)
{
    runAnimationsForSequenceId(getSequenceId(name), tween);
}

void AnimationManager::runAnimationsForSequenceId(int id, float tween)
{
    // Also catches the -1 that getSequenceId gives for an unknown name.
    if (id >= 0 && id < static_cast<int>(m_file->timelines.size()))
        start(id, tween, justNow);
}

float AnimationManager::getSequenceDuration(const std::string& name) const
{
    const int id = getSequenceId(name);
    return id < 0 ? 0 : m_durations[static_cast<size_t>(id)];
}

void AnimationManager::setSequenceDuration(const std::string& name, float seconds)
{
    const int id = getSequenceId(name);
    if (id >= 0)
        m_durations[static_cast<size_t>(id)] = std::max(seconds, 0.f);
}

const std::string& AnimationManager::getRunningSequenceName() const
{
    static const std::string none;
    return m_running < 0 ? none : m_file->timelines[static_cast<size_t>(m_running)].name;
}

const std::string& AnimationManager::getLastCompletedSequenceName() const
{
    static const std::string none;
    return m_completed < 0 ? none : m_file->timelines[static_cast<size_t>(m_completed)].name;
}

void AnimationManager::setAnimationCompletedCallback(RefObject* target, Handler<> callback)
{
    m_callbackTarget = target;
    m_callback = callback;
}

Node* AnimationManager::getRootNode() const
{
    return m_root.get();
}

void AnimationManager::start(int id, float tween, float late)
{
    Node* root = m_root.get();
    if (!root)
        return;
    // Lets ended() notice that its callback has started something, even the same timeline again.
    ++m_starts;
    m_running = id;
    const LayoutTimeline& timeline = m_file->timelines[static_cast<size_t>(id)];
    // The list is emptied first and refilled with those that still have tracks to run. The taken
    // list keeps the others alive while they are removed.
    for (const Ref<TimelineAction>& action : std::exchange(m_actions, {}))
    {
        if (!action->isRunning() || action->isDone())
            continue;
        if (action->leaveTo(timeline))
            m_actions.push_back(action);
        else
            ActionManager::shared()->removeAction(action);
    }
    // Made after the older ones have left their tracks. With no tween its constructor sets the
    // first look at once.
    const auto action = makeRef<TimelineAction>(this, id, std::max(tween, 0.f), late);
    m_actions.push_back(action);
    root->runAction(action);
}

void AnimationManager::ended(int id, float late)
{
    m_completed = id;
    const unsigned starts = m_starts;
    {
        RefObject* target = m_callbackTarget.get();
        KeepAlive alive(target);
        m_callback(target);
    }
    // The callback may have started another one, or ended everything.
    const int next = m_file->timelines[static_cast<size_t>(id)].next;
    if (next < 0 || starts != m_starts || ActionManager::shared()->isCurrentRemoved())
        return;
    // The overrun carries over, so a loop keeps time. A lateness of 1.2 in a timeline of 0.5
    // starts it at 0.2; whole rounds missed are dropped. A length of 0 must not get to fmod, which
    // would give NaN.
    const float length = m_durations[static_cast<size_t>(next)];
    start(next, 0, length > 0 ? std::fmod(late, length) : 0);
}
