#pragma once

#include "Net/command/CommandBase.h"

#include <string>
#include <vector>

// The screens of an exchange event wait for a notice, so a lost reply posts that of a failure.

/** The levels and goods of exchange events, whose ids are joined by "|". */
class GetAct6ExcDataCommand : public CommandBase
{
public:
    explicit GetAct6ExcDataCommand(const std::string& ids);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};

/** Trades the goods of one level. */
class Act6ExcCommand : public CommandBase
{
public:
    /** The costs are items, each once for a unit. They are taken with the reply. */
    Act6ExcCommand(const std::string& actId, int type, const std::vector<std::string>& costIds);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;

    std::string m_actId;
    int m_type;
    const std::vector<std::string> m_costIds; // renewed log-in data drop the offer
};

/** Draws an event's offers anew. */
class Act6RefreshCommand : public CommandBase
{
public:
    Act6RefreshCommand(const std::string& actId, int goldTaken);
    void handleNoReply() override;
    void handleDouble() override;

private:
    void takeAnswer(ValueDict* params) override;
    void giveGoldBack();

    std::string m_actId;
    int m_goldTaken;
};
