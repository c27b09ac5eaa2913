#pragma once

#include "Net/command/CommandBase.h"

/** How the player can get stamina: what he may still buy, and how far the alliance's help is. */
class StaminaInfoCommand : public CommandBase
{
public:
    static constexpr const char* updateStaminaInfo = "updateStaminaInfo"; // a notice without an object

    StaminaInfoCommand() : CommandBase("stamina.info.get") {}

private:
    void take(ValueDict* params) override;
};

/** For gold, a few times a day. */
class StaminaBuyCommand : public CommandBase
{
public:
    StaminaBuyCommand() : CommandBase("stamina.buy", silent) {}

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};

/** Asks the alliance for stamina. */
class StaminaAllianceHelpCommand : public CommandBase
{
public:
    StaminaAllianceHelpCommand() : CommandBase("request.alliance.help", silent) {}

private:
    void take(ValueDict* params) override;
};

/** Who of the alliance asks for stamina. */
class StaminaAllianceHelpShowCommand : public CommandBase
{
public:
    static constexpr const char* helpList = "msg_stamina_alliance_help"; // a notice with the server's data

    StaminaAllianceHelpShowCommand() : CommandBase("al.stamina.showhelp", silent) {}
    /** Of the reply, or of the push that tells of a change. */
    static void takeHelpList(ValueDict* params);

private:
    void take(ValueDict* params) override;
};

/** Answers one of them; the new list comes as a push. */
class AllianceStaminaHelpComamnd : public OneWayCommand
{
public:
    explicit AllianceStaminaHelpComamnd(const std::string& requestUuid);
};
