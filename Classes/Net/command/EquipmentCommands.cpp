/*
 * Sends orders about equipment and materials and routes the replies to the `EquipmentController`.
 * One class serves wearing, breaking and selling, and tells them apart by the command key.
 * Material orders also share a list of ids under way: an order enters it when constructed and
 * leaves it when destroyed, so the count follows the lifetime of the objects.
 */
#include "Net/command/EquipmentCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/FailureNotice.h"
#include "controller/EquipmentController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"

#include <set>

static EquipmentController* equipment()
{
    return EquipmentController::getInstance();
}

// The replaced piece is not sent; it is kept so that the controller can be told of it when the
// put-on is answered.
EquipmentCommand::EquipmentCommand(const std::string& uuid, const std::string& key,
                                   const std::string& replacedUuid)
    : CommandBase(key), m_uuid(uuid), m_replacedUuid(replacedUuid)
{
    putParam("uuid", uuid);
}

/** Whoever waits for the answer is free again. */
void EquipmentCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    // Wearing and taking off end with `closeView`; breaking and selling both end with
    // `breakFailed`.
    const bool isAboutWearing = getCommand() == putOn || getCommand() == takeOff;
    post(isAboutWearing ? EquipmentController::closeView : EquipmentController::breakFailed);
}

void EquipmentCommand::takeAnswer(ValueDict* params)
{
    const std::string& key = getCommand();
    // The key is a `std::string`, so this compares the text and not the pointers. A key other than
    // these four has its reply ignored.
    if (key == putOn)
        equipment()->retPutOnEquipment(params, m_uuid, m_replacedUuid);
    else if (key == takeOff)
        equipment()->retTakeOffEquipment(params, m_uuid);
    else if (key == breakDown)
        equipment()->retDesEquipment(params, m_uuid);
    else if (key == sell)
        equipment()->retSellLongEquipment(params, m_uuid);
}

EquipmentCreateCommand::EquipmentCreateCommand(const std::string& uuid, const std::string& itemId,
                                               const std::vector<int>& tools, int gold)
    : CommandBase("equipment.create"), m_uuid(uuid), m_tools(tools)
{
    putParam("uuid", uuid);
    putParam("itemId", itemId);
    putParam("gold", gold);
    putParam("tools", BoxedIntArray::create(tools));
    // Whoever waits for the forging hears of a failure through this notification.
    setFailCallback(postWhenFailed(EquipmentController::createFailed));
}

void EquipmentCreateCommand::takeAnswer(ValueDict* params)
{
    equipment()->retCreateEquipment(params, m_uuid, m_tools);
}

HavestEquipCommand::HavestEquipCommand(const std::string& queueUuid) : CommandBase("equip.q.finish")
{
    putParam("qUUID", queueUuid);
}

void HavestEquipCommand::takeAnswer(ValueDict* params)
{
    equipment()->retFinishCrtEquip(params);
}

// A multiset, because the same material can be ordered several times at once and each order has to
// count.
static std::multiset<int>& materialsUnderWay()
{
    static std::multiset<int> ids;
    return ids;
}

MaterialCreateCommand::MaterialCreateCommand(const std::string& itemId, int type)
    : CommandBase("material.create"), m_itemId(wholeOf(itemId)), m_type(type)
{
    materialsUnderWay().insert(m_itemId);
    // Materials are named by their id alone; the search through the bag below is for pieces only.
    if (type != ofPieces)
    {
        putParam("material", itemId);
        return;
    }
    constexpr size_t needed = 4;
    std::string uuids;
    for (const auto& [uuid, id] : equipment()->m_bagEquips)
    {
        // Takes the first four pieces with the wanted id and passes over the rest. The comma is
        // left out before the first, giving "a,b,c,d". With only three matches `equips` is not
        // sent.
        if (id != wholeOf(itemId) || m_equipUuids.size() == needed)
            continue;
        uuids += (m_equipUuids.empty() ? "" : ",") + uuid;
        m_equipUuids.push_back(uuid);
    }
    if (m_equipUuids.size() == needed)
        putParam("equips", uuids);
    once(); // the pieces stay in the bag until the reply
}

MaterialCreateCommand::~MaterialCreateCommand()
{
    // `extract` removes a single entry, where `erase` by value would remove them all. With two
    // orders for one id, the end of the first leaves a count of 1.
    materialsUnderWay().extract(m_itemId);
}

int MaterialCreateCommand::countUnderWay(int itemId)
{
    return static_cast<int>(materialsUnderWay().count(itemId));
}

void MaterialCreateCommand::takeAnswer(ValueDict* params)
{
    if (m_type != ofPieces)
        equipment()->retMaterialCreate(params);
    else if (params->has("equipAdd"))
    {
        // The used pieces leave the bag only when the reply brings the new one; without `equipAdd`
        // the bag stays as it is. The post comes last, so listeners see the finished exchange.
        equipment()->addEquip(params->getArray("equipAdd"));
        for (const std::string& uuid : m_equipUuids)
            equipment()->m_bagEquips.erase(uuid);
        m_equipUuids.clear();
        post(EquipmentController::materialCreateEnd);
    }
}

void getScrollEquipInfoCommand::takeAnswer(ValueDict* params)
{
    equipment()->getScrollInfoEnd(params);
}

setScrollEquipSwitchCommand::setScrollEquipSwitchCommand(int setting) : CommandBase("equip.scroll")
{
    putParam("setting", setting);
}

void setScrollEquipSwitchCommand::takeAnswer(ValueDict* params)
{
    // The player's setting follows the server's reply, not the value that was asked for.
    params->read("scrollEquip", player().scrollEquip);
}
