#include "engine/platform/JavaRecords.h"

#include "engine/platform/JavaBridge.h"

JavaRecords::JavaRecords(JNIEnv* env, const char* classPath, int count)
    : m_env(env), m_class(env->FindClass(classPath))
{
    JavaBridge::clearException(env, classPath);
    if (jclass any = env->FindClass("java/lang/Object"))
    {
        m_array = env->NewObjectArray(count, any, nullptr);
        env->DeleteLocalRef(any);
    }
    JavaBridge::clearException(env, "making an array");
}

JavaRecords::~JavaRecords()
{
    finish();
    if (m_class)
        m_env->DeleteLocalRef(m_class);
}

void JavaRecords::add()
{
    finish();
    m_record = m_class ? m_env->AllocObject(m_class) : nullptr;
    JavaBridge::clearException(m_env, "making a record");
    ++m_next;
}

void JavaRecords::skip()
{
    finish();
    ++m_next;
}

/** A list may be long, and a native has room for few references. */
void JavaRecords::finish()
{
    if (!m_record)
        return;
    if (m_array)
        m_env->SetObjectArrayElement(m_array, m_next - 1, m_record);
    JavaBridge::clearException(m_env, "filling an array");
    m_env->DeleteLocalRef(m_record);
    m_record = nullptr;
}

jfieldID JavaRecords::find(const char* field, const char* type)
{
    if (!m_record)
        return nullptr;
    for (const auto& [name, id] : m_fields)
        if (name == field)
            return id;
    jfieldID id = m_env->GetFieldID(m_class, field, type);
    if (JavaBridge::clearException(m_env, field))
        id = nullptr;
    m_fields.emplace_back(field, id);
    return id;
}

void JavaRecords::set(const char* field, int value)
{
    if (jfieldID id = find(field, "I"))
        m_env->SetIntField(m_record, id, value);
}

void JavaRecords::set(const char* field, bool value)
{
    if (jfieldID id = find(field, "Z"))
        m_env->SetBooleanField(m_record, id, value);
}

void JavaRecords::set(const char* field, std::string_view text)
{
    jfieldID id = find(field, "Ljava/lang/String;");
    if (!id)
        return;
    jstring value = JavaBridge::toJava(m_env, text);
    m_env->SetObjectField(m_record, id, value);
    m_env->DeleteLocalRef(value);
}

jobjectArray JavaRecords::get()
{
    finish();
    return m_array;
}
