/*
 * Opens the shell's customer service screens and asks it for the number of unread answers. A
 * configuration travels as one JSON text: toJson walks nested dictionaries and arrays, and quoted
 * escapes keys and scalars.
 */
#include "Ext/HelpshiftGlintbox.h"

#include "Ext/OuterPage.h"
#include "Ext/ScalarIn.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/platform/JavaBridge.h"

#include <cstdio>

namespace
{
// The class name with slashes, as JNI expects it.
constexpr const char* service = "org/glintbox/ext/CustomerService";

std::string quoted(const std::string& text)
{
    std::string result = "\"";
    for (const char c : text)
    {
        // The cast matters where char is signed: bytes of UTF-8 from 0x80 up would be negative
        // there and be taken for control characters.
        if (static_cast<unsigned char>(c) < ' ')
        {
            char code[8];
            snprintf(code, sizeof code, "\\u%04x", c);
            result += code;
            continue;
        }
        if (c == '"' || c == '\\')
            result += '\\';
        result += c;
    }
    return result + '"';
}

/** As JSON, in which all scalars are texts. */
std::string toJson(const RefObject* value)
{
    std::string members;
    if (const auto* dictionary = dynamic_cast<const ValueDict*>(value))
    {
        for (const ValueDict::Entry& entry : *dictionary)
            members += (members.empty() ? "" : ",") + quoted(entry.key) + ':' + toJson(entry.value);
        return '{' + members + '}';
    }
    if (const auto* array = dynamic_cast<const ValueArray*>(value))
    {
        for (const RefObject* element : *array)
            members += (members.empty() ? "" : ",") + toJson(element);
        return '[' + members + ']';
    }
    return quoted(textIn(value));
}

void show(const JavaMethod& screen, const ValueDict* configuration)
{
    OuterPage::open();
    // Without a configuration Java still gets a valid, empty object.
    JavaBridge::run(screen, configuration ? toJson(configuration) : "{}");
}
} // namespace

void HelpshiftGlintbox::showConversation(ValueDict* configuration)
{
    // The signature must match the Java method: one String in, nothing back.
    show({service, "showConversation", "(Ljava/lang/String;)V"}, configuration);
}

void HelpshiftGlintbox::showFAQs(ValueDict* configuration)
{
    show({service, "showFAQs", "(Ljava/lang/String;)V"}, configuration);
}

int HelpshiftGlintbox::getNotificationCount()
{
    return JavaBridge::call<int>({service, "getNotificationCount", "()I"}, 0);
}
