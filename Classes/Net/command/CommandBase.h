#pragma once

#include "Ext/CCSafeObject.h"
#include "Ext/Everyday.h"
#include "Net/NetResult.h"
#include "engine/base/ValueDict.h"
#include "model/PlayerInfo.h"

#include <string>

class ObjectCallback;

/** When a new command is dropped because a like one still waits for its reply. */
enum class CheckType
{
    never = 0,
    sameKey = 1,
    sameValues = 2 // the same key, and the values of the check dictionary
};

/**
 * One request to the game server. A feature derives its own, makes one with `new`, and sends it:
 *
 *     auto* command = new ItemBuyCommand(itemId, count);
 *     command->setCallback(ObjectCallback::create(this, &ItemView::onBought));
 *     command->sendAndRelease();
 *
 * Each callback runs at most once, with a NetResult. It keeps its target alive; who leaves earlier calls
 * `NetController::cancelForTarget`.
 */
class CommandBase : public RefObject
{
public:
    explicit CommandBase(const std::string& key, CheckType type = CheckType::never,
                         ValueDict* check = nullptr);
    ~CommandBase() override;
    CommandBase(const CommandBase&) = delete;
    CommandBase& operator=(const CommandBase&) = delete;

    /**
     * Takes the reply and returns true, or returns false and touches nothing when it is another command's.
     * Its "params" go to `takeAnswer`.
     */
    virtual bool handleRecieve(ValueDict* reply);
    /**
     * The time is out, or the connection lost: the fail callback hears of it. A command that has locked
     * something frees it here. What the server has done is unknown, so nothing is given back or asked again.
     */
    virtual void handleNoReply();
    /**
     * It was not sent, as a like one waits (see `once`): the fail callback hears of a refusal without a text.
     * A command that has taken something in advance gives it back here.
     */
    virtual void handleDouble();

    /**
     * One tap is one order: while such a command with the same values waits for its reply, this one isn't
     * sent. Most have it from the table in `Net/Orders.cpp`; whoever sends one says it where it depends.
     * Where one value tells the orders apart, name it, after it was put.
     */
    void once();
    void once(const std::string& value);

    virtual void send();
    void sendAndRelease();
    /** Runs after a success and after a failure. */
    void setCallback(ObjectCallback* callback);
    /** No callback will run; the reply is still taken. */
    void cancel() { setCallback(nullptr); }

    /** The server takes whole numbers, flags, floats, texts, dictionaries, arrays; no doubles. */
    void putParam(const std::string& key, RefObject* value);
    void putParam(const std::string& key, const std::string& value);
    void putParam(const std::string& key, const char* value);
    void putParam(const std::string& key, int value);
    void putParam(const std::string& key, long value);
    void putParam(const std::string& key, long long value);
    void putParam(const std::string& key, bool value);
    void putParam(const std::string& key, float value);
    void putParam(const std::string& key, double value) = delete;

    void callSuccess(NetResult* result);
    /** As a rule with a NetResult; some commands tell more. */
    void callFail(RefObject* result);

    /** Whether the reply has this command's key. */
    virtual bool checkCmd(ValueDict* reply);
    /** The reply's "params", never missing; null for another's reply and for an error, which the player sees.
     */
    virtual ValueDict* getParams(ValueDict* reply);

    virtual const std::string& getCommand() { return m_command; }
    virtual void setCommand(const std::string& key) { m_command = key; }
    virtual ValueDict* getData() { return m_data; }
    virtual void setData(ValueDict* data) { m_data = data; }
    virtual CheckType getCheckType() { return m_checkType; }
    virtual void setCheckType(CheckType type) { m_checkType = type; }
    virtual ValueDict* getCheckDict() { return m_checkDict; }
    virtual void setCheckDict(ValueDict* check) { m_checkDict = check; }
    /** Seconds of the device's clock; 0 before it was sent. */
    virtual long getTimeSended() { return m_timeSended; }
    virtual void setTimeSended(long seconds) { m_timeSended = static_cast<int>(seconds); }
    virtual ObjectCallback* getSuccessCallback();
    virtual void setSuccessCallback(ObjectCallback* callback);
    virtual ObjectCallback* getFailCallback();
    virtual void setFailCallback(ObjectCallback* callback);

protected:
    /** What the player sees of an "errorCode". */
    enum Error
    {
        logged,
        textDialog,
        textHint,
        codeDialog // some codes are words, and shown as they came
    };
    /** What a callback gets. A refusal's result has the code 0, except with its error. */
    enum Callback
    {
        uncalled,
        bare,
        withParams,
        withError
    };
    /**
     * Commands differ mostly in who hears of the outcome, and how: each says so beside its key, and overrides
     * `take` or `refuse` only for what it does besides.
     *
     *     KingdomBannerCommand() : CommandBase("kingdom.banner", {.failure = bare, .success = withParams})
     */
    struct Manner
    {
        Error error = logged;
        Callback failure = uncalled;
        Callback success = uncalled;
        bool needsParams = false; // a reply without "params" is another's
    };
    static const Manner usual;  // a refusal opens a dialog, and each callback hears of its end
    static const Manner hinted; // the same with a hint
    static const Manner silent; // the same without a word

    CommandBase(const std::string& key, const Manner& manner);

    /**
     * Gets every answer's "params". A refusal goes to `refuse`, all else to `take` and the success callback;
     * an override does all of that itself, or calls this one.
     */
    virtual void takeAnswer(ValueDict* params);
    /** Gets the "params" of a success, ahead of the success callback, unless it calls that one itself. */
    virtual void take(ValueDict* /*params*/) {}
    /** Shows the error and calls the fail callback as the manner says. */
    virtual void refuse(const std::string& code, ValueDict* params);
    /** Empty when the reply has none. */
    static ValueDict* paramsOf(ValueDict* reply);
    /** The text of a server's error code. */
    static void showError(const std::string& code, Error notice = textDialog);

private:
    std::string m_command;
    const Manner m_manner;
    CCSafeObject<ValueDict> m_data;
    CheckType m_checkType = CheckType::never;
    CCSafeObject<ValueDict> m_checkDict;
    int m_timeSended = 0;
    CCSafeObject<ObjectCallback> m_successCallback;
    CCSafeObject<ObjectCallback> m_failCallback;
};

/** What the game only tells the server: no answer has an effect, and no callback hears of one. */
class OneWayCommand : public CommandBase
{
public:
    using CommandBase::CommandBase;

private:
    void takeAnswer(ValueDict* /*params*/) final {}
};
