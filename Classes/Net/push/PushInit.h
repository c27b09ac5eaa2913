#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"

/** Applies the log-in data step by step, all in one go. A change of the account meanwhile ends it. */
class DataParse : public RefObject
{
public:
    void parseObject(ValueDict* data);
    void update(float seconds) override;
    void killSelf(RefObject* object);

private:
    CCSafeObject<ValueDict> m_data;
    int m_step = 0;
};

/** The push "init": the log-in data. */
class PushInit
{
public:
    /** A notice without an object: they are there. */
    static constexpr const char* loginInit = "LoginInit";

    static void handleResponse(ValueDict* message);
};

/** The push "init.error": there will be none. */
class PushInitError
{
public:
    static constexpr const char* loginInitError = "LoginInitError";

    static void handleResponse(ValueDict* message);
};
