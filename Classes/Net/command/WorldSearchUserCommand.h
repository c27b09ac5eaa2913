#pragma once

#include "Net/command/CommandBase.h"

/** Players by a part of their name, a page at a time. */
class WorldSearchUserCommand : public CommandBase
{
public:
    WorldSearchUserCommand(const std::string& name, int page);
    void handleNoReply() override;
    /** Hands the players to the shell's chat window, which has asked for them. */
    void parseSearchedResult(ValueDict* params);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};
