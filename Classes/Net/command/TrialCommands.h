#pragma once

#include "Net/command/CommandBase.h"

class ActivityController;

/** A request of the trial. `ActivityController` takes its reply and posts the end. */
class TrialCommand : public CommandBase
{
protected:
    using Ending = void (ActivityController::*)(ValueDict* params);
    TrialCommand(const std::string& key, Ending ending) : CommandBase(key), m_ending(ending) {}
    void takeAnswer(ValueDict* params) override;

private:
    Ending m_ending;
};

class TrialStartCmd : public TrialCommand
{
public:
    enum Type
    {
        forFree = 0,
        forTicket = 1,
        forGold = 2
    };

    explicit TrialStartCmd(int type);

private:
    void takeAnswer(ValueDict* params) override;

    int m_type;
};

/** Buys attacks. */
class TrialBuyCmd : public TrialCommand
{
public:
    TrialBuyCmd();
};

/** Takes the chest that a monster has left. */
class TrialRwdCmd : public TrialCommand
{
public:
    TrialRwdCmd();
};

class TrialFinishCmd : public TrialCommand
{
public:
    TrialFinishCmd();
};

/** However it ends, `ActivityController::m_atkSending` is false afterwards. */
class TrialAtkCmd : public CommandBase
{
public:
    /** Of "gold", whether strength is bought, and "ids", the linked cells: "1|2|6". */
    explicit TrialAtkCmd(ValueDict* attack);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};
