#pragma once

#include "engine/files/JsonItem.h"
#include "engine/platform/JavaBridge.h"

#include <string>
#include <vector>

/** The shell's chat and mail window, played by the test. It lives on a thread of its own. */
struct Window
{
    /** Calls a native, with a JSON list of arguments; its answer comes as JSON. */
    static std::string call(const std::string& native, const std::string& arguments = "[]")
    {
        return JavaBridge::call<std::string>(
            {host, "call", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;"}, "no window", native,
            arguments);
    }
    /** One field of all that it has fetched into a channel: a type of chat, or an id. */
    static std::vector<std::string> holds(const std::string& channel, const char* field = "msg")
    {
        return fieldsOf(JavaBridge::call<std::string>(
                            {host, "read", "(Ljava/lang/String;)Ljava/lang/String;"}, "", channel),
                        field);
    }
    static std::vector<std::string> fieldsOf(const std::string& records, const char* field)
    {
        std::vector<std::string> values;
        const JsonRoot list = JsonItem::parse(records);
        for (int i = 0; i < JsonItem::getSize(list); ++i)
        {
            const JsonItem* value = JsonItem::getItem(JsonItem::getItem(list, i), field);
            values.push_back(JsonItem::isNumber(value) ? std::to_string(JsonItem::asLong(value))
                             : JsonItem::isNull(value) ? "-"
                                                       : JsonItem::asText(value));
        }
        return values;
    }

private:
    static constexpr const char* host = "com/norq/chatservice/host/ChatWindow";
};
