#pragma once

#include "Net/command/CommandBase.h"

#include <string>

class ValueArray;

/** Lets the items that come with a dragon fly into the bag. */
void takeDragonGifts(ValueArray* rewards);

// The first egg

/** The telephone tells when it hatches. For a new egg, and when it is gone. */
void planEggNotice();

/** Its reply tells how the egg stands. A refusal reaches the fail callback with code 0, after it was shown.
 */
class DragonEggCommand : public CommandBase
{
protected:
    explicit DragonEggCommand(const std::string& key)
        : CommandBase(key, {.error = textDialog, .failure = bare, .success = withParams, .needsParams = true})
    {
    }
};

class GetFirstDragonEggInfoCmd : public DragonEggCommand
{
public:
    GetFirstDragonEggInfoCmd() : DragonEggCommand("get.first.dragon.egg.info") {}
};

class ClickDragonEggCmd : public DragonEggCommand
{
public:
    explicit ClickDragonEggCmd(int isCrit);
};

/** Pays for the egg to cool down at once. */
class BuyFirstDragonCD : public DragonEggCommand
{
public:
    BuyFirstDragonCD() : DragonEggCommand("buy.first.dragon.egg.cooldown") {}
};

/** Fetches what has hatched. */
class GetDragonEggCmd : public CommandBase
{
public:
    GetDragonEggCmd() : CommandBase("fetch.first.dragon.egg") {}

private:
    void take(ValueDict* params) override;
};

// The dragons that the player owns. The key is the caller's.

class DragonFeedCommand : public CommandBase
{
public:
    DragonFeedCommand(const std::string& uuid, const std::string& key);

private:
    void takeAnswer(ValueDict* params) override;
};

class DragonSellCommand : public CommandBase
{
public:
    DragonSellCommand(const std::string& uuid, const std::string& key);

private:
    void takeAnswer(ValueDict* params) override;
};
