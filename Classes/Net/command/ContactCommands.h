#pragma once

#include "Net/command/CommandBase.h"

#include <optional>
#include <string>

class FriendsController;

/** A request of `FriendsController`, which gets the reply's "params", errors included. */
class ContactCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    using Taker = void (FriendsController::*)(ValueDict* params);

    /** With a uid, the controller also hears whom the reply is about. */
    ContactCommand(const std::string& key, Taker take, std::optional<std::string> uid = std::nullopt);

private:
    const Taker m_take;
    const std::optional<std::string> m_uid;
};

class ContactGetCmd : public ContactCommand
{
public:
    ContactGetCmd();
};

class ContactApplyCmd : public ContactCommand
{
public:
    explicit ContactApplyCmd(const std::string& uid);
};

class ContactAcceptCmd : public ContactCommand
{
public:
    explicit ContactAcceptCmd(const std::string& uid);
};

/** Ends a friendship, or rejects an application: to the server they are the same. */
class ContactDeleteCmd : public ContactCommand
{
public:
    ContactDeleteCmd(const std::string& uid, bool rejects);
};

/** Makes a star friend. */
class ContactFavoCmd : public ContactCommand
{
public:
    explicit ContactFavoCmd(const std::string& uid);
};

class ContactFavoCancelCmd : public ContactCommand
{
public:
    explicit ContactFavoCancelCmd(const std::string& uid);
};

/** The player's note on a friend. */
class ContactDescCmd : public ContactCommand
{
public:
    ContactDescCmd(const std::string& uid, const std::string& description);
};

class ContactVisitCmd : public ContactCommand
{
public:
    explicit ContactVisitCmd(const std::string& uid);
};

/** Who plays among these users of the social network, "id|id". */
class ContactFBGetCmd : public ContactCommand
{
public:
    explicit ContactFBGetCmd(const std::string& ids);
};
