#pragma once

#include "Net/command/CommandBase.h"

/**
 * A request about an alliance. These differ mostly in who hears of the outcome, and how: each says so beside
 * its key, and overrides `accept` or `refuse` only for what it does besides.
 *
 *     AllianceKickMemberCommand::AllianceKickMemberCommand()
 *         : AllianceCommand("al.kick", {.error = textDialog, .success = bare})
 */
class AllianceCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    /** What the player sees of an "errorCode". */
    enum Error
    {
        logged,
        textDialog,
        textHint,
        codeDialog, // as it came
        ignored     // the reply counts as a success
    };
    /** What a callback gets. Its result has the code 0 also after a refusal: the data tell them apart. */
    enum Callback
    {
        uncalled,
        bare,
        withParams
    };
    struct Manner
    {
        Error error = logged;
        Callback failure = uncalled;
        Callback success = uncalled;
    };

    AllianceCommand(const std::string& key, const Manner& manner) : CommandBase(key), m_manner(manner) {}

    /** Calls the success callback as the manner says. */
    virtual void accept(ValueDict* params);
    /** Shows the error and calls the fail callback as the manner says. */
    virtual void refuse(const std::string& code, ValueDict* params);

    void succeedWith(RefObject* data) { callSuccess(NetResult::createWithSuccess(data)); }
    void failWith(RefObject* data) { callFail(NetResult::create(NetResult::success, data)); }
    /** A parameter of this request. */
    std::string asked(const char* key) { return getData()->getText(key); }
    void putUnlessEmpty(const char* key, const std::string& value);

    /** The map shows who is an ally. */
    static void reloadWorldMap();

private:
    const Manner m_manner;
};
