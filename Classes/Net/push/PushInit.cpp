/*
 * Announces the log-in data and then applies it in numbered steps, unless GlobalData has finished
 * its start already. The task lives on the handler's stack, so the whole run must end before
 * handleResponse returns.
 */
#include "Net/push/PushInit.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

static constexpr int lastStep = 51;
static constexpr const char* accountChanged = "xiaomiChangeAccount";

static CCSafeNotificationCenter* center()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}

void DataParse::parseObject(ValueDict* data)
{
    m_data = data;
    m_step = 0;
    CCCommonUtils::resetData(data);
    center()->addObserver(this, &DataParse::killSelf, accountChanged);
    update(0);
}

void DataParse::update(float /*seconds*/)
{
    const KeepAlive data(m_data); // a step may lead to its own end
    // Runs steps 0 to 51, 52 calls. m_data is tested before each, since killSelf() may clear it
    // during a step.
    for (; m_data && m_step <= lastStep; ++m_step)
        CCCommonUtils::initOperation(m_step, m_data);
    killSelf(nullptr);
}

void DataParse::killSelf(RefObject* /*object*/)
{
    // The observer must go before the task leaves the stack, or the center would keep a dangling
    // pointer.
    center()->removeObserver(this, accountChanged);
    m_data = nullptr;
}

void PushInit::handleResponse(ValueDict* message)
{
    ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    // Posted before the test below, so listeners also hear of a repeated push.
    center()->postNotification(loginInit);
    if (GlobalData::shared()->initFinished)
    {
        LOG_INFO("the log-in data are there already");
        return;
    }
    DataParse task;
    task.parseObject(params);
}

void PushInitError::handleResponse(ValueDict* message)
{
    if (message)
        center()->postNotification(loginInitError);
}
