#pragma once

#include "Net/command/CommandBase.h"

/** Which timed effects of items the player has. */
class ShowStatusItemCommand : public CommandBase
{
public:
    ShowStatusItemCommand();

private:
    void take(ValueDict* params) override;
};

/** Ends the effect of the city's skin. */
class CancelStatusItemCommand : public CommandBase
{
public:
    explicit CancelStatusItemCommand(int statusId);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;

    const int m_statusId;
};
