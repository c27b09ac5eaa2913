#pragma once

#include "Net/command/CityCommand.h"

/** Which timed effects of items the player has. */
class ShowStatusItemCommand : public CommandBase
{
public:
    ShowStatusItemCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** Ends the effect of the city's skin. */
class CancelStatusItemCommand : public CityCommand
{
public:
    explicit CancelStatusItemCommand(int statusId);

private:
    bool take(ValueDict* params) override;

    const int m_statusId;
};
