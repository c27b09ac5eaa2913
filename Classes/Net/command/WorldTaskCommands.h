#pragma once

#include "Net/command/CommandBase.h"

/**
 * A request about the world tasks. Each reply brings all of them; the views hear of it through the notices of
 * `WorldTaskController`, also when nothing came of it.
 */
class WorldTaskCommand : public CommandBase
{
public:
    void handleNoReply() override;

protected:
    explicit WorldTaskCommand(const std::string& key) : CommandBase(key, {.needsParams = true}) {}
    /** Tells the views. */
    virtual void announce(bool succeeded) = 0;

private:
    void takeAnswer(ValueDict* params) override;
    /** Comes with the tasks that are asked for after a lost reply; null asks for none. */
    virtual const char* noticeAfterLoss() const;
};

class WorldTaskList : public WorldTaskCommand
{
public:
    /** A flag of `UserDefaults`: the panel has just opened, and may begin with the tasks that have ended. */
    static constexpr const char* panelOpenedKey = "WorldTaskPopView";

    /** Without a notice the offers are shown. */
    explicit WorldTaskList(const char* notice = nullptr);

private:
    void announce(bool succeeded) override;
    const char* noticeAfterLoss() const override { return nullptr; }

    const char* m_notice;
};

/** The gold is the price that the player has seen, 0 while it is free. */
class WorldTaskAccept : public WorldTaskCommand
{
public:
    WorldTaskAccept(const std::string& uuid, int gold);

private:
    void announce(bool succeeded) override;
};

class WorldTaskGiveUp : public WorldTaskCommand
{
public:
    explicit WorldTaskGiveUp(const std::string& uuid);

private:
    void announce(bool succeeded) override;
    const char* noticeAfterLoss() const override;
};

class WorldTaskGetReward : public WorldTaskCommand
{
public:
    explicit WorldTaskGetReward(const std::string& uuid);

private:
    void announce(bool succeeded) override;
    const char* noticeAfterLoss() const override;
};

/** New offers in place of the old. */
class WorldTaskRefresh : public WorldTaskCommand
{
public:
    explicit WorldTaskRefresh(int gold);

private:
    void announce(bool succeeded) override;
};
