#include "view/popup/guide/FunctionOpenTips.h"

#include "engine/base/Log.h"

FunctionOpenTips* FunctionOpenTips::create(const std::string& /*functionName*/)
{
    PENDING();
    return nullptr;
}
