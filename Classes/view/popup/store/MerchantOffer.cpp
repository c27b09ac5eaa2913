/*
 * Turns a single offer into what is drawn or decided from it: its picture, the price to compare
 * with, the way it is paid and whether it is the best one. The functions keep no state between
 * calls and look up the rest in the controllers by the offer's item id.
 */
#include "view/popup/store/MerchantOffer.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/EquipmentController.h"
#include "controller/ToolController.h"
#include "engine/draw/Sprite.h"
#include "model/EquipmentInfo.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/shapes/QualityGround.h"

void addMerchantPicture(Node* holder, const MerchantToolInfo& offer, const MerchantPictureSizes& sizes)
{
    if (offer.type == MerchantToolInfo::item)
    {
        const auto side = static_cast<float>(sizes.ground);
        CCCommonUtils::createGoodsIcon(offer.itemId, holder, {side, side});
        return;
    }
    const bool isResource = offer.type == MerchantToolInfo::resource;
    const int quality = isResource ? 0 : EquipmentController::getInstance()->m_equipInfos[offer.itemId].color;
    Sprite* picture = isResource
                          ? CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(offer.itemId))
                          : CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(offer.itemId)),
                                                       true, CCLoadSpriteType::equipment);
    addOnGround(holder, quality, sizes.ground, picture, isResource ? sizes.resource : sizes.equipment);
}

int usualMerchantPrice(const MerchantToolInfo& offer)
{
    if (offer.price_hot > 0 || offer.type != MerchantToolInfo::item)
        return offer.price_hot;
    // The tool's own price is for one piece, so 5 pieces at 20 give 100. It is compared with
    // offers paid in gold, since another currency would make the two numbers unrelated.
    const int price = toolOf(offer.itemId).priceHot;
    return price > 0 && offer.priceType == StoreBuyConfirmDialog::gold ? price * offer.itemNum : 0;
}

bool isPaidWithItems(const MerchantToolInfo& offer)
{
    // priceType has two meanings: up to 8 it is a resource type, above that the id of the item to
    // pay with.
    constexpr int lastResource = 8;
    return offer.priceType > lastResource;
}

Node* createPayingItem(int itemId)
{
    Node* item = Node::create();
    Sprite* frame = CCLoadSprite::createSprite("Items_icon_kuang2.png");
    frame->setScale(0.4f);
    item->addChild(frame);
    CCCommonUtils::createGoodsIcon(itemId, item, {35, 35});
    return item;
}

bool isBestMerchantOffer(const MerchantToolInfo& offer)
{
    const MerchantToolInfo& best = ToolController::getInstance()->m_merchantBestItem;
    // Item, amount and colour must agree, so the same item in another amount does not count. The
    // price is not compared.
    return offer.itemId == best.itemId && offer.itemNum == best.itemNum && offer.color == best.color;
}
