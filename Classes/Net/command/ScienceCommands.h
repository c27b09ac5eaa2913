#pragma once

#include "Net/command/CommandBase.h"

class ScienceController;

/** The player's and the alliance's research. */
class ScienceDataInitCommand : public CommandBase
{
public:
    ScienceDataInitCommand();

private:
    void takeAnswer(ValueDict* params) override;
};

/** A command whose reply, refusal or not, the controller takes. No callback hears of it. */
class ScienceCommand : public CommandBase
{
protected:
    using Take = void (ScienceController::*)(ValueDict* params);
    ScienceCommand(const std::string& key, Take take) : CommandBase(key), m_take(take) {}
    void takeAnswer(ValueDict* params) override;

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
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};

/** Takes one of the offers to donate. */
class AllScienceDonateCommand : public ScienceCommand
{
public:
    AllScienceDonateCommand(int scienceId, int option);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;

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
