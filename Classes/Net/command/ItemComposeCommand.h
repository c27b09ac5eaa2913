#pragma once

#include "Net/command/CommandBase.h"

#include <string>
#include <vector>

class ToolInfo;

/** What an item is put together of. */
struct ComposeMaterial
{
    int itemId;
    int needed;
};

/**
 * The recipe of a part that the player opened: with "|" in the lists all parts are needed, with ";" each of
 * them can be turned into the whole alone. Empty when the lists don't fit each other.
 */
std::vector<ComposeMaterial> composeRecipe(int itemId, const std::string& ids, const std::string& counts);
/** The recipe that came with the item. */
std::vector<ComposeMaterial> composeRecipe(int itemId);
/** What becomes of it. */
int composeTarget(int itemId);

/** Puts an item together. The reply names no stock: it follows from the recipe. */
class ItemComposeCommand : public CommandBase
{
public:
    explicit ItemComposeCommand(int itemId);

private:
    void takeAnswer(ValueDict* params) override;

    const int m_itemId;
};
