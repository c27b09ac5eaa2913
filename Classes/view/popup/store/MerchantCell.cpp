/*
 * Shows one offer of the merchant in a row, adds a glow to the more valuable ones, and sells it.
 * setData reads the offer at m_dataIndex into m_info, and pictures, prices and glow are drawn from
 * that copy. A touch either holds on the picture for a description or taps the buy button, which
 * opens a confirm dialog. The dialog's closing and the reply to the purchase can come in either
 * order; m_isConfirmOpen and m_isBought carry the state between them, and the row turns over once
 * both have happened.
 */
#include "view/popup/store/MerchantCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"
#include "model/EquipmentInfo.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/guiExt/PassingNotice.h"
#include "view/popup/store/MerchantOffer.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/popup/store/StoreMallCellTip.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr BlendFunc light{0x0302, 1}; // source alpha, one

ToolController* tools()
{
    return ToolController::getInstance();
}

const EquipmentInfo& pieceOf(int id)
{
    return EquipmentController::getInstance()->m_equipInfos[id];
}
} // namespace

// The shine

MerchantShining* MerchantShining::create(const Color3B& color, const Size& size)
{
    return createWith<MerchantShining>(&MerchantShining::init, color, size);
}

bool MerchantShining::init(const Color3B& color, const Size& size)
{
    useSheets(this, {102});
    // Both halves stand on the middle line of the node, and the lower one is flipped by a negative
    // scale. With a height of 190 and a frame 95 high the scales are -1 and 1. The node's origin
    // is therefore the centre, which is why showShine places it in the middle of the row.
    for (Sprite** half : {&m_lowerSprite, &m_upperSprite})
    {
        Sprite* glow = CCLoadSprite::createSprite("TravelBusiness.png");
        const Size& frame = glow->getContentSize();
        const float height = size.height / 2 / frame.height;
        glow->setAnchorPoint({0.5f, 0});
        glow->setScale(size.width / frame.width, half == &m_lowerSprite ? -height : height);
        glow->setBlendFunc(light);
        addChild(glow);
        *half = glow;
    }
    const auto pause = static_cast<float>(CCMathUtils::getRandomInt(2, 5));
    m_lightEffect = ButtonLightEffect::create(size, color, false, pause, 0);
    m_lightEffect->setBlendFunc(light);
    addChild(m_lightEffect);
    setShineColor(color);
    return true;
}

void MerchantShining::setShineColor(const Color3B& color)
{
    m_lowerSprite->setColor(color);
    m_upperSprite->setColor(color);
    m_lightEffect->setEffColor(color);
}

void MerchantShining::setShineAlpha(int alpha)
{
    m_alpha = alpha;
    m_lowerSprite->setOpacity(static_cast<uint8_t>(alpha));
    m_upperSprite->setOpacity(static_cast<uint8_t>(alpha));
}

// Replaces the particle rather than adding another, so it can be called again for a new offer.
// With show false, or when none could be made, only the old one goes.
void MerchantShining::showEff2(bool show, float scale)
{
    if (m_particle)
        m_particle->removeFromParent();
    m_particle = show ? ParticleController::createParticle("TravelBusiness") : nullptr;
    if (!m_particle)
        return;
    m_particle->setPosition(0, m_upperSprite->getContentSize().height + 20 * scale);
    m_particle->setScale(scale);
    addChild(m_particle);
}

void MerchantShining::startPlay(bool play)
{
    if (std::exchange(m_isPlaying, play) == play)
        return;
    if (play)
        m_lightEffect->playEffect();
    else
        m_lightEffect->stopEffect();
}

// An offer

MerchantCell* MerchantCell::create(int index, Node* touchArea)
{
    return createWith<MerchantCell>(&MerchantCell::init, index, touchArea);
}

bool MerchantCell::init(int index, Node* touchArea)
{
    loadLayout(this, "MerchantCell", {606, 180});
    m_lblSuper->setString(localText("104933"));
    m_superNode->setVisible(false);
    m_touchNode = touchArea;
    m_dataIndex = index;
    setData();
    animationCallback();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool MerchantCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel1, m_priceLabel1, m_picNode1, m_picBG1, m_desNode, m_desName, m_desLabel,
                 m_buyBtnSpr1, m_buyBtngraySpr1, m_costNode1, m_hotLineSpr1, m_hotpriceLabel1, m_superNode,
                 m_lblSuper, m_itemNode1, m_saleoutSpr1, m_itemHotNode1, m_itemInfoNode, m_hotSpr1,
                 m_hotgraySpr1, m_hotNumSpr1, m_hotNumgraySpr1, m_hotdesText1, m_hotNum1Text, m_waitingNode);
}

void MerchantCell::onEnter()
{
    CCAniNode::onEnter();
    tools()->m_merchantBuyIndex = 0;
}

void MerchantCell::onExit()
{
    // A chest tip hangs in the notice layer, not in this row, so it would outlive the row if it
    // were not removed here.
    endHold();
    CCAniNode::onExit();
}

// What it shows

void MerchantCell::setData()
{
    m_isConfirmOpen = false;
    m_costNode1->removeAllChildren();
    m_picNode1->removeAllChildren();
    m_desNode->setVisible(false);
    m_buyBtngraySpr1->setVisible(false);
    // showShine returns early for plain goods without touching this node, so it has to be hidden
    // here.
    m_superNode->setVisible(false);
    m_priceLabel1->setColor({255, 255, 0});
    // For an index outside the list, m_info keeps the earlier offer and only the clearing above
    // takes effect.
    if (m_dataIndex < 0 || m_dataIndex >= static_cast<int>(tools()->m_merchantItems.size()))
        return;
    m_info = tools()->m_merchantItems[m_dataIndex];
    m_nameLabel1->setString(goodsOf(m_info).name + " ×" + CC_CMDITOA(m_info.itemNum));
    addMerchantPicture(m_picNode1, m_info, {.ground = 92, .resource = 70, .equipment = 87});
    showPrices();
    showShine();
}

MerchantCell::Goods MerchantCell::goodsOf(const MerchantToolInfo& offer) const
{
    const std::string id = std::to_string(offer.itemId);
    // Resources get neither description nor colour here, and setDesNode skips them. Whatever is
    // neither a resource nor an item is looked up as equipment.
    if (offer.type == MerchantToolInfo::resource)
        return {.icon = CCCommonUtils::getResourceIconByType(offer.itemId),
                .name = CCCommonUtils::getResourceNameByType(offer.itemId)};
    if (offer.type == MerchantToolInfo::item)
    {
        ToolInfo& tool = tools()->getToolInfoById(offer.itemId);
        return {CCCommonUtils::getIcon(id), tool.getName(), localText(tool.des), tool.color};
    }
    const EquipmentInfo& piece = pieceOf(offer.itemId);
    return {CCCommonUtils::getIcon(id), localText(piece.name), localText(piece.description), piece.color};
}

void MerchantCell::showPrices()
{
    const int before = usualMerchantPrice(m_info);
    m_hotLineSpr1->setVisible(before > 0);
    m_hotpriceLabel1->setVisible(before > 0);
    // With a usual price to show, the two labels share the space around the middle: the old one at
    // height 15 puts the new one at -15. Without it, the price stands level with the cost picture.
    m_priceLabel1->setPositionY(before > 0 ? -m_hotpriceLabel1->getPositionY() : m_costNode1->getPositionY());
    if (before > 0)
        m_hotpriceLabel1->setString(CC_CMDITOA(before));
    m_priceLabel1->setString(CC_CMDITOA(m_info.price));
    if (isPaidWithItems(m_info))
        m_costNode1->addChild(createPayingItem(m_info.priceType));
    else
        m_costNode1->addChild(
            CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(m_info.priceType)), 0, 100);
}

void MerchantCell::showShine()
{
    struct Shine
    {
        Color3B color;
        int alpha;
        bool isSuper;
    };
    constexpr Shine best{{251, 183, 40}, 255, true};
    constexpr Shine good{{59, 172, 224}, 204, false};
    constexpr Shine better{{138, 62, 251}, 255, true};
    if (m_info.color < 2)
    {
        if (m_shining)
            m_shining->removeFromParent();
        m_shining = nullptr;
        return;
    }
    // Colour 2 gets the weaker blue glow without the badge, higher colours the violet one, and a
    // best offer the golden one whichever of these colours it has. Colours below 2 have already
    // returned and get no glow.
    const Shine& shine = isBestMerchantOffer(m_info) ? best : m_info.color == 2 ? good : better;
    m_superNode->setVisible(shine.isSuper);
    if (m_shining)
        m_shining->setShineColor(shine.color);
    else
    {
        const Size size(getContentSize().width + 30, getContentSize().height + 10);
        m_shining = MerchantShining::create(shine.color, size);
        m_shining->setPosition(getContentSize().width / 2, getContentSize().height / 2);
        addChild(m_shining);
    }
    m_shining->setShineAlpha(shine.alpha);
    m_shining->showEff2(shine.isSuper, 1);
}

// Turning over

void MerchantCell::playAnimation(bool /*refresh*/)
{
    // The glow rests while the row turns. changeData runs half a second in, but it is the end of
    // the timeline that brings the glow back, through animationCallback.
    if (m_shining)
    {
        m_shining->startPlay(false);
        m_shining->setVisible(false);
    }
    playTimeline("1", &MerchantCell::animationCallback);
    runAction(
        Sequence::create(DelayTime::create(0.5f), VoidCallback::create(this, &MerchantCell::changeData)));
}

// Also called by init and onCloseConfirm without any turning, so turnedOver tells that the row is
// at rest and may be posted several times for one offer.
void MerchantCell::animationCallback()
{
    playTimeline("0", nullptr);
    if (m_shining)
    {
        m_shining->setVisible(true);
        m_shining->startPlay(true);
    }
    post(turnedOver);
}

// Touches

bool MerchantCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_isTouchInList = isTouchInside(m_touchNode.get(), touch);
    if (!m_isTouchInList || !isTouchInside(this, touch))
        return false;
    m_touchStartPos = touch->getStartLocation();
    // A hold on the picture opens the description after 0.2 seconds. setLeft takes itself off the
    // schedule, so it comes once for each hold.
    if (isTouchInside(m_picBG1, touch))
        schedule(&MerchantCell::setLeft, 0.2f);
    else if (isTouchInside(m_buyBtnSpr1, touch))
    {
        // A sold out offer refuses the touch, so no ccTouchEnded follows and the button does
        // nothing.
        if (m_info.num < 1)
            return false;
        m_buyBtnSpr1->setScale(1.2f);
    }
    return true;
}

void MerchantCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    endHold();
    if (!isTap(touch, 10))
        return;
    if (isTouchInside(m_buyBtnSpr1, touch))
        onClickBuyBtn1();
    // A hint must leave by itself, or those that wait behind it never come.
    post(PassingNotice::removeAllHint);
}

void MerchantCell::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    endHold();
}

/** However the touch ends: a tip that stayed would swallow all later ones. */
void MerchantCell::endHold()
{
    m_buyBtnSpr1->setScale(1);
    m_desNode->setVisible(false);
    unschedule(&MerchantCell::setLeft);
    if (m_tip)
        m_tip->removeFromParent();
    m_tip = nullptr;
}

void MerchantCell::setLeft(float /*seconds*/)
{
    unschedule(&MerchantCell::setLeft);
    setDesNode();
}

void MerchantCell::setDesNode()
{
    if (m_info.type == MerchantToolInfo::resource)
        return;
    ToolInfo& tool = tools()->getToolInfoById(m_info.itemId);
    if (m_info.type == MerchantToolInfo::item && tool.type == ToolInfo::chest && !tool.getPara().empty())
    {
        Layer* notices = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
        // While anything else lies in the notice layer, no tip opens, so tips and notices do not
        // pile up.
        if (!notices || notices->getChildrenCount() > 0)
            return;
        StoreMallCellTip* tip =
            StoreMallCellTip::create(tool.getPara(), tool.getName(), 0, HorizontalAlignment::center);
        tip->setPosition(m_touchStartPos);
        // Cancels the tip's own offset, so that its model layer still starts at the origin: a tip
        // at (300, 500) gets (-300, -500).
        tip->setModelLayerPosition(Point() - tip->getPosition());
        notices->addChild(tip);
        m_tip = tip;
        return;
    }
    const Goods goods = goodsOf(m_info);
    m_desNode->setVisible(true);
    m_desNode->setPositionX(290);
    m_desName->setString(goods.name);
    m_desLabel->setString(goods.description);
}

// Buying

void MerchantCell::onClickBuyBtn1()
{
    const bool isKnown = m_info.type <= MerchantToolInfo::equipment;
    if (tools()->getMerchante_animation() || !m_isTouchInList || m_isConfirmOpen || !isKnown)
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    const Goods goods = goodsOf(m_info);
    StoreBuyConfirmDialog* dialog =
        StoreBuyConfirmDialog::show(goods.icon, m_nameLabel1->getString(), goods.description, m_info.price,
                                    goods.color, ObjectCallback::create(this, &MerchantCell::onBuyTool1),
                                    m_picBG1->convertToWorldSpace({}), m_info.priceType, 0);
    if (!dialog)
        return;
    m_isConfirmOpen = true;
    m_isBought = false;
    // The purchase works on this copy, because setData may put another offer into m_info before
    // the player confirms or the reply arrives.
    m_offered = m_info;
    // Counted from 1, because m_merchantBuyIndex is set to 0 when no purchase is under way: the
    // first row gives 1.
    m_offeredIndex = m_dataIndex + 1;
    dialog->setItemId(m_offered.itemId);
    dialog->setCloseCallback(VoidCallback::create(this, &MerchantCell::onCloseConfirm));
}

void MerchantCell::onBuyTool1(RefObject* /*object*/)
{
    // Further presses are ignored until onCloseConfirm clears the flag, so one dialog sends at
    // most one order.
    if (std::exchange(m_isBuying, true))
        return;
    tools()->m_merchantBuyIndex = m_offeredIndex;
    tools()->buyMerchantTool(std::to_string(m_offered.itemId), m_offered.itemNum, m_offered.price,
                             m_offered.priceType, VoidCallback::create(this, &MerchantCell::onRetBuyTool), 1);
}

// With the dialog still open, m_isBought leaves the turning to onCloseConfirm; with it closed, the
// row turns now. The flag is set before the post, so a dialog that closes on that message already
// finds it.
void MerchantCell::onRetBuyTool()
{
    tools()->m_merchantBuyIndex = 0;
    m_isBought = m_isConfirmOpen;
    if (!m_isConfirmOpen) // the player did not wait for the reply
        playAnimation(false);
    post(StoreBuyConfirmDialog::bought, m_offered.itemId);
}

// Closed without a purchase, or before its reply, the row just reads its offer again; a reply that
// comes later turns it from onRetBuyTool.
void MerchantCell::onCloseConfirm()
{
    m_isConfirmOpen = false;
    m_isBuying = false;
    if (std::exchange(m_isBought, false))
    {
        playAnimation(false);
        return;
    }
    setData();
    animationCallback();
}
