#pragma once

#include "Net/command/CommandBase.h"

/** Accepts a reward that a message to the telephone has promised. */
class GCMRewardCommand : public CommandBase
{
public:
    static constexpr const char* acceptKey = "activity.accept.reward";

    GCMRewardCommand(const std::string& actId, const std::string& key);
    bool handleRecieve(ValueDict* reply) override;
};
