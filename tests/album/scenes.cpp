/*
 * Shows the scenes themselves, through pages with an empty function, and the buttons that open
 * over them. Some pages first hide what an earlier one left open, so their order matters.
 */
#include "album/Album.h"

#include "scene/cropscene/BuyBuffCCB.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
constexpr int barracks = 423;

const Album::Pages pages = {
    {"ImperialScene", [](Album&) {}},
    {"SpeBuildBtnsView",
     [](Album&) { UIComponent::getInstance()->onShowSpeNpcBuild(SpeBuild::brotherhood); }},
    {"FunBuildBtnsView", [](Album& a) { a.tapPlace(a.building(barracks)); }},
    {"HelperBtnView",
     [](Album&)
     {
         // Left open by the page SpeBuildBtnsView.
         UIComponent::getInstance()->onHideSpeNpcBuild();
         UIComponent::getInstance()->onShowHelperView();
     }},
    {"BuyBuffCCB",
     [](Album& a)
     {
         // The helper's buttons are still there from the page before.
         UIComponent::getInstance()->onHideHelperView();
         a.open<BuyBuffCCB>();
     }},
    {"DragonScene", [](Album&) {}, SceneController::sceneDragonValley},
    {"WorldMapView", [](Album&) {}, SceneController::sceneWorld},
};

const Album::Chapter chapter("scenes", pages);
} // namespace
