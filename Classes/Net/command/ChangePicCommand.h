/*
 * Declares the request for a new portrait: built with the picture, judged in handleRecieve.
 */
#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** Changes the player's portrait. */
class ChangePicCommand : public CommandBase
{
public:
    explicit ChangePicCommand(const std::string& pic);
    bool handleRecieve(ValueDict* reply) override;

private:
    const std::string m_pic;
};
