#pragma once

#include "Net/command/CommandBase.h"

#include <string>

class GeneralSkillInfo;

/** Pays for a skill with win points. Callers add what the skill acts on. */
class WinPointsUseCommand : public CommandBase
{
public:
    static constexpr const char* winPointChange = "msg.win.point_change"; // a notice without an object

    explicit WinPointsUseCommand(const std::string& skillId);

private:
    void take(ValueDict* params) override;
};

// Generals and their talent trees. Where a fail callback hears of a refusal, its code is 0: the player has
// seen the error already.

class GeneralFireCommand : public OneWayCommand
{
public:
    explicit GeneralFireCommand(const std::string& uuid);
};

/** The levels of a whole tree. With `rollBack`, a refusal takes a level of the named skill back. */
class GeneralSkillSaveCommand : public CommandBase
{
public:
    GeneralSkillSaveCommand(const std::string& generalUid, const std::string& treeId, ValueDict* levels,
                            bool rollBack, const std::string& skillId);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;

    const bool m_rollBack;
    const std::string m_treeId;
    const std::string m_skillId;
};

class SkillLevelUpCmd : public CommandBase
{
public:
    SkillLevelUpCmd(const std::string& generalUid, GeneralSkillInfo* skill);
    ~SkillLevelUpCmd() override;
    /** Views have disabled their buttons until they hear of the skill. */
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
    void take(ValueDict* params) override;

    const CCSafeObject<GeneralSkillInfo> m_skill;
};

/** Takes one of the offered trees, by its place in the offer. */
class GeneralAbilityChooseCommand : public OneWayCommand
{
public:
    GeneralAbilityChooseCommand(const std::string& generalUid, int index, const std::string& treeId);
};

/** Asks for another offer of trees. The index is -1 when no tree is given up for it. */
class GeneralAbilityResetCommand : public CommandBase
{
public:
    GeneralAbilityResetCommand(const std::string& generalUid, const std::string& treeId, int index,
                               const std::string& reset);

private:
    void take(ValueDict* params) override;

    const std::string m_generalUid;
    const int m_index;
};

/** Unlearns all skills, for an item or, without one, for gold. The success callback clears the levels. */
class GeneralSkillResetCommand : public CommandBase
{
public:
    GeneralSkillResetCommand(const std::string& generalUid, const std::string& treeId,
                             const std::string& itemUuid);

private:
    void take(ValueDict* params) override;

    const std::string m_itemUuid;
};

class UseSkillCommand : public CommandBase
{
public:
    UseSkillCommand(const std::string& skillId, const std::string& generalUid);

private:
    void take(ValueDict* params) override;

    const std::string m_skillId;
};

// Talents

class TalentSaveCommand : public CommandBase
{
public:
    /** "id;level|id;level" */
    explicit TalentSaveCommand(const std::string& talentData);
};

class TalentClearCommand : public CommandBase
{
public:
    explicit TalentClearCommand(const std::string& goodsUid);

private:
    void take(ValueDict* params) override;
};

// Energy and recruiting. No screen sends these.

class BuyEnergyCommand : public CommandBase
{
public:
    BuyEnergyCommand() : CommandBase("lord.buy.energy") {}
    bool handleRecieve(ValueDict* reply) override;
};

class GetStableEnergyCommand : public CommandBase
{
public:
    GetStableEnergyCommand() : CommandBase("lord.accept.energy") {}

private:
    void take(ValueDict* params) override;
};

class GeneralLevelUpCommand : public OneWayCommand
{
public:
    GeneralLevelUpCommand() : OneWayCommand("g.lv.up") {}
};

class GeneralRecruitCommand : public OneWayCommand
{
public:
    GeneralRecruitCommand() : OneWayCommand("general.recruit") {}
};

class GamblePickCommand : public OneWayCommand
{
public:
    GamblePickCommand() : OneWayCommand("general.pick") {}
};
