/*
 * Sends the player's equipment orders and applies the server's replies. A start method makes its
 * own checks where it has some, such as gold or level, and hands the order to a command; the
 * matching ret method takes the reply. A refusal leaves the piece maps alone, while success moves,
 * adds or erases entries, and notices then tell the views. The ticker follows the same path but
 * fills the line lists in GlobalData.
 */
#include "controller/EquipmentController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/Refusal.h"
#include "Net/command/EquipmentCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/SceneTransition.h"
#include "view/popup/equipment/EquipFinishView.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/popup/equipment/EquipSiteView.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

// What the player asks of his equipment, and what the server answers. Nothing changes before the reply.

// Forging

bool EquipmentController::startCreateEquipment(const std::string& uuid, const std::string& itemId,
                                               const std::vector<int>& tools, int gold)
{
    // When this fails, nothing is sent and the caller gets false. The command is told only whether
    // gold is spent, 1 for an amount above 0, and not the amount.
    if (!hasGold(gold))
        return false;
    (new EquipmentCreateCommand(uuid, itemId, tools, gold > 0 ? 1 : 0))->sendAndRelease();
    return true;
}

void EquipmentController::retCreateEquipment(ValueDict* params, const std::string& uuid,
                                             const std::vector<int>& tools)
{
    if (showsRefusal(params))
        return post(createFailed);
    // Erasing a uuid that the bag does not hold does nothing, so a forging without a base piece
    // needs no case of its own.
    m_bagEquips.erase(uuid);
    // Each entry stands for one unit, so an id listed twice loses two. The count stops at 0.
    for (const int id : tools)
    {
        ToolInfo& material = toolOf(id);
        material.setCNT(std::max(material.getCNT() - 1, 0));
    }
    if (ValueDict* queue = params->getDict("queue"))
        QueueController::getInstance()->addQueueInfo(queue, 0);
    if (ValueDict* resources = params->getDict("resource"))
        GlobalData::shared()->resourceInfo.setResourceData(resources);
    takeGold(params, "gold");
    post(createEnd);
    post(showEquipTips);
}

void EquipmentController::startFinishCrtEquip(const std::string& queueUuid)
{
    (new HavestEquipCommand(queueUuid))->sendAndRelease();
}

bool EquipmentController::isForgeShown()
{
    const PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView();
    return dynamic_cast<const EquipSiteView*>(popup) || dynamic_cast<const EquipmentListView*>(popup) ||
           dynamic_cast<const EquipmentCreateView*>(popup) || dynamic_cast<const EquipNewUseView*>(popup);
}

/** Over the city or the forge at once; other popups are not interrupted. */
static void showForged(int itemId)
{
    EquipFinishView* result = EquipFinishView::create(itemId);
    if (!result)
        return;
    auto* popups = PopupViewController::getInstance();
    if (popups->getCurrViewCount() != 0 && !EquipmentController::isForgeShown())
    {
        popups->pushPop(result);
        return;
    }
    // The site is copied from the open view before closeView is posted, as a listener may close
    // that view in answer.
    if (const auto* site = dynamic_cast<EquipNewUseView*>(popups->getCurrentPopupView()))
    {
        result->setCurPopType(site->m_site);
        post(EquipmentController::closeView);
    }
    openNews(result);
}

void EquipmentController::retFinishCrtEquip(ValueDict* params)
{
    // Both fields are needed for a bag entry; a reply without them changes nothing and shows no
    // result.
    if (!params->has("uuid") || !params->has("itemId"))
        return;
    const int itemId = params->getInt("itemId");
    m_bagEquips[params->getText("uuid")] = itemId;
    auto* queues = QueueController::getInstance();
    if (const int qid = queues->getCanRecQidByType(QueueInfo::forging); qid != QueueController::noQueue)
    {
        const int forge = FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::forge);
        queues->startFinishQueue(qid, false);
        post(FunBuildController::removeState, forge);
    }
    showForged(itemId);
}

// Breaking down and selling

bool EquipmentController::startDesEquipment(const std::string& uuid)
{
    (new EquipmentCommand(uuid, EquipmentCommand::breakDown))->sendAndRelease();
    return true;
}

void EquipmentController::retDesEquipment(ValueDict* params, const std::string& uuid)
{
    if (showsRefusal(params))
        return post(breakFailed);
    LOG_INFO("destroy equipment end");
    m_bagEquips.erase(uuid);
    auto* tools = ToolController::getInstance();
    std::string gains;
    for (const ValueDict* item : params->records("goods"))
    {
        const int id = item->getInt("itemId");
        const int total = item->getInt("count");
        // The reply carries the new total, so the gain must be taken before addTool gets it. With
        // 5 held and a count of 8, the gain is 3 and the text gets "id|3"; further items follow
        // after ";".
        const int gain = total - tools->getToolInfoById(id).getCNT();
        tools->addTool(id, total, item->getText("uuid"));
        gains += (gains.empty() ? "" : ";") + std::to_string(id) + '|' + std::to_string(gain);
    }
    post(bagShowDes, gains);
}

bool EquipmentController::startSellLongEquipment(const std::string& uuid)
{
    (new EquipmentCommand(uuid, EquipmentCommand::sell))->sendAndRelease();
    return true;
}

void EquipmentController::retSellLongEquipment(ValueDict* params, const std::string& uuid)
{
    if (showsRefusal(params))
        return post(breakFailed);
    LOG_INFO("destroy equipment end");
    m_bagEquips.erase(uuid);
    // The reply gives the new total of crystal, not the gain; without it the present amount is
    // passed on.
    UIComponent::getInstance()->updateLongJing(params->getInt("crystal", player().crystal));
    post(bagShowDes);
}

// Wearing

/** False when it is not there. */
static bool movePiece(const std::string& uuid, std::map<std::string, int>& from,
                      std::map<std::string, int>& to)
{
    // Taking the node out first means that a missing piece leaves both maps untouched, and the
    // result tells the caller so.
    const auto piece = from.extract(uuid);
    if (piece)
        to[piece.key()] = piece.mapped();
    return !piece.empty();
}

bool EquipmentController::startPutOnEquipment(const std::string& uuid, const std::string& replacedUuid)
{
    // A level equal to the piece's is enough. The test comes before the request, so a piece too
    // high costs only a hint.
    if (player().level < getPiece(uuid).level)
    {
        hint("119040");
        return false;
    }
    (new EquipmentCommand(uuid, EquipmentCommand::putOn, replacedUuid))->sendAndRelease();
    return true;
}

void EquipmentController::retPutOnEquipment(ValueDict* params, const std::string& uuid,
                                            const std::string& replacedUuid)
{
    if (!showsRefusal(params) && m_bagEquips.contains(uuid))
    {
        // Another one than the player saw may lie there by now.
        std::string replaced = replacedUuid;
        // The worn piece of the same site wins over replacedUuid, which stays in use only when the
        // search finds none.
        for (const auto& [worn, id] : m_wornEquips)
            if (getPiece(worn).site == getPiece(uuid).site)
                replaced = worn;
        // Both moves must be done before the two calls below: MakeEffectValue sums what is worn,
        // and showPowerChangeEff looks for the old piece in the bag and the new one among the
        // worn. An empty uuid is passed when nothing was replaced.
        const bool hasReplaced = movePiece(replaced, m_wornEquips, m_bagEquips);
        movePiece(uuid, m_bagEquips, m_wornEquips);
        MakeEffectValue();
        showPowerChangeEff(hasReplaced ? replaced : "", uuid);
        post("equip.puton.msg", uuid);
    }
    post(closeView);
}

bool EquipmentController::startTakeOffEquipment(const std::string& uuid)
{
    (new EquipmentCommand(uuid, EquipmentCommand::takeOff))->sendAndRelease();
    return true;
}

void EquipmentController::retTakeOffEquipment(ValueDict* params, const std::string& uuid)
{
    // The piece moves only if the reply is no refusal, and the totals and the power change only if
    // it was really worn.
    if (!showsRefusal(params) && movePiece(uuid, m_wornEquips, m_bagEquips))
    {
        MakeEffectValue();
        showPowerChangeEff(uuid, "");
        post("equip.takeoff.msg", uuid);
    }
    post(closeView);
}

// Materials

bool EquipmentController::startMaterialCreate(int itemId, int kind)
{
    (new MaterialCreateCommand(std::to_string(itemId), kind))->sendAndRelease();
    return true;
}

void EquipmentController::retMaterialCreate(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    // Either part may be absent. What is used up is applied before what is made, and the notice
    // follows both.
    for (const char* key : {"dec", "add"})
        if (ValueDict* item = params->getDict(key))
            ToolController::getInstance()->pushAddTool(item);
    post(materialCreateEnd);
}

// The ticker

void EquipmentController::getScrollInfo()
{
    (new getScrollEquipInfoCommand)->sendAndRelease();
}

void EquipmentController::getScrollInfoEnd(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    // A reply without the list keeps the old lines, yet the notice still goes out. With it, the
    // three lists are emptied first, or their limit would shut out the new lines.
    if (const ValueArray* lines = params->getArray("broadcast"))
    {
        GlobalData* global = GlobalData::shared();
        global->equipScrollInfo.clear();
        global->materialScrollInfo.clear();
        global->paryScrollInfo.clear();
        for (const RefObject* line : *lines)
            if (const BoxedValue* text = line->asScalar())
                insertScrollInfo(text->toText());
    }
    post(scrollInfoLoaded);
}

void EquipmentController::insertScrollInfo(const std::string& line)
{
    // "player|kind|thing"
    const std::vector<std::string> fields = CCCommonUtils::splitString(line, "|");
    // A fourth field is accepted for kind 0 alone, and it is not read.
    if (fields.size() != 3 && !(fields.size() == 4 && fields[1] == "0"))
        return;
    const auto add = [&](std::vector<std::string>& lines, const char* textId, const std::string& thing)
    {
        constexpr size_t mostLines = 4;
        // A full list drops later lines, so the earliest four stay.
        if (lines.size() < mostLines)
            lines.push_back(localText(textId, {fields[0], thing}));
    };
    const auto describe = [this](const std::string& id)
    { return localText(rowOf(id)->getText("name")) + "【" + GetColorStr(rowOf(id)->getInt("color")) + "】"; };
    GlobalData* global = GlobalData::shared();
    // The kind picks both the list and the text. For kinds 0 and 1 the third field is an id, which
    // describe turns into a name and colour; for kind 2 it is shown as it stands. Other kinds are
    // dropped.
    if (fields[1] == "0")
        add(global->equipScrollInfo, "111666", describe(fields[2]));
    else if (fields[1] == "1")
        add(global->materialScrollInfo, "111667", describe(fields[2]));
    else if (fields[1] == "2")
        add(global->paryScrollInfo, "111668", fields[2]);
}

void EquipmentController::setScrollEquipSwitch(int setting)
{
    (new setScrollEquipSwitchCommand(setting))->sendAndRelease();
}
