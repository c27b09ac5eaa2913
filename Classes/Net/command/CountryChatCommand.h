#pragma once

#include "Net/command/CommandBase.h"

class ValueArray;

/** One line for a chat channel. With a `dialog`, readers see that text id filled with `msgarr`. */
class CountryChatCommand : public CommandBase
{
public:
    CountryChatCommand(const std::string& cmd, const std::string& msg, int post,
                       const std::string& sendLocalTime, const std::string& dialog, ValueArray* msgarr);
    bool handleRecieve(ValueDict* reply) override;
};
