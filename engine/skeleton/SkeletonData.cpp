/*
 * Turns a JSON skeleton into flat lists of bones, slots and attachments plus animations by name,
 * and works out what a timeline holds at a given time. SkeletonData::create() has a SkeletonReader
 * fill the new object; names become list positions on the way, so a thing must be read before
 * others can name it. Whatever the reader finds wrong is thrown as a Fault and caught in create(),
 * which then gives out no data at all. Bezier curves are sampled while reading, so valuesAt() only
 * searches the keys and looks into a table.
 */
#include "engine/skeleton/SkeletonData.h"

#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/JsonItem.h"
#include "engine/skeleton/SkeletonAtlas.h"

#include <algorithm>
#include <cmath>

namespace
{
struct Fault
{
    std::string text;
};

// What one polygon batch holds.
constexpr int mostVertices = 2000;
constexpr int mostIndices = 6000;
// Keeps the sums of positions finite, whatever the file says.
constexpr double largestNumber = 1e6;

std::string quoted(const char* name)
{
    return '"' + std::string(name) + '"';
}

float valueOf(const JsonItem* item, float fallback = 0)
{
    if (!item)
        return fallback;
    const double value = JsonItem::asDouble(item, NAN);
    // Written with a negation because comparisons with NAN are false: `value > largestNumber`
    // would let it pass. The fallback thus serves only for an absent item, not for a bad one.
    if (!(std::fabs(value) <= largestNumber))
        throw Fault{quoted(JsonItem::getName(item)) + " holds no sensible number"};
    return static_cast<float>(value);
}

float number(const JsonItem* item, const char* name, float fallback = 0)
{
    return valueOf(JsonItem::getItem(item, name), fallback);
}

/** What the curve reaches at even steps of time. */
std::array<float, 17> sampleCurve(float x1, float y1, float x2, float y2)
{
    const auto bezier = [](float a, float b, float t)
    { return 3 * (1 - t) * (1 - t) * t * a + 3 * (1 - t) * t * t * b + t * t * t; };
    std::array<float, 17> samples{};
    for (size_t i = 0; i < samples.size(); ++i)
    {
        const float wanted = static_cast<float>(i) / static_cast<float>(samples.size() - 1);
        float low = 0;
        float high = 1;
        // Halves the range of t until x meets the wanted time; 20 halvings leave about a
        // millionth. It needs x to rise with t, which holds because readCurve() keeps x1 and x2
        // between 0 and 1. For (0, 0, 0, 1), sample 2 wants 2/16 = 0.125; x is t cubed there, so t
        // comes to 0.5 and y to 0.5.
        for (int step = 0; step < 20; ++step)
        {
            const float middle = (low + high) / 2;
            (bezier(x1, x2, middle) < wanted ? low : high) = middle;
        }
        samples[i] = i == 0 ? 0 : i + 1 == samples.size() ? 1 : bezier(y1, y2, high);
    }
    return samples;
}
} // namespace

// Fills one SkeletonData and serves for one reading: the name maps grow along with the lists and
// are gone with the reader.
class SkeletonReader
{
public:
    SkeletonReader(SkeletonData& data, float scale) : m_data(data), m_scale(scale) {}

    void read(const JsonItem* root)
    {
        if (!JsonItem::isObject(root))
            throw Fault{"it is no JSON object"};
        // Slots name bones and attachments, weighted meshes name bones, and animations name all
        // three kinds, so another order would report names as unknown.
        each(root, "bones", [this](const JsonItem* bone) { readBone(bone); });
        if (m_data.m_bones.empty())
            throw Fault{"it has no bones"};
        each(root, "attachments", [this](const JsonItem* attachment) { readAttachment(attachment); });
        each(root, "slots", [this](const JsonItem* slot) { readSlot(slot); });
        each(root, "animations", [this](const JsonItem* motion) { readMotion(motion); });
    }

private:
    using Names = std::map<std::string, int, std::less<>>;
    using Channel = SkeletonData::Channel;

    template <class Read>
    static void each(const JsonItem* parent, const char* name, Read read)
    {
        const JsonItem* const list = JsonItem::getItem(parent, name);
        for (int i = 0; i < JsonItem::getSize(list); ++i)
            read(JsonItem::getItem(list, i));
    }

    static int find(const Names& names, const std::string& name, const char* kind)
    {
        const auto found = names.find(name);
        if (found == names.end())
            throw Fault{"there is no " + std::string(kind) + ' ' + quoted(name.c_str())};
        return found->second;
    }

    // `first` skips what stands before the colour: nothing in a slot, the time in a key. A missing
    // part counts as 255, the others are clamped, and 51 becomes 0.2.
    static Color4F color(const JsonItem* list, int first)
    {
        const auto share = [&](int i)
        { return std::clamp(valueOf(JsonItem::getItem(list, first + i), 255.f), 0.f, 255.f) / 255; };
        return {share(0), share(1), share(2), share(3)};
    }

    void readBone(const JsonItem* item)
    {
        SkeletonData::Bone bone;
        // Only bones already read can be found, and this one is not entered yet, so a parent's
        // position is always below its child's. One pass from the front therefore meets each
        // parent first, and no circle can arise.
        if (JsonItem::getItem(item, "parent"))
            bone.parent = find(m_bones, JsonItem::getText(item, "parent"), "bone");
        bone.pose = {number(item, "rotation"),
                     Point(number(item, "x"), number(item, "y")) * m_scale,
                     {number(item, "scaleX", 1), number(item, "scaleY", 1)}};
        // The size before the push is the position of the new bone. A repeated name leads later
        // lookups to the newer bone, while the older one stays in the list with its children.
        m_bones.insert_or_assign(JsonItem::getText(item, "name"), static_cast<int>(m_data.m_bones.size()));
        m_data.m_bones.push_back(bone);
    }

    void readSlot(const JsonItem* item)
    {
        SkeletonData::Slot slot;
        slot.bone = find(m_bones, JsonItem::getText(item, "bone"), "bone");
        if (const std::string name = JsonItem::getText(item, "attachment"); !name.empty())
            slot.attachment = find(m_attachments, name, "attachment");
        slot.color = color(JsonItem::getItem(item, "color"), 0);
        slot.additive = JsonItem::getInt(item, "additive") != 0;
        m_slots.insert_or_assign(JsonItem::getText(item, "name"), static_cast<int>(m_data.m_slots.size()));
        m_data.m_slots.push_back(slot);
    }

    void readAttachment(const JsonItem* item)
    {
        const char* const name = JsonItem::getName(item);
        const std::string picture = JsonItem::getText(item, "region", name);
        const SkeletonAtlas::Region* const region = m_data.m_atlas->findRegion(picture);
        if (!region)
            throw Fault{"the atlas has no picture " + quoted(picture.c_str())};
        SkeletonData::Attachment attachment;
        // A plain pointer: the atlas keeps the texture, and create() has stored the atlas in the
        // data beforehand.
        attachment.texture = region->texture;
        if (JsonItem::getItem(item, "uvs"))
            readMesh(item, *region, attachment);
        else
            layOutRegion(item, *region, attachment);
        m_attachments.insert_or_assign(name, static_cast<int>(m_data.m_attachments.size()));
        m_data.m_attachments.push_back(std::move(attachment));
    }

    void layOutRegion(const JsonItem* item, const SkeletonAtlas::Region& region,
                      SkeletonData::Attachment& attachment) const
    {
        const float width = number(item, "width", region.width);
        const float height = number(item, "height", region.height);
        const float angle = number(item, "rotation") * static_cast<float>(M_PI / 180);
        const Affine place{std::cos(angle), std::sin(angle),   -std::sin(angle),
                           std::cos(angle), number(item, "x"), number(item, "y")};
        // The corners count downwards from the top left while units count upwards, hence the
        // opposite signs: at 14 x 30, corner (0, 0) lies at (-7, 15) before it is turned. The
        // order is top left, bottom left, top right, bottom right, and the two triangles share the
        // side from 1 to 2.
        for (const Point& corner : {Point(0, 0), Point(0, 1), Point(1, 0), Point(1, 1)})
        {
            const Point at = place.apply({(corner.x - 0.5f) * width, (0.5f - corner.y) * height});
            attachment.influences.push_back({at * m_scale});
            attachment.textureCoordinates.push_back(region.textureCoordinate(corner));
        }
        attachment.triangles = {0, 1, 2, 2, 1, 3};
    }

    void readMesh(const JsonItem* item, const SkeletonAtlas::Region& region,
                  SkeletonData::Attachment& attachment) const
    {
        const std::string name = quoted(JsonItem::getName(item));
        const JsonItem* const uvs = JsonItem::getItem(item, "uvs");
        const JsonItem* const triangles = JsonItem::getItem(item, "triangles");
        const int vertices = JsonItem::getSize(uvs) / 2;
        const int indices = JsonItem::getSize(triangles);
        if (vertices > mostVertices || indices > mostIndices || indices % 3)
            throw Fault{name + " has too many points, or a triangle without its three"};
        const auto at = [](const JsonItem* list, int i) { return valueOf(JsonItem::getItem(list, i)); };
        for (int i = 0; i < vertices; ++i)
            attachment.textureCoordinates.push_back(
                region.textureCoordinate({at(uvs, i * 2), at(uvs, i * 2 + 1)}));
        for (int i = 0; i < indices; ++i)
        {
            const int corner = JsonItem::asInt(JsonItem::getItem(triangles, i), -1);
            if (corner < 0 || corner >= vertices)
                throw Fault{name + " has a triangle without a point"};
            attachment.triangles.push_back(static_cast<uint16_t>(corner));
        }

        const JsonItem* const points = JsonItem::getItem(item, "vertices");
        const JsonItem* const weights = JsonItem::getItem(item, "weights");
        // Weights come as one list a vertex, plain places as two numbers a vertex, so the sizes
        // compare differently. Where there are weights, "vertices" is not used.
        if (weights ? JsonItem::getSize(weights) != vertices : JsonItem::getSize(points) != vertices * 2)
            throw Fault{name + " needs a place for each of its points"};
        for (int i = 0; i < vertices; ++i)
        {
            if (!weights)
            {
                attachment.influences.push_back({Point(at(points, i * 2), at(points, i * 2 + 1)) * m_scale});
                continue;
            }
            const JsonItem* const list = JsonItem::getItem(weights, i);
            // Four elements make one influence: bone, x, y and weight. Eight elements give a count
            // of 2, and a rest below four is left out. The counts are needed because the
            // influences of all vertices lie in one list without gaps.
            const int count = JsonItem::getSize(list) / 4;
            attachment.influenceCounts.push_back(count);
            for (int k = 0; k < count * 4; k += 4)
            {
                const std::string bone = JsonItem::asText(JsonItem::getItem(list, k));
                attachment.influences.push_back({Point(at(list, k + 1), at(list, k + 2)) * m_scale,
                                                 at(list, k + 3), find(m_bones, bone, "bone")});
            }
        }
    }

    void readMotion(const JsonItem* item)
    {
        SkeletonData::Motion motion;
        each(item, "bones",
             [&](const JsonItem* bone)
             {
                 const int target = find(m_bones, JsonItem::getName(bone), "bone");
                 readTimeline(motion, JsonItem::getItem(bone, "rotate"), Channel::rotate, target);
                 readTimeline(motion, JsonItem::getItem(bone, "translate"), Channel::translate, target);
                 readTimeline(motion, JsonItem::getItem(bone, "scale"), Channel::scale, target);
             });
        each(item, "slots",
             [&](const JsonItem* slot)
             {
                 const int target = find(m_slots, JsonItem::getName(slot), "slot");
                 readTimeline(motion, JsonItem::getItem(slot, "attachment"), Channel::attachment, target);
                 readTimeline(motion, JsonItem::getItem(slot, "color"), Channel::color, target);
             });
        // Comes after the timelines, which have raised the length to their latest key. A length in
        // the file wins over that, even a shorter one; a negative one becomes 0.
        motion.length = std::max(number(item, "length", motion.length), 0.f);
        m_data.m_motions.insert_or_assign(JsonItem::getName(item), std::move(motion));
    }

    void readTimeline(SkeletonData::Motion& motion, const JsonItem* list, Channel channel, int target)
    {
        SkeletonData::Timeline timeline{channel, target, {}};
        for (int i = 0; i < JsonItem::getSize(list); ++i)
        {
            const JsonItem* const item = JsonItem::getItem(list, i);
            SkeletonData::Key key;
            key.time = valueOf(JsonItem::getItem(item, 0));
            // The first key is held against 0, so no time is negative. Equal times pass: two keys
            // at 0.5 make a jump there, as valuesAt() then starts from the later of them.
            if (key.time < (timeline.keys.empty() ? 0 : timeline.keys.back().time))
                throw Fault{"the times of " + quoted(JsonItem::getName(list)) + " go backwards"};
            // The number of values tells where the curve stands: at 2 behind a rotation, at 5
            // behind a colour.
            const int values = readValues(item, channel, key);
            key.curve = readCurve(JsonItem::getItem(item, 1 + values));
            timeline.keys.push_back(key);
        }
        // An empty timeline must not be kept, because valuesAt() reads the first key without
        // asking whether there is one.
        if (timeline.keys.empty())
            return;
        motion.length = std::max(motion.length, timeline.keys.back().time);
        motion.timelines.push_back(std::move(timeline));
    }

    /** How many there are. */
    int readValues(const JsonItem* item, Channel channel, SkeletonData::Key& key) const
    {
        // For bones the fallbacks leave the setup pose as it is, since 0 is added and 1 is
        // multiplied.
        const auto value = [&](int i, float fallback)
        { return valueOf(JsonItem::getItem(item, i), fallback); };
        switch (channel)
        {
        case Channel::rotate:
            key.values = {value(1, 0)};
            return 1;
        case Channel::translate:
            key.values = {value(1, 0) * m_scale, value(2, 0) * m_scale};
            return 2;
        case Channel::scale:
            key.values = {value(1, 1), value(2, 1)};
            return 2;
        case Channel::attachment:
        {
            const std::string name = JsonItem::asText(JsonItem::getItem(item, 1));
            key.values = {name.empty() ? -1.f : static_cast<float>(find(m_attachments, name, "attachment"))};
            return 1;
        }
        case Channel::color:
            break;
        }
        const Color4F shown = color(item, 1);
        key.values = {shown.r, shown.g, shown.b, shown.a};
        return 4;
    }

    int readCurve(const JsonItem* item)
    {
        if (JsonItem::asText(item) == "stepped")
            return SkeletonData::stepped;
        if (!JsonItem::isArray(item))
            return SkeletonData::linear;
        const auto at = [item](int i) { return valueOf(JsonItem::getItem(item, i)); };
        // x is time and may not run backwards; y is free, so a curve may shoot past its keys and
        // return.
        m_data.m_curves.push_back(
            sampleCurve(std::clamp(at(0), 0.f, 1.f), at(1), std::clamp(at(2), 0.f, 1.f), at(3)));
        return static_cast<int>(m_data.m_curves.size()) - 1;
    }

    SkeletonData& m_data;
    const float m_scale;
    Names m_bones;
    Names m_slots;
    Names m_attachments;
};

SkeletonData* SkeletonData::create(const std::string& file, SkeletonAtlas* atlas, float scale,
                                   std::string* fault)
{
    auto* const data = new SkeletonData;
    // Goes to the autorelease pool first, so a Fault needs no cleanup here; a caller who keeps the
    // data has to retain it.
    data->autorelease();
    std::string found;
    try
    {
        std::string text;
        if (!CCFileUtils::shared()->isFileExist(file) || !CCFileUtils::shared()->readFile(file, text))
            throw Fault{"there is no such file"};
        if (!atlas)
            throw Fault{"there is no atlas"};
        data->m_atlas = atlas;
        const JsonRoot root = JsonItem::parse(text);
        SkeletonReader(*data, scale).read(root);
        return data;
    }
    catch (const Fault& caught)
    {
        found = "skeleton " + file + ": " + caught.text;
    }
    if (fault)
        *fault = found;
    else
        LOG_WARN("%s", found.c_str());
    return nullptr;
}

SkeletonData::SkeletonData() = default;

SkeletonData::~SkeletonData() = default;

const SkeletonData::Motion* SkeletonData::findMotion(std::string_view name) const
{
    const auto found = m_motions.find(name);
    return found == m_motions.end() ? nullptr : &found->second;
}

std::array<float, 4> SkeletonData::valuesAt(const Timeline& timeline, float time) const
{
    const auto next = std::upper_bound(timeline.keys.begin(), timeline.keys.end(), time,
                                       [](float at, const Key& key) { return at < key.time; });
    if (next == timeline.keys.begin())
        return next->values;
    const Key& key = *(next - 1);
    // Attachments are positions in a list, between which there is nothing to blend, so they change
    // only at a key.
    if (next == timeline.keys.end() || key.curve == stepped || timeline.channel == Channel::attachment)
        return key.values;
    // Never divides by zero, as key.time <= time < next->time. With -20 at 0 and 20 at 0.5, the
    // time 0.125 gives a share of 0.25 and, without a curve, a rotation of -10.
    float share = (time - key.time) / (next->time - key.time);
    if (key.curve != linear)
    {
        const Curve& curve = m_curves[static_cast<size_t>(key.curve)];
        const float place = share * static_cast<float>(curve.size() - 1);
        // A share of 0.3 gives place 4.8, which is 0.8 of the way from sample 4 to 5. The minimum
        // keeps part + 1 inside the table should rounding bring the share to 1.
        const size_t part = std::min(static_cast<size_t>(place), curve.size() - 2);
        share = curve[part] + (curve[part + 1] - curve[part]) * (place - static_cast<float>(part));
    }
    // Angles are blended as plain numbers, not the shorter way round: from 170 to -170 the bone
    // turns back through 0. Unused values are 0 in both keys and remain so.
    std::array<float, 4> values = key.values;
    for (size_t i = 0; i < values.size(); ++i)
        values[i] += (next->values[i] - values[i]) * share;
    return values;
}
