/*
 * Reads recipes from two parallel lists, ids and counts, and asks the server to compose an item.
 * After a good answer the controller books the composition before the success callback runs.
 */
#include "Net/command/ItemComposeCommand.h"

#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"

std::vector<ComposeMaterial> composeRecipe(int itemId, const std::string& ids, const std::string& counts)
{
    // Only the ids are searched for "|". A list with a single id has no separator and is read like
    // one with ";".
    const bool isWhole = ids.find('|') != std::string::npos;
    const char* separator = isWhole ? "|" : ";";
    const std::vector<int> itemIds = numbersOf(ids, separator);
    const std::vector<int> itemCounts = numbersOf(counts, separator);
    std::vector<ComposeMaterial> materials;
    if (itemIds.size() != itemCounts.size())
        return materials;
    // For item 7, the ids "5;7" with the counts "3;4" give just {7, 4}, while "5|7" with "3|4"
    // give both pairs in order. With ";" the result is empty when the item isn't in the list.
    for (size_t i = 0; i < itemIds.size(); ++i)
    {
        const ComposeMaterial material{itemIds[i], itemCounts[i]};
        if (isWhole || (material.itemId == itemId && materials.empty()))
            materials.push_back(material);
    }
    return materials;
}

std::vector<ComposeMaterial> composeRecipe(int itemId)
{
    const ToolInfo& tool = toolOf(itemId);
    return composeRecipe(itemId, tool.para2, tool.para3);
}

int composeTarget(int itemId)
{
    return wholeOf(toolOf(itemId).para1);
}

ItemComposeCommand::ItemComposeCommand(int itemId) : CommandBase("item.compose"), m_itemId(itemId)
{
    putParam("itemId", std::to_string(itemId));
}

void ItemComposeCommand::takeAnswer(ValueDict* params)
{
    if (params->has("errorCode"))
        return;
    ToolController::getInstance()->takeComposed(m_itemId);
    callSuccess(NetResult::createWithSuccess(params));
}
