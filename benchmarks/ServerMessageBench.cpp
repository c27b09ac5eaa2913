/*
 * Measures how a large server message gets from Java into the game, by calling the native
 * functions that Java would call for it. Each round makes an array of 10,000 records with ten
 * texts each, wraps it in a dictionary under "datas" and hands that to nativeOnResponse.
 */
#include "Bench.h"

#include "engine/platform/JavaBridge.h"
#include "kit/JavaMachine.h"

#include <string>
#include <vector>

// Declared here to be called directly, without Java code in between. The names follow JNI's
// pattern of package, class and method, and containers travel as jlong handles.
extern "C"
{
    jlong Java_org_tqz_QJ_Net_nativeCCDictionary(JNIEnv*, jclass);
    jlong Java_org_tqz_QJ_Net_nativeCCArray(JNIEnv*, jclass);
    void Java_org_tqz_QJ_Net_nativeAddStringToCCDictionary(JNIEnv*, jclass, jlong, jstring, jstring);
    void Java_org_tqz_QJ_Net_nativeAddCCObjectToCCDictionary(JNIEnv*, jclass, jlong, jstring, jlong);
    void Java_org_tqz_QJ_Net_nativeAddCCObjectToCCArray(JNIEnv*, jclass, jlong, jlong);
    void Java_org_tqz_QJ_Net_nativeOnResponse(JNIEnv*, jclass, jlong);
}

// The log-in data of an old account and the tiles of the world map come as thousands of records in one
// message.
BENCH("a server message of 100,000 values", 400)
{
    // Comes before the first conversion of a text, which needs the Java environment.
    JavaBridge::start(JavaMachine::vm());
    JNIEnv* env = JavaMachine::env();
    constexpr int records = 10000;
    std::vector<jstring> keys;
    std::vector<jstring> values;
    for (const char* key :
         {"uuid", "itemId", "count", "level", "pos", "updateTime", "state", "type", "owner", "name"})
    {
        // The Java strings are made once, outside the measurement, and used for all records. The
        // rounds thus count what the native functions do with them, not their making.
        keys.push_back(JavaBridge::toJava(env, key));
        values.push_back(JavaBridge::toJava(env, std::string("7200") + key));
    }
    const jstring list = JavaBridge::toJava(env, "datas");
    measure(
        [&]
        {
            const jlong array = Java_org_tqz_QJ_Net_nativeCCArray(env, nullptr);
            for (int i = 0; i < records; ++i)
            {
                const jlong record = Java_org_tqz_QJ_Net_nativeCCDictionary(env, nullptr);
                // Ten texts for each of 10,000 records make the 100,000 values.
                for (size_t k = 0; k < keys.size(); ++k)
                    Java_org_tqz_QJ_Net_nativeAddStringToCCDictionary(env, nullptr, record, keys[k],
                                                                      values[k]);
                Java_org_tqz_QJ_Net_nativeAddCCObjectToCCArray(env, nullptr, array, record);
            }
            const jlong message = Java_org_tqz_QJ_Net_nativeCCDictionary(env, nullptr);
            Java_org_tqz_QJ_Net_nativeAddCCObjectToCCDictionary(env, nullptr, message, list, array);
            Java_org_tqz_QJ_Net_nativeOnResponse(env, nullptr, message);
        });
}
