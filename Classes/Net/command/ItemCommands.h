#pragma once

#include "Net/command/CommandBase.h"

class VoidCallback;

// Using and buying items. What a reply says goes to the `ToolController`.

class ToolUseCommand : public CommandBase
{
public:
    /** `replace` ends a lasting effect that the item's own excludes. */
    ToolUseCommand(const std::string& key, const std::string& uuid, int count, const std::string& dragonUuid,
                   bool replace);

private:
    void takeAnswer(ValueDict* params) override;

    const std::string m_dragonUuid;
};

/** "item.buy" for gold, "crystal.buy" for dragon crystal. */
class ToolBuyCommand : public CommandBase
{
public:
    ToolBuyCommand(const std::string& key, int itemId, int count, bool quiet, int batch,
                   VoidCallback* onDone);

private:
    void takeAnswer(ValueDict* params) override;

    const int m_itemId;
    const int m_count;
    const bool m_quiet;
    const CCSafeObject<VoidCallback> m_onDone;
};

class ToolHotBuyCommand : public CommandBase
{
public:
    ToolHotBuyCommand(int itemId, int count, int price, VoidCallback* onDone);

private:
    void takeAnswer(ValueDict* params) override;

    const int m_itemId;
    const CCSafeObject<VoidCallback> m_onDone;
};

/** The offers of the hour. */
class ToolHotGetCommand : public CommandBase
{
public:
    ToolHotGetCommand();

private:
    void takeAnswer(ValueDict* params) override;
};
