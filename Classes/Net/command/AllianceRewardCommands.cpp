/*
 * Requests gifts and rewards and keeps the manager's giftMap in step: showing fills it, opening
 * changes one entry and clearing removes one. Opening and clearing find their gift by the id in
 * the request, not by the answer. The sign-in and contribution requests change no state here and
 * leave the answer to their manner.
 */
#include "Net/command/AllianceRewardCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/AllianceManager.h"
#include "model/AllianceGiftInfo.h"
#include "model/RecordsById.h"

AllianceShowGiftCommand::AllianceShowGiftCommand() : AllianceCommand("al.showgift", {}) {}

void AllianceShowGiftCommand::take(ValueDict* params)
{
    AllianceManager::getInstance()->giftMap =
        recordsById(params->getArray("gifts"), &AllianceGiftInfo::updateInfo, &AllianceGiftInfo::giftId);
    succeedWith(nullptr);
}

OpenAllianceGiftCommand::OpenAllianceGiftCommand(const std::string& giftId)
    : AllianceCommand("al.opengift", {})
{
    putParam("giftId", giftId);
}

void OpenAllianceGiftCommand::take(ValueDict* /*params*/)
{
    const auto& gifts = AllianceManager::getInstance()->giftMap;
    // The map may have been filled anew while the request was under way, so the gift can be
    // missing; the callback is called all the same.
    if (const auto found = gifts.find(asked("giftId")); found != gifts.end())
        found->second->valid = 0;
    succeedWith(nullptr);
}

ClearAllianceGiftCommand::ClearAllianceGiftCommand(const std::string& giftId)
    : AllianceCommand("al.cleargift", {})
{
    putParam("giftId", giftId);
}

void ClearAllianceGiftCommand::take(ValueDict* /*params*/)
{
    AllianceManager::getInstance()->giftMap.erase(asked("giftId"));
    // Posted after the erase, so that listeners find the gift gone.
    post("msg_update_alliance_gift_data");
}

AllianceSignCommand::AllianceSignCommand() : AllianceCommand("alliance.sign", {}) {}

AllianceSignGetGiftCommand::AllianceSignGetGiftCommand() : AllianceCommand("alliance.sign.getgift", {}) {}

AllianceSignReceiveRewardCommand::AllianceSignReceiveRewardCommand(const std::string& condition)
    : AllianceCommand("al.signreward", {.success = withParams})
{
    putParam("condition", condition);
}

AllianceContriReceiveRewardCommand::AllianceContriReceiveRewardCommand(int stage)
    : AllianceCommand("al.contribution.accept", {.success = withParams})
{
    // The stage travels under the key "greenState".
    putParam("greenState", stage);
}
