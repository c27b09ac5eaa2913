#pragma once

#include "Net/command/CommandBase.h"

#include <vector>

// What the chat asks the server besides messages.

/** Several players at once, for the native window. */
class GetMultiUserInfoCommand : public CommandBase
{
public:
    explicit GetMultiUserInfoCommand(const std::vector<std::string>& uids);

private:
    void take(ValueDict* params) override;
};

/** Complains of the picture that a player has uploaded. */
class ReportCustomHeadPicCommand : public OneWayCommand
{
public:
    explicit ReportCustomHeadPicCommand(const std::string& uid);
};

/** For developers. */
class ChatTestCommand : public OneWayCommand
{
public:
    ChatTestCommand();
};

/** Into the player's language; the callback gets "translationMsg". */
class TranslateCommand : public CommandBase
{
public:
    explicit TranslateCommand(const std::string& msg);
};
