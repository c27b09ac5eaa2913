#pragma once

#include "engine/base/SourcePlace.h"

#include <jni.h>

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

/** Holds a Java object, from any thread, until it is destroyed. */
class JavaObject
{
public:
    JavaObject() = default;
    /** Takes over a local reference of the calling thread. */
    static JavaObject take(JNIEnv* env, jobject local);
    JavaObject(const JavaObject& other);
    JavaObject(JavaObject&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    JavaObject& operator=(JavaObject other) noexcept
    {
        std::swap(m_object, other.m_object);
        return *this;
    }
    ~JavaObject();

    jobject get() const { return m_object; }
    explicit operator bool() const { return m_object != nullptr; }

    /** Calls a method of the object; none, without a log line, when its class lacks it. */
    template <class T = void, class... Args>
    auto call(const char* name, const char* signature, const Args&... args) const;

private:
    jobject m_object = nullptr; // a global reference
};

/** A static method of the shell, and where in the core it is called. */
struct JavaMethod
{
    const char* classPath;
    const char* name;
    const char* signature;
    SourcePlace place;

    JavaMethod(const char* path, const char* method, const char* types,
               const SourcePlace& here = SourcePlace::current())
        : classPath(path), name(method), signature(types), place(here)
    {
    }
};

/** A value on its way to Java or back. What crosses is decided by the method's signature, not by the C++
 * type. */
class JavaValue
{
public:
    JavaValue() = default;
    template <class T>
    requires std::is_arithmetic_v<T> JavaValue(T value) : m_isNumber(true)
    {
        if constexpr (std::is_floating_point_v<T>)
            m_real = value, m_integer = static_cast<long long>(value);
        else
            m_integer = value, m_real = static_cast<double>(value);
    }
    JavaValue(std::string text) : m_text(std::move(text)), m_isText(true) {}
    JavaValue(const char* text) : m_text(text ? text : ""), m_isText(text != nullptr) {}
    JavaValue(JavaObject object) : m_object(std::move(object)) {}
    JavaValue(std::nullptr_t) {}

    template <class T>
    T to() const
    {
        if constexpr (std::is_same_v<T, std::string>)
            return m_text;
        else if constexpr (std::is_same_v<T, std::optional<std::string>>)
            return m_isText ? T(m_text) : std::nullopt; // which null is not
        else if constexpr (std::is_same_v<T, JavaObject>)
            return m_object;
        else if constexpr (std::is_floating_point_v<T>)
            return static_cast<T>(m_real);
        else
            return static_cast<T>(m_integer);
    }

private:
    friend class JavaBridge;
    std::string m_text;
    JavaObject m_object;
    long long m_integer = 0;
    double m_real = 0;
    bool m_isNumber = false;
    bool m_isText = false;
};

/**
 * Calls from the core into the shell, from any thread. The shell may lack any method: that is normal, and
 * never leaves a Java exception behind.
 *
 *     return JavaBridge::call<std::string>({"org/glintbox/ext/Device", "getUid", "()Ljava/lang/String;"},
 * ""); JavaBridge::run({"org/glintbox/ext/Device", "clipboardSetText", "(Ljava/lang/String;)V"}, text);
 */
class JavaBridge
{
public:
    /** From JNI_OnLoad: threads that Java didn't start find classes as the calling code does. */
    static void start(JavaVM* vm);
    /** The calling thread's, which stays attached until it ends; null before `start`. */
    static JNIEnv* getEnv();

    /** The method's answer; when it is missing, the fallback and the line "function(file:line) jni: no
     * method". */
    template <class T, class... Args>
    static T call(const JavaMethod& method, const std::type_identity_t<T>& fallback, const Args&... args)
    {
        std::optional<T> answer = tryCall<T>(method, args...);
        if (!answer)
            logMissing(method);
        return answer ? std::move(*answer) : fallback;
    }
    /** For methods without an answer. False, with the same line, when it is missing. */
    template <class... Args>
    static bool run(const JavaMethod& method, const Args&... args)
    {
        const bool found = tryRun(method, args...);
        if (!found)
            logMissing(method);
        return found;
    }

    /** Calls the method, and writes no log line when it is missing. */
    template <class T, class... Args>
    static std::optional<T> tryCall(const JavaMethod& method, const Args&... args)
    {
        JavaValue answer;
        const JavaValue values[] = {JavaValue(args)..., JavaValue()};
        if (!invoke(method, values, sizeof...(args), answer))
            return std::nullopt;
        return answer.to<T>();
    }
    template <class... Args>
    static bool tryRun(const JavaMethod& method, const Args&... args)
    {
        JavaValue answer;
        const JavaValue values[] = {JavaValue(args)..., JavaValue()};
        return invoke(method, values, sizeof...(args), answer);
    }
    static bool has(const JavaMethod& method);
    /** A new object of a class that needs no arguments; empty when there is no such class. */
    static JavaObject create(const char* classPath);
    static void logMissing(const JavaMethod& method);

    /** Texts cross as UTF-16. Broken bytes of a text are left out; null is "". */
    static std::string toText(JNIEnv* env, jstring text);
    /** A local reference, the caller's to delete. */
    static jstring toJava(JNIEnv* env, std::string_view text);
    /** Prints and clears a pending Java exception; true when there was one. */
    static bool clearException(JNIEnv* env, const char* during);

private:
    friend class JavaObject;
    static bool convert(JNIEnv* env, char kind, const JavaValue& given, jvalue& value);
    static bool invoke(const JavaMethod& method, const JavaValue* args, size_t count, JavaValue& answer);
    static bool invoke(jobject object, const char* name, const char* signature, const JavaValue* args,
                       size_t count, JavaValue& answer);
    static bool invoke(JNIEnv* env, jclass type, jobject object, jmethodID method, const char* name,
                       const char* signature, const JavaValue* args, size_t count, JavaValue& answer);
};

template <class T, class... Args>
auto JavaObject::call(const char* name, const char* signature, const Args&... args) const
{
    JavaValue answer;
    const JavaValue values[] = {JavaValue(args)..., JavaValue()};
    const bool found = JavaBridge::invoke(m_object, name, signature, values, sizeof...(args), answer);
    if constexpr (std::is_void_v<T>)
        return found;
    else
        return found ? std::optional<T>(answer.to<T>()) : std::nullopt;
}
