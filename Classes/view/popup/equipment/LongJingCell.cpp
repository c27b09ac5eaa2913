/*
 * Shows up to two offers side by side and turns a tap into a description or a purchase. A touch
 * has to begin inside both the list area and the row, and what lies under its end decides what
 * happens. A purchase goes from the button through the dialog to ToolController and returns in
 * onRetBuyTool. Meanwhile m_isBuying keeps a second dialog from opening, until the first is closed
 * or the purchase is answered.
 */
#include "view/popup/equipment/LongJingCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/guiExt/PassingNotice.h"
#include "view/popup/equipment/LongJingBuyView.h"
#include "view/popup/equipment/PieceLook.h"
#include "view/shapes/OnStage.h"

LongJingCell* LongJingCell::create(int leftId, int rightId, Node* listArea)
{
    return createWith<LongJingCell>(&LongJingCell::init, leftId, rightId, listArea);
}

bool LongJingCell::init(int leftId, int rightId, Node* listArea)
{
    loadLayout(this, "StoreMallCell", byScreen(Size(606, 200), Size(1450, 300)));
    // Belongs to init and not to setData, which may run again for the same row and would then
    // stack one more icon each time.
    showCrystalIcon(m_left);
    showCrystalIcon(m_right);
    setData(leftId, rightId, listArea);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

/** In place of the gold. */
void LongJingCell::showCrystalIcon(const Half& half)
{
    half.goldSpr->setVisible(false);
    Node* place = half.goldSpr->getParent();
    if (!place)
        return;
    // The icon becomes a sibling of the gold sprite, not its child, because the children of an
    // invisible node aren't drawn.
    Sprite* icon =
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("shuijing.png"), byScreen(40, 80));
    icon->setPosition(half.goldSpr->getPosition());
    place->addChild(icon);
}

void LongJingCell::setData(int leftId, int rightId, Node* listArea)
{
    m_listArea = listArea;
    m_desNode->setVisible(false);
    showItem(m_left, leftId);
    showItem(m_right, rightId);
}

void LongJingCell::showItem(Half& half, int itemId)
{
    half.itemId = itemId;
    half.itemNode->setVisible(itemId != noItem);
    half.buyBtngraySpr->setVisible(false);
    // An odd number of items leaves the last right half empty. It is hidden above, and the rest
    // needs a real item.
    if (itemId == noItem)
        return;
    const ToolInfo& item = toolOf(itemId);
    half.priceLabel->setColor({255, 255, 0});
    half.priceLabel->setString(CC_ITOA_K(static_cast<double>(item.priceCrystal)));
    half.buyLabel->setString(localText("102148"));
    half.picNode->removeAllChildren();
    const float side = byScreen(92, 165.6f);
    CCCommonUtils::createGoodsIcon(itemId, half.picNode, {side, side}, nullptr, half.nameLabel);
    showCrystalSparkle(half.particle.operator->(), item.color, byScreen(2.3f, 4.8f));
    half.hotpriceLabel->setString(CC_CMDITOA(item.hotPrice));
    setHot(half, false, item.hotStock);
}

// Touches

bool LongJingCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The list area is tested as well, since a row that is scrolled partly out of it would
    // otherwise take touches beyond its edge.
    if (!isTouchInside(m_listArea.get(), touch) || !isTouchInside(this, touch))
        return false;
    for (const Half* half : {&m_left, &m_right})
        if (isTouchInside(half->buyBtnSpr, touch))
        {
            if (half->itemId == noItem)
                return false;
            half->buyBtnSpr->setScale(1.2f);
        }
    return true;
}

void LongJingCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Stands before the test for a tap, so that a drag gives an enlarged button its size back too.
    releaseButtons();
    if (!isTap(touch, 10))
        return;
    for (const Half* half : {&m_left, &m_right})
    {
        // The picture goes first: a touch that lies on both picture and button describes the item
        // and buys nothing.
        const bool isOnPicture = isTouchInside(half->picBG, touch);
        if (!isOnPicture && !isTouchInside(half->buyBtnSpr, touch))
            continue;
        if (half->itemId == noItem)
            return;
        if (!isOnPicture)
            onClickBuyBtn(*half);
        else if (m_delegate)
            m_delegate->showTipNode(half->itemId, touch);
        break;
    }
    // Also reached by a tap that hit neither half, but not by one on an empty half, which has
    // returned above.
    post(PassingNotice::removeAllHint);
}

void LongJingCell::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    releaseButtons();
}

void LongJingCell::releaseButtons()
{
    m_left.buyBtnSpr->setScale(1);
    m_right.buyBtnSpr->setScale(1);
    m_desNode->setVisible(false);
}

// Buying

void LongJingCell::onClickBuyBtn(const Half& half)
{
    if (m_isBuying)
        return;
    ToolInfo& item = toolOf(half.itemId);
    StoreBuyConfirmDialog* dialog =
        LongJingBuyView::show(CCCommonUtils::getIcon(std::to_string(half.itemId)), item.getName(), item.des,
                              static_cast<int>(item.priceCrystal), item.color,
                              ObjectCallback::create(this, &LongJingCell::onBuyTool),
                              half.picBG->convertToWorldSpace({}), StoreBuyConfirmDialog::crystal, 0);
    if (!dialog)
        return;
    // Set only once there is a dialog. If it were set before a failed creation, no callback would
    // ever clear it and the row could sell nothing more.
    m_isBuying = true;
    m_offeredId = half.itemId;
    dialog->setItemId(m_offeredId);
    dialog->setCloseCallback(VoidCallback::create(this, &LongJingCell::onCloseConfirm));
}

void LongJingCell::onBuyTool(RefObject* count)
{
    ToolController::getInstance()->buyLongJingEquip(m_offeredId, numberIn(count, 1),
                                                    VoidCallback::create(this, &LongJingCell::onRetBuyTool),
                                                    0, false, true, "LongJingStoreView");
}

void LongJingCell::onRetBuyTool()
{
    post(StoreBuyConfirmDialog::bought);
    m_isBuying = false;
}

void LongJingCell::onCloseConfirm()
{
    // Covers a dialog that is dismissed without buying, for which onRetBuyTool isn't called.
    m_isBuying = false;
}
