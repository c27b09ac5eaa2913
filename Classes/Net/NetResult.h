#pragma once

#include "Ext/CCSafeObject.h"

class ValueDict;

/** What a command's callback hears of its outcome. */
class NetResult : public RefObject
{
public:
    enum Error : int
    {
        success = 0,
        serverError = 4, // the reply had an "errorCode"
        noReply = 24     // timed out, or the connection was lost
    };

    static NetResult* create(Error code, RefObject* data);
    /** The data is as a rule the reply's "params". */
    static NetResult* createWithSuccess(RefObject* data = nullptr);
    /** The data is the text of the params' "errorCode". */
    static NetResult* createWithFail(ValueDict* params);

    virtual Error getErrorCode() { return m_errorCode; }
    virtual void setErrorCode(Error code) { m_errorCode = code; }
    virtual RefObject* getData() { return m_data; }
    virtual void setData(RefObject* data) { m_data = data; }

private:
    Error m_errorCode = success;
    CCSafeObject<RefObject> m_data;
};
