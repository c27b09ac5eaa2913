#pragma once

#include "Net/command/CommandBase.h"

/** An identity outside the game by which its account is found again. Only one of them is filled. */
struct OutsideAccount
{
    enum Operation
    {
        bind = 1,
        switchTo = 2,
        goOn = 3
    };

    std::string googlePlay{};
    std::string facebook{};
    std::string deviceId{};
    std::string mail{};
    std::string pass{}; // the mail's
    int optType = bind;
    std::string googleAccountName{};
    std::string facebookAccountName{};
    std::string bindPf{}; // another platform, such as "vk"
    std::string bindId{};
    std::string bindName{};
};

/**
 * Binds the game's account to an outside identity or, when that one has an account already, offers to play on
 * with it. Tells the views "UserBindOK", or "UserBindCancel" with what was not bound.
 */
class UserBindCommand : public CommandBase
{
public:
    explicit UserBindCommand(const OutsideAccount& account);
    void handleNoReply() override;

    // The dialogs' answers
    void changeAccountOKCallback();
    void onEnterFrame(float seconds);
    void changeAccountSecondOKCallback();
    void changeAccountCancelCallback();
    void continueAccountOKCallback();
    void cancelContinueAccountOKCallback() { changeAccountCancelCallback(); }

private:
    /** The game's account that the identity has already. */
    struct Target
    {
        std::string gameUid;
        std::string ip;
        int port = 0;
        std::string zone;
        std::string uuid;
    };

    void takeAnswer(ValueDict* params) override;
    void fail();
    void offerSwitch(ValueDict* params);
    void rejectStatus(int status);
    void storeBinding();

    const OutsideAccount m_account;
    Target m_target;
};

/** Removes a binding: 0 device, 1 Facebook, 2 and 4 the store's account, 3 mail, else the platform's number.
 */
class UserBindCancelCommand : public CommandBase
{
public:
    explicit UserBindCancelCommand(const std::string& type);

private:
    void take(ValueDict* params) override;
    void forgetBinding() const;

    std::string m_type;
};

/** This device leaves its account. */
class UserCleanPostCommand : public OneWayCommand
{
public:
    UserCleanPostCommand() : OneWayCommand("user.clean.post") {}
};

/** The device's advertising id. */
class UserBindGaidCommand : public OneWayCommand
{
public:
    explicit UserBindGaidCommand(const std::string& gaid);
};

/** Starts a new account on this device. The server may want a second confirmation: "msg_ret_waring_acc". */
class NewACCCommand : public CommandBase
{
public:
    /** `old` is 1 to stay on this server; level 2 confirms. */
    NewACCCommand(int old, int level);

private:
    void takeAnswer(ValueDict* params) override;
};
