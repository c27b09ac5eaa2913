/*
 * Passes customer service calls on to a Java helper class, one method here for one method and
 * signature there. Configurations are translated on the way: parseConfigDictionaryYusk() builds
 * the outer Java map, toInnerMap() the maps within it and parseValueVectorToArrayYusk() the lists.
 * Nothing is kept between calls, and what has no place in the Java maps is dropped without notice.
 */
#include "Ext/YCServiceGlintbox.h"

#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/platform/JavaBridge.h"

#define TEXT "Ljava/lang/String;"
#define MAP "Ljava/util/HashMap;"
// Five texts, an int and a text. The arguments must come in this order: product, name, picture,
// uid, pushId, server, mode. Here pushId stands before server, unlike in the parameters of show().
#define WINDOW TEXT TEXT TEXT TEXT TEXT "I" TEXT

namespace
{
constexpr const char* service = "net/ru81/yusk/chatservice/YuskChatServiceHelper";
constexpr const char* product = "Yusk";
constexpr const char* tags = "withTagsMatching";

void put(const JavaObject& map, const std::string& key, const JavaValue& value)
{
    map.call<JavaObject>("put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;", key, value);
}

/** Null when the list is empty, as all that follows. */
JavaObject parseValueVectorToArrayYusk(const ValueArray* list)
{
    // The list itself must not be null; both callers pass one that a dynamic_cast has just found.
    if (list->count() == 0)
        return {};
    const JavaObject made = JavaBridge::create("java/util/ArrayList");
    // Empty texts are left out, so "a", "", "b" becomes a Java list of two. A list of nothing but
    // empty texts gives an empty ArrayList, not null.
    for (int i = 0; i < list->count(); ++i)
        if (const std::string text = list->getText(i); !text.empty())
            made.call<bool>("add", "(Ljava/lang/Object;)Z", text);
    return made;
}

// Tells texts from numbers and other scalars. A null value is no text, so callers need not check
// first.
bool isText(const RefObject* value)
{
    const BoxedValue* scalar = value ? value->asScalar() : nullptr;
    return scalar && scalar->getKind() == BoxedValue::Kind::text;
}

// Looser than the outer map: a list is taken under any key that isn't empty, and an empty text is
// kept. An empty list puts null under its key, which a HashMap allows. A dictionary at this depth
// is dropped.
JavaObject toInnerMap(const ValueDict* dictionary)
{
    const JavaObject made = JavaBridge::create("java/util/HashMap");
    for (const ValueDict::Entry& entry : *dictionary)
    {
        if (entry.key.empty())
            continue;
        if (const auto* list = dynamic_cast<const ValueArray*>(entry.value))
            put(made, entry.key, parseValueVectorToArrayYusk(list));
        else if (isText(entry.value))
            put(made, entry.key, entry.value->asScalar()->toText());
    }
    return made;
}

// A null or empty configuration gives a null map, so the Java method with the map parameter is
// still the one called.
JavaObject parseConfigDictionaryYusk(const ValueDict* configuration)
{
    if (!configuration || configuration->count() == 0)
        return {};
    const JavaObject made = JavaBridge::create("java/util/HashMap");
    for (const auto& [key, number, value] : *configuration)
    {
        // The kinds are tried in turn: a dictionary under any key, a list under
        // "withTagsMatching", then a text that isn't empty.
        if (const auto* inner = dynamic_cast<const ValueDict*>(value))
            put(made, key, toInnerMap(inner));
        else if (const auto* list = dynamic_cast<const ValueArray*>(value); list && key == tags)
            put(made, key, parseValueVectorToArrayYusk(list));
        else if (isText(value) && !value->asScalar()->toText().empty())
            put(made, key, value->asScalar()->toText());
    }
    return made;
}
} // namespace

void YCServiceGlintbox::show(const std::string& name, const std::string& picture, const std::string& uid,
                             int server, const std::string& pushId, const std::string& mode)
{
    JavaBridge::tryRun({service, "showYuskChatServiceFrom2dx", "(" WINDOW ")V"}, product, name, picture, uid,
                       pushId, server, mode);
}

void YCServiceGlintbox::show(const std::string& name, const std::string& picture, const std::string& uid,
                             int server, const std::string& pushId, const std::string& mode,
                             const ValueDict* configuration)
{
    // The signature with the map at its end picks the other Java method of the same name, so the
    // map must stay the last argument.
    JavaBridge::tryRun({service, "showYuskChatServiceFrom2dx", "(" WINDOW MAP ")V"}, product, name, picture,
                       uid, pushId, server, mode, parseConfigDictionaryYusk(configuration));
}

void YCServiceGlintbox::showFAQ(const std::string& faq)
{
    JavaBridge::tryRun({service, "showFAQ", "(" TEXT ")V"}, faq);
}

void YCServiceGlintbox::showFAQ(const std::string& faq, const ValueDict* configuration)
{
    JavaBridge::tryRun({service, "showFAQ", "(" TEXT MAP ")V"}, faq,
                       parseConfigDictionaryYusk(configuration));
}

void YCServiceGlintbox::showFAQList()
{
    JavaBridge::tryRun({service, "showFAQList", "()V"});
}

void YCServiceGlintbox::showFAQList(const ValueDict* configuration)
{
    JavaBridge::tryRun({service, "showFAQList", "(" MAP ")V"}, parseConfigDictionaryYusk(configuration));
}

void YCServiceGlintbox::init(const std::string& first, const std::string& second, const std::string& third)
{
    JavaBridge::tryRun({service, "init", "(" TEXT TEXT TEXT ")V"}, first, second, third);
}

void YCServiceGlintbox::setGameInfo(const std::string& text)
{
    JavaBridge::tryRun({service, "setGameInfo", "(" TEXT ")V"}, text);
}

void YCServiceGlintbox::registerDeviceToken(const std::string& token)
{
    // Without a token the helper isn't called at all.
    if (!token.empty())
        JavaBridge::tryRun({service, "registerDeviceToken", "(" TEXT ")V"}, token);
}

void YCServiceGlintbox::setUserId(const std::string& uid)
{
    if (!uid.empty())
        JavaBridge::tryRun({service, "setUserId", "(" TEXT ")V"}, uid);
}

void YCServiceGlintbox::setServerId(int server)
{
    JavaBridge::tryRun({service, "setServerId", "(I)V"}, server);
}
