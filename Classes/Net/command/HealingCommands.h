#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** The soldiers, the wounded, the gold and the resources of a reply about healing. */
class TreatResultParser
{
public:
    static void parseResult(const std::string& key, ValueDict* data);
};

/** Heals in the hospital's queue. `counts` are by soldier id; with `isBuyRes` 1, gold pays what is missing.
 */
class TreatStartCommand : public CommandBase
{
public:
    TreatStartCommand(ValueDict* counts, int isBuyRes);

private:
    void take(ValueDict* params) override;

    const CCSafeObject<ValueDict> m_counts;
};

/** Heals at once, for gold. */
class TreatStartUseGoldCommand : public CommandBase
{
public:
    explicit TreatStartUseGoldCommand(ValueDict* counts);

private:
    void take(ValueDict* params) override;
};

/** The healing's time is over. */
class TreatEndCommand : public CommandBase
{
public:
    explicit TreatEndCommand(const std::string& queueUuid);

private:
    void take(ValueDict* params) override;
};

/** The screens cancel through the queue, not with this. */
class TreatCancelCommand : public CommandBase
{
public:
    TreatCancelCommand();

private:
    void take(ValueDict* params) override;
};
