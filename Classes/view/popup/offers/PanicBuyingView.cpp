/*
 * Shows the flash sale as a popup with two halves: the first running pack of the flash type, and
 * the last one of that type behind it as the offer of ten. init fills both halves and the tips,
 * then the frame tick keeps the countdown and drops whatever has ended, while limitNumChange
 * switches the buttons and sold-out pictures by the number left. Only the ids of the packs are
 * kept between calls, and each use looks the pack up again. Touches on the areas of
 * m_touchNodeLayer show the tip of the same index.
 */
#include "view/popup/offers/PanicBuyingView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/OfferCommands.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/offers/PackContents.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/ShownReward.h"

#include <algorithm>
#include <iterator>

namespace
{
constexpr const char* flashPack = "6";
constexpr int packOfTen = 10;

std::string price(const std::string& dollar, const std::string& product)
{
    return PayController::getInstance()->getDollarText(dollar, product);
}

// Ids up to 9 serve as their own reward type, greater ones are of the type goods: id 3 becomes
// type 3 with id 3, id 200 becomes goods with id 200.
ShownReward shown(const PackEntry& entry)
{
    constexpr int lastResource = 9;
    return {entry.id > lastResource ? RewardController::goods : entry.id, entry.id, entry.count};
}

/** The offer of ten, which may be without an end; null without one. */
const GoldExchangeItem* lastPackBehind(const std::string& first)
{
    // upper_bound starts just after the first pack, and each match replaces the one before, so the
    // last in the order of ids stays: of flash packs a, b and c with a as the first, it is c.
    // hasEnded is asked instead of the seconds left because a pack without an end must count here.
    const auto& packs = GlobalData::shared()->goldExchangeItems;
    const GoldExchangeItem* last = nullptr;
    for (auto pack = packs.upper_bound(first); pack != packs.end(); ++pack)
        if (pack->second.type == flashPack && !hasEnded(pack->second))
            last = &pack->second;
    return last;
}
} // namespace

std::vector<const GoldExchangeItem*> PanicBuyingView::packsOnSale()
{
    // The pointers lead into the map of GlobalData and hold only as long as its entries do, so
    // callers should take the id and not keep the pointer.
    std::vector<const GoldExchangeItem*> packs;
    for (const auto& [id, pack] : GlobalData::shared()->goldExchangeItems)
        if (pack.type == flashPack && secondsUntilEnd(pack) > 0)
            packs.push_back(&pack);
    return packs;
}

PanicBuyingView* PanicBuyingView::create()
{
    return createWith<PanicBuyingView>(&PanicBuyingView::init);
}

bool PanicBuyingView::init()
{
    const std::vector<const GoldExchangeItem*> packs = packsOnSale();
    if (packs.empty())
        return false;
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerOpacity(180);
    setContentSize(Director::shared()->getWinSize());
    useSheets(this, {8, 11, 102}, {CCLoadSpriteType::goods});
    Node* root = CCBLoadFile("PanicBuyingView", this, this);
    if (root && CCCommonUtils::isPad())
        root->setScale(root->getScale() + CCCommonUtils::adjustPadOffset(-0.15f));

    m_timeLabel->setString("23:59:59"); // until the first tick
    m_getLabel->setString(localText("7000074"));
    m_costLabel->setString(localText("7000075"));
    m_cost10Label->setString(localText("7000076"));
    m_nameLayer->setVisible(false);
    // This must come first: it sets m_packId, from which lastPackBehind searches, and it puts the
    // names of the rewards at the front of m_tips.
    showPack(*packs.front());
    showSecondPack(lastPackBehind(m_packId));
    // Pads the names to the two reward slots, so that the fixed texts start at index 2 whatever
    // the pack holds. With a single reward m_tips is its name, "", then the three texts, and the
    // touch areas still match. showRewards adds two names at most, so nothing is cut off.
    m_tips.resize(std::size(m_picNode));
    for (const char* tip : {"7000077", "7000078", "7000079"})
        m_tips.push_back(localText(tip));
    addLightOver(m_costBtn);
    // Both are called by hand to fill the window before the first tick and notification.
    // limitNumChange has to follow showSecondPack, since it reads m_secondPackId to decide on the
    // second sold-out picture.
    onEnterFrame(0);
    limitNumChange(nullptr);

    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &PanicBuyingView::onEnterFrame);
    observeOnStage(this, GoldExchangeController::limitNumChange, &PanicBuyingView::limitNumChange);
    tellStoreFailures(this);
    return true;
}

void PanicBuyingView::showPack(const GoldExchangeItem& pack)
{
    m_packId = pack.id;
    // The title may be missing from the layout, so it alone is tested before use.
    if (m_titleLabel)
        m_titleLabel->setString(localText(pack.name));
    m_percentLabel->setString(pack.percent + "%");
    m_getGoldNumText->setString(CC_CMDITOA(wholeOf(pack.gold_doller)));
    m_oldPriceLabel->setString(price(pack.price, ""));
    m_newPriceLabel->setString(price(pack.dollar, pack.product_id));
    showRewards(pack.item);
}

void PanicBuyingView::showRewards(const std::string& list)
{
    constexpr int quality = 2; // of resources
    constexpr int size = 127;
    const std::vector<PackEntry> entries = readPackEntries(list, PackEntry::goods);
    // Entries beyond the two slots are left out; with fewer entries the remaining slots stay as
    // the layout has them.
    for (size_t i = 0; i < std::min(entries.size(), std::size(m_picNode)); ++i)
    {
        const ShownReward reward = shown(entries[i]);
        // Items get the icon made for goods, while resources have just a picture, which is laid on
        // a ground of a fixed quality.
        if (reward.isItem())
            CCCommonUtils::createGoodsIcon(reward.id, m_picNode[i], {size, size});
        else
            addOnGround(m_picNode[i], quality, size, CCLoadSprite::createSprite(reward.picture()));
        m_numLabel[i]->setString(CC_ITOA(reward.amount));
        m_tips.push_back(reward.name());
    }
}

void PanicBuyingView::showSecondPack(const GoldExchangeItem* pack)
{
    if (pack)
    {
        m_secondPackId = pack->id;
        m_oldPrice10Label->setString(price(pack->price, ""));
        m_newPrice10Label->setString(price(pack->dollar, pack->product_id));
        m_secondLight = addLightOver(m_cost10Btn);
        return;
    }
    // The empty id marks the half as gone: limitNumChange then keeps the sold-out picture hidden,
    // which it would otherwise show again at the next change of the number.
    m_secondPackId.clear();
    for (Node* part : partsOf(m_oldPrice10Label, m_newPrice10Label, m_cost10Btn, m_cost10Label,
                              m_soleOut10Spr, m_secondLight))
        part->setVisible(false);
}

// On the stage

void PanicBuyingView::onEnter()
{
    PopupBaseView::onEnter();
    (new RequestLimitNumCommand)->sendAndRelease();
}

void PanicBuyingView::onEnterFrame(float /*seconds*/)
{
    // Held at 0, so that no negative time shows when the moment has passed. This countdown has its
    // own source, limitGiftRestTime; closing the window depends on the end of the pack instead.
    m_timeLabel->setString(CC_SECTOA(std::max(secondsUntil(GlobalData::shared()->limitGiftRestTime), 0)));
    // The second pack may end before the first; then only its half goes and the window stays open.
    const GoldExchangeItem* second = GoldExchangeController::findPack(m_secondPackId);
    if (second && hasEnded(*second))
        showSecondPack(nullptr);
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    // Closes all popups, not just this one, once the first pack has run out. A pack that is no
    // longer found does not close the window.
    if (pack && secondsUntilEnd(*pack) <= 0)
        PopupViewController::getInstance()->removeAllPopupView();
}

void PanicBuyingView::limitNumChange(RefObject* /*object*/)
{
    // One number rules both halves, as the second needs ten at once. With 7 left the first button
    // works and the second is off under its sold-out picture; with 0 both are off; from 10 on both
    // work.
    const int left = GlobalData::shared()->limitGiftCount;
    m_limitNumLabel->setString(left == 0 ? localText("7000082") : localText("7000073", {CC_CMDITOA(left)}));
    m_costBtn->setEnabled(left != 0);
    m_soleOutSpr->setVisible(left == 0);
    m_cost10Btn->setEnabled(left >= packOfTen);
    m_soleOut10Spr->setVisible(left < packOfTen && !m_secondPackId.empty());
}

bool PanicBuyingView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Only a touch that begins on one of the areas is taken, and its tip waits for ccTouchEnded.
    return std::ranges::any_of(m_touchNodeLayer->getChildren(),
                               [touch](Node* area) { return isTouchInside(area, touch); });
}

void PanicBuyingView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const std::vector<Node*>& areas = m_touchNodeLayer->getChildren();
    for (size_t i = 0; i < std::min(areas.size(), m_tips.size()); ++i)
    {
        // The place is tested again at the end of the touch, so a finger that slid to another area
        // gets the tip of that one. An empty tip belongs to a slot without a reward and shows
        // nothing.
        if (m_tips[i].empty() || !isTouchInside(areas[i], touch))
            continue;
        m_nameLabel->setString(m_tips[i]);
        m_nameLayer->setVisible(true);
        // Ends the wait of an earlier tip. Without this, a tip shown 2 seconds after another would
        // be hidden by the old action after 1 second instead of 3.
        m_nameLayer->stopAllActions();
        m_nameLayer->runAction(Sequence::create(DelayTime::create(3), Hide::create()));
    }
}

// Buttons

void PanicBuyingView::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    buyPack(m_packId, "GoldExchangePopupView");
}

void PanicBuyingView::onClickCost10Btn(RefObject* /*sender*/, unsigned /*event*/)
{
    buyPack(m_secondPackId, "GoldExchangePopupView");
}

void PanicBuyingView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->removeLastPopupView();
}

// Bindings

bool PanicBuyingView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel, m_percentLabel, m_getGoldNumText, m_timeLabel, m_limitNumLabel,
                 m_oldPriceLabel, m_oldPrice10Label, m_newPriceLabel, m_newPrice10Label, m_costBtn,
                 m_cost10Btn, m_soleOutSpr, m_soleOut10Spr)
        .asFamily("m_picNode", m_picNode)
        .asFamily("m_numLabel", m_numLabel)
        .MEMBERS(m_nameLayer, m_nameLabel, m_touchNodeLayer, m_getLabel, m_costLabel, m_cost10Label);
}

ControlHandler PanicBuyingView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &PanicBuyingView::onClickCostBtn)
        .does("onClickCost10Btn", &PanicBuyingView::onClickCost10Btn)
        .does("onCloseBtnClick", &PanicBuyingView::onCloseBtnClick);
}
