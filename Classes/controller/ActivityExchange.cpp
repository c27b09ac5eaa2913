/*
 * Keeps the offers of the exchange events and carries out exchanges and refreshes through pairs of
 * methods, one that sends a command and one that takes its reply. Replies with offers go through
 * takeExchange into m_exchangeLevels, where they are kept by event id and level. Commands and
 * replies name an offer by its type, so getExchangeLevelByType turns that back into a level for
 * the listeners. The last two methods draw the goods' icons.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/Refusal.h"
#include "Net/command/ExchangeEventCommands.h"
#include "controller/ActivityController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

namespace
{
ToolInfo& itemOf(const std::string& id)
{
    return toolOf(wholeOf(id));
}
} // namespace

void ActivityController::startGetAct6Data()
{
    // Joins the ids with a bar between them, so events 7 and 9 are asked for in one command as
    // "7|9". With no such event nothing is sent.
    std::string ids;
    for (const ActivityEventObj* event : listedEvents())
        if (event->type == ActivityEventObj::exchangeEvent &&
            (event->exchange == "2" || event->exchange == "1"))
            ids += (ids.empty() ? "" : "|") + event->id;
    if (!ids.empty())
        (new GetAct6ExcDataCommand(ids))->sendAndRelease();
}

void ActivityController::endGetAct6Data(ValueDict* params)
{
    if (showsRefusal(params))
        return post(exchangeDataFailed);
    if (!params->has("exchange"))
        return;
    for (const ValueDict* event : params->records("exchange"))
        takeExchange(event->getText("actId"), event);
    post(exchangeDataCame);
}

// Stores the offers of one event. It returns false and stores nothing when m_exchangeRefreshInfos
// has no entry for the id, so that entry has to be there before the reply comes.
bool ActivityController::takeExchange(const std::string& actId, const ValueDict* event)
{
    const auto refresh = m_exchangeRefreshInfos.find(actId);
    if (refresh == m_exchangeRefreshInfos.end())
        return false;
    refresh->second.update(event);
    const ValueArray* levels = event->getArray("info");
    // Levels count from 1: the array's index 0 becomes level 1. That leaves 0 free to mean "no
    // level" in getExchangeLevelByType.
    for (int i = 0; levels && i < levels->count(); ++i)
        m_exchangeLevels[actId][i + 1] = ActExc2Info(CCCommonUtils::castDict(levels->get(i)));
    return true;
}

// Null when the event or the level is unknown. The pointer leads into the map itself, which lets
// endAct6Exchange change the stored offer through it.
ActExc2Info* ActivityController::findExchangeLevel(const std::string& actId, int level)
{
    const auto levels = m_exchangeLevels.find(actId);
    if (levels == m_exchangeLevels.end())
        return nullptr;
    const auto found = levels->second.find(level);
    return found == levels->second.end() ? nullptr : &found->second;
}

int ActivityController::getExchangeLevelByType(const std::string& actId, int type)
{
    if (const auto levels = m_exchangeLevels.find(actId); levels != m_exchangeLevels.end())
        for (const auto& [level, offer] : levels->second)
            if (offer.type == type)
                return level;
    return 0;
}

bool ActivityController::checkCanExchange2(const std::string& actId, int level)
{
    const ActExc2Info* offer = findExchangeLevel(actId, level);
    if (!offer || !m_exchangeRefreshInfos.contains(actId))
        return false;
    // An id listed several times has to be owned as many times: costs of 5, 5 and 8 need two of
    // item 5 and one of item 8. An offer with no costs passes.
    return std::ranges::all_of(offer->costIds, [offer](const std::string& id)
                               { return itemOf(id).getCNT() >= std::ranges::count(offer->costIds, id); });
}

void ActivityController::startAct6Exchange(const std::string& actId, int level)
{
    if (const ActExc2Info* offer = findExchangeLevel(actId, level))
        (new Act6ExcCommand(actId, offer->type, offer->costIds))->sendAndRelease();
}

void ActivityController::endAct6Exchange(ValueDict* params)
{
    if (showsRefusal(params))
    {
        // A refusal carries the event's id under another key than a success does. The level is
        // posted so that listeners know which offer failed.
        if (const std::string asked = params->getText("tempActId"); !asked.empty())
            post(exchangeFailed, getExchangeLevelByType(asked, params->getInt("type")));
        return;
    }
    const std::string actId = params->getText("actId");
    if (actId.empty())
        return;
    const ValueDict* next = params->getDict("exchange");
    // The level must be looked up before the update, while the stored offer can still be matched
    // by type. Without a next offer the level is 0, which findExchangeLevel doesn't find, so
    // update is never called with null.
    const int level = next ? getExchangeLevelByType(actId, next->getInt("type")) : 0;
    if (ActExc2Info* offer = findExchangeLevel(actId, level))
        offer->update(next);
    if (ValueArray* rewards = params->getArray("reward"))
    {
        PortActController::getInstance()->flyReward(rewards, true, false);
        CCCommonUtils::flyHint("", "", RewardController::getInstance()->retReward(rewards, true));
        post(ToolController::refreshToolData);
    }
    post(exchanged, level);
}

void ActivityController::startAct6Refresh(const std::string& actId, int goldTaken)
{
    (new Act6RefreshCommand(actId, goldTaken))->sendAndRelease();
}

void ActivityController::endAct6Refresh(ValueDict* params)
{
    const std::string actId = params->getText("m_actId");
    const ValueDict* event = params->getDict("flush");
    // The refusal is tested first, so that it is shown even when the reply has no "flush" as well.
    // Both cases post the same failure.
    if (showsRefusal(params) || !event)
        post(exchangeRefreshFailed, actId);
    else if (takeExchange(actId, event))
        post(exchangeRefreshed, actId);
}

// The goods' pictures

void ActivityController::createGoodsIcon(Node* parent, const std::string& itemId, float size)
{
    // The picture gets goodsIconTag because createGoodsIconWithGray finds it again by that tag. An
    // amount is added just for resources whose getPara isn't empty; other items end with the bare
    // picture.
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(itemId), true, CCLoadSpriteType::goods);
    CCCommonUtils::setSpriteMaxSize(icon, static_cast<int>(size), true);
    parent->addChild(icon, 0, goodsIconTag);
    const auto& items = ToolController::getInstance()->m_toolInfos;
    const auto item = items.find(wholeOf(itemId));
    if (item == items.end() || item->second.type != ToolInfo::resource || item->second.getPara().empty())
        return;
    // In a node without a size the amount lies around the origin, as the picture does.
    Node* amount = Node::create();
    CCCommonUtils::addGoodsAmount(item->second, amount, {size, size});
    parent->addChild(amount);
}

void ActivityController::createGoodsIconWithGray(Node* parent, const std::string& itemId, float size)
{
    createGoodsIcon(parent, itemId, size);
    // Gray means that the player owns none of the item. The amount, if there is one, is a separate
    // child and keeps its colours.
    if (auto* icon = dynamic_cast<Sprite*>(parent->getChildByTag(goodsIconTag)))
        CCCommonUtils::setSpriteGray(icon, itemOf(itemId).getCNT() <= 0);
}
