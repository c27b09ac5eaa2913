#include "Ext/PlayerKey.h"

#include "model/GlobalData.h"

std::string playerKey(const std::string& name)
{
    return GlobalData::shared()->playerInfo.uid + name;
}
