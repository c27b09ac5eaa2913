#include "Ext/LoadWebImg.h"

#include "Ext/ZVUrlImage.h"
#include "engine/base/Log.h"

LoadWebImg* LoadWebImg::create()
{
    PENDING();
    return {};
}

LoadWebImg::LoadWebImg() = default;

LoadWebImg::~LoadWebImg() = default;

bool LoadWebImg::init()
{
    PENDING();
    return {};
}

void LoadWebImg::setLoadURL(const std::string&)
{
    PENDING();
}

void LoadWebImg::callBack(RefObject*)
{
    PENDING();
}
