/*
 * Plays the motions of a SkeletonData on numbered tracks and draws the result as textured
 * triangles. update moves the tracks' times, tells the listener about finished rounds and goes on
 * to queued entries. pose turns the setup pose and those times into bone matrices and slot states;
 * it runs when drawing asks for it, and not again until m_posed is cleared. addSlots makes the
 * vertices from them, for draw with a shared batch or for addToBatch with the caller's.
 */
#include "engine/skeleton/SkeletonAnimation.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/skeleton/PolygonBatch.h"

#include <algorithm>
#include <cmath>

static constexpr unsigned one = 1; // blend factors of the GL
static constexpr unsigned sourceAlpha = 0x0302;
static constexpr unsigned oneMinusSourceAlpha = 0x0303;

// Answers whether a round ended in this step. What a one-shot has left over goes back through
// `seconds` for the entry behind it: at 1.5 of 2 seconds, a step of 1 leaves 0.5.
bool TrackEntry::advance(float& seconds)
{
    // A one-shot that ended earlier leaves `seconds` untouched, so an entry queued later gets the
    // whole step.
    if (!m_loop && m_loops)
        return false;
    m_time += seconds;
    seconds = 0;
    if (m_time < m_endTime)
        return false;
    // A round without length ends once.
    if (m_loop && m_endTime > 0)
    {
        // A long step can finish several rounds: at 1.5 of 2 seconds a step of 5 makes 6.5, so 3
        // rounds are counted and the time is 0.5, but true is answered once. The max catches a
        // remainder that rounding took below zero; the min keeps the cast within the range of an
        // int.
        const float rounds = std::floor(m_time / m_endTime);
        m_time = std::max(m_time - rounds * m_endTime, 0.f);
        m_loops += static_cast<int>(std::min(rounds, 1e6f));
        return true;
    }
    seconds = m_time - m_endTime;
    m_time = m_endTime;
    return m_loops++ == 0;
}

SkeletonAnimation* SkeletonAnimation::create(SkeletonData* data)
{
    if (!data)
        return nullptr;
    auto* const animation = new SkeletonAnimation(data);
    animation->autorelease();
    return animation;
}

SkeletonAnimation::SkeletonAnimation(SkeletonData* data)
    : m_data(data ? data : static_cast<SkeletonData*>((new SkeletonData)->autorelease()))
{
    const auto& attachments = m_data->getAttachments();
    // The first attachment's texture decides for the whole skeleton.
    setOpacityModifyRGB(!attachments.empty() && attachments.front().texture->hasPremultipliedAlpha());
}

SkeletonAnimation::~SkeletonAnimation() = default;

// Tracks

const SkeletonData::Motion* SkeletonAnimation::findMotion(const std::string& name) const
{
    const SkeletonData::Motion* const motion = m_data->findMotion(name);
    if (!motion)
        LOG_WARN("the skeleton has no animation \"%s\"", name.c_str());
    return motion;
}

void SkeletonAnimation::setEntry(int track, TrackEntry* entry)
{
    if (entry)
        m_tracks[track] = entry;
    else
        m_tracks.erase(track);
    m_resting = m_posed = false;
}

TrackEntry* SkeletonAnimation::setAnimation(int track, const std::string& name, bool loop)
{
    // An unknown name empties the track, so the old animation doesn't play on.
    const SkeletonData::Motion* const motion = findMotion(name);
    const Ref<TrackEntry> entry = motion ? makeRef<TrackEntry>(motion, loop) : nullptr;
    setEntry(track, entry);
    return entry;
}

TrackEntry* SkeletonAnimation::addAnimation(int track, const std::string& name, bool loop)
{
    TrackEntry* last = getCurrent(track);
    if (!last)
        return setAnimation(track, name, loop);
    const SkeletonData::Motion* const motion = findMotion(name);
    if (!motion)
        return nullptr;
    // Entries wait in a chain behind the current one. An unknown name has returned above and
    // leaves the chain as it was.
    while (last->m_next)
        last = last->m_next;
    last->m_next = makeRef<TrackEntry>(motion, loop);
    return last->m_next;
}

TrackEntry* SkeletonAnimation::getCurrent(int track) const
{
    const auto found = m_tracks.find(track);
    return found == m_tracks.end() ? nullptr : found->second;
}

void SkeletonAnimation::setToSetupPose()
{
    // The tracks stay as they are; pose passes over them until the next update or a changed track
    // clears this flag.
    m_resting = true;
    m_posed = false;
}

void SkeletonAnimation::setCompletionListener(RefObject* target, Handler<int, int> listener)
{
    m_listenerTarget.set(target);
    m_listener = listener;
}

void SkeletonAnimation::onEnter()
{
    Colored::onEnter();
    scheduleUpdate();
}

void SkeletonAnimation::update(float seconds)
{
    // The listener may give up the last reference to this node.
    const KeepAlive self(this);
    m_resting = m_posed = false;
    // The listener may set other animations.
    const std::vector<std::pair<int, Ref<TrackEntry>>> playing(m_tracks.begin(), m_tracks.end());
    for (const auto& [track, entry] : playing)
    {
        // A negative time scale stands still instead of running backwards.
        float left = std::max(seconds * m_timeScale, 0.f);
        if (getCurrent(track) == entry && entry->advance(left))
        {
            const KeepAlive target(m_listenerTarget.get());
            m_listener(m_listenerTarget.get(), track, entry->getLoopCount());
        }
        // The track is compared again because the listener may just have replaced the entry.
        if (entry->m_next && entry->getLoopCount() && getCurrent(track) == entry)
        {
            TrackEntry* const next = entry->m_next;
            // The new entry takes over the time past the end, so nothing is lost at the change. A
            // loop with a length has it in m_time, a one-shot in `left`.
            next->m_time = entry->isLoop() ? entry->m_time : left;
            setEntry(track, next);
        }
    }
}

// Posing

void SkeletonAnimation::pose()
{
    if (m_posed)
        return;
    m_posed = true;
    const auto& bones = m_data->getBones();
    m_poses.resize(bones.size());
    m_bones.resize(bones.size());
    m_slots.clear();
    // Starting from the setup values each time means that a bone or slot without a timeline falls
    // back to them.
    for (size_t i = 0; i < bones.size(); ++i)
        m_poses[i] = bones[i].pose;
    for (const SkeletonData::Slot& slot : m_data->getSlots())
        m_slots.push_back({slot.attachment, slot.color});
    if (!m_resting)
    {
        for (const auto& [track, entry] : m_tracks)
        {
            for (const SkeletonData::Timeline& timeline : entry->m_motion->timelines)
                apply(timeline, entry->m_time);
        }
    }
    for (size_t i = 0; i < bones.size(); ++i)
    {
        const SkeletonData::Pose& pose = m_poses[i];
        const float angle = pose.rotation * static_cast<float>(M_PI / 180);
        const float cosine = std::cos(angle);
        const float sine = std::sin(angle);
        // The matrix scales first, then turns, then moves: 90 degrees with a scale of 2 and 1
        // gives 0, 2, -1, 0 before the position.
        const Affine own{cosine * pose.scale.x, sine * pose.scale.x, -sine * pose.scale.y,
                         cosine * pose.scale.y, pose.position.x,     pose.position.y};
        // A parent has to stand before its children in the list, as its matrix must be finished
        // here.
        m_bones[i] = bones[i].parent < 0 ? own : m_bones[static_cast<size_t>(bones[i].parent)] * own;
    }
}

void SkeletonAnimation::apply(const SkeletonData::Timeline& timeline, float time)
{
    // Rotation, position and scale start from the setup pose, not from what another track has set,
    // so tracks replace each other instead of adding up. With a setup rotation of 30, values of 15
    // and then 10 end at 40, not 55.
    const std::array<float, 4> values = m_data->valuesAt(timeline, time);
    const auto target = static_cast<size_t>(timeline.target);
    switch (timeline.channel)
    {
    case SkeletonData::Channel::rotate:
        m_poses[target].rotation = m_data->getBones()[target].pose.rotation + values[0];
        break;
    case SkeletonData::Channel::translate:
        m_poses[target].position = m_data->getBones()[target].pose.position + Point(values[0], values[1]);
        break;
    case SkeletonData::Channel::scale:
    {
        const Point& scale = m_data->getBones()[target].pose.scale;
        m_poses[target].scale = {scale.x * values[0], scale.y * values[1]};
        break;
    }
    case SkeletonData::Channel::attachment:
        // A negative number hides the slot, since addSlots passes over it.
        m_slots[target].attachment = static_cast<int>(values[0]);
        break;
    case SkeletonData::Channel::color:
        m_slots[target].color = {values[0], values[1], values[2], values[3]};
        break;
    }
}

// Drawing

void SkeletonAnimation::draw()
{
    static PolygonBatch* const batch = []
    {
        PolygonBatch* const made = PolygonBatch::create();
        // Skeletons drawn this way share the batch, so it must outlive the autorelease that create
        // gave it.
        made->retain();
        return made;
    }();
    // Matches neither 0 nor 1, so the first visible slot sets the blend.
    int blendState = -1;
    batch->setShaderProgram(getShaderProgram());
    addSlots(*batch, Affine(), blendState, isOpacityModifyRGB() ? one : sourceAlpha);
    batch->flush();
}

void SkeletonAnimation::addToBatch(PolygonBatch* batch, const Point& offset, int& blendState)
{
    // The batch may hold several skeletons, so the vertices are already moved into the parent's
    // space here. The caller keeps blendState from one to the next and flushes at the end.
    addSlots(*batch, Affine{1, 0, 0, 1, offset.x, offset.y} * nodeToParentTransform(), blendState,
             sourceAlpha);
}

void SkeletonAnimation::addSlots(PolygonBatch& batch, const Affine& transform, int& blendState,
                                 unsigned source)
{
    pose();
    static std::vector<Vertex> vertices;
    const Color3B shown = getDisplayedColor();
    const uint8_t opacity = getDisplayedOpacity();
    for (size_t i = 0; i < m_slots.size(); ++i)
    {
        const SlotState& state = m_slots[i];
        if (state.attachment < 0)
            continue;
        const SkeletonData::Slot& slot = m_data->getSlots()[i];
        const SkeletonData::Attachment& attachment =
            m_data->getAttachments()[static_cast<size_t>(state.attachment)];
        if (blendState != static_cast<int>(slot.additive))
        {
            // The batch uses its blend at the flush, so what was gathered under the old one has to
            // go first.
            batch.flush();
            batch.setBlendFunc({source, slot.additive ? one : oneMinusSourceAlpha});
            blendState = slot.additive;
        }

        const float alpha = state.color.a * opacity;
        // With premultiplied colours the opacity dims the colour too: a slot alpha of 0.5 at
        // opacity 255 gives 127.5 and a light of 0.5, so a red of 200 becomes 100 and the alpha
        // byte 128.
        const float light = isOpacityModifyRGB() ? alpha / 255 : 1;
        const auto byte = [](float value) { return static_cast<uint8_t>(value + 0.5f); };
        const Color4B color{byte(state.color.r * shown.r * light), byte(state.color.g * shown.g * light),
                            byte(state.color.b * shown.b * light), byte(alpha)};

        const Affine own = transform * m_bones[static_cast<size_t>(slot.bone)];
        // Runs on through all vertices: with counts of 2 and 1, the first vertex takes influences
        // 0 and 1, the second takes 2. Without counts each vertex has one, placed relative to the
        // slot's bone.
        const SkeletonData::Influence* influence = attachment.influences.data();
        vertices.resize(attachment.textureCoordinates.size());
        for (size_t v = 0; v < vertices.size(); ++v)
        {
            Point at;
            if (attachment.influenceCounts.empty())
                at = own.apply((influence++)->position);
            else
            {
                // The weights of a vertex must add up to 1, as the sum isn't divided by them.
                for (int k = 0; k < attachment.influenceCounts[v]; ++k, ++influence)
                    at += m_bones[static_cast<size_t>(influence->bone)].apply(influence->position) *
                          influence->weight;
                // The bones' matrices have led into the skeleton's space already, so only the
                // outer transform is left.
                at = transform.apply(at);
            }
            const Point& picture = attachment.textureCoordinates[v];
            vertices[v] = {at.x, at.y, 0, color, picture.x, picture.y};
        }
        batch.add(attachment.texture, vertices, attachment.triangles);
    }
}
