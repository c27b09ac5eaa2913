#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** Redeems a gift code; "result" says how that went. */
class CDkeyRewardCommand : public CommandBase
{
public:
    explicit CDkeyRewardCommand(const std::string& code);
};

/** Which kinds of notices the server sends to the device, and with what sound. */
class PushSettingCommand : public CommandBase
{
public:
    PushSettingCommand(int type, int status, int audio);

private:
    /**
     * The setting is the one that was sent, also when log-in data have come in between, but not when the
     * player has changed it again.
     */
    void take(ValueDict* params) override;

    int m_type;
    int m_status;
    int m_audio;
    int m_number; // among the orders for its type
};

/** A letter to the makers of the game. */
class SuggestionCommand : public CommandBase
{
public:
    explicit SuggestionCommand(const std::string& contents);
};

/** The questions of the survey. */
class TestFeedBackCommand : public CommandBase
{
public:
    /** With the reply's "params". */
    static constexpr const char* answered = "TESTFEEDBACK_CMDBACK";

    TestFeedBackCommand() : CommandBase("suggestion.get") {}

private:
    void take(ValueDict* params) override;
};

/** An answer to one of them. */
class TestFeedBackSaveCommand : public CommandBase
{
public:
    TestFeedBackSaveCommand(const std::string& version, int index, const std::string& suggestion,
                            const std::string& name, int serverId);
};
