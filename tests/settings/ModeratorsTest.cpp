/*
 * Plays the moderators' panels against the test server, which keeps its own record of players and
 * answers by itself. One test collects the gold, searches for a player, names him a moderator and
 * filters the list by server; the other writes to a moderator as an ordinary player. Both begin
 * with openAs(), which fixes the rank before the panel is built.
 */
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/EditBox.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "view/popup/mail/MailDialogView.h"
#include "view/popup/settings/MODContactView.h"
#include "view/popup/settings/MODManagerPopUpView.h"
#include "view/popup/settings/MODView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
class Moderators : public Player
{
protected:
    // The rank is set in the game and in the server's record, so that the panel and the server's
    // answers agree. It must be set before create(), since the panel may read it while it is being
    // built.
    template <class Panel>
    Panel* openAs(int gmFlag)
    {
        GlobalData::shared()->playerInfo.gmFlag = gmFlag;
        Server::changesPlayer(json(R"({"user": {"gmFlag": ?}})", gmFlag));
        Panel* panel = Panel::create();
        PopupViewController::getInstance()->addPopupInView(panel);
        pass(1s);
        return panel;
    }
    // The touch has to come first: inputEnded() names no box, so the text goes to the one that is
    // being edited.
    void type(Node* view, const std::string& holder, const std::string& text)
    {
        touch(node(view, holder));
        EditBox::inputEnded(text, true);
        pass(100ms);
    }
};
} // namespace

TEST_F(Moderators, ASeniorOneNamesAPlayerWhoThenStandsInTheList)
{
    WorldController::getInstance()->getServerList();
    pass(1s);
    auto* panel = openAs<MODView>(4);
    // Read before the button is touched, as the gold is booked into the same record.
    const int gold = GlobalData::shared()->playerInfo.gold;
    tap(panel, "m_rewardBtn");
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold + 50);

    tap(panel, "m_managerBtn");
    auto* manager = top<MODManagerPopUpView>();
    ASSERT_TRUE(manager);
    // An empty search must leave the panel usable, for the typing goes on in it.
    press(manager, "onClickSearch"); // without a name
    type(manager, "m_nameInputNode", "Mirela");
    type(manager, "m_kingdomInputNode", "1");
    press(manager, "onClickSearch");
    pass(1s);
    picture("MODManagerPopUpView-found");
    EXPECT_NE(shownTexts(manager).find("1,500/1,000"), std::string::npos);
    tap(manager, "m_assignmentBtn");
    tap(manager, "m_listBtn");
    picture("MODManagerPopUpView-list");
    // The list is counted after the assignment, so the newly named player is among the three.
    EXPECT_EQ(findAll<MODCell>(manager).size(), 3u);
    // Touching a server narrows the list to its moderators. at(2) needs at least three servers,
    // which is why their list was asked for at the start.
    touch(findAll<ServerCell>(manager).at(2));
    pass(1s);
    EXPECT_EQ(findAll<MODCell>(manager).size(), 2u);
}

TEST_F(Moderators, APlayerWritesToOneOfHisLanguage)
{
    auto* panel = openAs<MODContactView>(0);
    picture("MODContactView");
    press(panel, "onClickMailBtn");
    // ElementsAre also demands that the shell was asked exactly once.
    EXPECT_THAT(asked("showYuskChatService"), ElementsAre(HasSubstr("|g044|")));
    tap(panel, "m_contactBtn");
    EXPECT_TRUE(top<MailDialogView>());
    picture("moderator-mail");
}
