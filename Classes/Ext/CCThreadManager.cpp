#include "Ext/CCThreadManager.h"

#include "engine/base/Log.h"

CCThreadManager* CCThreadManager::getInstance()
{
    static auto* instance = new CCThreadManager;
    return instance;
}

void CCThreadManager::runInNewThread(RefObject*, NoticeHandler, RefObject*)
{
    PENDING();
}

void CCThreadManager::runInNetThread(RefObject*, NoticeHandler, RefObject*)
{
    PENDING();
}

void CCThreadManager::runInMainThread(RefObject*, NoticeHandler, RefObject*)
{
    PENDING();
}

CCThreadManager::CCThreadManager() = default;

bool CCThreadManager::handleThreadMessage(CCMessage)
{
    PENDING();
    return {};
}
