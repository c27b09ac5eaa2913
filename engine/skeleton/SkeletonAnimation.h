#pragma once

#include "engine/base/Handler.h"
#include "engine/base/WeakNode.h"
#include "engine/node/Colored.h"
#include "engine/skeleton/SkeletonData.h"

#include <map>
#include <string>

class PolygonBatch;

/** One run of an animation on a track. */
class TrackEntry : public RefObject
{
public:
    TrackEntry(const SkeletonData::Motion* motion, bool loop) : m_motion(motion), m_loop(loop) {}

    /** The length of the animation, in seconds of its own time. */
    float getEndTime() const { return m_endTime; }
    bool isLoop() const { return m_loop; }
    /** Rounds done so far. */
    int getLoopCount() const { return m_loops; }

private:
    friend class SkeletonAnimation;
    /** True when a round ended; `seconds` becomes what is left after the end of a single run. */
    bool advance(float& seconds);

    const SkeletonData::Motion* m_motion; // of the node's data
    Ref<TrackEntry> m_next;               // queued behind this one
    float m_endTime = m_motion->length;
    float m_time = 0;
    int m_loops = 0;
    bool m_loop;
};

/**
 * Shows a skeleton and plays its animations. Tracks play together; where two move the same thing, the higher
 * one counts. Shares the ownership of its data, so that caches may forget that at any time.
 */
class SkeletonAnimation : public Colored<Node>
{
public:
    static SkeletonAnimation* create(SkeletonData* data);
    /** Without data it shows nothing and knows no animation. */
    explicit SkeletonAnimation(SkeletonData* data);
    ~SkeletonAnimation() override;

    /**
     * Replaces what the track plays and has queued. Null, with a log line and an empty track, when the
     * skeleton has no such animation.
     */
    virtual TrackEntry* setAnimation(int track, const std::string& name, bool loop);
    /** Starts when the one before it ends, or ends its round; at once on an empty track. */
    virtual TrackEntry* addAnimation(int track, const std::string& name, bool loop);
    /** The last one stays, also after its end; null on an empty track. */
    virtual TrackEntry* getCurrent(int track) const;
    /** Shows the skeleton as it was made, until the tracks move on. */
    virtual void setToSetupPose();

    /**
     * Called with the track and the rounds done when a round ends: at most once a frame, with the newest
     * count; once, with 1, for a single run. The target is not kept.
     */
    virtual void setCompletionListener(RefObject* target, Handler<int, int> listener);

    /** How fast the animations run; 1 at first. */
    virtual void setTimeScale(float scale) { m_timeScale = scale; }

    void onEnter() override;
    void update(float seconds) override;
    void draw() override;
    /**
     * Adds the skeleton to a batch, in the space of the node's parent and moved by the offset. `blendState`
     * is what the batch blends like: -1 unknown, 0 normally, 1 additively.
     */
    virtual void addToBatch(PolygonBatch* batch, const Point& offset, int& blendState);

    SkeletonData* getData() const { return m_data; }

private:
    struct SlotState
    {
        int attachment;
        Color4F color;
    };
    const SkeletonData::Motion* findMotion(const std::string& name) const;
    void setEntry(int track, TrackEntry* entry);
    void pose();
    void apply(const SkeletonData::Timeline& timeline, float time);
    void addSlots(PolygonBatch& batch, const Affine& transform, int& blendState, unsigned source);

    const Ref<SkeletonData> m_data;
    std::map<int, Ref<TrackEntry>> m_tracks;
    std::vector<SkeletonData::Pose> m_poses;
    std::vector<Affine> m_bones; // to the node's space
    std::vector<SlotState> m_slots;
    WeakObject m_listenerTarget;
    Handler<int, int> m_listener;
    float m_timeScale = 1;
    bool m_posed = false;
    bool m_resting = true; // in the setup pose
};
