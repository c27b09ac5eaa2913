/*
 * Both methods ignore the qid and call PENDING; create returns null.
 */
#include "view/popup/BuildQueueCell.h"

#include "engine/base/Log.h"

BuildQueueCell* BuildQueueCell::create(int /*qid*/)
{
    PENDING();
    return nullptr;
}

void BuildQueueCell::setQid(int /*qid*/)
{
    PENDING();
}
