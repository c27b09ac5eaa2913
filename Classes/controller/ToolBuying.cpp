/*
 * Sends purchases for gold or crystals, takes their replies into the records, and shows an item
 * flying out over the popups. The buy functions hand a command to sendPurchase, which ties its
 * failure to purchaseLost; they change neither stock nor balance themselves. The two purchase
 * replies update the record first, then the balances, then run the caller's callback and show the
 * hint last, so a callback already finds the new stock.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "Net/command/ItemCommands.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
bool canPay(float cost)
{
    return static_cast<float>(player().gold) >= cost;
}

void reportPurchase(const ToolInfo& tool, int itemId, int count, const std::string& from)
{
    const GlobalData* global = GlobalData::shared();
    if (global->publishChannel == "beta")
        return;
    FBUtilies::appEventPurchaseItem(tool.page, global->playerInfo.level,
                                    FunBuildController::getInstance()->getMainCityLv(), itemId,
                                    std::to_string(itemId), static_cast<int>(tool.price), count,
                                    static_cast<int>(tool.price * static_cast<float>(count)), from);
}

void showBought(int itemId, const std::string& name)
{
    CCCommonUtils::flyHintWithDefault(CCCommonUtils::getIcon(std::to_string(itemId)), "",
                                      localText("104918", {name}));
}
} // namespace

// Sending

bool ToolController::buyTool(int itemId, int count, VoidCallback* onDone, float price, bool quiet, bool batch,
                             const std::string& from)
{
    const ToolInfo& tool = getToolInfoById(itemId);
    // A price above 0 stands for the whole purchase and is not multiplied by the count. Without
    // one, 5 pieces at 20 need 100 gold, and having exactly 100 is enough.
    if (!canPay(price > 0 ? price : static_cast<float>(count) * tool.price))
    {
        post(toolChange);
        YesNoDialog::gotoPayTips();
        return false;
    }
    sendPurchase(new ToolBuyCommand("item.buy", itemId, count, quiet, batch, onDone));
    reportPurchase(tool, itemId, count, from);
    return true;
}

bool ToolController::buyHotTool(int itemId, int count, VoidCallback* onDone, float price,
                                const std::string& from)
{
    const ToolInfo& tool = getToolInfoById(itemId);
    if (!canPay(price > 0 ? price : static_cast<float>(count * tool.hotPrice)))
    {
        YesNoDialog::gotoPayTips();
        return false;
    }
    // The command carries the price of one piece as last known here, not the sum that was checked
    // above.
    sendPurchase(new ToolHotBuyCommand(itemId, count, tool.hotPrice, onDone));
    reportPurchase(tool, itemId, count, from);
    return true;
}

// Paid in crystals, so the gold is not checked and the result is true in every case. The price and
// the origin have no effect.
bool ToolController::buyLongJingEquip(int itemId, int count, VoidCallback* onDone, float /*price*/,
                                      bool quiet, bool batch, const std::string& /*from*/)
{
    sendPurchase(new ToolBuyCommand("crystal.buy", itemId, count, quiet, batch, onDone));
    return true;
}

void ToolController::sendPurchase(CommandBase* purchase)
{
    // The callback has to be in place before the command goes out, and the pointer must not be
    // used after sendAndRelease.
    purchase->setFailCallback(ObjectCallback::create(this, &ToolController::purchaseLost));
    purchase->sendAndRelease();
}

// Replies

void ToolController::purchaseLost(RefObject* /*result*/)
{
    // Posted without an item id, unlike in endPurchase: a listener can't tell from this notice
    // which purchase was lost.
    post(purchaseEnd);
}

void ToolController::endPurchase(int itemId)
{
    post(purchaseEnd, itemId);
}

void ToolController::retBuyTool(ValueDict* params, bool quiet, int count, VoidCallback* onDone)
{
    ValueDict* item = params->getDict("item");
    // A refusal, or a reply without the item, ends here: the stock stays as it was and onDone is
    // not run.
    if (params->has("errorCode") || !item)
        return;
    const int itemId = item->getInt("itemId");
    ToolInfo& tool = getToolInfoById(itemId);
    tool.SetInfoFromServer(item, quiet);
    // Present when the reply also tells what is left of a special offer; otherwise the known
    // number stays.
    if (const ValueDict* offer = params->getDict("hotItem"))
        tool.hotStock = offer->getInt("num");
    post(toolChange);
    takeGold(params, "remainGold");
    // A purchase for gold may come with a 0 that says nothing of them.
    if (const int crystal = params->getInt("remainCrystal"); crystal != 0)
        UIComponent::getInstance()->updateLongJing(crystal);
    if (onDone)
        onDone->execute();
    if (!quiet)
        showBought(itemId, count > 1 ? tool.getName() + " x " + std::to_string(count) : tool.getName());
}

void ToolController::retBuyLongJingEquip(ValueDict* params, bool quiet, int /*count*/, VoidCallback* onDone)
{
    const ValueDict* bought = params->getDict("dragonShard");
    if (params->has("errorCode") || !bought)
        return;
    const int kind = bought->getInt("itemId");
    const std::string uuid = bought->getText("uuid");
    auto* equipment = EquipmentController::getInstance();
    equipment->m_bagEquips[uuid] = kind;
    // Copies the record of this kind into the entry of the new uuid and refers to that copy. The
    // extra property set next thus belongs to this piece alone and leaves the shared record of the
    // kind unchanged.
    EquipmentInfo& piece = equipment->m_longEquipInfos[uuid] = equipment->m_equipInfos[kind];
    piece.setLongProperty(bought->getText("extraProperty"));
    if (params->has("remainCrystal")) // the last ones may be spent
        UIComponent::getInstance()->updateLongJing(params->getInt("remainCrystal"));
    if (onDone)
        onDone->execute();
    if (!quiet)
        showBought(kind, CCCommonUtils::getNameById(std::to_string(kind)));
}

void ToolController::retHotItems(ValueDict* params)
{
    if (params->has("errorCode"))
        return;
    for (const ValueDict* offer : params->records("hotItem"))
    {
        ToolInfo& tool = getToolInfoById(offer->getInt("itemId"));
        tool.hotStock = offer->getInt("num");
        tool.hotPrice = offer->getInt("price");
        tool.isHot = true;
    }
    // Posted once after the whole list, so listeners find the number and price of every offer in
    // the reply already in place.
    post(hotItemsLoaded);
}

// The item that flies out

void ToolController::flyToolReward(int itemId)
{
    // Looking the id up with contains adds no empty record for an unknown one. Such an id, or a
    // scene without a popup layer, means that nothing is shown.
    Layer* popups = m_toolInfos.contains(itemId)
                        ? SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup)
                        : nullptr;
    if (!popups)
        return;
    const Size window = Director::shared()->getWinSize();
    // Cut to whole points: a width of 1135 puts the centre at 567.
    const Point centre(static_cast<float>(static_cast<int>(window.width / 2)),
                       static_cast<float>(static_cast<int>(window.height / 2)));
    CCModelLayerColor* dim = CCModelLayerColor::create();
    dim->setColor({0, 0, 0});
    dim->setOpacity(125);
    dim->setContentSize(window);
    dim->setAnchorPoint({0.5f, 0.5f});
    // Order -1 puts the dimming behind the layer's children of order 0 and above, while the
    // reward, added with 1, stands in front of those of order 0.
    popups->addChild(dim, -1);

    Node* reward = Node::create();
    for (const char* glow : {"MallBag_1", "MallBag_2", "MallBag_3"})
        if (SelfParticle* particles = ParticleController::createParticle(glow))
        {
            // Half of the 130 to which the icon is fitted below. The icon stands with its foot on
            // the node's origin, so the glow is centred on the middle of a full-sized one.
            particles->setPosition(0, 65);
            particles->setScale(3); // shines out around the icon
            reward->addChild(particles);
        }
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                              CCLoadSpriteType::goods);
    icon->setAnchorPoint({0.5f, 0});
    CCCommonUtils::setSpriteMaxSize(icon, 130, true);
    reward->addChild(icon);
    CCLabelQJ* count = CCLabelQJ::create("+ 1", 24);
    count->setAnchorPoint({0.5f, 0});
    count->setPosition(0, -34);
    reward->addChild(count);
    // Starts at nothing, as the sequence grows it to full size. It rises by 90 within half a
    // second, rests for 1.25 seconds, then shrinks while it drops to a height of -80: 2.25 seconds
    // in all, after which the dimming and the reward are removed.
    reward->setScale(0);
    reward->setPosition(centre);
    popups->addChild(reward, 1);
    // The node ends the sequence when it goes: it goes last.
    reward->runAction(
        Sequence::create(Spawn::create(EaseBackOut::create(ScaleTo::create(0.5f, 1)),
                                       EaseBackOut::create(MoveTo::create(0.5f, centre + Point(0, 90)))),
                         DelayTime::create(1.25f),
                         Spawn::create(EaseBackIn::create(ScaleTo::create(0.5f, 0)),
                                       EaseBackIn::create(MoveTo::create(0.5f, {centre.x, -80}))),
                         ObjectCallback::create(this, &ToolController::removeLayerColor, dim),
                         NodeCallback::create(this, &ToolController::aniComplete)));
}

void ToolController::aniComplete(Node* node)
{
    // May be null, since removeLayerColor passes on the result of its cast.
    if (node)
        node->removeFromParent();
}

void ToolController::removeLayerColor(RefObject* layer)
{
    // The callback hands over a plain RefObject; one that is no Node becomes null here, and then
    // nothing is removed.
    aniComplete(dynamic_cast<Node*>(layer));
}
