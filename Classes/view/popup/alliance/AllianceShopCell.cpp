/*
 * Draws one row of three shop goods and turns a tap on one of them into a purchase. setData picks
 * the goods that belong to the row and may be called again on the same cell with other arguments.
 * A touch enlarges the slot's name background in ccTouchBegan; ccTouchEnded then stores the item
 * in m_itemId and branches by page: the player's own points buy from the stock, or the alliance's
 * points add to it. Both branches and onBuyAction work from m_itemId, so it has to be set before
 * them.
 */
#include "view/popup/alliance/AllianceShopCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceShopCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/Log.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfo.h"
#include "model/ToolInfo.h"
#include "view/popup/alliance/AllToolNumSelectView.h"
#include "view/popup/alliance/AllianceShopView.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <cmath>

namespace
{
// Beyond this distance a touch counts as a drag: the slot shrinks back and nothing is bought.
constexpr float tapDistance = 30;
} // namespace

AllianceShopCell* AllianceShopCell::create(int row, int page, const std::vector<int>& goods)
{
    return createWith<AllianceShopCell>(&AllianceShopCell::init, row, page, goods);
}

bool AllianceShopCell::init(int row, int page, const std::vector<int>& goods)
{
    CCBLoadFile("AllianceShopCell", this, this);
    // The layout's font size has to be read before setData, because showGood may shrink the label
    // for a long name.
    m_nameSize = m_slots[0].nameText->getFontSize();
    setData(row, page, goods);
    touchesOnStage(this, 2, Swallow::yes);
    return true;
}

bool AllianceShopCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_nameText", m_slots, &Slot::nameText)
        .asFamily("m_numText", m_slots, &Slot::numText)
        .asFamily("m_priceText", m_slots, &Slot::priceText)
        .asFamily("m_picNode", m_slots, &Slot::picNode)
        .asFamily("m_hintNode", m_slots, &Slot::hintNode)
        .asFamily("m_upnode", m_slots, &Slot::upnode)
        .asFamily("m_downnode", m_slots, &Slot::downnode)
        .asFamily("m_nameBGSpr", m_slots, &Slot::nameBGSpr)
        .asFamily("m_nunBGSpr", m_slots, &Slot::nunBGSpr)
        .asFamily("m_alliancePointSpr", m_slots, &Slot::alliancePointSpr)
        .asFamily("m_allianceContributionSpr", m_slots, &Slot::allianceContributionSpr);
}

// Data

void AllianceShopCell::setData(int row, int page, const std::vector<int>& goods)
{
    m_page = page;
    const bool isStock = page == AllianceShopView::bag;
    // Index of the row's first good: row 2 starts at 2 * 3 = 6. With seven goods its first slot
    // gets goods[6], and places 7 and 8 are past the end, so those slots get noItem and are
    // hidden.
    size_t place = static_cast<size_t>(row) * slotCount;
    for (Slot& slot : m_slots)
    {
        slot.itemId = place < goods.size() ? goods[place] : noItem;
        ++place;
        slot.upnode->setVisible(slot.itemId != noItem);
        slot.downnode->setVisible(slot.itemId != noItem);
        // The count and the contribution icon belong to the stock page, the alliance point icon to
        // the other one. This has to run before showGood, which hides the count's background again
        // for endless goods.
        slot.numText->setVisible(isStock);
        slot.nunBGSpr->setVisible(isStock);
        slot.allianceContributionSpr->setVisible(isStock);
        slot.alliancePointSpr->setVisible(!isStock);
        if (slot.itemId != noItem)
            showGood(slot);
    }
}

void AllianceShopCell::showGood(Slot& slot)
{
    ToolInfo& item = toolOf(slot.itemId);
    // Back to full size before measuring: a reused cell may still have the small font of an
    // earlier long name, and the height would then be judged wrongly.
    slot.nameText->setFontSize(m_nameSize);
    slot.nameText->setString(item.getName());
    if (slot.nameText->getContentSize().height > byScreen(43, 92))
        slot.nameText->setFontSize(m_nameSize - byScreen(2, 4));
    slot.priceText->setString(CC_CMDITOA(static_cast<int>(item.priceAll)));
    // An item with onsale 1 has no count, so a text stands in place of the number and the
    // background made for the number goes.
    slot.numText->setString(item.onsale == 1 ? localText("115822") : CC_CMDITOA(item.allianceStock));
    if (item.onsale == 1)
        slot.nunBGSpr->setVisible(false);
    showPicture(slot);
}

void AllianceShopCell::showPicture(Slot& slot)
{
    constexpr int size = 130;
    // The old picture goes first, so a reused slot whose new icon cannot be created stays empty
    // instead of showing the previous good.
    slot.picNode->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(slot.itemId)), true,
                                              CCLoadSpriteType::goods);
    if (!icon)
        return;
    addOnGround(slot.picNode, toolOf(slot.itemId).color, size, icon);
}

// Touches

AllianceShopCell::Slot* AllianceShopCell::slotAt(Touch* touch)
{
    // An empty slot still has its hintNode, so a hit there has to be turned into null by the
    // noItem check.
    const auto slot =
        std::ranges::find_if(m_slots, [touch](Slot& one) { return isTouchInside(one.hintNode, touch); });
    return slot != m_slots.end() && slot->itemId != noItem ? &*slot : nullptr;
}

void AllianceShopCell::press(Slot& slot, float scale)
{
    slot.nameBGSpr->setScale(scale * byScreen(1, 1.86f), scale * byScreen(1, 1.8f));
}

void AllianceShopCell::releaseAll()
{
    for (Slot& slot : m_slots)
        press(slot, 1);
}

bool AllianceShopCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A row that is partly scrolled out of the list must not react where it is clipped. Without a
    // slot the touch is declined, so the later touch methods are not called for it.
    Slot* slot = isTouchUnclipped(this, touch) ? slotAt(touch) : nullptr;
    if (slot)
        press(*slot, 1.2f);
    return slot;
}

void AllianceShopCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTap(touch, tapDistance))
        releaseAll();
}

void AllianceShopCell::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    releaseAll();
}

void AllianceShopCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The slots shrink back before anything else, since several of the paths below return early.
    releaseAll();
    const Slot* slot = isTap(touch, tapDistance) ? slotAt(touch) : nullptr;
    if (!slot)
        return;
    // Kept in a member because the purchase is finished later, in onBuyAction. setData does not
    // change it, so reusing the cell in the meantime does not change what is bought.
    m_itemId = slot->itemId;
    if (m_page == AllianceShopView::bag)
        return onClickUseBtn();
    // The right to stock the shop is looked up by rank under 7100 plus the rank, so rank 4 reads
    // the entry "7104". A value other than "1" gives a hint instead of the dialog.
    const std::string rank = std::to_string(7100 + AllianceInfo::own().rank);
    if (CCCommonUtils::getPropById(rank, "allianceshop") == "1")
        onClickBuyBtn(*slot);
    else
        hint("115828");
}

// Buying from the stock

void AllianceShopCell::onClickUseBtn()
{
    LOG_INFO("point:%d", AllianceInfo::own().accPoint);
    // The price is checked against the player's own accPoint here, while onClickBuyBtn checks the
    // alliance's points.
    if (static_cast<float>(AllianceInfo::own().accPoint) < toolOf(m_itemId).priceAll)
        return hint("115826");
    openPopup(AllToolNumSelectView::create(m_itemId));
}

// Adding to the stock

void AllianceShopCell::onClickBuyBtn(const Slot& slot)
{
    LOG_INFO("Point:%d", AllianceInfo::own().alliancepoint);
    ToolInfo& item = toolOf(m_itemId);
    const auto points = static_cast<float>(AllianceInfo::own().alliancepoint);
    if (points < item.priceAll)
        return hint("115827");
    // Fetched before the dialog is shown, as the dialog may be the current popup afterwards. The
    // cast gives null when another popup is in front, and the target rectangle is then left out.
    auto* shop = dynamic_cast<AllianceShopView*>(PopupViewController::getInstance()->getCurrentPopupView());
    auto* dialog = StoreBuyConfirmDialog::show(
        CCCommonUtils::getIcon(std::to_string(m_itemId)), item.getName(), localText(item.des),
        static_cast<int>(item.priceAll), item.color,
        ObjectCallback::create(this, &AllianceShopCell::onBuyAction), slot.picNode->convertToWorldSpace({}),
        StoreBuyConfirmDialog::alliancePoints, 0);
    if (!dialog)
        return;
    dialog->setItemId(m_itemId);
    // The slider ends at what the points can pay for: 1000 points at a price of 300 give
    // floor(3.33) = 3. A price of zero would divide by zero, so it allows one piece.
    const float affordable = item.priceAll > 0 ? std::floor(points / item.priceAll) : 1;
    dialog->showSliderBar(std::max(1, static_cast<int>(affordable)));
    if (shop)
        dialog->setEffNodeRect(shop->getStoreBtnRec());
}

void AllianceShopCell::onBuyAction(RefObject* count)
{
    const std::string id = std::to_string(m_itemId);
    request(this, new AllianceShopLeaderBuyCommand(id, numberIn(count, 1))).waitOnScreen().send();
    // Reported right after the request, without waiting for its answer.
    FBUtilies::appEventAllianceScoreUsage(CCCommonUtils::getNameById(id), m_itemId, AllianceInfo::own().rank);
}
