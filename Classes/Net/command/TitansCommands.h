#pragma once

#include "Net/command/CommandBase.h"

/** Opens the titans game. */
class QBTitansOpenCommand : public CommandBase
{
public:
    QBTitansOpenCommand();
    bool handleRecieve(ValueDict* reply) override;
};
