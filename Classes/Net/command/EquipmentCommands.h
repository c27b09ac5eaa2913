#pragma once

#include "Net/command/CommandBase.h"

#include <string>
#include <vector>

// What a reply says goes to the `EquipmentController`.

/** What is asked of one piece. A put-on takes the replaced one off; the server finds that by itself. */
class EquipmentCommand : public CommandBase
{
public:
    static constexpr const char* putOn = "equip.putOn";
    static constexpr const char* takeOff = "equip.takeOff";
    static constexpr const char* breakDown = "equipment.break";
    static constexpr const char* sell = "dragonshard.sell";

    EquipmentCommand(const std::string& uuid, const std::string& key, const std::string& replacedUuid = "");
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;

    const std::string m_uuid;
    const std::string m_replacedUuid;
};

/** Forges a kind from materials and its base piece, if any. With gold 1, gold pays what is missing. */
class EquipmentCreateCommand : public CommandBase
{
public:
    EquipmentCreateCommand(const std::string& uuid, const std::string& itemId, const std::vector<int>& tools,
                           int gold);

private:
    void takeAnswer(ValueDict* params) override;

    const std::string m_uuid;
    const std::vector<int> m_tools;
};

/** The queues' tick asks each second; only one for a queue is under way. */
class HavestEquipCommand : public CommandBase
{
public:
    explicit HavestEquipCommand(const std::string& queueUuid);

private:
    void takeAnswer(ValueDict* params) override;
};

/** Four of a colour make one of the next: pieces of the bag, or materials. */
class MaterialCreateCommand : public CommandBase
{
public:
    static constexpr int ofPieces = 1;

    MaterialCreateCommand(const std::string& itemId, int type);
    ~MaterialCreateCommand() override;

    /** How many orders for this one have not been answered. */
    static int countUnderWay(int itemId);

private:
    void takeAnswer(ValueDict* params) override;

    const int m_itemId;
    const int m_type;
    std::vector<std::string> m_equipUuids;
};

class getScrollEquipInfoCommand : public CommandBase
{
public:
    getScrollEquipInfoCommand() : CommandBase("ep.bc.info") {}

private:
    void takeAnswer(ValueDict* params) override;
};

/** Switches the forging broadcast on with 1, off with 0. */
class setScrollEquipSwitchCommand : public CommandBase
{
public:
    explicit setScrollEquipSwitchCommand(int setting);

private:
    void takeAnswer(ValueDict* params) override;
};
