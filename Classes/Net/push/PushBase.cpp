#include "Net/push/PushBase.h"

#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

#include <algorithm>

namespace
{
/** Made at its first use, as the features' files fill it in no known order. */
std::vector<PushRoute>& table()
{
    static std::vector<PushRoute> rows;
    return rows;
}

/** Empty for what is no push at all. */
std::string keyOf(const ValueDict* message)
{
    return message ? message->getText("cmd") : "";
}

/** The app's own window of chats and mails covers the game and shows them. */
bool isForWindow(const std::string& key)
{
    return ChatServiceGlintbox::isChatShowing && (key.starts_with("push.chat") || key == "push.mail");
}
} // namespace

PushRoutes::PushRoutes(std::initializer_list<PushRoute> rows)
{
    table().insert(table().end(), rows);
}

const std::vector<PushRoute>& PushBase::routes()
{
    return table();
}

void PushBase::handleResponse(ValueDict* message)
{
    GlobalData* global = GlobalData::shared();
    const std::string key = keyOf(message);
    if (global->inBackground && !isForWindow(key))
    {
        // Only a purchase must not get lost; the return to the foreground takes it up.
        if (key == "push.pay")
            global->pendingPayPush = message;
        else
            LOG_INFO("push %s came in the background and is dropped", key.c_str());
        return;
    }
    if (!global->pushesEnabled && key != "init" && key != "init.error")
    {
        LOG_INFO("push %s came before the log-in data and is dropped", key.c_str());
        return;
    }
    const auto push = std::ranges::find(table(), key, &PushRoute::key);
    if (push == table().end())
        LOG_WARN("push %s is unknown", key.c_str());
    else if (push->neededSwitch && global->*push->neededSwitch != 1)
        LOG_INFO("push %s is switched off", key.c_str());
    else
        push->handle(message);
}

ValueDict* PushBase::paramsOf(ValueDict* message)
{
    ValueDict* params = message ? message->getDict("params") : nullptr;
    if (!params)
        LOG_WARN("push %s has no data and is dropped", keyOf(message).c_str());
    return params;
}

ValueDict* PushBase::paramsOrEmpty(ValueDict* message)
{
    ValueDict* params = message->getDict("params");
    return params ? params : ValueDict::create();
}
