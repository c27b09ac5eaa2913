/*
 * Walks a player from the academy's place in the city to the upgrade button of its dialog, and
 * hands these taps to survivesMishaps along with the command they lead to.
 */
#include "kit/Player.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "view/popup/BuildUpgradeView.h"
#include "view/popup/UIComponent.h"

namespace
{
constexpr int academy = 403000003;

using BuildingMishaps = Player;

TEST_F(BuildingMishaps, AnUpgrade)
{
    survivesMishaps("build.upgrade",
                    [this]
                    {
                        tapPlace(academy);
                        tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn1");
                        tap(top<BuildUpgradeView>(), "m_upBtn");
                    });
}
} // namespace
