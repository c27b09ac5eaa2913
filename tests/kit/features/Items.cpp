/*
 * Lists the count of each item that the player has, by item id.
 */
#include "controller/ToolController.h"
#include "kit/Feature.h"

namespace
{
void own(Belongings& all)
{
    for (auto& [id, item] : ToolController::getInstance()->m_toolInfos)
    {
        // Items with a count of 0 are skipped, so a missing entry means none.
        if (item.getCNT() != 0)
            all["item " + std::to_string(id)] = std::to_string(item.getCNT());
    }
}

const Feature::Added items({.own = own});
} // namespace
