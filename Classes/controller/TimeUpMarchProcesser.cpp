#include "controller/TimeUpMarchProcesser.h"

#include "engine/base/Log.h"

TimeUpMarchProcesser* TimeUpMarchProcesser::getInstance()
{
    static auto* instance = new TimeUpMarchProcesser();
    return instance;
}

void TimeUpMarchProcesser::addTimeUpMarch(const std::string& /*uuid*/)
{
    PENDING();
}

void TimeUpMarchProcesser::removeTimeUpMarch(const std::string& /*uuid*/)
{
    PENDING();
}

void TimeUpMarchProcesser::check(MarchInfo& /*march*/)
{
    PENDING();
}

void TimeUpMarchProcesser::refresh()
{
    PENDING();
}

void TimeUpMarchProcesser::requestDataBack(ValueDict* /*params*/)
{
    PENDING();
}

void TimeUpMarchProcesser::clear()
{
    PENDING();
}

void TimeUpMarchProcesser::resetRetryTime()
{
    PENDING();
}
