#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class SkeletonAtlas;
class Texture;

/**
 * A skeleton with its animations, shared by all nodes that show it. Read from JSON:
 *
 *     {
 *       "bones": [                                  parents before their children
 *         {"name": "hip", "x": 0, "y": 40},
 *         {"name": "arm", "parent": "hip", "x": 10, "y": 30, "rotation": 15, "scaleX": 1, "scaleY": 1}],
 *       "slots": [                                  drawn in this order
 *         {"name": "arm", "bone": "arm", "attachment": "arm", "color": [255, 255, 255, 255], "additive":
 * true}], "attachments": {                            each shows the picture of its name, or "region" "arm":
 * {"x": 0, "y": -12, "rotation": 0, "width": 14, "height": 30}, "cape": {"vertices": [x, y, ...], "uvs": [u,
 * v, ...], "triangles": [0, 1, 2, ...]}, "wing": {"weights": [["arm", x, y, 0.7, "hip", x, y, 0.3], ...],
 * "uvs": [...], "triangles": [...]}}, "animations": { "walk": { "length": 1,                            else
 * the time of the last key "bones": {"arm": {"rotate": [[0, -20], [0.5, 20], [1, -20]], "translate": [[0, 0,
 * 0], [0.5, 0, 4]], "scale": [[0, 1, 1]]}}, "slots": {"arm": {"attachment": [[0, "arm"], [0.5, null]],
 * "color": [[0, 255, 255, 255, 255]]}}}}
 *     }
 *
 * Everything but names may be left out: numbers are 0, scales 1, colours white, a region's size that of its
 * picture. Lengths are in units with y up, angles in degrees, counter-clockwise. Bone keys are relative to
 * the setup pose: added to its angle and place, multiplied with its scale. A mesh's points lie in the slot's
 * bone, weighted ones each in the bones named; "uvs" count from the top left of the picture.
 *
 * A key is [time, values...] and moves to the next one evenly; a last element "stepped" holds its values, and
 * [x1, y1, x2, y2] there bends the way like a Bezier curve from (0, 0) to (1, 1).
 */
class SkeletonData : public RefObject
{
public:
    /**
     * Null when the file is missing or damaged, or asks for a picture that the atlas lacks: with a log line,
     * or, for whoever wants to log it, with the line in `fault`. Keeps the atlas.
     */
    static SkeletonData* create(const std::string& file, SkeletonAtlas* atlas, float scale = 1,
                                std::string* fault = nullptr);
    ~SkeletonData() override;

    struct Pose
    {
        float rotation = 0;
        Point position;
        Point scale{1, 1};
    };
    struct Bone
    {
        int parent = -1;
        Pose pose;
    };
    struct Slot
    {
        int bone = 0;
        int attachment = -1;
        Color4F color;
        bool additive = false;
    };
    /** A point of a mesh, as it lies in one bone. */
    struct Influence
    {
        Point position;
        float weight = 1;
        int bone = -1; // that of the slot
    };
    struct Attachment
    {
        Texture* texture = nullptr;
        std::vector<Point> textureCoordinates; // one a vertex
        std::vector<Influence> influences;     // in the order of the vertices
        std::vector<int> influenceCounts;      // of each vertex; empty when it is one each
        std::vector<uint16_t> triangles;
    };

    enum class Channel : uint8_t
    {
        rotate,
        translate,
        scale,
        attachment,
        color
    };
    static constexpr int linear = -1;
    static constexpr int stepped = -2;
    struct Key
    {
        float time = 0;
        int curve = linear;
        std::array<float, 4> values{};
    };
    struct Timeline
    {
        Channel channel;
        int target; // bone or slot
        std::vector<Key> keys;
    };
    struct Motion
    {
        float length = 0;
        std::vector<Timeline> timelines;
    };

    const std::vector<Bone>& getBones() const { return m_bones; }
    const std::vector<Slot>& getSlots() const { return m_slots; }
    const std::vector<Attachment>& getAttachments() const { return m_attachments; }
    /** Null when absent. */
    const Motion* findMotion(std::string_view name) const;
    /** The values of a timeline at a time. */
    std::array<float, 4> valuesAt(const Timeline& timeline, float time) const;

private:
    friend class SkeletonReader;
    friend class SkeletonAnimation;
    /** What a curve reaches after each part of its time. */
    using Curve = std::array<float, 17>;
    SkeletonData();

    Ref<SkeletonAtlas> m_atlas;
    std::vector<Bone> m_bones;
    std::vector<Slot> m_slots;
    std::vector<Attachment> m_attachments;
    std::map<std::string, Motion, std::less<>> m_motions;
    std::vector<Curve> m_curves;
};
