/*
 * Decides whether an item can be used now and sends its use to the server. useTool is the way in:
 * after the checks it either books the use here, when the caller sends a command of its own, or
 * hands it to sendUse. A status that meets a running one may first raise a question; the use then
 * waits in m_pendingUse and m_pendingReplace until onOkUse sends it. The changes of name and
 * portrait take the local way and add a callback that gives the item back.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Net/command/GiveBack.h"
#include "Net/command/ItemCommands.h"
#include "Net/command/ProfileCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/UseResToolView.h"

namespace
{
/** A row of the statuses; empty for an unknown one. */
CCSafeObject<ValueDict> statusRow(const std::string& id)
{
    // An empty row in place of null lets the callers read from it without a check.
    ValueDict* row = LocalController::shared()->DBXMLManager()->findObject(id);
    return row ? row : ValueDict::create();
}
} // namespace

/** What the player reads when the item can't be used now; "" when it can. */
std::string ToolController::whyNotUsable(ToolInfo& tool)
{
    auto* city = FunBuildController::getInstance();
    const bool isResource = tool.type == ToolInfo::resource;
    // The levels are tried in this order, and 0 stands for no demand. An iron item with the limit
    // 5 and iron opening at 10 passes the first in a city of level 7, but is refused with the 10
    // in the text.
    const int neededLevels[] = {tool.limitLv,
                                isResource && tool.type2 == UseResToolView::iron ? city->m_ironOpenLv : 0,
                                isResource && tool.type2 == UseResToolView::stone ? city->m_stoneOpenLv : 0};
    if (tool.type == ToolInfo::status && tool.type2 == ToolInfo::peaceStatus &&
        QueueController::getInstance()->checkMarchStatus())
        return localText("101439");
    for (const int level : neededLevels)
        if (city->getMainCityLv() < level)
            return localText("104917", {CC_ITOA(level), tool.getName()});
    const WorldController* world = WorldController::getInstance();
    // At the maximum the item would bring nothing, so reaching it is enough to refuse.
    if (isResource && tool.type2 == UseResToolView::stamina &&
        world->currentStamina >= GlobalData::shared()->worldConfig.staminaMax)
        return localText("103746");
    return "";
}

bool ToolController::canUseNow(int itemId)
{
    const std::string reason = whyNotUsable(getToolInfoById(itemId));
    // Asking also tells the player why not, so a caller needs no message of its own.
    if (!reason.empty())
        CCCommonUtils::flyHint("", "", reason);
    return reason.empty();
}

bool ToolController::useTool(int itemId, int count, bool send, bool skipOverlapCheck, bool replace)
{
    ToolInfo& tool = getToolInfoById(itemId);
    if (tool.getCNT() < count)
        return false;
    if (!canUseNow(itemId))
        return false;
    // Books the use at once and sends nothing; the caller's own command must tell the server. The
    // question about a running status is skipped on this way.
    if (!send)
    {
        tool.setCNT(tool.getCNT() - count);
        tellUsed(itemId);
        post(toolChange);
        post(refreshToolData, itemId);
        return true;
    }
    if (tool.type == ToolInfo::status && !skipOverlapCheck)
    {
        // Both fields are filled before the check, as the dialog that it may open answers through
        // onOkUse, which reads them.
        m_pendingUse = itemId;
        m_pendingReplace = replace = true;
        // True means that a dialog is open, be it a question or a refusal. Nothing has been sent
        // yet, hence the false for the caller.
        if (checkUseStateTool(itemId, VoidCallback::create(this, &ToolController::onOkUse)))
        {
            post(toolChange);
            return false;
        }
    }
    // These kinds replace a running status also when the check above was skipped.
    if (tool.type2 == ToolInfo::freeBuffStatus || tool.type2 == ToolInfo::citySkinStatus ||
        tool.type2 == ToolInfo::soldierLookStatus)
        m_pendingReplace = replace = true;
    sendUse(tool, count, replace);
    return true;
}

void ToolController::sendUse(ToolInfo& tool, int count, bool replace)
{
    auto* command = new ToolUseCommand("item.use", tool.uuid, count, "", replace);
    if (tool.type == ToolInfo::status)
        command->once("uuid"); // a second shield would replace the first
    command->setFailCallback(ObjectCallback::create(this, &ToolController::useLost));
    command->sendAndRelease();
}

/** Nothing was used up here. Who waits for the reply may go on. */
void ToolController::useLost(RefObject* /*result*/)
{
    GameController::getInstance()->removeWaitInterface();
    post(refreshToolData);
}

/** The first one at work of those that exclude each other; 0 for none. */
int ToolController::getRunningStatus(int group)
{
    // An effect whose end is the present second is over here: the end 1000 counts at 999, but not
    // at 1000. The search with find adds no empty group for an unknown number.
    const auto& ends = GlobalData::shared()->statusEndTimes;
    const auto statuses = m_statusGroups.find(group);
    if (statuses != m_statusGroups.end())
        for (const int id : statuses->second)
            if (const auto end = ends.find(id); end != ends.end() && end->second > worldTime())
                return id;
    return 0;
}

bool ToolController::checkUseStateTool(int itemId, VoidCallback* onConfirm, int price)
{
    // With any other overlap value no running status is looked for, and the item is used without a
    // question.
    enum Overlap
    {
        strongerWins = 0,
        otherKindAsks = 2
    };
    const auto& paras = getToolInfoById(itemId).paras;
    const auto first = paras.find(1);
    const CCSafeObject<ValueDict> wanted = statusRow(first == paras.end() ? "" : first->second);
    const int overlap = wanted->getInt("overlap");
    const int group = wanted->getInt("group");
    // The group without its last two digits tells which statuses exclude each other: 2310 and 2320
    // both belong to 23.
    const int running =
        overlap == strongerWins || overlap == otherKindAsks ? getRunningStatus(group / 100) : 0;
    if (running == 0)
        return false;
    // With a price above 0 the button to confirm shows that price too.
    const auto ask = [=](const char* question)
    {
        if (price > 0)
            YesNoDialog::showButtonAndGold(localText(question), onConfirm, localText("104906"), price, "");
        else
            YesNoDialog::show(localText(question), onConfirm);
    };
    const int runningGroup = statusRow(std::to_string(running))->getInt("group");
    if (overlap == otherKindAsks)
    {
        // The tens digit tells the kind. 2310 and 2315 are both of kind 1 and need no question;
        // 2310 and 2320 differ, so the player is asked.
        if (group / 10 % 10 == runningGroup / 10 % 10)
            return false;
        const int type2 = wanted->getInt("type2");
        ask(type2 == ToolInfo::soldierLookStatus ? "101469"
            : type2 == ToolInfo::citySkinStatus  ? "101468"
                                                 : "101463");
        return true;
    }
    // Without a group for the running status there is nothing to compare, and the use goes ahead.
    if (runningGroup < 1)
        return false;
    // The higher group wins. While 2305 runs, 2303 is only refused, with no way to confirm; 2305
    // itself or 2307 may replace it after a question.
    if (group < runningGroup)
        YesNoDialog::showYesDialog(localText("101433"));
    else
        ask("101432");
    return true;
}

void ToolController::onOkUse()
{
    // Sends a single item, from what useTool noted before the question.
    sendUse(getToolInfoById(m_pendingUse), 1, m_pendingReplace);
}

// A new name or portrait uses up its item at once; when the server refuses, the item comes back.

bool ToolController::useItemChnageName(int itemId, const std::string& name)
{
    auto* command = new ChangeNickNameCommand(name, getToolInfoById(itemId).uuid);
    // The order matters: useTool takes a scroll only when the first test holds. The callback is
    // set only if one was taken, as a refusal would otherwise give back an item that was never
    // spent.
    if (getToolInfoById(itemId).getCNT() > 0 && useTool(ItemId::nameScroll, 1, false))
        command->setFailCallback(giveBackWhenRefused(ItemId::nameScroll));
    command->sendAndRelease();
    return true;
}

bool ToolController::useItemChnagePic(int /*itemId*/, const std::string& pic)
{
    auto* command = new ChangePicCommand(pic);
    // Without a brush in the bag the command still goes out, but there is nothing to give back.
    if (useTool(ItemId::portraitBrush, 1, false))
        command->setFailCallback(giveBackWhenRefused(ItemId::portraitBrush));
    command->sendAndRelease();
    return true;
}
