#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** What a reply about soldiers or traps has cost. */
class ResultParser
{
public:
    static void parseResult(const std::string& key, const std::string& id, ValueDict* params);
};

// Beginning. With `gold` the player pays for missing resources; `max` is told only when it is 1.

/** Trains soldiers in their queue. */
class TrainSoldierCommand : public CommandBase
{
public:
    TrainSoldierCommand(const std::string& id, int num, bool gold);
    void parseResult(ValueDict* params);

private:
    void take(ValueDict* params) override;

    const std::string m_id;
    const int m_num;
};

/** Trains soldiers at once, for gold. Whatever the answer, the popup on top closes. */
class TrainSoldierWithCommand : public CommandBase
{
public:
    TrainSoldierWithCommand(const std::string& id, int num, int max);
    void parseResult(ValueDict* params);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;

    const std::string m_id;
};

/** Builds traps in their queue. */
class FortStartCommand : public CommandBase
{
public:
    FortStartCommand(const std::string& id, int num, bool gold);

private:
    void take(ValueDict* params) override;

    const std::string m_id;
    const int m_num;
};

/** Builds traps at once, for gold. */
class FortStartUseGoldCommand : public CommandBase
{
public:
    FortStartUseGoldCommand(const std::string& id, int num, int max);

private:
    void take(ValueDict* params) override;

    const std::string m_id;
};

// Collecting. A refusal takes back the power that the player's tap has added.

/** Collects a finished batch of soldiers. */
class TrainSoldiertimeCommand : public CommandBase
{
public:
    TrainSoldiertimeCommand(const std::string& id, const std::string& queueUuid, int buildKey);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;

    const std::string m_id;
};

/** Collects the soldiers or traps that a running batch has made so far. */
class TrainOneSoldierCommand : public CommandBase
{
public:
    TrainOneSoldierCommand(const std::string& armyId, const std::string& queueUuid, int buildKey, int last);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;

    const std::string m_armyId;
    const int m_buildKey;
};

/** Collects a finished batch of traps. */
class FortEndCommand : public CommandBase
{
public:
    FortEndCommand(const std::string& id, const std::string& queueUuid);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;

    const std::string m_id;
};

// Giving up

/** Dismisses soldiers, traps or wounded, by its key. It takes the reply of any of the three. */
class fireandcomman : public CommandBase
{
public:
    static constexpr const char* soldiers = "army.fire";
    static constexpr const char* traps = "fort.destory";
    static constexpr const char* wounded = "hospital.fire";

    fireandcomman(const std::string& id, int num, const std::string& key);
    bool checkCmd(ValueDict* reply) override;
    bool handleRecieve(ValueDict* reply) override;

private:
    void take(ValueDict* params) override;

    std::string m_answered; // the reply's key
};

// The screens cancel through the queue and dismiss with the command above, not with these three.

class ArmyCancelCommand : public CommandBase
{
public:
    explicit ArmyCancelCommand(const std::string& id);

private:
    void take(ValueDict* params) override;
};

class FortCancelCommand : public CommandBase
{
public:
    explicit FortCancelCommand(const std::string& id);

private:
    void take(ValueDict* params) override;

    const std::string m_id;
};

class FortDismissCommand : public CommandBase
{
public:
    FortDismissCommand(const std::string& id, int num);

private:
    void take(ValueDict* params) override;

    const std::string m_id;
};
