/*
 * Runs download, check and unpacking in this order on a thread that starts in the constructor, and
 * posts each stage to the GL thread. The flag m_cancelled is shared with the download and with the
 * posted calls.
 */
#include "Ext/PackDelivery.h"

#include "Ext/PackFile.h"
#include "controller/LocalController.h"
#include "engine/base/GLThread.h"
#include "engine/base/Log.h"
#include "engine/base/Underway.h"
#include "engine/files/UserDefaults.h"

PackDelivery::PackDelivery(Order order, std::function<void(Stage)> tell)
    : m_order(std::move(order)), m_tell(std::move(tell))
{
    PackFile::prepare();
    m_thread = std::thread([this, work = Underway::begin()] { run(); });
}

// The flag has to be set before the join, so that a download breaks off. Unpacking doesn't look at
// it, and the join waits for its end.
PackDelivery::~PackDelivery()
{
    *m_cancelled = true;
    m_thread.join();
}

std::string PackDelivery::addressOf(const std::string& query)
{
    LocalController* configuration = LocalController::shared();
    const std::string savedHost = UserDefaults::shared()->getText("account_ip");
    LOG_INFO("lua_host_url [%s]", savedHost.c_str());
    return "http://" + (savedHost.empty() ? configuration->getServerIp() : savedHost) + ":" +
           configuration->getGetFilePort() + "/gameservice/getfile?" + query;
}

bool PackDelivery::unpack(const Order& order)
{
    return PackFile::checkZipMD5(order.zip, order.md5) && PackFile::unZipFile(order.zip, order.root);
}

void PackDelivery::run() const
{
    if (!PackFile::downloadFile(m_order.url, m_order.zip, *m_cancelled))
        return handBack(failed);
    handBack(downloaded);
    handBack(unpack(m_order) ? unpacked : failed);
}

void PackDelivery::handBack(Stage stage) const
{
    // Captures copies instead of `this`, because the call may run after the delivery is gone.
    GLThread::post(
        [stage, tell = m_tell, cancelled = m_cancelled]
        {
            if (!*cancelled)
                tell(stage);
        });
}
