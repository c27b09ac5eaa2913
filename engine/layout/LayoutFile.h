#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct EaseCurve;

/** Points, plus a share of the parent's width or height. */
struct LayoutLength
{
    float points = 0;
    float share = 0;

    float of(float whole) const { return points + share * whole; }
};

enum class LayoutKind : uint8_t
{
    // What every node has, in the order in which it is set.
    picture, // first: a picture brings its size
    font,
    color,
    byte,
    blend,
    text,
    point,
    integer,
    number,
    flag,
    size,
    anchor,
    scale,
    rotation,
    skew,
    place,
    z,
    tag,
    visible,
    // What is bound.
    member,
    handler,
    events
};

struct LayoutProperty
{
    LayoutKind kind = LayoutKind::text;
    std::string name; // as loaders know it
    std::string text; // the value as written
    LayoutLength x;   // a single number stands here
    LayoutLength y;
    Color3B color;
    BlendFunc blend;
    int line = 0;
};

/** One line of a layout. */
struct LayoutNode
{
    std::string className;
    int line = 0;
    int parent = -1;
    std::vector<LayoutProperty> properties; // in the order in which they are set
    std::string member;
    std::string handler;
    unsigned events = 0; // 0: the usual one
    int target = -1;     // place in the names that timelines animate

    const LayoutProperty* find(std::string_view name) const;
};

struct LayoutKey
{
    float time = 0;
    LayoutLength values[3];
    const EaseCurve* curve = nullptr; // of the way to this key
    std::string text;                 // a picture
};

struct LayoutTrack
{
    enum Property : uint8_t
    {
        place,
        scale,
        rotation,
        skew,
        opacity,
        color,
        visible,
        picture,
        call
    };
    Property property = place;
    int target = 0;
    int line = 0;
    std::vector<LayoutKey> keys; // by time
};

struct LayoutTimeline
{
    std::string name;
    float duration = 0;
    int next = -1; // what follows by itself
    std::vector<LayoutTrack> tracks;
};

/** A layout file as it is built from, shared by all that was built. */
struct LayoutFile
{
    static constexpr std::string_view rootName = "root"; // what timelines call the root
    static constexpr std::string_view fit = "fit";       // a scale: smaller where the parent is lower

    std::string path;
    std::vector<LayoutNode> nodes; // in file order, parents first; never empty
    std::vector<LayoutTimeline> timelines;
    std::vector<std::string> targets; // names that timelines animate
    std::vector<std::string> calls;   // handlers that timelines call
    int starts = -1;                  // the timeline that begins by itself

    /** From the text of a file. Null, with a log line, when it holds no node. */
    static std::shared_ptr<const LayoutFile> parse(const std::string& path, std::string_view text);

    /** One line to the log; the same text for the same line only once. */
    void report(int line, const std::string& what) const;

    /** What files write for a property that loaders know by another name. */
    static std::string wordFor(std::string_view property);
    static std::vector<std::string_view> knownWords();

private:
    mutable std::vector<std::pair<int, std::string>> m_reported;
};

/** " (did you mean 'color'?)" when one of the words is close, else "". */
std::string suggestion(std::string_view wrong, const std::vector<std::string_view>& words);
