/*
 * Calls Java from C++ on any thread. start keeps the machine and the shell's class loader; after
 * that getEnv attaches the calling thread if needed, findClass looks up and remembers classes, and
 * invoke checks the arguments against the signature, calls, and turns the result into a JavaValue.
 * Local references live in a LocalFrame for one call; what must outlast it becomes a global
 * reference, owned by a JavaObject or the class table. Exceptions are cleared before control goes
 * back, since few JNI calls are allowed while one is pending.
 */
#include "engine/platform/JavaBridge.h"

#include "engine/base/Log.h"
#include "engine/text/Unicode.h"

#include <cstring>
#include <mutex>
#include <string>
#include <unordered_map>

namespace
{
// The size of the argument array in invoke; calls with more are refused.
constexpr size_t maxArguments = 24;
std::atomic<JavaVM*> machine{nullptr};

/** The loader of the shell's classes. Threads that Java did not start only see the system's without it. */
struct Classes
{
    std::mutex lock;
    jobject loader = nullptr;
    jmethodID loadClass = nullptr;
    std::unordered_map<std::string, jclass> found; // global references
};

Classes& classes()
{
    // Never destroyed, so that threads still running while the process ends find it whole.
    static auto* made = new Classes;
    return *made;
}

/** Keeps a thread of ours attached until it ends. */
struct Attachment
{
    // Set only by getEnv, for threads that it attached itself. One that Java started must not be
    // detached here.
    bool attached = false;
    ~Attachment()
    {
        if (attached)
            machine.load()->DetachCurrentThread();
    }
};
thread_local Attachment attachment;

/** Frees the local references made in a scope: the GL thread never returns to Java, which would do it. */
class LocalFrame
{
public:
    explicit LocalFrame(JNIEnv* env, int references) : m_env(env)
    {
        m_pushed = env->PushLocalFrame(references) == 0;
        // A failed push leaves an exception pending, which would spoil the calls that follow.
        // Without a frame there is nothing to pop either.
        if (!m_pushed)
            env->ExceptionClear();
    }
    ~LocalFrame()
    {
        if (m_pushed)
            m_env->PopLocalFrame(nullptr);
    }
    LocalFrame(const LocalFrame&) = delete;
    LocalFrame& operator=(const LocalFrame&) = delete;

private:
    JNIEnv* m_env;
    bool m_pushed;
};

jclass findClass(JNIEnv* env, const char* path)
{
    // Needs an open LocalFrame in the caller, which frees the local references made here. Misses
    // are not remembered, so an absent class is looked for each time.
    Classes& all = classes();
    {
        std::lock_guard guard(all.lock);
        const auto known = all.found.find(path);
        if (known != all.found.end())
            return known->second;
    }
    jclass type = nullptr;
    if (all.loader)
    {
        std::string name = path;
        // A class loader wants dots where JNI has slashes: "java/lang/String" becomes
        // "java.lang.String".
        std::replace(name.begin(), name.end(), '/', '.');
        type = static_cast<jclass>(
            env->CallObjectMethod(all.loader, all.loadClass, JavaBridge::toJava(env, name)));
    }
    else
    {
        type = env->FindClass(path);
    }
    if (env->ExceptionCheck())
    {
        env->ExceptionClear(); // a shell without this class is normal
        return nullptr;
    }
    if (!type)
        return nullptr;
    // The lock was free during the lookup, so that no Java code runs under it. Another thread may
    // have stored the class meanwhile; its reference is then used and no second one made.
    std::lock_guard guard(all.lock);
    jclass& kept = all.found[path];
    if (!kept)
        kept = static_cast<jclass>(env->NewGlobalRef(type));
    return kept;
}

/** The kind of the signature's next argument, past which `at` moves. */
char nextKind(const char*& at)
{
    // For "I[Ljava/lang/String;)V" this gives 'I', then 'L', then the end. At the end `at` stays
    // on the bracket, where invoke looks for the answer's type.
    const char kind = *at;
    if (kind == '\0' || kind == ')')
        return '\0';
    while (*at == '[')
        ++at;
    if (*at == 'L')
        at = strchr(at, ';');
    ++at;
    // An array is an object to JNI, even one of plain numbers.
    return kind == '[' ? 'L' : kind;
}

std::u16string utf16OfUtf8(std::string_view text)
{
    std::u16string units;
    units.reserve(text.size());
    for (const char32_t character : charactersOfUtf8(text))
    {
        if (character >= 0x10000)
        {
            // 0xd7c0 is 0xd800 less 0x40, which takes off the 0x10000 that a pair does not store.
            // 0x1f600 gives 0xd7c0 + 0x7d = 0xd83d, then 0xdc00 + 0x200 = 0xde00.
            units += static_cast<char16_t>(0xd7c0 + (character >> 10));
            units += static_cast<char16_t>(0xdc00 + (character & 0x3ff));
        }
        else
        {
            units += static_cast<char16_t>(character);
        }
    }
    return units;
}

/** Half a pair, which only Java's texts can hold, is left out. */
std::string utf8OfUtf16(std::u16string_view units)
{
    std::string text;
    text.reserve(units.size());
    for (size_t at = 0; at < units.size(); ++at)
    {
        char32_t character = units[at];
        if ((character & 0xf800) == 0xd800)
        {
            // Skips a second half without a first, and a first half at the end or without its
            // second. The length is tested before the next unit is read.
            if (character >= 0xdc00 || at + 1 == units.size() || (units[at + 1] & 0xfc00) != 0xdc00)
                continue;
            // Also steps over the second half: 0xd83d and 0xde00 give 0x10000 + 0xf400 + 0x200 =
            // 0x1f600.
            character = 0x10000 + ((character & 0x3ff) << 10) + (units[++at] & 0x3ff);
        }
        appendUtf8(text, character);
    }
    return text;
}
} // namespace

/** False when the value can't stand for the kind. */
bool JavaBridge::convert(JNIEnv* env, char kind, const JavaValue& given, jvalue& value)
{
    if (kind == 'L')
    {
        // A text becomes a new local reference, left to the caller's frame; an object is only
        // lent. A number can't stand for either, and the answer below says so.
        value.l = given.m_isText ? toJava(env, given.m_text) : given.m_object.get();
        return !given.m_isNumber;
    }
    // Whole numbers are cut to the width of the kind without a complaint: 300 for a byte arrives
    // as 44.
    const long long whole = given.m_integer;
    switch (kind)
    {
    case 'Z':
        value.z = whole != 0;
        break;
    case 'B':
        value.b = static_cast<jbyte>(whole);
        break;
    case 'S':
        value.s = static_cast<jshort>(whole);
        break;
    case 'C':
        value.c = static_cast<jchar>(whole);
        break;
    case 'I':
        value.i = static_cast<jint>(whole);
        break;
    case 'J':
        value.j = whole;
        break;
    case 'F':
        value.f = static_cast<jfloat>(given.m_real);
        break;
    default:
        value.d = given.m_real;
    }
    return given.m_isNumber;
}

// Has to run on a thread where FindClass sees the shell's classes, as when Java loads the library.
// The loader kept here then serves threads that lack that view. Once it is kept, later calls
// change only the machine.
void JavaBridge::start(JavaVM* vm)
{
    machine = vm;
    JNIEnv* env = getEnv();
    if (!env || classes().loader)
        return;
    const LocalFrame frame(env, 8);
    jclass anyOfShell = env->FindClass("org/glintbox/lib/GlintboxHelper");
    jclass typeOfClass = env->FindClass("java/lang/Class");
    jclass typeOfLoader = env->FindClass("java/lang/ClassLoader");
    if (anyOfShell && typeOfClass && typeOfLoader)
    {
        jmethodID getLoader = env->GetMethodID(typeOfClass, "getClassLoader", "()Ljava/lang/ClassLoader;");
        // Set before the loader, as findClass takes a loader to mean that this method is known
        // too.
        classes().loadClass =
            env->GetMethodID(typeOfLoader, "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;");
        classes().loader = env->NewGlobalRef(env->CallObjectMethod(anyOfShell, getLoader));
    }
    clearException(env, "looking for the shell's classes");
}

JNIEnv* JavaBridge::getEnv()
{
    JavaVM* vm = machine;
    if (!vm)
        return nullptr;
    void* env = nullptr;
    // A thread is attached at its first use and stays so until it ends, which spares the cost at
    // each call. As a daemon it does not hold up the machine's shutdown. If attaching fails the
    // result is null.
    if (vm->GetEnv(&env, JNI_VERSION_1_4) == JNI_EDETACHED)
    {
#ifdef __ANDROID__
        // Android's header wants a JNIEnv** here, the desktop one a void**.
        JNIEnv* attached = nullptr;
        attachment.attached = vm->AttachCurrentThreadAsDaemon(&attached, nullptr) == JNI_OK;
        env = attached;
#else
        attachment.attached = vm->AttachCurrentThreadAsDaemon(&env, nullptr) == JNI_OK;
#endif
    }
    return static_cast<JNIEnv*>(env);
}

bool JavaBridge::has(const JavaMethod& method)
{
    JNIEnv* env = getEnv();
    if (!env)
        return false;
    const LocalFrame frame(env, 8);
    jclass type = findClass(env, method.classPath);
    const bool found = type && env->GetStaticMethodID(type, method.name, method.signature);
    // A missing method leaves an exception pending, not just a null.
    env->ExceptionClear();
    return found;
}

JavaObject JavaBridge::create(const char* classPath)
{
    JNIEnv* env = getEnv();
    if (!env)
        return {};
    const LocalFrame frame(env, 8);
    jclass type = findClass(env, classPath);
    jmethodID constructor = type ? env->GetMethodID(type, "<init>", "()V") : nullptr;
    jobject made = constructor ? env->NewObject(type, constructor) : nullptr;
    env->ExceptionClear();
    // The global reference is made while the frame is still open; the local one would not survive
    // it.
    return JavaObject::take(env, made);
}

void JavaBridge::logMissing(const JavaMethod& method)
{
    Log::writeHere(LogLevel::info, method.place.function, method.place.file, method.place.line,
                   "jni: no method");
}

bool JavaBridge::invoke(const JavaMethod& method, const JavaValue* args, size_t count, JavaValue& answer)
{
    JNIEnv* env = getEnv();
    if (!env)
        return false;
    // Each text argument may take a local reference; the rest is for the class, its name and the
    // answer.
    const LocalFrame frame(env, static_cast<int>(count) + 8);
    jclass type = findClass(env, method.classPath);
    jmethodID id = type ? env->GetStaticMethodID(type, method.name, method.signature) : nullptr;
    env->ExceptionClear();
    return id && invoke(env, type, nullptr, id, method.name, method.signature, args, count, answer);
}

bool JavaBridge::invoke(jobject object, const char* name, const char* signature, const JavaValue* args,
                        size_t count, JavaValue& answer)
{
    JNIEnv* env = getEnv();
    if (!env || !object)
        return false;
    const LocalFrame frame(env, static_cast<int>(count) + 8);
    jmethodID id = env->GetMethodID(env->GetObjectClass(object), name, signature);
    env->ExceptionClear();
    return id && invoke(env, nullptr, object, id, name, signature, args, count, answer);
}

// Expects either a type, for a static method, or an object. False means that no call was made;
// true means that it was, even if it threw, and the answer is then empty.
bool JavaBridge::invoke(JNIEnv* env, jclass type, jobject object, jmethodID method, const char* name,
                        const char* signature, const JavaValue* args, size_t count, JavaValue& answer)
{
    jvalue values[maxArguments] = {};
    const char* at = signature + 1;
    size_t taken = 0;
    bool fits = count <= maxArguments;
    // Walks signature and arguments together and stops at the first that does not fit, so `taken`
    // stays within both arrays.
    for (char kind = nextKind(at); fits && kind; kind = nextKind(at), ++taken)
        fits = taken < count && convert(env, kind, args[taken], values[taken]);
    // The second test catches arguments left over: two for "(I)V" end the loop with one taken.
    if (!fits || taken != count)
    {
        LOG_ERROR("%s%s was called with other arguments", name, signature);
        return false;
    }

    // `at` rests on the closing bracket, so the next character begins the answer's type.
    switch (at[1])
    {
    case 'V':
        type ? env->CallStaticVoidMethodA(type, method, values)
             : env->CallVoidMethodA(object, method, values);
        break;
    case 'Z':
        answer = JavaValue(0 != (type ? env->CallStaticBooleanMethodA(type, method, values)
                                      : env->CallBooleanMethodA(object, method, values)));
        break;
    case 'I':
        answer = type ? env->CallStaticIntMethodA(type, method, values)
                      : env->CallIntMethodA(object, method, values);
        break;
    case 'J':
        answer = type ? env->CallStaticLongMethodA(type, method, values)
                      : env->CallLongMethodA(object, method, values);
        break;
    case 'F':
        answer = type ? env->CallStaticFloatMethodA(type, method, values)
                      : env->CallFloatMethodA(object, method, values);
        break;
    case 'D':
        answer = type ? env->CallStaticDoubleMethodA(type, method, values)
                      : env->CallDoubleMethodA(object, method, values);
        break;
    case 'L':
    case '[':
    {
        jobject given = type ? env->CallStaticObjectMethodA(type, method, values)
                             : env->CallObjectMethodA(object, method, values);
        // No further JNI work with the result while an exception is pending; it is cleared below
        // the switch.
        if (env->ExceptionCheck())
            break;
        // Only a declared String becomes text. A method declared to return Object gives a
        // JavaObject, even if it returns a String.
        if (strcmp(at + 1, "Ljava/lang/String;") == 0)
            answer = given ? JavaValue(toText(env, static_cast<jstring>(given))) : JavaValue(nullptr);
        else
            answer = JavaObject::take(env, env->NewLocalRef(given));
        break;
    }
    default:
        LOG_ERROR("%s%s has an answer that the bridge does not know", name, signature);
        return false;
    }
    // After a throw the returned value means nothing, so it is not passed on.
    if (clearException(env, name))
        answer = {};
    return true;
}

std::string JavaBridge::toText(JNIEnv* env, jstring text)
{
    if (!env || !text)
        return {};
    // Goes by way of UTF-16, because JNI's own UTF-8 calls use a variant that writes characters
    // above 0xffff differently. toJava does the same the other way.
    std::u16string units(env->GetStringLength(text), u'\0');
    env->GetStringRegion(text, 0, static_cast<jsize>(units.size()), reinterpret_cast<jchar*>(units.data()));
    return utf8OfUtf16(units);
}

jstring JavaBridge::toJava(JNIEnv* env, std::string_view text)
{
    const std::u16string units = utf16OfUtf8(text);
    return env->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
}

bool JavaBridge::clearException(JNIEnv* env, const char* during)
{
    if (!env->ExceptionCheck())
        return false;
    LOG_WARN("jni: %s threw", during);
    env->ExceptionDescribe();
    env->ExceptionClear();
    return true;
}

JavaObject JavaObject::take(JNIEnv* env, jobject local)
{
    JavaObject taken;
    if (local)
    {
        // Takes the local reference over: it is freed here and must not be used afterwards. Null
        // gives an empty object.
        taken.m_object = env->NewGlobalRef(local);
        env->DeleteLocalRef(local);
    }
    return taken;
}

JavaObject::JavaObject(const JavaObject& other)
{
    // Each copy holds a global reference of its own, so each destructor frees exactly one. getEnv
    // lets copies be made and destroyed on threads that Java does not know yet.
    if (other.m_object)
        m_object = JavaBridge::getEnv()->NewGlobalRef(other.m_object);
}

JavaObject::~JavaObject()
{
    if (m_object)
        JavaBridge::getEnv()->DeleteGlobalRef(m_object);
}
