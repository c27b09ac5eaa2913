#pragma once

#include "Net/command/CommandBase.h"

class ValueArray;

// What the player did, reported to the server, and small requests beside the log-in data.

/** Something that a feature records under its own type. */
class DataRecordCommand : public OneWayCommand
{
public:
    explicit DataRecordCommand(int type, ValueArray* param = nullptr, ValueArray* data = nullptr);
};

/** A step of the tutorial. */
class GuideRecordCommand : public OneWayCommand
{
public:
    explicit GuideRecordCommand(const std::string& step);
};

/** The push messages that the shell saw come and saw opened; it may forget them after the reply. */
class PushRecordCommand : public CommandBase
{
public:
    PushRecordCommand(const std::string& received, const std::string& opened);

private:
    void takeAnswer(ValueDict* params) override;
};

/** A tap on an offer of the gold store. */
class PayRecordCommand : public CommandBase
{
public:
    explicit PayRecordCommand(const std::string& exchangeId);

    /**
     * One waits for its reply; set by the purchase flow, which sends no other meanwhile. After a lost reply
     * that is so until the app starts again.
     */
    static bool isSendRecord;

private:
    void takeAnswer(ValueDict* params) override;
};

/** Which common resource packs there are. */
class DRConfigCommand : public CommandBase
{
public:
    DRConfigCommand();

private:
    void takeAnswer(ValueDict* params) override;
};

/** A request of the scripts, which find its reply under the same key. */
class LuaCommand : public CommandBase
{
public:
    LuaCommand(const std::string& key, ValueDict* params);
    bool handleRecieve(ValueDict* reply) override;
    /** A script decides by itself how often it asks. */
    CheckType getCheckType() override { return CheckType::never; }

private:
    CCSafeObject<ValueDict> m_params;
};
