/*
 * Asks for the state of the prayers and pays for a new one. Both replies refresh `sacrificeInfo`;
 * a purchase also brings the gold left and new resource totals. Its two notices go out after all
 * of this is stored, so that listeners read the new amounts.
 */
#include "Net/command/SacrificeCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "model/GlobalData.h"
#include "model/PaidAhead.h"

SacrificeGetCommand::SacrificeGetCommand() : CommandBase(key) {}

void SacrificeGetCommand::take(ValueDict* params)
{
    GlobalData::shared()->sacrificeInfo.parse(params);
    post(key);
}

SacrificeBuyCommand::SacrificeBuyCommand(int resource, int gold, int num) : CommandBase(key)
{
    putParam("gold", gold);
    putParam("resource", resource);
    putParam("num", num);
}

void SacrificeBuyCommand::take(ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    global->sacrificeInfo.parse(params);
    params->read("goldRemain", global->playerInfo.gold);
    static constexpr std::pair<const char*, int ResourceInfo::*> totals[] = {
        {"WOOD", &ResourceInfo::wood},
        {"FOOD", &ResourceInfo::food},
        {"IRON", &ResourceInfo::iron},
        {"STONE", &ResourceInfo::stone},
        {"SILVER", &ResourceInfo::silver}};
    // A resource that the reply leaves out keeps its amount.
    for (const auto& [key, resource] : totals)
        if (params->has(key))
            global->resourceInfo.*resource = asOfNow(resource, params->getInt(key));

    ValueDict* gain = ValueDict::create();
    // Without "hit" the notice still carries a dictionary, but an empty one; a hit of 2 arrives as
    // the text "2" under "hint".
    if (params->has("hit"))
    {
        gain->set("hint", std::to_string(params->getInt("hit")));
        gain->set("resource", std::to_string(params->getInt("resource")));
        gain->set("num", std::to_string(params->getInt("num")));
    }
    post(ResourceInfo::resourcesUpdate);
    post(SacrificeBuyCommand::key, gain);
}
