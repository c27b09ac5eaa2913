/*
 * Keeps `ToolController`'s table of status items in step with the server: one command rebuilds it
 * from a list, the other takes the city skin out once the server has agreed. A refused removal
 * leaves the table alone.
 */
#include "Net/command/StatusCommands.h"

#include "controller/ToolController.h"
#include "model/GlobalData.h"

ShowStatusItemCommand::ShowStatusItemCommand() : CommandBase("show.status.item", {.success = bare}) {}

void ShowStatusItemCommand::take(ValueDict* params)
{
    auto& items = ToolController::getInstance()->m_statusItems;
    // Old entries go first, or an effect that the reply no longer lists would linger. Of two items
    // with the same "type2" the later one stays.
    items.clear();
    for (ValueDict* item : params->records("statusItems"))
        items[item->getInt("type2")] = item;
}

CancelStatusItemCommand::CancelStatusItemCommand(int statusId)
    : CommandBase("status.remove", {.success = bare}), m_statusId(statusId)
{
    putParam("statusId", statusId);
}

void CancelStatusItemCommand::take(ValueDict* /*params*/)
{
    constexpr int citySkin = 100;
    GlobalData::shared()->statusEndTimes.erase(m_statusId);
    // The end time is filed under the id that was sent, but the item under the fixed skin type, so
    // the two erasures use different keys.
    ToolController::getInstance()->m_statusItems.erase(citySkin);
    ToolController::getInstance()->resetMaincityCustom(0);
}

void CancelStatusItemCommand::refuse(const std::string& code, ValueDict* params)
{
    CommandBase::refuse(code, params);
    ToolController::getInstance()->checkMaincityCustom(); // the skin stays
}
