#pragma once

#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"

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
inline ValueDict* serverData(std::string_view json)
{
    const JsonRoot root = JsonItem::parse(json);
    return dynamic_cast<ValueDict*>(serverValue(root));
}
