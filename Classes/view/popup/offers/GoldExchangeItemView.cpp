/*
 * Shows one row of the gold store in one of three looks and sells what the row shows. The row
 * remembers two ids: its own pack's, from which each refresh starts, and that of the pack on
 * display, which the pay button uses. A refresh looks for a better offer at the same price, clears
 * all looks and fills the one that fits. It runs once at creation and again on each "pay_return"
 * notice while the row is on stage.
 */
#include "view/popup/offers/GoldExchangeItemView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
/** By the number behind the first "_" of the product's id. */
std::string iconOf(const std::string& productId)
{
    constexpr int lastIcon = 5;
    // "pack_3" gives gift0003.png, and "pack_12" is held at gift0005.png. Without a "_", find
    // returns npos, npos + 1 wraps to 0 and the whole id is read.
    const int number = wholeOf(productId.substr(productId.find('_') + 1));
    return "gift000" + std::to_string(std::min(number, lastIcon)) + ".png";
}
} // namespace

GoldExchangeItemView* GoldExchangeItemView::create(GoldExchangeItem* pack)
{
    return createWith<GoldExchangeItemView>(&GoldExchangeItemView::init, pack);
}

bool GoldExchangeItemView::init(GoldExchangeItem* pack)
{
    m_packId = m_shownId = pack ? pack->id : "";
    useSheets(this, {8});
    CCBLoadFile("GoldExchangeItemViewNew", this, this);
    // The large size is 2.4 times as wide and 1.8 times as high as the normal one, and needs both
    // HD conditions.
    setContentSize(isHD() && CCCommonUtils::getIsHDViewPort() ? Size(1488, 259.2f) : Size(620, 144));
    observeOnStage(this, "pay_return", &GoldExchangeItemView::refreshData);
    // The notice comes only after a payment, so the first filling is done by hand, once the layout
    // has bound the looks.
    refreshData(nullptr);
    return true;
}

void GoldExchangeItemView::refreshData(RefObject* /*object*/)
{
    // An id that is not a positive number marks the row that shows the store entry instead of a
    // pack.
    if (wholeOf(m_packId) <= 0)
    {
        showStore();
        return;
    }
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    if (!pack)
        return;
    const GoldExchangeItem& shown = bestOfPrice(*pack);
    m_shownId = shown.id;
    // The icon follows the row's own product even when an offer takes its place; price and gold
    // come from the offer.
    showPack(shown, pack->product_id);
}

void GoldExchangeItemView::clear()
{
    for (Look* look : {&m_plain, &m_withBonus, &m_offer})
    {
        look->cell->setVisible(false);
        // Each refresh adds a new sprite, so the old ones must go or they would pile up in the
        // icon node.
        look->icon->removeAllChildren();
    }
}

void GoldExchangeItemView::showStore()
{
    clear();
    m_plain.cell->setVisible(true);
    m_plain.price->setString(localText("101026"));
    m_plain.gold->setString("");
    const std::string& store = GlobalData::shared()->publishChannel;
    if (store != "mycard" && store != "gash")
        return;
    Sprite* icon = CCLoadSprite::createSprite(store == "mycard" ? "mycard.png" : "cash.png");
    icon->setPositionX(60);
    m_plain.icon->addChild(icon);
}

const GoldExchangeItem& GoldExchangeItemView::bestOfPrice(const GoldExchangeItem& pack)
{
    // The row's own pack is the one to beat. Only a strictly higher popup replaces it, so on a tie
    // the earlier candidate stays: from 0, offers with 5 and 8 lead to 8.
    const GoldExchangeItem* best = &pack;
    for (const auto& [id, offer] : GlobalData::shared()->goldExchangeItems)
    {
        const bool isOffer = offer.type == "2" || (offer.type == "3" && offer.popup_image == "close");
        // Bought offers are passed over, so after a purchase the row falls back to the next best
        // offer or to its own pack.
        if (isOffer && !offer.bought && offer.popup_image != "new_recharge" && offer.dollar == pack.dollar &&
            offer.popup > best->popup)
            best = &offer;
    }
    return *best;
}

void GoldExchangeItemView::showPack(const GoldExchangeItem& pack, const std::string& productId)
{
    clear();
    const int gold = wholeOf(pack.gold_doller);
    const int bonus = pack.priceValue;
    const bool isOffer = pack.type == "3";
    const bool hasBonus = isOffer || pack.type == "2" || bonus > 0;
    // Type "3" takes the offer look; type "2", or any other type with a bonus, takes the bonus
    // look; the rest are plain.
    Look& look = isOffer ? m_offer : hasBonus ? m_withBonus : m_plain;
    look.cell->setVisible(true);
    look.icon->addChild(CCLoadSprite::createSprite(iconOf(productId)));
    look.price->setString(PayController::getInstance()->getDollarText(pack.dollar, pack.product_id));
    // The pack's gold includes the bonus, so the two are shown apart: 1200 with a bonus of 200
    // reads 1000 + 200.
    look.gold->setString(CC_CMDITOA(hasBonus ? gold - bonus : gold));
    // The plain look has no labels bound for a bonus, so it must not reach the lines below.
    if (!hasBonus)
        return;
    look.plus->setString("+");
    look.bonus->setString(CC_CMDITOA(bonus));
    look.description->setString(localText(isOffer ? "101237" : pack.type == "2" ? "101238" : "101236"));
    look.sale->setString(localText("101224"));
}

void GoldExchangeItemView::onClickBtnPay(RefObject* /*sender*/, unsigned /*event*/)
{
    // Buys the pack on display, so that the purchase matches the price in the row.
    buyPack(m_shownId, "GoldExchangeItemView");
}

// Bindings

bool GoldExchangeItemView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The digit at the end of a layout name selects the look: 1 plain, 2 with bonus, 3 offer.
    return bindMembers(this, target, name, node)
        .as("m_cellNode1", m_plain.cell)
        .as("m_goldNum1", m_plain.gold)
        .as("m_dollerNum1", m_plain.price)
        .as("m_iconNode1", m_plain.icon)
        .as("m_cellNode2", m_withBonus.cell)
        .as("m_goldNum2", m_withBonus.gold)
        .as("m_goldAddNum2", m_withBonus.bonus)
        .as("m_addFlagText2", m_withBonus.plus)
        .as("m_dollerNum2", m_withBonus.price)
        .as("m_desText2", m_withBonus.description)
        .as("m_saleText2", m_withBonus.sale)
        .as("m_iconNode2", m_withBonus.icon)
        .as("m_cellNode3", m_offer.cell)
        .as("m_goldNum3", m_offer.gold)
        .as("m_goldAddNum3", m_offer.bonus)
        .as("m_addFlagText3", m_offer.plus)
        .as("m_dollerNum3", m_offer.price)
        .as("m_desText3", m_offer.description)
        .as("m_saleText3", m_offer.sale)
        .as("m_iconNode3", m_offer.icon);
}

ControlHandler GoldExchangeItemView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickBtnPay", &GoldExchangeItemView::onClickBtnPay);
}
