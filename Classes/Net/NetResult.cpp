/*
 * Makes the autoreleased outcome that a command's callback receives; whoever needs it beyond the
 * current pool has to retain it.
 */
#include "Net/NetResult.h"

#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

NetResult* NetResult::create(Error code, RefObject* data)
{
    auto* result = new NetResult;
    result->m_errorCode = code;
    result->m_data = data;
    result->autorelease();
    return result;
}

NetResult* NetResult::createWithSuccess(RefObject* data)
{
    return create(success, data);
}

NetResult* NetResult::createWithFail(ValueDict* params)
{
    // Null params still give `serverError`, only without data.
    return create(serverError, params ? BoxedText::create(params->getText("errorCode")) : nullptr);
}
