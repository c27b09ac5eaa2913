/*
 * Turns the text of a layout, one node, timeline or track per line, into a LayoutFile.
 * LayoutFile::parse checks the text and runs a Parser over it, which splits a line into tokens and
 * lets the indentation decide what the line is and whose child it becomes. Nodes, timelines and
 * targets lie in flat vectors and refer to each other by index. Names that may be defined further
 * down are collected on the way and resolved in finish, after the last line. A mistake is reported
 * with its line and reading goes on; null comes back only for a text with a zero byte or without a
 * node.
 */
#include "engine/layout/LayoutFile.h"

#include "engine/action/Easings.h"
#include "engine/base/Log.h"
#include "engine/base/ReadReal.h"
#include "engine/control/ControlEvent.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numeric>

namespace
{
using std::string_view;

// A row of the table below: the kind chooses how readValue reads what follows the word, and the
// name is what ends up in LayoutProperty.
struct Word
{
    string_view word;
    LayoutKind kind;
    string_view name = {};    // for loaders; the word itself when empty
    string_view choices = {}; // of an integer: words that stand for 0, 1, ...
};

// The choices must be string literals with single spaces between the words: readChoice cuts at
// each space, counts from 0 and returns the raw pointer as its message. So "align right" is stored
// as 2 under "horizontalAlignment".
constexpr Word words[] = {
    {"at", LayoutKind::place},
    {"position", LayoutKind::place},
    {"size", LayoutKind::size, "contentSize"},
    {"anchor", LayoutKind::anchor},
    {"scale", LayoutKind::scale},
    {"rotate", LayoutKind::rotation},
    {"rotation", LayoutKind::rotation},
    {"skew", LayoutKind::skew},
    {"z", LayoutKind::z},
    {"tag", LayoutKind::tag},
    {"hidden", LayoutKind::visible},
    {"visible", LayoutKind::visible},
    {"as", LayoutKind::member},
    {"does", LayoutKind::handler},
    {"on", LayoutKind::events},

    {"picture", LayoutKind::picture},
    {"color", LayoutKind::color},
    {"opacity", LayoutKind::byte},
    {"cascade", LayoutKind::flag},
    {"blend", LayoutKind::blend, "blendFunc"},
    {"font", LayoutKind::font, "fontName"},
    {"text", LayoutKind::text, "string"},
    {"align", LayoutKind::integer, "horizontalAlignment", "left center right"},
    {"valign", LayoutKind::integer, "verticalAlignment", "top center bottom"},
    {"priority", LayoutKind::integer, "touchPriority"},
    {"swallow", LayoutKind::flag},
    {"touch", LayoutKind::flag},
    {"enabled", LayoutKind::flag},
    {"selected", LayoutKind::picture},
    {"disabled", LayoutKind::picture},
    {"progress", LayoutKind::picture},
    {"thumb", LayoutKind::picture},
    {"insets", LayoutKind::text},
    {"flipx", LayoutKind::flag},
    {"flipy", LayoutKind::flag},
    {"zoom", LayoutKind::flag},
    {"sound", LayoutKind::text},
    {"placeholder", LayoutKind::text},
    {"letters", LayoutKind::integer},
    {"room", LayoutKind::number},
    {"to", LayoutKind::color},
    {"along", LayoutKind::point},
    {"direction", LayoutKind::integer, {}, "horizontal vertical both"},
    {"bounce", LayoutKind::flag},
    {"type", LayoutKind::integer, {}, "radial bar"},
    {"percent", LayoutKind::number},
    {"midpoint", LayoutKind::point},
    {"growth", LayoutKind::point},
    {"reversed", LayoutKind::flag},
    {"min", LayoutKind::number},
    {"max", LayoutKind::number},
    {"value", LayoutKind::number},
    {"inverted", LayoutKind::flag},
    {"bound", LayoutKind::flag},
    {"content", LayoutKind::size},
};

// Exact and case-sensitive. Null is no error for the callers: readProperty then takes the word for
// one of a game class. The pointer leads into the constant table and stays valid.
const Word* findWord(string_view text)
{
    for (const Word& word : words)
    {
        if (word.word == text)
            return &word;
    }
    return nullptr;
}

// Further values make no picture that anybody could look at.
constexpr float farthest = 100000;

// The whole text must be a number, so "12px" fails. The value is written even on failure, 0 for an
// empty text, so callers mustn't count on an earlier value surviving. The comparison at the end
// also refuses infinity and NaN.
bool readNumber(string_view text, float& value)
{
    if (text.starts_with('+'))
        text.remove_prefix(1);
    double number = 0;
    const bool isWhole = !text.empty() && readReal(text, number) == text.size();
    value = static_cast<float>(number);
    return isWhole && std::abs(value) <= farthest;
}

/** "120", "50%", "50%-20", "center", "right-20". */
bool readLength(string_view text, LayoutLength& length)
{
    // The share is a part of the whole length, the points are added to it: "right-20" becomes
    // share 1 and points -20. None of these words is the beginning of another, so their order
    // doesn't matter.
    static constexpr std::pair<string_view, float> places[] = {
        {"left", 0}, {"bottom", 0}, {"center", 0.5f}, {"right", 1}, {"top", 1}};
    // Callers try several forms on the same variable, so leftovers of an earlier attempt have to
    // go.
    length = {};
    for (const auto& [name, share] : places)
    {
        if (text.starts_with(name))
        {
            length.share = share;
            text.remove_prefix(name.size());
            // After a place only a signed offset may follow: "left+20" is read, "left20" is
            // refused.
            return text.empty() || ((text[0] == '+' || text[0] == '-') && readNumber(text, length.points));
        }
    }
    // Without a percent sign the text is plain points. With one, "50%-20" is cut into "50" for the
    // share and "-20" for the points.
    const size_t percent = text.find('%');
    if (percent == string_view::npos)
        return readNumber(text, length.points);
    if (!readNumber(text.substr(0, percent), length.share))
        return false;
    // Percent become a fraction, 50 to 0.5, the same measure that the places use.
    length.share /= 100;
    text.remove_prefix(percent + 1);
    return text.empty() || ((text[0] == '+' || text[0] == '-') && readNumber(text, length.points));
}

// Cuts at the first separator. An 'x' can serve as one because no place name contains that letter:
// "right-20,top-40" and "100%x80" both split cleanly. When y fails, x has been written already.
bool readPair(string_view text, char between, LayoutLength& x, LayoutLength& y)
{
    const size_t middle = text.find(between);
    return middle != string_view::npos && readLength(text.substr(0, middle), x) &&
           readLength(text.substr(middle + 1), y);
}

// Takes a name or exactly #rrggbb; the color is written only on success.
bool readColor(string_view text, Color3B& color)
{
    static constexpr std::pair<string_view, Color3B> names[] = {
        {"white", {255, 255, 255}}, {"black", {0, 0, 0}},     {"red", {255, 0, 0}},
        {"green", {0, 255, 0}},     {"blue", {0, 0, 255}},    {"yellow", {255, 255, 0}},
        {"gray", {128, 128, 128}},  {"orange", {255, 128, 0}}};
    for (const auto& [name, value] : names)
    {
        if (text == name)
        {
            color = value;
            return true;
        }
    }
    // The size is checked first, as from_chars is given a fixed range of six digits. It stops at
    // the first character that is no hex digit, so the end pointer must have reached the end:
    // "#12345g" is refused.
    unsigned value = 0;
    if (text.size() != 7 || text[0] != '#' ||
        std::from_chars(text.data() + 1, text.data() + 7, value, 16).ptr != text.data() + 7)
        return false;
    // The casts keep the lowest eight bits: for "#ff8000" the shifts give 0xff, 0xff80 and
    // 0xff8000, which are cut to 255, 128 and 0.
    color = {static_cast<uint8_t>(value >> 16), static_cast<uint8_t>(value >> 8),
             static_cast<uint8_t>(value)};
    return true;
}

// Knows only these names; the blend stays as it was when none fits.
bool readBlend(string_view text, BlendFunc& blend)
{
    static constexpr std::pair<string_view, BlendFunc> names[] = {
        {"normal", {}},
        {"add", {0x0302, 1}}, // source alpha, one
        {"light", {1, 1}},    // one, one
        {"premultiplied", BlendFunc::premultiplied},
        {"multiply", {0x0306, 0x0303}}, // destination colour, one minus source alpha
        {"cut", {0, 0x0303}}};          // zero, one minus source alpha
    for (const auto& [name, value] : names)
    {
        if (text == name)
        {
            blend = value;
            return true;
        }
    }
    return false;
}

// Writes a float because the result goes into LayoutLength::points like any number. The flag is
// untouched on failure, and callers rely on it: they set 1 first, so that a word without yes or no
// counts as yes.
bool readFlag(string_view text, float& flag)
{
    const bool yes = text == "yes" || text == "true";
    if (!yes && text != "no" && text != "false")
        return false;
    flag = yes;
    return true;
}

// An anchor is a fraction of the node but is kept in points, not in share. A name for one side
// centers the other axis: "top" is 0.5,1.
bool readAnchor(string_view text, LayoutLength& x, LayoutLength& y)
{
    static constexpr std::pair<string_view, Point> names[] = {
        {"center", {0.5f, 0.5f}}, {"left", {0, 0.5f}},   {"right", {1, 0.5f}},
        {"top", {0.5f, 1}},       {"bottom", {0.5f, 0}}, {"bottomleft", {0, 0}},
        {"bottomright", {1, 0}},  {"topleft", {0, 1}},   {"topright", {1, 1}}};
    for (const auto& [name, place] : names)
    {
        if (text == name)
        {
            x.points = place.x;
            y.points = place.y;
            return true;
        }
    }
    // A share other than 0 would be lost, since anchors are read from the points. Therefore
    // "50%,50%" is refused and "0.5,0.5" is the way to write it.
    return readPair(text, ',', x, y) && x.share == 0 && y.share == 0;
}

// Collects names separated by commas as bits: "down,up" sets touchDown and touchUpInside. Bits are
// added to those already there, so a second "on" in the same line extends the first. "down, up"
// works too, as split has joined it into one token.
bool readEvents(string_view text, unsigned& events)
{
    static constexpr std::pair<string_view, unsigned> names[] = {
        {"down", ControlEvent::touchDown},
        {"up", ControlEvent::touchUpInside},
        {"upoutside", ControlEvent::touchUpOutside},
        {"drag", ControlEvent::touchDragInside},
        {"dragoutside", ControlEvent::touchDragOutside},
        {"enter", ControlEvent::touchDragEnter},
        {"exit", ControlEvent::touchDragExit},
        {"cancel", ControlEvent::touchCancel},
        {"change", ControlEvent::valueChanged}};
    while (!text.empty())
    {
        // For the last name find gives npos, which the minimum turns into the rest of the text;
        // the same clipping below keeps remove_prefix within the text.
        const size_t end = std::min(text.find(','), text.size());
        const auto* found =
            std::find_if(std::begin(names), std::end(names),
                         [&](const auto& entry) { return entry.first == text.substr(0, end); });
        if (found == std::end(names))
            return false;
        events |= found->second;
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return events != 0;
}

// Judged by the ending alone and case-sensitive; whether the picture exists isn't looked at here.
bool isPicture(string_view text)
{
    return text.ends_with(".png") || text.ends_with(".jpg");
}

/** Whether the class is followed by the name of a file. */
bool takesFile(string_view className)
{
    return className == "Layout" || className == "ParticleSystem";
}

// The quotes themselves are dropped from the text, so the flag is what tells a quoted "timeline"
// or "at" from the word of the language.
struct Token
{
    std::string text;
    bool quoted = false;
};

/** Reads one file. */
class Parser
{
public:
    // Keeps a reference, so the file must outlive the parser. One parser reads one text, as line
    // count and open nodes are never reset.
    explicit Parser(LayoutFile& file) : m_file(file) {}

    void parse(string_view text)
    {
        while (!text.empty())
        {
            // The last line may lack its newline. A carriage return before it needs no care, for
            // split treats it as a space.
            const size_t end = std::min(text.find('\n'), text.size());
            // Counted before reading and for empty lines too, so that messages name the line as an
            // editor shows it, from 1.
            ++m_line;
            readLine(text.substr(0, end));
            text.remove_prefix(std::min(end + 1, text.size()));
        }
        finish();
    }

private:
    void report(const std::string& what) { m_file.report(m_line, what); }

    // A tab counts as 4 wherever it stands, so a tab and four spaces are the same depth.
    void readLine(string_view line)
    {
        int indent = 0;
        size_t start = 0;
        for (; start < line.size() && (line[start] == ' ' || line[start] == '\t'); ++start)
            indent += line[start] == '\t' ? 4 : 1;
        line.remove_prefix(start);
        // A line that begins with # is a comment whatever follows. Leaving here, before
        // m_timelineIndent is touched, lets comments and empty lines stand between the tracks of a
        // timeline.
        if (line.starts_with('#') || !split(line))
            return;

        // Tested before the tracks, so a timeline indented below another starts a new one instead
        // of being read as its track.
        if (m_tokens[0].text == "timeline" && !m_tokens[0].quoted)
        {
            m_timelineIndent = indent;
            readTimeline();
        }
        else if (m_timelineIndent >= 0 && indent > m_timelineIndent)
            readTrack();
        else
        {
            // A line no deeper than the timeline ends it. m_open was not touched by the timeline,
            // so the node still finds the parents opened before it.
            m_timelineIndent = -1;
            readNode(indent);
        }
    }

    /** Into m_tokens; false for an empty line. */
    bool split(string_view line)
    {
        m_tokens.clear();
        for (size_t i = 0; i < line.size();)
        {
            // Compared as unsigned: the bytes of UTF-8 letters above 127 would be negative in a
            // signed char and pass for spaces.
            if (static_cast<unsigned char>(line[i]) <= ' ')
            {
                ++i;
                continue;
            }
            // Only a # with a space or nothing behind it begins a comment here, so that "color
            // #ff0000" keeps its value.
            if (line[i] == '#' && (i + 1 == line.size() || line[i + 1] == ' '))
                break;
            Token token;
            token.quoted = line[i] == '"';
            bool inside = false;
            // Inside quotes spaces belong to the token. A backslash takes the next character
            // along, so \" doesn't close the text; \n becomes a line break and any other character
            // stands for itself.
            for (; i < line.size() && (inside || static_cast<unsigned char>(line[i]) > ' '); ++i)
            {
                if (line[i] == '"')
                    inside = !inside;
                else if (inside && line[i] == '\\' && i + 1 < line.size())
                    token.text += line[++i] == 'n' ? '\n' : line[i];
                else
                    token.text += line[i];
            }
            // The token then reaches to the end of the line and is kept all the same.
            if (inside)
                report("a text has no closing \"");
            // "320, 560" is one value.
            if (!m_tokens.empty() && !m_tokens.back().quoted && m_tokens.back().text.ends_with(','))
                m_tokens.back().text += token.text;
            else
                m_tokens.push_back(std::move(token));
        }
        return !m_tokens.empty();
    }

    // Drops the open lines that are as deep as this one or deeper; the one left on top is the
    // nearest line above with less indentation. With lines open at 0, 4 and 8, a new one at 4
    // removes the last two and gets the line at 0 as parent. Only the first node gets -1.
    int parentFor(int indent)
    {
        while (!m_open.empty() && m_open.back().first >= indent)
            m_open.pop_back();
        if (!m_open.empty())
            return m_open.back().second;
        if (m_file.nodes.empty())
            return -1;
        report("a layout has one root: this becomes a child of it");
        return 0;
    }

    // A parent is stored before its children, so a node's parent index is below its own and the
    // root is node 0.
    void readNode(int indent)
    {
        LayoutNode node;
        node.className = m_tokens[0].text;
        node.line = m_line;
        node.parent = parentFor(indent);
        // Token 0 was the class. Both readers below move m_next on by at least one token whenever
        // they take something, and readProperty takes one in any case, so the loop ends.
        m_next = 1;
        while (m_next < m_tokens.size())
        {
            if (!readPlain(node))
                readProperty(node);
        }
        // Puts the properties in the order of the LayoutKind enumerators, so moving an enumerator
        // changes the order for every layout. The sort is stable: properties of one kind, such as
        // font name and font size, stay as they were written.
        std::stable_sort(node.properties.begin(), node.properties.end(),
                         [](const LayoutProperty& a, const LayoutProperty& b) { return a.kind < b.kind; });
        // The size is the index that the node is about to get, so this has to come before
        // push_back.
        m_open.emplace_back(indent, static_cast<int>(m_file.nodes.size()));
        m_file.nodes.push_back(std::move(node));
    }

    // The reference holds only until the next property is added to the node, as the vector may
    // move its contents.
    LayoutProperty& add(LayoutNode& node, LayoutKind kind, string_view name)
    {
        LayoutProperty& property = node.properties.emplace_back();
        property.kind = kind;
        property.name = name;
        property.line = m_line;
        return property;
    }

    /** What speaks for itself without a word: a picture, a text, a size, a file. */
    bool readPlain(LayoutNode& node)
    {
        const Token& token = m_tokens[m_next];
        LayoutLength width;
        LayoutLength height;
        // The order decides: a quoted "a.png" is still a picture, while a quoted "3x4" is a text
        // and only a bare 3x4 is a size. A file name is accepted only directly behind the class
        // and only if it is no known word, so "Layout at 10,20" has a position and no file.
        if (isPicture(token.text))
            add(node, LayoutKind::picture, "picture").text = token.text;
        else if (token.quoted)
            add(node, LayoutKind::text, "string").text = token.text;
        else if (readPair(token.text, 'x', width, height))
        {
            LayoutProperty& property = add(node, LayoutKind::size, "contentSize");
            property.x = width;
            property.y = height;
        }
        else if (m_next == 1 && takesFile(node.className) && !findWord(token.text))
            add(node, LayoutKind::text, "file").text = token.text;
        else
            return false;
        ++m_next;
        return true;
    }

    // Takes the word and its value, if it needs one, off the tokens. A bad value is used up as
    // well, so the rest of the line is still read from the right place.
    void readProperty(LayoutNode& node)
    {
        const std::string name = m_tokens[m_next++].text;
        const Word* word = findWord(name);
        if (!word)
            return readOwnProperty(node, name);

        LayoutProperty property;
        property.kind = word->kind;
        property.name = word->name.empty() ? word->word : word->name;
        property.line = m_line;
        if (property.kind == LayoutKind::flag || property.kind == LayoutKind::visible)
        {
            float flag = 1;
            // The next token is used up only if it is yes or no; in "touch at 10,20" the "at" is
            // left for the next round.
            if (m_next < m_tokens.size() && readFlag(m_tokens[m_next].text, flag))
                ++m_next;
            // The comparison turns "hidden" around: "hidden" alone gives true != true, stored as
            // 0, and "hidden no" gives 1. For other words the flag passes unchanged.
            property.x.points = (name == "hidden") != (flag != 0);
            node.properties.push_back(std::move(property));
            return;
        }
        if (m_next == m_tokens.size())
            return report("'" + name + "' needs a value");
        // Goes its own way because a font may have two values; the property prepared above is
        // dropped.
        if (property.kind == LayoutKind::font)
            return readFont(node);
        const std::string value = m_tokens[m_next++].text;
        const char* wanted = readValue(node, property, *word, value);
        if (wanted)
            report("'" + name + "' needs " + wanted + ", not '" + value + "'");
    }

    /** Adds the property, or tells what it needs. */
    const char* readValue(LayoutNode& node, LayoutProperty& property, const Word& word,
                          const std::string& value)
    {
        // The raw text is kept for every kind. Pictures and texts need nothing more, and "scale
        // fit" is told from a number by this text alone.
        property.text = value;
        switch (property.kind)
        {
        // These three describe the node itself: they fill its fields and return before anything is
        // added to the properties.
        case LayoutKind::member:
            node.member = value;
            return nullptr;
        case LayoutKind::handler:
            node.handler = value;
            return nullptr;
        case LayoutKind::events:
            return readEvents(value, node.events) ? nullptr : "down, up, drag, cancel or change";
        case LayoutKind::place:
            if (!readPair(value, ',', property.x, property.y))
                return "X,Y as 320,95% or right-20,top-40";
            break;
        case LayoutKind::size:
            if (!readPair(value, 'x', property.x, property.y))
                return "WIDTHxHEIGHT as 600x80 or 100%x80 (letters: font 28)";
            break;
        case LayoutKind::anchor:
            if (!readAnchor(value, property.x, property.y))
                return "center, left, topright ... or X,Y from 0 to 1";
            break;
        // "fit" leaves x and y at their defaults. Other values share the code for skew and point
        // below.
        case LayoutKind::scale:
            if (value == LayoutFile::fit)
                break;
            [[fallthrough]];
        case LayoutKind::skew:
        case LayoutKind::point:
            // One number means both axes for a scale but only x for a skew: "scale 2" is 2,2 and
            // "skew 10" is 10,0. A point needs both, so it goes straight to the pair. What a
            // failed readNumber wrote is cleared by readLength.
            if (property.kind != LayoutKind::point && readNumber(value, property.x.points))
                property.y = property.kind == LayoutKind::scale ? property.x : LayoutLength();
            else if (!readPair(value, ',', property.x, property.y))
                return property.kind == LayoutKind::scale ? "a number, X,Y or fit" : "a number or X,Y";
            break;
        case LayoutKind::color:
            if (!readColor(value, property.color))
                return "#rrggbb, white, black, red, green, blue, yellow, orange or gray";
            break;
        case LayoutKind::byte:
            if (!readNumber(value, property.x.points) || property.x.points < 0 || property.x.points > 255)
                return "a number from 0 to 255";
            break;
        case LayoutKind::blend:
            if (!readBlend(value, property.blend))
                return "normal, add, light, premultiplied, multiply or cut";
            break;
        case LayoutKind::integer:
        case LayoutKind::z:
        case LayoutKind::tag:
            // With choices only the words count; "align 1" is refused.
            if (!word.choices.empty())
                return readChoice(node, property, word, value);
            if (!readInteger(value, property.x.points))
                return "a whole number";
            break;
        case LayoutKind::rotation:
        case LayoutKind::number:
            if (!readNumber(value, property.x.points))
                return "a number";
            break;
        default:
            break;
        }
        // The property is moved away here; readProperty mustn't use it afterwards.
        node.properties.push_back(std::move(property));
        return nullptr;
    }

    // "2.5" is refused. Whole numbers within the limit of readNumber are exact in a float, so
    // nothing is lost by storing them as one.
    static bool readInteger(string_view text, float& value)
    {
        return readNumber(text, value) && value == std::floor(value);
    }

    // Stores the place of the value among the choices: for "bottom" in "top center bottom" two
    // words are removed first, so it is 2. If none fits, the list itself serves as the message of
    // what is needed.
    static const char* readChoice(LayoutNode& node, LayoutProperty& property, const Word& word,
                                  const std::string& value)
    {
        string_view rest = word.choices;
        for (int i = 0; !rest.empty(); ++i)
        {
            const size_t end = std::min(rest.find(' '), rest.size());
            if (rest.substr(0, end) == value)
            {
                property.x.points = static_cast<float>(i);
                node.properties.push_back(std::move(property));
                return nullptr;
            }
            rest.remove_prefix(std::min(end + 1, rest.size()));
        }
        return word.choices.data(); // a literal, ended by 0
    }

    /** "font 28", "font Helvetica", "font Helvetica 28". */
    void readFont(LayoutNode& node)
    {
        // readProperty has made sure that there is a token. If it is no number it is the name, and
        // a number behind it is the size.
        float size = 0;
        if (!readNumber(m_tokens[m_next].text, size))
        {
            add(node, LayoutKind::font, "fontName").text = m_tokens[m_next++].text;
            // What follows the name may be the next word, as in "font Helvetica color red"; it is
            // then left where it is.
            if (m_next == m_tokens.size() || !readNumber(m_tokens[m_next].text, size))
                return;
        }
        // Used up before the range is checked, or a refused size would be read as a property of
        // its own.
        ++m_next;
        if (size < 1 || size > 300)
            return report("letters are 1 to 300 high");
        // With the fonts, as the size of the text depends on it.
        LayoutProperty& property = add(node, LayoutKind::font, "fontSize");
        property.x.points = size;
    }

    /** A word of a game class: the look of the value tells its kind. */
    void readOwnProperty(LayoutNode& node, const std::string& name)
    {
        // Begins as a flag that is set, which is the result for a word that stands alone.
        LayoutProperty& property = add(node, LayoutKind::flag, name);
        property.x.points = 1;
        // A known word in next place is no value: in "glow at 10,20" glow is a flag. Quotes make
        // it one, so glow "at" is a text.
        if (m_next == m_tokens.size() || (!m_tokens[m_next].quoted && findWord(m_tokens[m_next].text)))
            return;
        const Token& value = m_tokens[m_next++];
        property.text = value.text;
        LayoutLength x;
        LayoutLength y;
        // From the narrow to the wide: readNumber would take 3 as well, so whole numbers are tried
        // before it, and whatever nothing else accepts, such as "happy", ends as a text.
        if (isPicture(value.text))
            property.kind = LayoutKind::picture;
        else if (value.quoted)
            property.kind = LayoutKind::text;
        else if (readFlag(value.text, property.x.points))
            property.kind = LayoutKind::flag;
        else if (readInteger(value.text, property.x.points))
            property.kind = LayoutKind::integer;
        else if (readNumber(value.text, property.x.points))
            property.kind = LayoutKind::number;
        else if (readPair(value.text, 'x', x, y) || readPair(value.text, ',', x, y))
        {
            // "40x30" becomes a size, "40,30" a point.
            property.kind = value.text.find('x') != std::string::npos ? LayoutKind::size : LayoutKind::point;
            property.x = x;
            property.y = y;
        }
        else if (value.text.starts_with('#') && readColor(value.text, property.color))
            property.kind = LayoutKind::color;
        else
            property.kind = LayoutKind::text;
    }

    // timeline NAME [0.5s] [starts] [loops] [then NAME]
    void readTimeline()
    {
        LayoutTimeline timeline;
        // The index that the timeline gets below.
        const int id = static_cast<int>(m_file.timelines.size());
        std::string next;
        if (m_tokens.size() < 2)
            report("a timeline needs a name");
        else
            timeline.name = m_tokens[1].text;
        // A second timeline of the same name is stored too, but finish looks names up from the
        // front, so "then NAME" leads to the first.
        for (const LayoutTimeline& other : m_file.timelines)
        {
            if (other.name == timeline.name)
                report("there is a timeline '" + timeline.name + "' already");
        }
        for (size_t i = 2; i < m_tokens.size(); ++i)
        {
            const std::string& word = m_tokens[i].text;
            // Words such as "starts" and "loops" also end in s, but without it they are no number
            // and fall through.
            if (readTime(word, timeline.duration))
                continue;
            if (word == "starts")
            {
                if (m_file.starts >= 0)
                    report("only one timeline starts by itself");
                else
                    m_file.starts = id;
            }
            else if (word == "loops")
                next = timeline.name;
            else if (word == "then" && i + 1 < m_tokens.size())
                next = m_tokens[++i].text;
            else
                report("a timeline knows a length as 0.5s, starts, loops and then NAME, not '" + word + "'");
        }
        // Stored even when something was wrong, because the tracks in the lines below go to the
        // last timeline.
        m_file.timelines.push_back(std::move(timeline));
        // One entry for each timeline, empty when nothing follows, so that finish can pair them by
        // index. A timeline that loops is entered as its own follower.
        m_followers.push_back({next, m_line});
    }

    // The s may be left out. The time is written only on success, so a word that is no time
    // doesn't disturb a duration read before.
    static bool readTime(string_view text, float& time)
    {
        if (text.ends_with('s'))
            text.remove_suffix(1);
        float value = 0;
        if (!readNumber(text, value) || value < 0)
            return false;
        time = value;
        return true;
    }

    // [NAME] PROPERTY TIME:VALUE [CURVE] TIME:VALUE ...
    void readTrack()
    {
        // The place in this list is cast to LayoutTrack::Property below, so the order must be that
        // of the enumerators.
        static const std::vector<string_view> properties{"at",    "scale",   "rotate",  "skew", "opacity",
                                                         "color", "visible", "picture", "call"};
        LayoutTrack track;
        track.line = m_line;
        size_t next = 0;
        std::string target{LayoutFile::rootName};
        // Keys have a colon, names don't. In "title opacity 0:0 0.5:255" the second token has
        // none, so the first is the target; in "opacity 0:0 0.5:255" it is a key and the track
        // belongs to the root.
        if (m_tokens.size() > 1 && m_tokens[1].text.find(':') == std::string::npos)
            target = m_tokens[next++].text;
        // A view into m_tokens, which stays unchanged until the next line is split.
        string_view property = m_tokens[next++].text;
        if (property == "position" || property == "rotation")
            property = property == "position" ? "at" : "rotate";
        const auto found = std::find(properties.begin(), properties.end(), property);
        if (found == properties.end())
            return report("a timeline can't change '" + std::string(property) + "'" +
                          suggestion(property, properties));
        track.property = static_cast<LayoutTrack::Property>(found - properties.begin());

        for (; next < m_tokens.size(); ++next)
        {
            const std::string& text = m_tokens[next].text;
            const size_t colon = text.find(':');
            if (colon == std::string::npos)
            {
                readCurve(track, text);
                continue;
            }
            LayoutKey key;
            // Stands if readTime fails; otherwise readKey replaces it, with null when all went
            // well.
            const char* wanted = "a time in seconds";
            if (readTime(string_view(text).substr(0, colon), key.time))
                wanted = readKey(track.property, text.substr(colon + 1), key);
            // Keys are kept in order of time. Two at the same time are allowed, which makes a jump
            // possible.
            if (wanted)
                report("'" + text + "' needs " + wanted);
            else if (!track.keys.empty() && track.keys.back().time > key.time)
                report("'" + text + "' is earlier than the one before it");
            else
                track.keys.push_back(std::move(key));
        }
        if (track.keys.empty())
            return report("'" + std::string(property) + "' needs keys as 0:VALUE 0.5:VALUE");
        // There is one: m_timelineIndent is set only together with storing a timeline.
        LayoutTimeline& timeline = m_file.timelines.back();
        // A duration of 0 means that none was given. The end of the track is only noted here, as
        // setting the duration now would make a longer track in a later line look too long. With
        // tracks that end at 0.5 and 0.8, finish sets 0.8.
        if (timeline.duration == 0 || track.keys.back().time <= timeline.duration)
            m_lengths.push_back({m_file.timelines.size() - 1, track.keys.back().time});
        else
            report("the timeline ends before the last key");
        const auto known = std::find(m_file.targets.begin(), m_file.targets.end(), target);
        // For a new target this is the size, the index it gets next. It must be computed before
        // push_back, which invalidates the iterator.
        track.target = static_cast<int>(known - m_file.targets.begin());
        if (known == m_file.targets.end())
        {
            m_file.targets.push_back(target);
            // Grows together with the targets, as finish needs the line where a name was first
            // used.
            m_targetLines.push_back(m_line);
        }
        timeline.tracks.push_back(std::move(track));
    }

    void readCurve(LayoutTrack& track, const std::string& name)
    {
        // Filled while searching, so that the names are at hand for the suggestion if no curve
        // fits.
        std::vector<string_view> names;
        for (const EaseCurve& curve : EaseCurve::all())
        {
            names.push_back(curve.name);
            if (curve.name != name)
                continue;
            if (track.keys.empty())
                return report("a curve stands behind the key that it leads to, as 0:0 0.5:255 " + name);
            // Only the address is kept, so the curves from all() must live as long as the layout
            // does. The curve belongs to the key before it in the line, which is the one it leads
            // to.
            track.keys.back().curve = &curve;
            return;
        }
        report("'" + name + "' is no key and no curve" + suggestion(name, names));
    }

    /** Null, or what was needed. */
    const char* readKey(LayoutTrack::Property property, const std::string& value, LayoutKey& key)
    {
        // Values go into the points and shares of key.values, whatever the property; only a
        // picture uses the text.
        Color3B color;
        switch (property)
        {
        case LayoutTrack::place:
            return readPair(value, ',', key.values[0], key.values[1]) ? nullptr : "X,Y";
        case LayoutTrack::scale:
        case LayoutTrack::skew:
            if (readNumber(value, key.values[0].points))
            {
                // As for nodes: one number is both axes of a scale but only x of a skew.
                if (property == LayoutTrack::scale)
                    key.values[1] = key.values[0];
                return nullptr;
            }
            return readPair(value, ',', key.values[0], key.values[1]) ? nullptr : "a number or X,Y";
        case LayoutTrack::rotation:
            return readNumber(value, key.values[0].points) ? nullptr : "degrees";
        case LayoutTrack::opacity:
            return readNumber(value, key.values[0].points) && key.values[0].points >= 0 &&
                           key.values[0].points <= 255
                       ? nullptr
                       : "0 to 255";
        case LayoutTrack::color:
            if (!readColor(value, color))
                return "#rrggbb";
            // The channels are stored as three numbers from 0 to 255.
            key.values[0].points = color.r;
            key.values[1].points = color.g;
            key.values[2].points = color.b;
            return nullptr;
        case LayoutTrack::visible:
            return readFlag(value, key.values[0].points) ? nullptr : "yes or no";
        case LayoutTrack::picture:
            key.text = value;
            return isPicture(value) ? nullptr : "a picture";
        case LayoutTrack::call:
            // A call is stored as the index of its name in m_file.calls, taken before the name is
            // added. Names are not removed again, so earlier indexes stay right.
            key.values[0].points = static_cast<float>(m_file.calls.size());
            m_file.calls.push_back(value);
            return value.empty() ? "a handler's name" : nullptr;
        }
        return nullptr;
    }

    /** What refers to other lines. */
    void finish()
    {
        // The longest track wins. A duration that was given is never shorter than the ends noted
        // here, so the maximum leaves it alone.
        for (const auto& [timeline, end] : m_lengths)
            m_file.timelines[timeline].duration = std::max(m_file.timelines[timeline].duration, end);

        std::vector<string_view> names;
        for (const LayoutTimeline& timeline : m_file.timelines)
            names.push_back(timeline.name);
        // The entry at i belongs to timeline i. An empty name means that nothing follows, and next
        // keeps its default.
        for (size_t i = 0; i < m_followers.size(); ++i)
        {
            const auto& [name, line] = m_followers[i];
            const auto found = std::find(names.begin(), names.end(), name);
            if (found != names.end())
                m_file.timelines[i].next = static_cast<int>(found - names.begin());
            else if (!name.empty())
                m_file.report(line, "no timeline '" + name + "' to go on with" + suggestion(name, names));
        }

        // Used again for the members, now as views into the nodes, whose number no longer changes.
        names.clear();
        for (LayoutNode& node : m_file.nodes)
        {
            if (node.member.empty())
                continue;
            names.push_back(node.member);
            // Links a node to the tracks that move it. A member that no track names keeps the
            // default target.
            const auto target = std::find(m_file.targets.begin(), m_file.targets.end(), node.member);
            if (target != m_file.targets.end())
                node.target = static_cast<int>(target - m_file.targets.begin());
        }
        // The other way round: a target that no node bears is reported once, with the line of its
        // first use. The root needs no member name.
        for (size_t i = 0; i < m_file.targets.size(); ++i)
        {
            const std::string& name = m_file.targets[i];
            if (name != LayoutFile::rootName && std::find(names.begin(), names.end(), name) == names.end())
                m_file.report(m_targetLines[i], "no node is called '" + name + "'" + suggestion(name, names));
        }
    }

    LayoutFile& m_file;
    int m_line = 0;
    std::vector<Token> m_tokens;
    // The token to be read next in the line of a node.
    size_t m_next = 0;
    std::vector<std::pair<int, int>> m_open; // indent and place of the last line and its parents
    int m_timelineIndent = -1;               // of the timeline whose tracks follow; -1 outside
    // The follower's name and the line of its timeline, at the same index as the timeline.
    std::vector<std::pair<std::string, int>> m_followers;
    // Index of a timeline and the time of the last key of one of its tracks.
    std::vector<std::pair<size_t, float>> m_lengths;
    std::vector<int> m_targetLines;
};

/** Letters to change, add, drop or swap. */
int distance(string_view a, string_view b)
{
    // Three rows of the table are enough: last[k] is the cost of turning the letters of a before
    // the current one into the first k of b, and older is the row before that, needed for swaps.
    std::vector<int> older(b.size() + 1);
    std::vector<int> last(b.size() + 1);
    std::vector<int> row(b.size() + 1);
    // From nothing to k letters takes k additions.
    std::iota(last.begin(), last.end(), 0);
    for (size_t i = 1; i <= a.size(); ++i)
    {
        row[0] = static_cast<int>(i);
        for (size_t k = 1; k <= b.size(); ++k)
        {
            // Capitals count as the same letter, so "Size" is at distance 0 from "size".
            const bool same = std::tolower(a[i - 1]) == std::tolower(b[k - 1]);
            row[k] = std::min({last[k] + 1, row[k - 1] + 1, last[k - 1] + (same ? 0 : 1)});
            // Two neighbours in the wrong order cost 1 instead of 2: "teh" to "the".
            if (i > 1 && k > 1 && a[i - 1] == b[k - 2] && a[i - 2] == b[k - 1])
                row[k] = std::min(row[k], older[k - 2] + 1);
        }
        // Moves the rows back by one; the oldest becomes the row that is overwritten next.
        std::swap(older, last);
        std::swap(last, row);
    }
    return last[b.size()];
}
} // namespace

std::string suggestion(std::string_view wrong, const std::vector<std::string_view>& known)
{
    string_view best;
    // Allows one mistake for three letters and at most three, as the comparison below is strict.
    // "opactiy" has seven letters and may differ by two; its distance to "opacity" is 1. Words of
    // one or two letters match only apart from capitals.
    int nearest = static_cast<int>(std::min<size_t>(wrong.size() / 3, 3)) + 1;
    for (const string_view word : known)
    {
        // Saves the work: the distance is at least the difference in length, and more than 3 never
        // counts.
        if (word.size() > wrong.size() + 4 || wrong.size() > word.size() + 4)
            continue;
        const int far = distance(wrong, word);
        // Among equally near words the first one stays.
        if (far < nearest)
        {
            nearest = far;
            best = word;
        }
    }
    // Begins with a space, so callers can append it to a message as it is, found or not.
    return best.empty() ? "" : " (did you mean '" + std::string(best) + "'?)";
}

// The way back from a loader's name to the word in a layout: "contentSize" gives "size".
// "fontSize" has no row of its own, as readFont adds it, and names that equal their word are
// returned as they are.
std::string LayoutFile::wordFor(std::string_view property)
{
    for (const Word& word : words)
    {
        if (word.name == property)
            return std::string(word.word);
    }
    return std::string(property == "fontSize" ? "font" : property);
}

// The views point at literals of the table and stay valid.
std::vector<std::string_view> LayoutFile::knownWords()
{
    std::vector<string_view> known;
    for (const Word& word : words)
        known.push_back(word.word);
    return known;
}

// Looks for the loader's name, "contentSize" and not "size". If a property was written twice with
// the same kind, the first one is found. The pointer holds as long as the properties aren't
// changed.
const LayoutProperty* LayoutNode::find(std::string_view name) const
{
    for (const LayoutProperty& property : properties)
    {
        if (property.name == name)
            return &property;
    }
    return nullptr;
}

std::shared_ptr<const LayoutFile> LayoutFile::parse(const std::string& path, std::string_view text)
{
    // The byte order mark would otherwise become part of the first class name.
    if (text.starts_with("\xEF\xBB\xBF"))
        text.remove_prefix(3);
    if (text.find('\0') != string_view::npos)
    {
        LOG_WARN("%s is no text", path.c_str());
        return nullptr;
    }
    auto file = std::make_shared<LayoutFile>();
    // Set before parsing, because report prints it.
    file->path = path;
    Parser(*file).parse(text);
    // Timelines alone don't make a layout; there must be a root.
    if (file->nodes.empty())
    {
        LOG_WARN("%s holds no node", path.c_str());
        return nullptr;
    }
    return file;
}

// The same message for the same line is logged once, however often it is reported. It can be
// called on a const file because m_reported is only bookkeeping.
void LayoutFile::report(int line, const std::string& what) const
{
    constexpr size_t most = 20; // a file that is none of ours would fill the log
    if (m_reported.size() > most ||
        std::find(m_reported.begin(), m_reported.end(), std::pair(line, what)) != m_reported.end())
        return;
    // Messages 1 to 20 are logged. The 21st is stored as well but logs "and more", and from then
    // on the size is above the limit and the check at the top keeps silent.
    m_reported.emplace_back(line, what);
    if (m_reported.size() <= most)
        LOG_WARN("%s:%d: %s", path.c_str(), line, what.c_str());
    else
        LOG_WARN("%s: and more", path.c_str());
}
