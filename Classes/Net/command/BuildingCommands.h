#pragma once

#include "Net/command/CommandBase.h"
#include "Net/command/PaysAhead.h"

#include <string>

/** Asks how all buildings really stand, after one of them went another way than the game had thought. */
class FunBuildAllCommand : public CommandBase
{
public:
    FunBuildAllCommand() : CommandBase("build.info") {}

private:
    void takeAnswer(ValueDict* params) override;
};

/**
 * What is asked of a building that stands: "build.upgrade", "build.destroy", "build.collect", and for the
 * dragon valley "d.build.upgrade", "dFood.collect" and "dGold.collect". Gold mode 0 spends none, 1 pays for
 * all and ends the work at once, 2 pays only for what is missing.
 */
class FunBuildCommand : public CommandBase, public PaysAhead
{
public:
    /** Of the valley's requests, only "build.destroy" has no key here. */
    FunBuildCommand(const std::string& uuid, const std::string& command, int goldMode, int upStar,
                    int buildKey = 0);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
    void refillStore() const;
    void collected(ValueDict* params) const;

    const int m_goldMode;
    const int m_buildKey;
    const double m_storedSince; // its output, when it was asked
};

/** A new building: "build.create", or "d.build.create" in the dragon valley. */
class FunBuildCreate : public CommandBase, public PaysAhead
{
public:
    FunBuildCreate(int itemId, int pos, const std::string& command, int goldMode);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;

    const int m_goldMode;
    const int m_buildKey;
};

/** A tap that hurries the work on a building, for stamina. */
class SpeedUpCommand : public CommandBase
{
public:
    SpeedUpCommand(const std::string& queueUuid, const std::string& uuid, const std::string& buildId);

private:
    void takeAnswer(ValueDict* params) override;
};

/** A tap that takes resources out of a building, for stamina. */
class ClickResBuildCommand : public CommandBase
{
public:
    ClickResBuildCommand(const std::string& uuid, const std::string& buildId);

private:
    void takeAnswer(ValueDict* params) override;
};

/**
 * Boosts what a resource building yields, with an item or with gold. Who sends it has already shown the
 * boost and taken the item; both are undone here when the server refuses.
 */
class BuildingAddOutPutCommand : public CommandBase
{
public:
    /** The goods are an item's uuid, "" for gold. */
    BuildingAddOutPutCommand(const std::string& uuid, int buildKey, const std::string& goods);
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
    void giveItemBack() const;

    const int m_buildKey;
    const std::string m_goods;
};
