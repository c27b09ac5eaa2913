#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/base/WeakNode.h"

#include <memory>
#include <string>
#include <vector>

struct LayoutFile;
class LayoutOwner;
class TimelineAction;

/**
 * Plays the timelines of one layout. It is the user object of the layout's root, which owns it.
 *
 * A timeline runs as an action of the root: it waits while that is off stage, and `stopAllActions` ends it.
 * What starts takes the place of what runs, which reports no end; only the tracks that the new one does not
 * animate run out. The end comes on a later frame than the start, whatever the length.
 */
class AnimationManager : public RefObject
{
public:
    /** An unknown or empty name does nothing and reports no end. */
    void runAnimationsForSequenceNamed(const std::string& name) { runAnimationsForSequenceNamed(name, 0); }
    /** Takes the nodes from where they are to the timeline's beginning first, in `tween` seconds. */
    void runAnimationsForSequenceNamed(const std::string& name, float tween);
    /** Timelines count from 0 in file order. */
    void runAnimationsForSequenceId(int id, float tween = 0);

    bool hasSequence(const std::string& name) const { return getSequenceId(name) >= 0; }
    /** -1 when there is none. */
    int getSequenceId(const std::string& name) const;
    /** Seconds; 0 for an unknown name. */
    float getSequenceDuration(const std::string& name) const;
    /** For this manager alone, and at once: a longer one rests at its end, a shorter one ends early. */
    void setSequenceDuration(const std::string& name, float seconds);

    /** The last one started, also after its end; "" before the first. */
    const std::string& getRunningSequenceName() const;
    /** "" until one has ended. */
    const std::string& getLastCompletedSequenceName() const;

    /**
     * Called at the end of every timeline, until another one or null takes its place. It may start the next
     * timeline. The target is not kept alive.
     */
    void setAnimationCompletedCallback(RefObject* target, Handler<> callback);

    /** Null once the layout is gone. */
    Node* getRootNode() const;

private:
    friend class LayoutReader;
    friend class TimelineAction;

    /** A node that timelines animate. Held loosely, not looked up: code moves pictures to other parents. */
    struct Target
    {
        int name;  // place in the file's list
        Size area; // what shares of its place refer to
        WeakNode node;
    };

    AnimationManager(std::shared_ptr<const LayoutFile> file, Node* root, RefObject* owner);
    ~AnimationManager() override;
    void addTarget(int name, Node* node, const Size& area);
    /** Everything is bound: finds the handlers that timelines call, and starts the first timeline. */
    void begin(LayoutOwner* hooks);
    static constexpr float justNow = -1;
    /** `late`: how long before this frame it began, when it follows another one. */
    void start(int id, float tween, float late);
    void ended(int id, float late);

    std::shared_ptr<const LayoutFile> m_file;
    WeakNode m_root;
    WeakRef<RefObject> m_owner;
    std::vector<Handler<Node*>> m_calls; // one for each of the file's
    std::vector<Target> m_targets;       // complete before anything runs
    std::vector<float> m_durations;
    std::vector<Ref<TimelineAction>> m_actions; // the newest is the last
    WeakRef<RefObject> m_callbackTarget;
    Handler<> m_callback;
    int m_running = -1;
    int m_completed = -1;
    unsigned m_starts = 0;
};
