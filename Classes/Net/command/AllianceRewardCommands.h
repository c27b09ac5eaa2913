/*
 * Declares the requests for gifts and rewards. The three gift classes work on one shared map,
 * which showing the gifts has to fill before opening can mark an entry; the other four classes
 * only send.
 */
#pragma once

#include "Net/command/AllianceCommand.h"

// Gifts, the daily sign-in and the rewards for contributing.

/** Fills the manager's `giftMap`. */
class AllianceShowGiftCommand : public AllianceCommand
{
public:
    AllianceShowGiftCommand();

private:
    void take(ValueDict* params) override;
};

// Leaves the gift in the map and sets its valid to 0.
class OpenAllianceGiftCommand : public AllianceCommand
{
public:
    explicit OpenAllianceGiftCommand(const std::string& giftId);

private:
    void take(ValueDict* params) override;
};

// Takes the gift out of the map and posts a notice.
class ClearAllianceGiftCommand : public AllianceCommand
{
public:
    explicit ClearAllianceGiftCommand(const std::string& giftId);

private:
    void take(ValueDict* params) override;
};

class AllianceSignCommand : public AllianceCommand
{
public:
    AllianceSignCommand();
};

class AllianceSignGetGiftCommand : public AllianceCommand
{
public:
    AllianceSignGetGiftCommand();
};

class AllianceSignReceiveRewardCommand : public AllianceCommand
{
public:
    explicit AllianceSignReceiveRewardCommand(const std::string& condition);
};

class AllianceContriReceiveRewardCommand : public AllianceCommand
{
public:
    explicit AllianceContriReceiveRewardCommand(int stage);
};
