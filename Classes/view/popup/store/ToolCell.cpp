/*
 * Shows one item as a row that can buy or use it, and draws the lines for the rewards inside it.
 * The mode steers the row: in the shop a purchase is confirmed first and only adds to the count,
 * while a used up item in the bag is bought and used in one step. Taps on a use button and that
 * second kind of purchase meet in onUseTool, which chooses the action by item id. Changes reported
 * by ToolController refresh the count, the buttons and the mode. The row is reused for other
 * items, so setData starts by clearing what the former one left.
 */
#include "view/popup/store/ToolCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/popup/settings/ChangePicView.h"
#include "view/shapes/OnStage.h"

namespace
{
// The height of 180 is the base from which listRewards works out how far to raise the item's own
// part.
constexpr Size plainSize(604, 180);
constexpr const char* source = "StoreView"; // for the statistics of purchases

/** The kind of building whose output the item raises, or 0. */
int boostedBy(int itemId)
{
    // An item missing here gives 0, and onUseTool then goes on to the ordinary use.
    static constexpr std::pair<int, int> boosts[] = {{ItemId::woodBoost, FunBuildController::lumberMill},
                                                     {ItemId::foodBoost, FunBuildController::farm},
                                                     {ItemId::ironBoost, FunBuildController::ironMine},
                                                     {ItemId::stoneBoost, FunBuildController::quarry}};
    for (const auto& [item, buildingType] : boosts)
        if (item == itemId)
            return buildingType;
    return 0;
}
} // namespace

ToolCell* ToolCell::create(int itemId, Mode mode, Node* listNode)
{
    return createWith<ToolCell>(&ToolCell::init, itemId, mode, listNode);
}

bool ToolCell::init(int itemId, Mode mode, Node* listNode)
{
    // The layout comes first, because setData writes into the labels and nodes it binds.
    CCBLoadFile("ToolCell", this, this);
    m_listNode = listNode;
    setData(itemId, mode);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, ToolController::toolChange, &ToolCell::refreashData, Missed::forget);
    observeOnStage(this, ToolController::purchaseEnd, &ToolCell::removeWait, Missed::forget);
    return true;
}

bool ToolCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_useBtn, m_buyBtn, m_nameLabel, m_numLabel, m_desLabel, m_picNode, m_priceLabel,
                 m_inBtnLabel, m_priceNode, m_mainNode, m_itemBg, m_storeUseBtn, m_unUseBtn, m_rewardNode);
}

ControlHandler ToolCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // Both use buttons share one handler, since what a use does depends on the item and not on the
    // mode.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickUseBtn", &ToolCell::onClickUseBtn)
        .does("onClickStoreUseBtn", &ToolCell::onClickUseBtn)
        .does("onClickBuyBtn", &ToolCell::onClickBuyBtn);
}

void ToolCell::onExit()
{
    // Takes the wait sign away when the row leaves the stage, so that it doesn't stay behind for a
    // purchase still under way.
    removeWait();
    TableViewCell::onExit();
}

// What it shows

ToolInfo& ToolCell::tool() const
{
    return toolOf(m_itemId);
}

void ToolCell::setData(int itemId, Mode mode)
{
    // A wait sign still showing belongs to the former item.
    removeWait();
    m_itemId = itemId;
    m_mode = mode;
    m_price = static_cast<int>(tool().price);
    m_picNode->removeAllChildren();
    CCCommonUtils::createGoodsIcon(itemId, m_picNode, {92, 92}, nullptr, m_nameLabel, m_desLabel);
    m_priceLabel->setString(CC_CMDITOA(m_price));
    m_inBtnLabel->setString(localText("102148"));
    for (Button* button : std::initializer_list<Button*>{m_useBtn, m_storeUseBtn, m_unUseBtn})
        CCCommonUtils::setButtonTitle(button, localText("102137"));
    showCount();

    // A bag row whose count is 0 shows the price in place of the use button. With a count of 2 it
    // is the other way round, provided the item's use isn't 0.
    const bool isForSale = mode == inShop || (mode == inBag && tool().getCNT() <= 0);
    m_priceNode->setVisible(isForSale);
    m_useBtn->setVisible(!isForSale && tool().use != 0);
    // From here to the background size the row returns to its plain look. Without this, a row that
    // last listed rewards would keep its height and its lines for an item that has none.
    m_numLabel->setColor({0, 0, 0});
    m_storeUseBtn->setVisible(false);
    m_unUseBtn->setVisible(false);
    m_mainNode->setPositionY(0);
    m_rewardNode->removeAllChildren();
    m_itemBg->setContentSize(plainSize);
    if (mode == inShop && tool().use == 1)
    {
        // listRewards may return early, so the buttons and the colour are set apart from it: an
        // item with no known rewards still shows whether it is held.
        listRewards();
        showWhetherHeld();
        m_numLabel->setColor({255, 255, 255});
    }
}

void ToolCell::listRewards()
{
    const auto* rewards = ToolController::getInstance()->findToolRewards(m_itemId);
    if (!rewards || rewards->empty())
        return;
    // Each line is placed above the one before, beginning at 30, so the first reward is the
    // lowest.
    float listed = 0;
    for (const ToolRewardInfo& reward : *rewards)
    {
        Node* line = ToolRewardCell::create(reward.type, reward.itemId, reward.num);
        line->setPosition(10, 30 + listed);
        m_rewardNode->addChild(line);
        listed += ToolRewardCell::height;
    }
    // The item's own part moves up by as much as the background grows, which keeps it at the top.
    // If the lines take 120 together, the background is 320 high and the part rises by 140. A
    // change to the 200 also needs one in StoreView::tableCellSizeForIndex.
    const float height = listed + 200;
    m_itemBg->setContentSize({plainSize.width, height});
    m_mainNode->setPositionY(height - plainSize.height);
}

void ToolCell::showCount()
{
    m_numLabel->setString(localText("104907", {CC_CMDITOA(tool().getCNT())}));
}

void ToolCell::showWhetherHeld()
{
    // Only shop rows with a use of 1 have this pair of buttons, of which exactly one is visible.
    // For other rows both stay as setData left them, hidden.
    if (m_mode != inShop || tool().use != 1)
        return;
    m_storeUseBtn->setVisible(tool().getCNT() > 0);
    m_unUseBtn->setVisible(tool().getCNT() <= 0);
}

void ToolCell::refreashData(RefObject* /*object*/)
{
    removeWait();
    showCount();
    showWhetherHeld();
    // A shop row keeps its mode and its price whatever the count is.
    if (m_mode == inShop)
        return;
    // An item that was bought, or given back after a refused use, can be used again.
    const bool isHeld = tool().getCNT() > 0;
    m_priceNode->setVisible(!isHeld);
    m_useBtn->setVisible(isHeld && tool().use != 0);
    // When the last one is used and the price is 50, the row becomes usedUp and a tap on the price
    // buys and uses another. Once the count is above 0 again, it returns to inBag. An item with a
    // price of 0 can't be bought and so never becomes usedUp.
    m_mode = !isHeld && m_price > 0 ? usedUp : inBag;
}

void ToolCell::showWait(Button* over)
{
    // Keeps it to one sign per row, as m_wait can remember only the latest.
    removeWait();
    m_wait = GameController::getInstance()->showWaitInterface(over, 64);
}

void ToolCell::removeWait(RefObject* /*object*/)
{
    // Several paths may end the same wait: the reply to a purchase, a notification, new data or
    // leaving the stage. Clearing m_wait makes the later calls do nothing.
    if (m_wait)
        m_wait->remove();
    m_wait = nullptr;
}

/** Asked before the buttons, which may have scrolled out of the list. */
bool ToolCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The result is kept because the click handlers run later and check it again before they buy
    // or use anything.
    m_isTouchInList = isTouchInside(m_listNode.get(), touch);
    for (const auto& button : {m_buyBtn, m_storeUseBtn, m_useBtn})
        button->setEnabled(m_isTouchInList);
    return m_isTouchInList && (isTouchInside(m_useBtn, touch) || isTouchInside(m_storeUseBtn, touch));
}

// Buying

void ToolCell::onClickBuyBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_isTouchInList)
        return;
    // In the shop the player confirms the price first. A used up item is bought without a
    // question, and used as soon as the purchase returns.
    if (m_mode == inShop)
        YesNoDialog::showButtonAndGold(localText("104919"), VoidCallback::create(this, &ToolCell::onBuyTool),
                                       localText("102148"), m_price, "");
    else if (m_mode == usedUp)
        onYes();
}

void ToolCell::onBuyTool()
{
    // Shown before the request, so that onRetBuyTool finds it even if the reply were to come
    // during the call.
    showWait(m_buyBtn);
    ToolController::getInstance()->buyTool(m_itemId, 1, VoidCallback::create(this, &ToolCell::onRetBuyTool),
                                           0, false, false, source);
}

void ToolCell::onRetBuyTool()
{
    removeWait();
    showCount();
    showWhetherHeld();
}

void ToolCell::onYes()
{
    auto* tools = ToolController::getInstance();
    // Checked before paying, because the purchase leads straight to onUseTool. If the item can't
    // be used now, nothing is bought.
    if (tools->canUseNow(m_itemId))
        tools->buyTool(m_itemId, 1, VoidCallback::create(this, &ToolCell::onUseTool), 0, false, false,
                       source);
}

// Using

void ToolCell::onClickUseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_isTouchInList)
        onUseTool();
}

void ToolCell::onUseTool()
{
    // Runs after a tap and also as the callback of a purchase, so the count is read afresh here.
    // Items that need a dialog or a target branch off first, and the rest go to useTool.
    auto* popups = PopupViewController::getInstance();
    const bool isHeld = tool().getCNT() > 0;
    if (m_itemId == ItemId::nameScroll)
    {
        if (isHeld)
            popups->addPopupView(ChangeNickNameView::create());
    }
    else if (m_itemId == ItemId::randomMove)
    {
        if (isHeld)
            moveCity();
    }
    else if (m_itemId == ItemId::portraitBrush)
        popups->addPopupView(ChangePicView::create());
    else if (const int buildingType = boostedBy(m_itemId))
        offerBoost(buildingType);
    else if (ToolController::getInstance()->useTool(m_itemId, 1, true, false, false))
    {
        // The sign appears only if useTool accepted the request. It goes when refreashData hears
        // of the change, and the same call brings the button back if the item was returned.
        showWait(m_useBtn);
        showCount();
    }
}

void ToolCell::moveCity()
{
    ValueDict* move = ValueDict::create();
    move->set("point", 0); // the server chooses the place
    move->set("goodsId", tool().uuid);
    WorldMapView::afterCityMove(move);
    // Comes last, because the store is among the popups closed here and the row goes with it.
    PopupViewController::getInstance()->removeAllPopupView();
}

void ToolCell::offerBoost(int buildingType)
{
    auto* buildings = FunBuildController::getInstance();
    // Kept in a member, since the dialog's callback takes no arguments. A key of 0 or less means
    // that no building of this kind can be boosted: the player gets a hint and the item is not
    // spent.
    m_boostBuildKey = buildings->getCanBoostBuild(buildingType);
    if (m_boostBuildKey <= 0)
    {
        hint("104925", {CCCommonUtils::getNameById(std::to_string(buildingType))});
        return;
    }
    const FunBuildInfo& building = buildings->getFunbuildById(m_boostBuildKey);
    YesNoDialog::show(localText("104920", {std::to_string(building.level), localText(building.name)}),
                      VoidCallback::create(this, &ToolCell::onBoostBuild));
}

void ToolCell::onBoostBuild()
{
    // Looked up again by key, as the building may have changed or gone while the dialog was open.
    FunBuildInfo* building = FunBuildController::getInstance()->getFunbuildById_2(m_boostBuildKey);
    // The order matters: without a building useTool isn't called and the item is kept, and if
    // useTool refuses, no boost starts.
    if (!building || !ToolController::getInstance()->useTool(m_itemId, 1, false, false, false))
        return;
    FunBuildController::getInstance()->startBoost(*building, tool().uuid);
    CCCommonUtils::flyHintWithDefault(CCCommonUtils::getIcon(std::to_string(m_itemId)), "",
                                      localText("104909", {tool().getName()}));
}

// What an item holds

namespace
{
// The one reward type for which itemId counts. It also gives the picture a background by quality.
constexpr int itemReward = 7;

struct RewardLook
{
    std::string icon;
    std::string name;
};

RewardLook lookOf(int type, int itemId)
{
    // Types 0 to 4 are resources, whose icon and name come from the common tables.
    if (type >= 0 && type <= 4)
        return {CCCommonUtils::getResourceIconByType(type), CCCommonUtils::getResourceNameByType(type)};
    switch (type)
    {
    case 5:
        return {"ui_gold.png", "Glod"};
    case 6:
        return {"icon_exp.png", "Exp"};
    case itemReward:
    {
        ToolInfo& item = toolOf(itemId);
        return {item.icon + ".png", item.getName()};
    }
    case 9:
        return {"icon_combat.png", "Power"};
    // An unknown type, such as 8, gets an empty look. ToolRewardCell::init then adds no picture
    // and leaves the name blank, but still shows the count.
    default:
        return {};
    }
}
} // namespace

ToolRewardCell* ToolRewardCell::create(int type, int itemId, int count)
{
    return createWith<ToolRewardCell>(&ToolRewardCell::init, type, itemId, count);
}

bool ToolRewardCell::init(int type, int itemId, int count)
{
    constexpr int iconSize = 60;
    CCBLoadFile("ToolRewardCell", this, this);
    const RewardLook look = lookOf(type, itemId);
    // The background is added before the icon so that it is drawn beneath it.
    if (type == itemReward)
    {
        const int quality = toolOf(itemId).color;
        m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(
            CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(quality)), iconSize));
    }
    // Skips the types lookOf doesn't know, which have no file to load.
    if (!look.icon.empty())
        m_picNode->addChild(
            CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(look.icon), iconSize, true));
    m_nameLabel->setString(look.name);
    m_numLabel->setString(CC_CMDITOA(count));
    return true;
}

bool ToolRewardCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameLabel, m_numLabel, m_picNode);
}
