/*
 * Picks a seasonal banner's layout by the pack's popup_image and leaves the rest to PackBanner.
 */
#include "view/popup/offers/GoldExchangeHallweenCell.h"

#include "model/GoldExchangeItem.h"

#include <map>

namespace
{
// Both isSeasonal and init read this table, so a banner added here is known to both.
const std::map<std::string, std::string> layouts = {
    {"thanksgiving", "GoldAdvertisingThanksGivingCell"}, {"winter", "GoldAdvertisingWintersCell"},
    {"christmas", "GoldAdvertisingChristmassCell"},      {"newyear", "GoldAdvertisingNewYearCell"},
    {"silent", "GoldAdvertisingChristmasEveCell"},       {"throne", "GoldAdvertisingThroneCell"}};
} // namespace

GoldExchangeHallweenCell* GoldExchangeHallweenCell::create(GoldExchangeItem* pack)
{
    return createWith<GoldExchangeHallweenCell>(&GoldExchangeHallweenCell::init, pack);
}

bool GoldExchangeHallweenCell::isSeasonal(const std::string& popupImage)
{
    return layouts.contains(popupImage);
}

bool GoldExchangeHallweenCell::init(const GoldExchangeItem* pack)
{
    const auto layout = layouts.find(pack ? pack->popup_image : "");
    // A null pack matches no layout, so init fails before PackBanner::init would receive it.
    return layout != layouts.end() && PackBanner::init(pack, layout->second, {540, 220});
}
