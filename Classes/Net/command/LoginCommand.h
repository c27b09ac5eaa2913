#pragma once

#include "Net/command/CommandBase.h"

/**
 * The first request on every connection: who the device and its saved account are, signed for the server. Its
 * reply tells which versions of the app, its tables and packs are current, and posts "LoginSucess".
 */
class LoginCommand : public CommandBase
{
public:
    /** The callers give 5 and false; neither matters. */
    LoginCommand(int, bool);

    bool handleRecieve(ValueDict* reply) override;
    /** The saved account's id. */
    void setDefaultUserName();
    /** The ban dialogs' way to the customer service. */
    void feedBack();

    virtual std::string getUsername() { return m_userName; }
    virtual void setUsername(const std::string& name) { m_userName = name; }
    virtual std::string getPassword() { return m_password; }
    virtual void setPassword(const std::string& password) { m_password = password; }

private:
    static std::string getLanguage();
    /** True when the answer ends the start of the game. */
    bool refuses(const std::string& error);

    std::string m_userName;
    std::string m_password;
};
