#pragma once

#include "Net/command/CommandBase.h"

/**
 * Spins the wheel, or turns a card. The lottery's notice of that mode tells how it ended: a refusal too as a
 * success whose data have an "errorCode", a time-out as `NetResult::noReply`.
 */
class LotteryActCommand : public CommandBase
{
public:
    /** A spin has the position -1. With `useGold` 1, gold pays for the chips or diamonds that are missing. */
    LotteryActCommand(int position, int useGold, int mode);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
    void handleRecieve1(ValueDict* params);
    void handleRecieve2(ValueDict* params);

    int m_position;
    int m_mode;
};

/** Gives up the cards that are left. */
class LotteryCanCelCmd : public OneWayCommand
{
public:
    LotteryCanCelCmd() : OneWayCommand("lottery.cancel") {}
};

/** Buys chips. */
class LotteryBuyCmd : public CommandBase
{
public:
    LotteryBuyCmd() : CommandBase("lottery.buy") {}

private:
    void takeAnswer(ValueDict* params) override;
};
