/*
 * Answers each update check with the code for no newer version, delivered through a queue instead
 * of at once. The scheduler drives the helper from the manager's construction to its destruction,
 * and one code is handed over per update. A code whose turn comes while no delegate is set is
 * dropped.
 */
#include "controller/UpdateManager.h"

#include "Ext/PackDelivery.h"
#include "engine/base/Log.h"
#include "engine/base/RefObject.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"

#include <deque>

/** Brings one message a frame to the delegate, who may delete the manager at that. */
class UpdateManager::Helper : public RefObject
{
public:
    explicit Helper(UpdateManager* manager) : m_manager(manager)
    {
        Scheduler::shared()->scheduleUpdate(this);
    }

    void send(UMErrorCode code) { m_codes.push_back(code); }
    void end()
    {
        m_manager = nullptr;
        Scheduler::shared()->unscheduleUpdate(this);
    }
    void update(float /*seconds*/) override
    {
        if (m_codes.empty() || !m_manager)
            return;
        const UMErrorCode code = m_codes.front();
        // The code leaves the queue before the delegate hears it: onError may delete the manager
        // and so end this helper, and therefore nothing here is touched after the call.
        m_codes.pop_front();
        if (UpdateManagerDelegateProtocol* delegate = m_manager->m_delegate)
            delegate->onError(code);
    }

private:
    UpdateManager* m_manager;
    std::deque<UMErrorCode> m_codes;
};

UpdateManager::UpdateManager() : m_helper(new Helper(this))
{
    LOG_INFO("XMLURL = %s",
             PackDelivery::addressOf("appVersion=" + GlobalData::shared()->serverVersion).c_str());
}

UpdateManager::~UpdateManager()
{
    m_helper->end();
    m_helper->release();
}

void UpdateManager::update()
{
    checkUpdate();
}

bool UpdateManager::checkUpdate()
{
    sendErrorMessage(noNewVersion);
    LOG_INFO("use local xml file");
    return false;
}

void UpdateManager::sendErrorMessage(UMErrorCode code)
{
    m_helper->send(code);
}
