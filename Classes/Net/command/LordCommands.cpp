/*
 * Sends what the player does with win points, generals, skills, talents and energy, and writes the
 * answers into the shared data. A command keeps what it needs to place its answer, such as the uid
 * of a general or the id of a skill, since the reply may not name it. Where a message tells of
 * changed data, these are written before it is posted, because its receivers may read them at
 * once.
 */
#include "Net/command/LordCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/GeneralManager.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/ServerTime.h"

#include <algorithm>

WinPointsUseCommand::WinPointsUseCommand(const std::string& skillId) : CommandBase("winpoints.use")
{
    putParam("skillId", skillId);
}

void WinPointsUseCommand::take(ValueDict* params)
{
    params->read("remainPoints", player().winPoint);
    // The effects are optional. Without them the points still change, and no status is touched.
    if (const ValueDict* effects = params->getDict("itemEffectObj"))
        ToolController::getInstance()->takeStatuses(params->getInt("itemId"), effects);
    callSuccess(NetResult::createWithSuccess(params));
    post(winPointChange);
}

// Generals and their talent trees

GeneralFireCommand::GeneralFireCommand(const std::string& uuid) : OneWayCommand("general.fire")
{
    putParam("uuid", uuid);
}

GeneralSkillSaveCommand::GeneralSkillSaveCommand(const std::string& generalUid, const std::string& treeId,
                                                 ValueDict* levels, bool rollBack, const std::string& skillId)
    : CommandBase("skill.save"), m_rollBack(rollBack), m_treeId(treeId), m_skillId(skillId)
{
    putParam("gUid", generalUid);
    putParam("abilityId", treeId);
    putParam("skill", levels);
}

void GeneralSkillSaveCommand::take(ValueDict* /*params*/)
{
    // Nothing is stored from the reply. The message bears the skill that the command was made
    // with.
    post(GeneralManager::saveSkillSuccess, m_skillId);
}

void GeneralSkillSaveCommand::refuse(const std::string& code, ValueDict* params)
{
    showError(code);
    // With `m_rollBack` the controller hears of the failure first and the message follows, so
    // receivers don't look before it has acted. Without it only the error is shown and the
    // callback runs.
    if (m_rollBack)
    {
        GeneralManager::getInstance()->saveSkillFail(m_treeId, m_skillId);
        post(GeneralManager::saveSkillFailed, m_skillId);
    }
    // The result bears the code `success` even here. A receiver must tell the failure by which
    // callback is called, not by the code.
    callFail(NetResult::create(NetResult::success, params));
}

// The record is read at once for the request and again when the reply comes, so `skill` mustn't be
// null.
SkillLevelUpCmd::SkillLevelUpCmd(const std::string& generalUid, GeneralSkillInfo* skill)
    : CommandBase("skill.level.up", {.error = textDialog, .failure = withParams}), m_skill(skill)
{
    putParam("genUid", generalUid);
    putParam("abilityId", skill->treeId);
    putParam("skillId", skill->skillId);
}

// Defined here, where `GeneralSkillInfo` is a complete type, as letting go of the record may need
// it.
SkillLevelUpCmd::~SkillLevelUpCmd() = default;

void SkillLevelUpCmd::takeAnswer(ValueDict* params)
{
    CommandBase::takeAnswer(params);
    // The first skill of a tree enchants its building.
    const auto skills = CCCommonUtils::splitString(CCCommonUtils::getPropById(m_skill->treeId, "skill"), "|");
    // With the skills "11|12|13" in the tree's record only skill 11 posts the change, and only
    // from level 1 on. The base class has its turn before, so that a new level from the reply is
    // already in `m_skill`.
    if (!skills.empty() && skills.front() == m_skill->skillId && m_skill->level > 0)
        post(GeneralManager::enchantmentChange);
}

void SkillLevelUpCmd::take(ValueDict* params)
{
    // Both keys are needed: a level without its skill, or a skill without a level, changes
    // nothing.
    if (!params->has("skillId") || !params->has("skillLevel"))
        return;
    const std::string skillId = params->getText("skillId");
    // Log-in data that came meanwhile have replaced the record.
    GeneralSkillInfo* current = GeneralManager::getInstance()->getGeneralSkillInfo(m_skill->treeId, skillId);
    // The record held since the sending and the controller's current one may be the same object or
    // two, and the current one may be null. Both get the level: `takeAnswer` reads the first one
    // afterwards, and the rest of the game finds the second.
    if (skillId == m_skill->skillId)
        for (GeneralSkillInfo* skill : {m_skill.getObject(), current})
            if (skill)
                skill->level = params->getInt("skillLevel");
    // Comes after the new level and before the message and the callback, so that neither meets
    // effects from the old level.
    GeneralManager::getInstance()->resetGeneralSkillEffectValue();
    post(GeneralManager::saveSkillSuccess, skillId);
    callSuccess(NetResult::createWithSuccess(params));
}

void SkillLevelUpCmd::handleNoReply()
{
    CommandBase::handleNoReply();
    // Someone who waits for either the success or the failure of this skill would otherwise hear
    // nothing after a lost reply.
    post(GeneralManager::saveSkillFailed, m_skill->skillId);
}

GeneralAbilityChooseCommand::GeneralAbilityChooseCommand(const std::string& generalUid, int index,
                                                         const std::string& /*treeId*/)
    : OneWayCommand("ability.confirm")
{
    putParam("gUid", generalUid);
    putParam("aIndex", index);
}

GeneralAbilityResetCommand::GeneralAbilityResetCommand(const std::string& generalUid,
                                                       const std::string& /*treeId*/, int index,
                                                       const std::string& reset)
    : CommandBase("ability.random", {.error = textDialog}), m_generalUid(generalUid), m_index(index)
{
    putParam("gUid", generalUid);
    // An index of -1 stands for none. It isn't sent, and `take` then posts no
    // `generalAbilityReset`.
    if (index != -1)
        putParam("index", index);
    if (!reset.empty())
        putParam("reset", reset);
}

void GeneralAbilityResetCommand::take(ValueDict* params)
{
    // Looked up by uid when the answer comes, since the general may have been replaced or be gone.
    // If there is none, the abilities are skipped, but the message and the gold still follow.
    GeneralInfo* general = GeneralManager::findGeneral(m_generalUid);
    if (general && params->has("ids"))
        GeneralManager::getInstance()->resetGeneralAbility(*general, params->getText("ids"));
    if (m_index != -1)
        post(GeneralManager::generalAbilityReset);
    takeGold(params, "gold");
}

GeneralSkillResetCommand::GeneralSkillResetCommand(const std::string& generalUid,
                                                   const std::string& /*treeId*/, const std::string& itemUuid)
    : CommandBase("skill.clear", {.error = textDialog, .success = withParams}), m_itemUuid(itemUuid)
{
    putParam("gUid", generalUid);
    if (!itemUuid.empty())
        putParam("itemUUid", itemUuid);
}

void GeneralSkillResetCommand::take(ValueDict* params)
{
    takeGold(params, "gold");
    if (m_itemUuid.empty())
        return;
    ToolInfo& item = toolOf(ItemId::talentReset);
    // The stock is counted down here by the one item used up, and stops at 0: 3 becomes 2, and 0
    // stays 0.
    item.setCNT(std::max(item.getCNT() - 1, 0));
}

UseSkillCommand::UseSkillCommand(const std::string& skillId, const std::string& generalUid)
    : CommandBase("skill.use",
                  {.error = textDialog, .failure = bare, .success = withParams, .needsParams = true}),
      m_skillId(skillId)
{
    putParam("skillId", skillId);
    putParam("gUid", generalUid);
}

void UseSkillCommand::take(ValueDict* params)
{
    // A reference to the entry in the controller's own collection, so a new `SkillCDInfo` is kept
    // there for the skill. One that exists already is filled again with the new values.
    CCSafeObject<SkillCDInfo>& cooldown = GeneralManager::getInstance()->m_skillCDs[m_skillId];
    if (!cooldown)
        cooldown = SkillCDInfo::create();
    cooldown->parse(params);

    constexpr int warFever = 501051;
    const ValueDict* states = params->getDict("effectState");
    // The number serves twice: as text it is the key in the reply, and as a number the key of the
    // end times. `states` is tested first, since a reply may have no "effectState".
    if (const std::string key = std::to_string(warFever); states && states->has(key))
        GlobalData::shared()->statusEndTimes[warFever] = worldTimeIn(states, key);
}

// Talents

TalentSaveCommand::TalentSaveCommand(const std::string& talentData)
    : CommandBase("talent.save", {.failure = withError, .success = withParams, .needsParams = true})
{
    putParam("talentData", talentData);
}

TalentClearCommand::TalentClearCommand(const std::string& goodsUid)
    : CommandBase("talent.clear", {.failure = withError, .success = withParams, .needsParams = true})
{
    putParam("goodsUid", goodsUid);
}

void TalentClearCommand::take(ValueDict* params)
{
    takeGold(params, "gold");
}

// Energy

bool BuyEnergyCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    // A reply without params counts as handled but changes nothing.
    const ValueDict* params = reply->getDict("params");
    if (!params)
        return true;
    // Whatever the code is, the player sees the one text E100046, and gold and energy stay as they
    // are.
    if (params->has("errorCode"))
    {
        showError("E100046");
        return true;
    }
    GlobalData* global = GlobalData::shared();
    params->read("gold", global->playerInfo.gold);
    global->lordInfo.energy = params->getInt("energy");
    global->lordInfo.buyEnergyTimesDaily = params->getInt("buyEnergyTimesDaily");
    // Gold and energy are shown by different receivers, so each has its message. Both go out after
    // all the values are stored.
    post(ResourceInfo::resourcesUpdate);
    post(GeneralManager::energyUpdate, BoxedBool::create(true));
    return true;
}

void GetStableEnergyCommand::take(ValueDict* params)
{
    LordInfo& lord = GlobalData::shared()->lordInfo;
    lord.lastAcceptEnergyTime = serverTimeIn(params, "lastAcceptEnergyTime");
    // The value replaces the old one, so the reply has to bear the new total and not the gain.
    lord.energy = params->getInt("energy");
}
