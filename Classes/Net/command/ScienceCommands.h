#pragma once

#include "Net/command/CommandBase.h"

class ScienceController;

/** The player's and the alliance's research. */
class ScienceDataInitCommand : public CommandBase
{
public:
    ScienceDataInitCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** A command whose reply, refusal or not, the controller takes. No callback hears of it. */
class ScienceCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    using Take = void (ScienceController::*)(ValueDict* params);
    ScienceCommand(const std::string& key, Take take) : CommandBase(key), m_take(take) {}

private:
    const Take m_take;
};

/** Begins a research; the gold pays for missing resources. */
class ScienceResearchCommand : public ScienceCommand
{
public:
    ScienceResearchCommand(int scienceId, int gold);
};

/** Researches at once, for gold. */
class ScienceDirectlyCommand : public ScienceCommand
{
public:
    explicit ScienceDirectlyCommand(int scienceId);
};

/** The research's time is over. */
class ScienceResearchFinishCommand : public ScienceCommand
{
public:
    ScienceResearchFinishCommand(int scienceId, const std::string& queueUuid);
};

/** Begins a research of the alliance. */
class AllScienceResearchCommand : public ScienceCommand
{
public:
    explicit AllScienceResearchCommand(int scienceId);
    bool handleRecieve(ValueDict* reply) override;
    void handleNoReply() override;
};

/** Takes one of the offers to donate. */
class AllScienceDonateCommand : public ScienceCommand
{
public:
    AllScienceDonateCommand(int scienceId, int option);
    bool handleRecieve(ValueDict* reply) override;
    void handleNoReply() override;

private:
    int m_contribution = 0; // that the offer promised; the reply brings other offers
};

/** Asks for the offers. */
class AllScienceDonateRefreshCommand : public ScienceCommand
{
public:
    explicit AllScienceDonateRefreshCommand(int scienceId);
};

/** Ends the wait between donations, for gold. */
class AllScienceDonateCDCommand : public ScienceCommand
{
public:
    AllScienceDonateCDCommand();
};
