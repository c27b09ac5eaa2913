/*
 * Plays one long story through the real panels: a player is searched by name, asked for friendship
 * from his profile, and later put into a building's garrison. The second half depends on the
 * first, since the new friend is the one picked from the garrison list. The uid read from the
 * friendship request ties the two together and is compared with the garrison's record at the end.
 */
#include "controller/FriendsController.h"
#include "controller/LocalController.h"
#include "controller/QBFriendsGarrisonController.h"
#include "engine/control/EditBox.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/FriendInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "view/popup/friends/QBFriendsGarrisonListView.h"
#include "view/popup/friends/QBFriendsGarrisonView.h"
#include "view/popup/friends/SearchPlayerInfoBtnView.h"
#include "view/popup/friends/SearchView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/settings/SettingPopUpView.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::Not;

namespace
{
class FriendsPlay : public Player
{
protected:
    void openSearch()
    {
        UIComponent::getInstance()->showRoleInfo();
        pass(2s);
        tap(top<GeneralsPopupView>(), "m_clickNode3");
        // The search entry is recognised by its localized text, looked up by key, so neither its
        // position in the settings nor the language matters.
        for (SettingCell* cell : findAll<SettingCell>(top<SettingPopUpView>()))
            if (shownTexts(cell).find(localText("113907")) != std::string::npos)
                touch(cell->getIcon());
        pass(1s);
    }
    QBFriendsGarrisonView* openGarrison(int buildKey)
    {
        tapPlace(buildKey);
        picture("GarrisonRing");
        tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_BtnHireFriend");
        pass(1s);
        return top<QBFriendsGarrisonView>();
    }
};
} // namespace

TEST_F(FriendsPlay, HeFindsAPlayerWhoBecomesAFriendAndGarrisonsABuilding)
{
    openSearch();
    auto* search = top<SearchView>();
    ASSERT_TRUE(search);
    touch(findIn<EditBox>(search));
    // This call names no edit box, so the touch before it has to choose the one that receives the
    // text.
    EditBox::inputEnded("Zdenko", true);
    pass(500ms);
    tap(search, "m_searchBtn");
    tap(findDownwards<SearchCell>(search).at(0), "m_clickNode1");
    tap(top<SearchPlayerInfoBtnView>(), "m_viewBtn");
    pass(2s);
    auto* profile = top<GeneralsPopupView>();
    ASSERT_TRUE(profile);
    EXPECT_THAT(shownTexts(profile), HasSubstr("Zdenko"));
    tap(profile, "m_friendBtn");
    closeAll();
    // The other side does not agree at once: the game must run on for this long before the
    // friendship is expected to stand.
    wait(31s);
    const std::vector<Received> asked = server.sent("contact.apply");
    // Besides checking that one request was sent, this guards the access to the first element
    // below.
    ASSERT_EQ(asked.size(), 1u);
    const std::string uid = asked[0]["friendUid"];
    ASSERT_TRUE(FriendsController::getInstance()->isMyFriend(uid));

    constexpr int barracks = 423000009;
    auto* panel = openGarrison(barracks);
    ASSERT_TRUE(panel);
    EXPECT_THAT(shownTexts(panel), HasSubstr("(OAK)Mirela"));
    picture("GarrisonTaken");
    // Mirela's stay ends while the panel is open. The same panel has to drop her name by itself;
    // it is not opened again.
    wait(4h);
    pass(3s);
    EXPECT_THAT(shownTexts(panel), Not(HasSubstr("Mirela"))) << "her time is up";
    picture("GarrisonFree");
    tap(panel, "m_BtnPlus");
    pass(1s);
    auto* list = top<QBFriendsGarrisonListView>();
    ASSERT_TRUE(list);
    picture("GarrisonList");
    for (auto* row : findDownwards<QBFriendsGarrisonListViewCell>(list))
        if (shownTexts(row).find("Zdenko") != std::string::npos)
            touch(node(row, "m_acceptBtn"));
    pass(2s);
    // Hiring closes the list, and the panel that opened it is on top again, the same object as
    // before.
    EXPECT_EQ(top<QBFriendsGarrisonView>(), panel);
    EXPECT_THAT(shownTexts(panel), HasSubstr("Zdenko"));
    // The texts show only what the panel believes, so the controller's record for this building is
    // checked too.
    const auto* garrison = QBFriendsGarrisonController::getInstance()->getFriendByBuild(&record(barracks));
    ASSERT_TRUE(garrison);
    EXPECT_EQ(garrison->friendUid, uid);
    picture("GarrisonHired");
}
