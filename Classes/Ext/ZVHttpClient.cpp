#include "Ext/ZVHttpClient.h"

#include "engine/base/Log.h"

struct ZVHttpClient::Worker
{
};

ZVHttpClient* ZVHttpClient::getInstance()
{
    static auto* instance = new ZVHttpClient;
    return instance;
}

void ZVHttpClient::destroyInstance()
{
    PENDING();
}

void ZVHttpClient::send(ZVHttpRequest*)
{
    PENDING();
}

bool ZVHttpClient::getUsePersistConnection() const
{
    PENDING();
    return {};
}

void ZVHttpClient::setUsePersistConnection(bool)
{
    PENDING();
}

void ZVHttpClient::dispatchResponseCallbacks(float)
{
    PENDING();
}

ZVHttpClient::ZVHttpClient() = default;

ZVHttpClient::~ZVHttpClient() = default;

void ZVHttpClient::lazyInitThreadSemphore()
{
    PENDING();
}
