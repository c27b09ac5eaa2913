/*
 * Shows the popups of the city view, such as those of the main building, and the moving of a
 * building. Most pages just open a view with fixed arguments, while the last one drives
 * FunBuildController and opens nothing through the Album.
 */
#include "album/Album.h"

#include "view/popup/city/MainCityMoreView.h"
#include "view/popup/city/MainCityView.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/city/TileOpenView.h"
#include "view/popup/city/TimeRwdShowView.h"
#include "view/popup/events/PortActView.h"

namespace
{
void moveBuilding(Album&)
{
    auto* buildings = FunBuildController::getInstance();
    // Moving has to be switched on before a position is set. Position 32 comes first and the free
    // field second, so the building ends up proposed for the free field.
    buildings->OpenMoveBuild();
    buildings->SetMoveBuildPos(32);
    buildings->SetMoveBuildPos(Album::freeField);
}

const Album::Pages pages = {
    {"MainCityView", [](Album& a) { a.openPanel<MainCityView>(a.building(400)); }},
    {"MainCityMoreView", [](Album& a) { a.openPanel<MainCityMoreView>(0, 0); }},
    {"MainCityMoreView food", [](Album& a) { a.openPanel<MainCityMoreView>(0, 3); }},
    {"SacrificePopUpView", [](Album& a) { a.openPanel<SacrificePopUpView>(); }},
    {"TileOpenView", [](Album& a) { a.openPanel<TileOpenView>(9985); }},
    {"TimeRwdShowView", [](Album& a) { a.open<TimeRwdShowView>(); }},
    {"TimeExchangeView", [](Album& a) { a.openPanel<PortActView>(0, 0); }},
    {"MoveBuildView", moveBuilding}, // last, as its hint stays
};

const Album::Chapter chapter("city", pages);
} // namespace
