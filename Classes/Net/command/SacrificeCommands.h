#pragma once

#include "Net/command/CommandBase.h"

/** Asks how the prayers stand. */
class SacrificeGetCommand : public CommandBase
{
public:
    /** Also the notice of its success, without an object. */
    static constexpr const char* key = "user.pray.info";

    SacrificeGetCommand();

private:
    void take(ValueDict* params) override;
};

/** Prays for a kind of resource, with the price and the amount that the player has seen. */
class SacrificeBuyCommand : public CommandBase
{
public:
    /** Also the notice of its success, with the texts "hint" (the multiplier), "resource" and "num". */
    static constexpr const char* key = "user.pray";

    SacrificeBuyCommand(int resource, int gold, int num);

private:
    void take(ValueDict* params) override;
};
