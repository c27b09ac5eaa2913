/*
 * Follows two gains of the player, a forged sword and a learnt talent, into the effects that the
 * game works out from them. Both effects are read before he starts, and again after each step that
 * should or shouldn't change them. A log-in at the end shows whether the server arrives at the
 * same values.
 */
#include "Ext/CCCommonUtils.h"
#include "controller/EquipmentController.h"
#include "kit/Find.h"
#include "kit/FullCity.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "view/popup/equipment/EquipFinishView.h"
#include "view/popup/equipment/EquipNewUseCell.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/popup/equipment/EquipSiteView.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/equipment/EquipmentListCell.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/GeneralSkillCell.h"
#include "view/popup/lord/GeneralSkillListPopUpView.h"
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"

using LordAtWork = Player;

TEST_F(LordAtWork, HeForgesASwordWearsItAndLearnsATalentWhichAllCount)
{
    constexpr int attack = 301;
    constexpr int buildingSpeed = 68;
    const auto effect = [](int number) { return CCCommonUtils::getEffectValueByNum(number); };
    fullCity::visit();
    pass(2s);
    const float attackBefore = effect(attack);
    const float speedBefore = effect(buildingSpeed);

    tapPlace(fullCity::keyAt(7));
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn3");
    auto* forge = top<EquipSiteView>();
    ASSERT_TRUE(forge);
    tap(forge, "m_site0Btn");
    auto* list = top<EquipmentListView>();
    ASSERT_TRUE(list);
    tap(findDownwards<EquipmentListCell>(list).back(), "m_forgeBtn");
    auto* view = top<EquipmentCreateView>();
    ASSERT_TRUE(view);
    tap(view, "m_equipCrtBtn");
    wait(301s);
    // The cast gives null until the finish view is on top, so this goes on only once the forging
    // has been announced.
    await([] { return dynamic_cast<EquipFinishView*>(top()); });
    pass(3s);
    EXPECT_FLOAT_EQ(effect(attack), attackBefore) << "it lies in the bag";

    tap(top<EquipFinishView>(), "m_gotoBtn");
    auto* site = top<EquipNewUseView>();
    ASSERT_TRUE(site);
    pass(1s);
    picture("LordAtWork-site");
    const auto rows = findDownwards<EquipNewUseCell>(site);
    tap(rows.at(1), "m_putOnBtn"); // below a knight's sword that he has
    pass(4s);
    picture("LordAtWork-worn");
    // Putting the new sword on takes the old one off, so only the difference counts: 3 less 2 is
    // 1.
    EXPECT_FLOAT_EQ(effect(attack), attackBefore + 1) << "the new one gives 3, the old one gave 2";

    // The city has to be uncovered again before a building can be tapped.
    closeAll(1s);
    tapPlace(fullCity::keyAt(3));
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn6");
    auto* tree = top<GeneralSkillListPopUpView>();
    ASSERT_TRUE(tree);
    touch(findAll<GeneralSkillCell>(tree).at(0));
    pass(1s);
    tap(top<GeneralSkillUpdatePopUpView>(), "m_updateBtn");
    pass(1s);
    // The gain of a talent isn't fixed here, only that there is one; the value is kept for the
    // comparison after the log-in.
    const float speed = effect(buildingSpeed);
    EXPECT_GT(speed, speedBefore);

    logInAgain();
    EXPECT_FLOAT_EQ(effect(attack), attackBefore + 1) << "the server has counted it too";
    EXPECT_FLOAT_EQ(effect(buildingSpeed), speed);
}
