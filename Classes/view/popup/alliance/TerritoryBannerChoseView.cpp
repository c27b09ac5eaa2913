/*
 * Ties a flag chooser to one map tile: the tile is remembered at creation, and confirming hands
 * the chosen flag to the world controller and starts placing a banner there.
 */
#include "view/popup/alliance/TerritoryBannerChoseView.h"

#include "Ext/CCCommonUtils.h"
#include "controller/WorldController.h"
#include "view/popup/world/GoToTile.h"

TerritoryBannerChoseView* TerritoryBannerChoseView::create(unsigned tileIndex)
{
    return createWith<TerritoryBannerChoseView>(&TerritoryBannerChoseView::init, tileIndex);
}

bool TerritoryBannerChoseView::init(unsigned tileIndex)
{
    m_tileIndex = static_cast<int>(tileIndex);
    return FlagChoiceView::init("115536", "select_territory_banner_cell");
}

std::string TerritoryBannerChoseView::getCodeOf(const std::string& country) const
{
    return CCCommonUtils::changeChinaFlag(country);
}

void TerritoryBannerChoseView::onChangeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Goes first, because goToPlaceBuilding receives just the kind and the tile.
    WorldController::getInstance()->placeTerritoryFlag = m_selectFlag;
    goToPlaceBuilding(WorldCityType::banner, m_tileIndex);
}
