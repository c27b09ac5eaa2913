/*
 * Carries commands to the shell's Java client and turns its messages back into the engine's
 * containers. On the way out, a command's data is converted recursively and handed over through
 * JNI; `holdsConnection` queues what `doSend` and `doLogout` can't deliver yet. On the way in, the
 * shell asks for empty containers, fills them through their handles, adds finished children to
 * their parents and ends with `nativeOnResponse`, which passes the whole tree to `handleRecieve`.
 * These calls share `building`, the set of handles still open; handing an object over closes its
 * handle.
 */
#include "Net/ServerMessages.h"

#include "Net/NetController.h"
#include "Net/command/LoginCommand.h"
#include "controller/GmController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/GLThread.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"

#include <mutex>
#include <typeinfo>
#include <unordered_set>

// The shell's client of the game server, both ways: commands become its objects, and its messages are built
// up here value by value.

#define SERVER_OBJECT "Lcom/smartfoxserver/v2/entities/data/ISFSObject;"
// Macros rather than constants, because the signatures are made by joining adjacent literals: "()"
// SERVER_ARRAY reads as a method that takes nothing and returns such an array.
#define SERVER_ARRAY "Lcom/smartfoxserver/v2/entities/data/ISFSArray;"

namespace
{
constexpr const char* net = "org/tqz/QJ/Net";

/** A value as the server's client takes it: "putInt" with a key into an object, "addInt" into an array. */
struct ServerValue
{
    const char* kind = nullptr; // null: the server knows no such value
    // Pasted into the JNI signature, so it has to fit both the Java method and what `value` holds.
    const char* javaType = nullptr;
    JavaValue value;
};

// Declared ahead because `toServerValue` calls both and they call it for their entries. Nested
// containers are converted on the way, so one that contains itself would never end.
JavaObject toServerObject(const ValueDict* dictionary);
JavaObject toServerArray(const ValueArray* array);

JavaObject toIntCollection(const std::vector<int>& numbers)
{
    const auto collection = JavaBridge::tryCall<JavaObject>({net, "getIntArray", "()Ljava/util/Collection;"});
    if (!collection)
        return {};
    for (const int number : numbers)
        JavaBridge::tryRun({net, "addToIntArray", "(Ljava/util/Collection;I)V"}, *collection, number);
    return *collection;
}

ServerValue toServerValue(const RefObject* object)
{
    // The exact type counts: an object of a derived class is not taken for a plain dictionary. The
    // null check comes first because `typeid` of a dereferenced null pointer throws.
    if (object && typeid(*object) == typeid(ValueDict))
        return {"SFSObject", SERVER_OBJECT, toServerObject(static_cast<const ValueDict*>(object))};
    if (object && typeid(*object) == typeid(ValueArray))
        return {"SFSArray", SERVER_ARRAY, toServerArray(static_cast<const ValueArray*>(object))};
    const BoxedValue* scalar = object ? object->asScalar() : nullptr;
    if (!scalar)
        return {};
    switch (scalar->getKind())
    {
    case BoxedValue::Kind::integer:
        return {"Int", "I", scalar->intValue()};
    case BoxedValue::Kind::flag:
        return {"Bool", "Z", scalar->boolValue()};
    case BoxedValue::Kind::byte:
        return {"Byte", "B", scalar->intValue()};
    case BoxedValue::Kind::longInteger:
        return {"Long", "J", scalar->longValue()};
    case BoxedValue::Kind::real:
        return {"Float", "F", scalar->floatValue()};
    case BoxedValue::Kind::text:
        return {"UtfString", "Ljava/lang/String;", scalar->toText()};
    case BoxedValue::Kind::integerArray:
        // The cast relies on the kind alone, so only a `BoxedIntArray` may report `integerArray`.
        return {"IntArray", "Ljava/util/Collection;",
                toIntCollection(static_cast<const BoxedIntArray*>(scalar)->getValue())};
    default:
        return {};
    }
}

/** Empty when the shell has no such objects. */
JavaObject toServerObject(const ValueDict* dictionary)
{
    const auto made = JavaBridge::tryCall<JavaObject>({net, "getSFSObject", "()" SERVER_OBJECT});
    // A null dictionary still gives an empty server object, so a command without data can go out.
    // Only a failed call gives the empty handle, on which `doSend` and `doLogin` stop.
    if (!made || !dictionary)
        return made.value_or(JavaObject());
    for (const ValueDict::Entry& entry : *dictionary)
    {
        const ServerValue value = toServerValue(entry.value);
        // The kind completes the method's name: an integer under "pos" calls "putInt" with
        // "(Ljava/lang/String;I)V". An unknown value leaves its key out, and the other entries
        // still go.
        if (value.kind)
            made->call((std::string("put") + value.kind).c_str(),
                       (std::string("(Ljava/lang/String;") + value.javaType + ")V").c_str(), entry.key,
                       value.value);
        else
            LOG_INFO("dicionaryToSFSObject: unknown object for %s", entry.key.c_str());
    }
    return *made;
}

JavaObject toServerArray(const ValueArray* array)
{
    const auto made = JavaBridge::tryCall<JavaObject>({net, "getSFSArray", "()" SERVER_ARRAY});
    if (!made)
        return {};
    for (const RefObject* element : *array)
    {
        const ServerValue value = toServerValue(element);
        // A skipped element leaves no gap: when the second of three is unknown, the third arrives
        // at index 1.
        if (value.kind)
            made->call((std::string("add") + value.kind).c_str(),
                       (std::string("(") + value.javaType + ")V").c_str(), value.value);
        else
            LOG_INFO("arrayToSFSArray: unknown object in SFSArray");
    }
    return *made;
}
} // namespace

// To the server

bool NetController::isConnected()
{
    return JavaBridge::call<bool>({net, "isConnected", "()Z"}, false);
}

bool NetController::isNetWorkOK()
{
    return JavaBridge::call<bool>({net, "isNetWorkOK", "()Z"}, false);
}

void NetController::disconnect()
{
    LOG_HERE("disconnect");
    JavaBridge::run({net, "disconnect", "()V"});
}

void NetController::recordCmd(const std::string& key)
{
    JavaBridge::run({"org/tqz/QJ/Jni", "recordCmd", "(Ljava/lang/String;)V"}, key);
}

/** False, and the command waits for the next connection, when there is none. */
bool NetController::holdsConnection(CommandBase* command)
{
    if (isConnected())
        return true;
    LOG_HERE("not connected, request stacked");
    // Queued before `doConnect`, so that the command is already in the list whenever the
    // connection comes up.
    m_pending.emplace_back(command);
    doConnect(nullptr);
    return false;
}

void NetController::doSend(CommandBase* command)
{
    if (!holdsConnection(command))
        return;
    LOG_HERE("doSend------------->2");
    const JavaMethod send(net, "send", "(Ljava/lang/String;" SERVER_OBJECT ")V");
    if (!JavaBridge::has(send))
        return;
    LOG_HERE("doSend------------->3");
    // Comes after the check for `send`, so a shell without that method records nothing.
    recordCmd(command->getCommand());
    const JavaObject params = toServerObject(command->getData());
    if (!params)
        return;
    JavaBridge::tryRun(send, command->getCommand(), params);
    LOG_HERE("doSend------------->5");
}

// Unlike `doSend` and `doLogout`, this doesn't go through `holdsConnection`, so a log-in is not
// put into `m_pending` here.
void NetController::doLogin(LoginCommand* command)
{
    const JavaObject params = toServerObject(command->getData());
    if (!params)
        return;
    JavaBridge::tryRun({net, "login", "(" SERVER_OBJECT "Ljava/lang/String;Ljava/lang/String;)V"}, params,
                       command->getUsername(), command->getPassword());
    // Not before it went out: the first log-in after a change of server only brings the connection up.
    GmController::getInstance()->m_gmLogin = 0;
}

void NetController::doLogout(CommandBase* command)
{
    // The logout call takes no parameters; the command is needed only to wait in the queue when
    // there is no connection.
    if (holdsConnection(command))
        JavaBridge::tryRun({net, "logout", "()V"});
}

// From the server

namespace
{
/** What the shell has made and not yet handed over; a handle is the object's address. */
class Building
{
public:
    void add(jlong handle)
    {
        const std::lock_guard guard(m_lock);
        m_handles.insert(handle);
    }
    bool contains(jlong handle)
    {
        const std::lock_guard guard(m_lock);
        return m_handles.contains(handle);
    }
    void remove(jlong handle)
    {
        const std::lock_guard guard(m_lock);
        m_handles.erase(handle);
    }

private:
    std::mutex m_lock; // the chat window builds on its own thread
    // The lock guards this set, not the objects in it. Two threads can each build their own
    // message, but must not fill the same one at once.
    std::unordered_set<jlong> m_handles;
};
Building building;

template <class Container>
jlong begin()
{
    // The cast to `RefObject*` comes before the one to a number, because `find` turns the number
    // back into exactly that type. A `Container*` could differ from it in address.
    const auto handle =
        static_cast<jlong>(reinterpret_cast<intptr_t>(static_cast<RefObject*>(new Container)));
    building.add(handle);
    return handle;
}

/** Null, with a log line, when the shell is not building such an object, or has handed it over. */
template <class Container>
Container* find(jlong handle)
{
    auto* object = reinterpret_cast<RefObject*>(static_cast<intptr_t>(handle));
    // Looks the handle up before touching the object, since a closed handle may point to freed
    // memory. The cast then rejects the wrong kind, such as an array's handle given for a
    // dictionary.
    auto* container = building.contains(handle) ? dynamic_cast<Container*>(object) : nullptr;
    if (!container)
        LOG_WARN("a message of the server has a part that is not being built");
    return container;
}

/** The reference that the shell gives up; it ends with the scope. */
class HandedOver
{
public:
    // `find` has to run before `remove`, or it would no longer know the handle. Handing the same
    // one over twice gives null the second time, so the reference is released once.
    explicit HandedOver(jlong handle) : m_object(find<RefObject>(handle)) { building.remove(handle); }
    ~HandedOver()
    {
        if (m_object)
            m_object->release();
    }
    HandedOver(const HandedOver&) = delete;
    HandedOver& operator=(const HandedOver&) = delete;
    RefObject* get() const { return m_object; }

private:
    RefObject* m_object;
};
} // namespace

CCSafeObject<RefObject> takeBuiltByShell(int64_t handle)
{
    // The returned holder is made before `given` is destroyed, so the object has a new owner when
    // the shell's reference ends.
    const HandedOver given(handle);
    return given.get();
}

// Java finds these functions by their unmangled names, which spell package, class and method;
// renaming one breaks its link to `Net`.
extern "C"
{
    JNIEXPORT jlong JNICALL Java_org_tqz_QJ_Net_nativeCCDictionary(JNIEnv*, jclass)
    {
        return begin<ValueDict>();
    }

    JNIEXPORT jlong JNICALL Java_org_tqz_QJ_Net_nativeCCArray(JNIEnv*, jclass)
    {
        return begin<ValueArray>();
    }

    JNIEXPORT void JNICALL Java_org_tqz_QJ_Net_nativeAddStringToCCDictionary(JNIEnv* env, jclass,
                                                                             jlong dictionary, jstring key,
                                                                             jstring value)
    {
        if (auto* parent = find<ValueDict>(dictionary))
            parent->set(JavaBridge::toText(env, key), JavaBridge::toText(env, value));
    }

    JNIEXPORT void JNICALL Java_org_tqz_QJ_Net_nativeAddCCObjectToCCDictionary(JNIEnv* env, jclass,
                                                                               jlong dictionary, jstring key,
                                                                               jlong object)
    {
        // Taken over even when the parent turns out to be unknown, so the child is released and
        // not leaked. Its handle is closed from here on: the shell must fill a child before adding
        // it.
        const HandedOver child(object);
        // Looked up after the child's handle is closed, so a dictionary given as its own child
        // finds no parent.
        auto* parent = find<ValueDict>(dictionary);
        if (parent && child.get())
            parent->set(JavaBridge::toText(env, key), child.get());
    }

    JNIEXPORT void JNICALL Java_org_tqz_QJ_Net_nativeAddStringToCCArray(JNIEnv* env, jclass, jlong array,
                                                                        jstring value)
    {
        if (auto* parent = find<ValueArray>(array))
            parent->add(JavaBridge::toText(env, value));
    }

    JNIEXPORT void JNICALL Java_org_tqz_QJ_Net_nativeAddCCObjectToCCArray(JNIEnv*, jclass, jlong array,
                                                                          jlong object)
    {
        const HandedOver child(object);
        auto* parent = find<ValueArray>(array);
        if (parent && child.get())
            parent->add(child.get());
    }

    JNIEXPORT void JNICALL Java_org_tqz_QJ_Net_nativeOnResponse(JNIEnv*, jclass, jlong message)
    {
        // The order of these three matters: they end in reverse, so the message is released and
        // the pool emptied while the game lock is still held.
        const std::lock_guard lock(GLThread::gameLock());
        const AutoreleasePool pool; // the shell calls between two frames
        const HandedOver root(message);
        // Something other than a dictionary ends as null and gets an empty key, so it is dropped
        // like a message without "cmd"; `root` releases it either way.
        auto* reply = dynamic_cast<ValueDict*>(root.get());
        const std::string key = reply ? reply->getText("cmd") : "";
        LOG_HERE("%s", key.c_str());
        if (key.empty())
            LOG_WARN("a message of the server without a command is dropped");
        else
            NetController::shared()->handleRecieve(reply);
    }

    JNIEXPORT void JNICALL Java_org_tqz_QJ_Net_nativeConnectMode(JNIEnv* env, jclass, jstring mode)
    {
        GlobalData::shared()->connectMode = JavaBridge::toText(env, mode);
        LOG_INFO("Native ConnectMode:%s", GlobalData::shared()->connectMode.c_str());
    }
}
