#pragma once

#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"

/** What fills a place of `json`. */
struct JsonValue
{
    explicit JsonValue(std::string_view value) : text(value), isText(true) {}
    explicit JsonValue(std::integral auto value) : text(std::to_string(value)) {}

    std::string text;
    bool isText = false;
};
std::string fillJson(std::string_view form, const std::vector<JsonValue>& values);

/**
 * JSON with values in its places: json(R"({"uuid": ?, "level": ?, ...})", uuid, 3, members). A "?" quotes
 * texts, and a bool is 1 or 0. A "..." takes what is JSON already; if that is empty, its comma goes too.
 */
template <class... Values>
std::string json(std::string_view form, const Values&... values)
{
    return fillJson(form, {JsonValue(values)...});
}

/** An item as the game gets it from the server, which sends every scalar as a text. */
inline RefObject* serverValue(const JsonItem* item)
{
    if (JsonItem::isObject(item))
    {
        ValueDict* dictionary = ValueDict::create();
        for (int i = 0; const JsonItem* member = JsonItem::getItem(item, i); ++i)
            dictionary->set(JsonItem::getName(member), serverValue(member));
        return dictionary;
    }
    if (JsonItem::isArray(item))
    {
        ValueArray* list = ValueArray::create();
        for (int i = 0; const JsonItem* element = JsonItem::getItem(item, i); ++i)
            list->add(serverValue(element));
        return list;
    }
    if (JsonItem::isNumber(item))
    {
        const double number = JsonItem::asDouble(item);
        const long long whole = JsonItem::asLong(item);
        return BoxedText::create(number == static_cast<double>(whole) ? std::to_string(whole)
                                                                      : BoxedDouble(number).toText());
    }
    return BoxedText::create(JsonItem::asText(item));
}

/** The same for a whole JSON object: serverData(R"({"level": 3})"). */
inline ValueDict* serverData(std::string_view text)
{
    const JsonRoot root = JsonItem::parse(text);
    return dynamic_cast<ValueDict*>(serverValue(root));
}
