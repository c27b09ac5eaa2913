/*
 * Parses a JSON text into a tree of small items and answers questions about them. The text is
 * copied into the tree, the reader unescapes its strings in place and sends events to a builder,
 * and the builder moves finished children from its stack into the tree's block list. Names and
 * texts are pointers into the copied text, so text, blocks and root live and die together. The
 * questions check the kind before they touch the union, and the ones by name join getItem with the
 * matching conversion.
 */
#include "engine/files/JsonItem.h"

#include "engine/base/Log.h"

#include <climits>
#include <memory_resource>
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <vector>

/** The root with all that hangs on it: one block list, freed without walking the tree. */
struct JsonItem::Tree : JsonItem
{
    std::string text;                               // holds the strings, unescaped in place
    std::pmr::monotonic_buffer_resource items{256}; // most messages are short
};

/** Takes the reader's events. Finished values wait on a stack until their array or object ends. */
class JsonBuilder
{
public:
    explicit JsonBuilder(std::pmr::memory_resource& memory) : m_memory(memory) {}

    bool Null() { return add(JsonItem::Kind::null), true; }
    // Kept as 1 or 0 in the integer, so that asLong can read it without a case of its own.
    bool Bool(bool value) { return add(JsonItem::Kind::boolean).m_integer = value, true; }
    bool Int(int value) { return Int64(value); }
    bool Uint(unsigned value) { return Int64(value); }
    bool Int64(int64_t value) { return add(JsonItem::Kind::integer).m_integer = value, true; }
    bool Uint64(uint64_t value)
    {
        // 9223372036854775807 stays an integer; one more becomes a real, which may lose its last
        // digits.
        return value <= LLONG_MAX ? Int64(value) : Double(static_cast<double>(value));
    }
    bool Double(double value) { return add(JsonItem::Kind::real).m_real = value, true; }
    // The reader calls this only when told to keep numbers as strings, which parse doesn't do.
    bool RawNumber(const char*, unsigned, bool) { return false; }
    bool String(const char* text, unsigned length, bool)
    {
        JsonItem& item = add(JsonItem::Kind::text);
        // No copy: the reader works in place, so this points into the tree's own text. The length
        // is that of the unescaped string.
        item.m_text = text;
        item.m_size = length;
        return true;
    }
    // The length can be dropped because the reader terminates strings in place; getItem relies on
    // that terminator. The name waits here for the value that follows.
    bool Key(const char* text, unsigned, bool) { return m_name = text, true; }
    bool StartObject() { return add(JsonItem::Kind::object), true; }
    bool StartArray() { return add(JsonItem::Kind::array), true; }
    bool EndObject(unsigned count) { return end(count); }
    bool EndArray(unsigned count) { return end(count); }

    // To be asked only after a successful parse, when the outermost value is the one item left.
    const JsonItem& root() const { return m_open.front(); }

private:
    // The reference holds until the next add, which may move the stack.
    JsonItem& add(JsonItem::Kind kind)
    {
        JsonItem& item = m_open.emplace_back();
        item.m_kind = kind;
        // Taking the name away keeps it from later values: in {"a":[1]} the array gets "a" and the
        // 1 gets "".
        item.m_name = std::exchange(m_name, "");
        return item;
    }

    bool end(unsigned count)
    {
        // The last `count` items are the children, and the one before them is their parent. In
        // {"a":1,"b":[2,3]} the stack at "]" is object, a, b, 2, 3; with a count of 2 the parent
        // is b, and object, a, b remain. A count of 0 makes the last item the parent.
        auto first = m_open.end() - count;
        JsonItem& parent = *(first - 1);
        parent.m_size = count;
        parent.m_children =
            static_cast<JsonItem*>(m_memory.allocate(count * sizeof(JsonItem), alignof(JsonItem)));
        // A flat copy is enough, as the children's own children already lie in the block list and
        // stay where they are.
        std::uninitialized_copy(first, m_open.end(), parent.m_children);
        m_open.erase(first, m_open.end());
        return true;
    }

    std::pmr::memory_resource& m_memory;
    std::vector<JsonItem> m_open;
    const char* m_name = "";
};

JsonItem::Root JsonItem::parse(std::string_view text)
{
    auto tree = std::make_unique<Tree>();
    // The reader needs a terminated text that it may change, and the items point into it, so it
    // must not be altered or moved after this.
    tree->text = text;
    JsonBuilder builder(tree->items);
    rapidjson::Reader reader;
    rapidjson::InsituStringStream stream(tree->text.data());
    // The recursive parser would let a deeply nested text exhaust the stack.
    constexpr unsigned flags = rapidjson::kParseInsituFlag | rapidjson::kParseIterativeFlag;
    if (auto result = reader.Parse<flags>(stream, builder); result.IsError())
    {
        LOG_WARN("broken JSON at byte %zu of %zu: %s", result.Offset(), text.size(),
                 rapidjson::GetParseError_En(result.Code()));
        return nullptr;
    }
    // The builder and its stack end with this call, so the root is copied into the tree's own item
    // part. Its children need no move.
    static_cast<JsonItem&>(*tree) = builder.root();
    return Root(tree.release());
}

void JsonItem::Free::operator()(JsonItem* root) const
{
    // Every root is made as a Tree in parse, and JsonItem has no virtual destructor, so the cast
    // back is what frees text and blocks. It doesn't fit an inner item.
    delete static_cast<Tree*>(root);
}

int JsonItem::getSize(const JsonItem* item)
{
    // The kind has to be checked because a text uses the same field for its bytes.
    return isArray(item) || isObject(item) ? static_cast<int>(item->m_size) : 0;
}

JsonItem* JsonItem::getItem(const JsonItem* item, int index)
{
    return index >= 0 && index < getSize(item) ? item->m_children + index : nullptr;
}

JsonItem* JsonItem::getItem(const JsonItem* item, const char* name)
{
    // Searches in the order of the text, so of two members with one name the first is found; the
    // second can be reached by its index.
    if (isObject(item))
        for (JsonItem* child = item->m_children; child != item->m_children + item->m_size; ++child)
            if (strcmp(child->m_name, name) == 0)
                return child;
    return nullptr;
}

const char* JsonItem::getName(const JsonItem* item)
{
    return item ? item->m_name : "";
}

bool JsonItem::isNull(const JsonItem* item)
{
    return !item || item->m_kind == Kind::null;
}

bool JsonItem::isBool(const JsonItem* item)
{
    return item && item->m_kind == Kind::boolean;
}

bool JsonItem::isNumber(const JsonItem* item)
{
    return item && (item->m_kind == Kind::integer || item->m_kind == Kind::real);
}

bool JsonItem::isText(const JsonItem* item)
{
    return item && item->m_kind == Kind::text;
}

bool JsonItem::isArray(const JsonItem* item)
{
    return item && item->m_kind == Kind::array;
}

bool JsonItem::isObject(const JsonItem* item)
{
    return item && item->m_kind == Kind::object;
}

std::string JsonItem::asText(const JsonItem* item, const std::string& fallback)
{
    // The stored length keeps zero bytes within the text. A number is not converted: it gives the
    // fallback.
    return isText(item) ? std::string(item->m_text, item->m_size) : fallback;
}

// 4294967295 comes out as -1, and 2.9 as 2.
int JsonItem::asInt(const JsonItem* item, int fallback)
{
    // Unsigned 32-bit numbers of the server keep their bits.
    return static_cast<int>(asLong(item, fallback));
}

long long JsonItem::asLong(const JsonItem* item, long long fallback)
{
    // Booleans count here, as 1 or 0, whereas asDouble gives its fallback for them.
    if (!isNumber(item) && !isBool(item))
        return fallback;
    if (item->m_kind != Kind::real)
        return item->m_integer;
    // Beyond these bounds the conversion has no result.
    if (!(item->m_real > -0x1p63 && item->m_real < 0x1p63))
        return item->m_real < 0 ? LLONG_MIN : LLONG_MAX;
    // Cuts toward zero: -2.7 gives -2.
    return static_cast<long long>(item->m_real);
}

float JsonItem::asFloat(const JsonItem* item, float fallback)
{
    // Whole numbers are exact only up to 16777216; 16777217 is rounded to it.
    return static_cast<float>(asDouble(item, fallback));
}

double JsonItem::asDouble(const JsonItem* item, double fallback)
{
    if (!isNumber(item))
        return fallback;
    return item->m_kind == Kind::real ? item->m_real : static_cast<double>(item->m_integer);
}

std::string JsonItem::getText(const JsonItem* item, const char* name, const std::string& fallback)
{
    // A missing member, or an item that is no object, comes back as null from getItem and so ends
    // in the fallback. The four methods below work likewise.
    return asText(getItem(item, name), fallback);
}

int JsonItem::getInt(const JsonItem* item, const char* name, int fallback)
{
    return asInt(getItem(item, name), fallback);
}

long long JsonItem::getLong(const JsonItem* item, const char* name, long long fallback)
{
    return asLong(getItem(item, name), fallback);
}

float JsonItem::getFloat(const JsonItem* item, const char* name, float fallback)
{
    return asFloat(getItem(item, name), fallback);
}

double JsonItem::getDouble(const JsonItem* item, const char* name, double fallback)
{
    return asDouble(getItem(item, name), fallback);
}
