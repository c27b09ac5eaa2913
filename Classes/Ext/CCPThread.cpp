#include "Ext/CCPThread.h"

#include "engine/base/Log.h"

CCPThread* CCPThread::create(const std::string&)
{
    PENDING();
    return {};
}

CCPThread* CCPThread::mainThread()
{
    PENDING();
    return {};
}

void CCPThread::registerHandler(const Invoker&)
{
    PENDING();
}

void CCPThread::unregisterHandler(const Invoker&)
{
    PENDING();
}

void CCPThread::postMessage(CCMessage)
{
    PENDING();
}

void CCPThread::processMessage()
{
    PENDING();
}

CCPThread::CCPThread(const std::string& name) : m_name(name) {}

void CCPThread::loop()
{
    PENDING();
}

void CCPThread::hasMessage()
{
    PENDING();
}
