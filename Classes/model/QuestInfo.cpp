#include "model/QuestInfo.h"

#include "engine/base/Log.h"

QuestInfo* QuestInfo::create()
{
    PENDING();
    return nullptr;
}

void QuestInfo::parse(ValueDict* /*attributes*/)
{
    PENDING();
}

void QuestInfo::parseServerDic(ValueDict* /*task*/)
{
    PENDING();
}
