#pragma once

#include "Net/command/CommandBase.h"

/** Pays for a skill with win points. Callers add what the skill acts on. */
class WinPointsUseCommand : public CommandBase
{
public:
    static constexpr const char* winPointChange = "msg.win.point_change"; // a notice without an object

    explicit WinPointsUseCommand(const std::string& skillId);
    bool handleRecieve(ValueDict* reply) override;
};
