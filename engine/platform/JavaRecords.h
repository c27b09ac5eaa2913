#pragma once

#include <jni.h>

#include <string_view>
#include <utility>
#include <vector>

/**
 * Builds an Object[] of records of one Java class, whose public fields are set one by one. For natives: the
 * array is a local reference of the calling thread.
 *
 *     JavaRecords users(env, "com/example/User", count);
 *     users.add();
 *     users.set("name", name);
 *     return users.get();
 *
 * No constructor runs: what is not set stays 0, false or null. A class or field that the shell lacks is left
 * out.
 */
class JavaRecords
{
public:
    JavaRecords(JNIEnv* env, const char* classPath, int count);
    ~JavaRecords();
    JavaRecords(const JavaRecords&) = delete;
    JavaRecords& operator=(const JavaRecords&) = delete;

    /** Begins the next record, which takes what is set from here on. */
    void add();
    /** Leaves a null in its place. */
    void skip();
    void set(const char* field, int value);
    void set(const char* field, bool value);
    void set(const char* field, std::string_view text);
    void set(const char* field, const char* text) { set(field, std::string_view(text)); }

    jobjectArray get();

private:
    void finish();
    jfieldID find(const char* field, const char* type);

    JNIEnv* m_env;
    jclass m_class;
    jobjectArray m_array = nullptr;
    jobject m_record = nullptr;
    int m_next = 0;
    std::vector<std::pair<std::string_view, jfieldID>> m_fields; // each is looked up once
};
