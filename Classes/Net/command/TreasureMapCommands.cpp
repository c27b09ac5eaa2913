/*
 * Sends the treasure map requests and brings their replies into WorldController and
 * ToolController. A reply enters through takeAnswer, which shows an errorCode as a hint or else
 * passes the params to the subclass's take. Views learn of changes through posted notices.
 */
#include "Net/command/TreasureMapCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"

void TreasureMapCommand::takeAnswer(ValueDict* params)
{
    if (params->has("errorCode"))
        showError(params->getText("errorCode"), textHint);
    else
        take(params);
}

WorldTreasureMapGetCommand::WorldTreasureMapGetCommand(const std::string& itemId)
    : TreasureMapCommand("treasuremap.get")
{
    putParam("itemid", itemId);
}

/** The maps' view waits for this notice, also when there is nothing new. */
void WorldTreasureMapGetCommand::takeAnswer(ValueDict* params)
{
    // New entries are stored before the notice goes out, so a listener that reads WorldController
    // then finds them.
    TreasureMapCommand::takeAnswer(params);
    post(WorldController::treasureChange);
}

void WorldTreasureMapGetCommand::handleNoReply()
{
    // Without a reply takeAnswer doesn't run, so the waiting view has to be told from here.
    post(WorldController::treasureChange);
    TreasureMapCommand::handleNoReply();
}

void WorldTreasureMapGetCommand::take(ValueDict* params)
{
    for (ValueDict* entry : params->records("treasureMap"))
        WorldController::getInstance()->addTreasureInfo(entry);
}

WorldTreasureMapSpeedupCommand::WorldTreasureMapSpeedupCommand(const std::string& marchUuid)
    : TreasureMapCommand("treasuremap.spd"), m_marchUuid(marchUuid)
{
    putParam("marchid", marchUuid);
}

void WorldTreasureMapSpeedupCommand::take(ValueDict* params)
{
    // The march may be gone from the list when the reply comes; the gold is taken over even then.
    if (MarchInfo* march = WorldController::getInstance()->findMarch(m_marchUuid))
    {
        march->treasureMapTime = 0;
        march->treasureMapFinishTime = 0;
    }
    takeGold(params, "gold");
}

WorldTreasureMapDestroyCommand::WorldTreasureMapDestroyCommand(const std::string& treasureUuid)
    : TreasureMapCommand("treasuremap.destroy")
{
    putParam("treasureuuid", treasureUuid);
}

void WorldTreasureMapDestroyCommand::take(ValueDict* params)
{
    if (params->has("uuid") && params->has("itemId") && params->has("count"))
    {
        // The count is set to the server's figure instead of being lowered by one, so it can't
        // drift. An item that the map doesn't hold is not added.
        std::map<int, ToolInfo>& items = ToolController::getInstance()->m_toolInfos;
        if (const auto item = items.find(params->getInt("itemId")); item != items.end())
            item->second.setCNT(params->getInt("count"));
        post(ToolController::refreshToolData);
    }
    if (params->has("treasureuuid"))
    {
        WorldController::getInstance()->removeTreasureInfo(params->getText("treasureuuid"));
        post(WorldController::treasureChange);
    }
}
