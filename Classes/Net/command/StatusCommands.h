#pragma once

#include "Net/command/CommandBase.h"

/** Which timed effects of items the player has. */
class ShowStatusItemCommand : public CommandBase
{
public:
    ShowStatusItemCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** Ends the effect of the city's skin. */
class CancelStatusItemCommand : public CommandBase
{
public:
    explicit CancelStatusItemCommand(int statusId);
    bool handleRecieve(ValueDict* reply) override;

private:
    const int m_statusId;
};
