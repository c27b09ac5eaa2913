#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** Players or alliances whose names have a text in them, a page at a time. Every reply is a success. */
class SearchCommand : public CommandBase
{
protected:
    SearchCommand(const char* command, const std::string& key, int page);

private:
    void takeAnswer(ValueDict* params) override;
};

class SearchPlayerCommand : public SearchCommand
{
public:
    SearchPlayerCommand(const std::string& key, int page) : SearchCommand("search.player", key, page) {}
};

class SearchAllianceCommand : public SearchCommand
{
public:
    SearchAllianceCommand(const std::string& key, int page) : SearchCommand("search.alliance", key, page) {}
};
