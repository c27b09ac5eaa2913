#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

/**
 * One value of a parsed JSON text. All questions accept a null item, so they can be chained:
 *
 *     JsonRoot root = JsonItem::parse(text);
 *     JsonItem* first = JsonItem::getItem(JsonItem::getItem(root, "response"), 0);
 *     int status = JsonItem::getInt(first, "status", -1);
 *
 * Items live as long as their root. Any thread.
 */
class JsonItem
{
public:
    struct Free
    {
        void operator()(JsonItem* root) const;
    };
    class Root : public std::unique_ptr<JsonItem, Free>
    {
    public:
        using unique_ptr::unique_ptr;
        operator JsonItem*() const { return get(); }
    };

    /** Null when the text is broken. */
    static Root parse(std::string_view text);

    /** Elements of an array or members of an object, else 0. */
    static int getSize(const JsonItem* item);
    /** Null when absent. Members too can be asked by their place. */
    static JsonItem* getItem(const JsonItem* item, int index);
    static JsonItem* getItem(const JsonItem* item, const char* name);
    /** The item's own name in its object, else "". */
    static const char* getName(const JsonItem* item);

    static bool isNull(const JsonItem* item); // also when there is no item
    static bool isBool(const JsonItem* item);
    static bool isNumber(const JsonItem* item);
    static bool isText(const JsonItem* item);
    static bool isArray(const JsonItem* item);
    static bool isObject(const JsonItem* item);

    /** The item's own value, or the fallback when it is absent or of another kind. */
    static std::string asText(const JsonItem* item, const std::string& fallback = {});
    static int asInt(const JsonItem* item, int fallback = 0);
    static long long asLong(const JsonItem* item, long long fallback = 0);
    static float asFloat(const JsonItem* item, float fallback = 0);
    /** Times in milliseconds need this one. */
    static double asDouble(const JsonItem* item, double fallback = 0);

    /** The value of the member with this name. */
    static std::string getText(const JsonItem* item, const char* name, const std::string& fallback = {});
    static int getInt(const JsonItem* item, const char* name, int fallback = 0);
    static long long getLong(const JsonItem* item, const char* name, long long fallback = 0);
    static float getFloat(const JsonItem* item, const char* name, float fallback = 0);
    static double getDouble(const JsonItem* item, const char* name, double fallback = 0);

private:
    friend class JsonBuilder;
    enum class Kind : uint8_t
    {
        null,
        boolean,
        integer,
        real,
        text,
        array,
        object
    };
    struct Tree;

    const char* m_name = "";
    union
    {
        long long m_integer = 0;
        double m_real;
        const char* m_text;
        JsonItem* m_children;
    };
    uint32_t m_size = 0; // bytes or children
    Kind m_kind = Kind::null;
};

using JsonRoot = JsonItem::Root;
