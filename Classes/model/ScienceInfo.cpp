/*
 * Fills the research tree in two passes: `initSelf` makes an entry for each row of the "science"
 * table, then `initScienceState` lays the server's state over those entries. The table has to come
 * first, since a state without an entry is skipped.
 */
#include "model/ScienceInfo.h"

#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"

void ScienceInfo::initSelf()
{
    if (tableLoaded)
        return;
    for (ValueDict* row : rowsOf("science"))
        itemMap[row->getInt("id")] = ScienceItemInfo(row);
    tableLoaded = true;
}

void ScienceInfo::initScienceState(ValueArray* list)
{
    if (!list)
        return;
    for (RefObject* element : *list)
    {
        auto* state = dynamic_cast<ValueDict*>(element);
        if (!state || !state->has("itemId"))
        {
            LOG_WARN("science info init error: net info corrupt");
            // The states before this one have been taken over by now; the rest of the list is
            // dropped.
            return;
        }
        const int id = state->getInt("itemId");
        const auto research = itemMap.find(id);
        if (research == itemMap.end())
        {
            LOG_WARN("science info init error: no xml init ,id:%d", id);
            continue;
        }
        research->second.initItemInfo(state);
        stateReceived = true;
    }
}
