/*
 * Walks through the alliance panel as a player would, from the button on the main screen to
 * members, rights, territory, management and invitations, and back again. Here the server mostly
 * answers by itself, and a test steps in only where it needs special news or a push. opened()
 * links the steps: it lets a second pass, takes a picture under the given name and returns the
 * popup on top. It therefore belongs after the touch that opens or uncovers a popup.
 */
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/AllianceManager.h"
#include "controller/PopupViewController.h"
#include "engine/control/EditBox.h"
#include "engine/control/ScrollView.h"
#include "kit/OnTablet.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/AllianceInfo.h"
#include "view/popup/alliance/AllianceFunView.h"
#include "view/popup/alliance/AllianceInfoMembersCell.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/alliance/AllianceInfoRows.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/alliance/AllianceRankAttrView.h"
#include "view/popup/alliance/AllianceTerritoryView.h"
#include "view/popup/alliance/AllianceUserCell.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

namespace
{
// Adds to Player the steps that these walks share. Popups are not built directly but reached by
// touch, save for the picker in one test.
class AlliancePanel : public Player
{
protected:
    template <class View>
    View* opened(const std::string& name)
    {
        // An opening or closing has to be over before the picture is taken and the top popup is
        // looked up.
        pass(1s);
        picture(name);
        return top<View>();
    }
    AllianceInfoView* openPanelOfMine()
    {
        tap(UIComponent::getInstance(), "m_allianceBtn");
        return opened<AllianceInfoView>("Panel");
    }
    void tapOn(Node* node)
    {
        // For a node already at hand, such as a list cell; tap() finds its node by name within a
        // view.
        touch(node);
        pass(1s);
    }
    template <class Cell>
    std::vector<Cell*> shown(Node* view)
    {
        // The cells come in order from above, so [0] is the topmost in view and back() the lowest.
        return findDownwards<Cell>(view);
    }
};

TEST_F(AlliancePanel, LeadsToItsNewsItsMembersAndTheirRights)
{
    // Sent before the panel opens, so the announcement must already be in the alliance's data when
    // the news is shown.
    server.pushes("push.al.update", R"({"alliance": {"announce": "We meet at the ford."}})");
    auto* panel = openPanelOfMine();
    EXPECT_THAT(shownTexts(panel), testing::HasSubstr("(OAK) Oakenhold"));
    EXPECT_EQ(shown<AllianceFunCell>(panel).size(), 7u);

    // Switches the panel from its functions to the news; the arrow button further down switches it
    // back.
    tap(panel, "m_EditNode");
    picture("Events");
    EXPECT_GT(shown<AllianceEventCell>(panel).size(), 5u);
    EXPECT_THAT(shownTexts(panel), testing::HasSubstr("We meet at the ford."));
    press(panel, "onArrowBtnClick");
    pass(1s);
    EXPECT_EQ(shown<AllianceFunCell>(panel).size(), 7u);

    // Looks the scroll view up at each call, as the panel changes between lists.
    const auto offset = [panel] { return findIn<ScrollView>(panel)->getContentOffset(); };
    const Point top = offset();
    // If the functions fitted the screen, both ends would have the same offset and the check after
    // the return would prove nothing.
    ASSERT_NE(top, Point()) << "all of it fits the screen";
    // Scrolls to the other end, so that the return to the top can be noticed later.
    findIn<ScrollView>(panel)->setContentOffset({});

    tap(panel, "m_memberSpr");
    auto* list = opened<AllianceInfoMembersView>("Members");
    EXPECT_THAT(shownTexts(list), testing::HasSubstr("Corvin"));
    touch(shown<AllianceInfoMembersCell>(list)[0]);
    pass(1s);
    // The rows are fetched anew, since the touch on a heading changes which row has which index.
    tap(shown<AllianceInfoMembersCell>(list)[2], "m_bg");
    picture("MembersOpen");
    EXPECT_THAT(shownTexts(list), testing::HasSubstr("Mirela"));

    press(list, "onHelpClick");
    opened<AllianceRankAttrView>("Rights");
    PopupViewController::getInstance()->goBackPopupView();
    // It must be the very same popup, kept beneath the rights and not built again.
    EXPECT_EQ(opened<AllianceInfoMembersView>("MembersAgain"), list);

    PopupViewController::getInstance()->goBackPopupView();
    EXPECT_EQ(opened<AllianceInfoView>("PanelAgain"), panel);
    EXPECT_EQ(shown<AllianceFunCell>(panel).size(), 7u);
    // Coming back from the members, the panel shows its functions from the top again, despite the
    // scrolling before.
    EXPECT_EQ(offset(), top);
    server.pushes("push.al.event", R"({"t": 3, "p": ["8", "Osric"], "ct": "1900000001000"})");
    pass(100ms);
    picture("News");
    // A piece of news that arrives while the functions are shown turns the panel to the news by
    // itself, with the new event in the first row.
    EXPECT_THAT(shownTexts(shown<AllianceEventCell>(panel).at(0)), testing::HasSubstr("Osric"));
    EXPECT_TRUE(shown<AllianceFunCell>(panel).empty());

    // He is thrown out meanwhile.
    server.pushes("push.al.leave", "{}");
    auto* notice = opened<YesNoDialog>("ThrownOut");
    press(notice, "keyPressedBtnOk");
    pass(1s);
    // Confirming the notice leaves no popup open: the panel of the lost alliance goes too.
    EXPECT_EQ(popups(), 0);
}

TEST_F(AlliancePanel, LeadsToTheTerritoryWhenNoNewsTellOfIt)
{
    // With an empty list of news, the way to the territory must still be there among the
    // functions.
    server.replies("al.event", R"({"eventNum": 0, "event": []})");
    tapOn(shown<AllianceFunCell>(openPanelOfMine()).back());
    EXPECT_THAT(shownTexts(opened<AllianceTerritoryView>("Territory")), testing::HasSubstr("Fortresses"));
    PopupViewController::getInstance()->goBackPopupView();
    opened<AllianceInfoView>("PanelAfterTerritory");
}

using AlliancePanelOnTablet = OnTablet<AlliancePanel>;

// The touch lands where the lowest function is drawn. If the buttons covered it there, they would
// take the touch and the territory would not open. Afterwards one of the buttons is tried as well.
TEST_F(AlliancePanelOnTablet, NoFunctionLiesBelowTheButtons)
{
    tapOn(shown<AllianceFunCell>(openPanelOfMine()).back());
    EXPECT_TRUE(opened<AllianceTerritoryView>("TerritoryOnTablet"));
    PopupViewController::getInstance()->goBackPopupView();
    tap(opened<AllianceInfoView>("PanelOnTablet"), "m_managerSpr");
    EXPECT_TRUE(opened<AllianceFunView>("Manage"));
}

TEST_F(AlliancePanel, AlliesNeighboursAndFriendsAreFoundByName)
{
    auto* picker = openPanel<AllianceInviteView>(0, AllianceInviteView::recipient, "", "");
    pass(1s);
    for (const std::string name : {"Mirela", "Grumble", "Sefton"})
    {
        // The touch makes this the box that the static inputEnded() writes to.
        touch(findIn<EditBox>(picker));
        EditBox::inputEnded(name, true);
        press(picker, "onSearchClick");
        pass(1s);
        // Exactly one match is required, which also makes the index in the next check valid.
        ASSERT_EQ(shown<AllianceUserCell>(picker).size(), 1u) << name;
        EXPECT_THAT(shownTexts(shown<AllianceUserCell>(picker)[0]), testing::HasSubstr(name));
    }
}

TEST_F(AlliancePanel, AManagerInvitesPlayers)
{
    // Leaves the picker on top, which is where inviteFirst expects it.
    const auto findPlayers = [&]
    {
        tap(openPanelOfMine(), "m_inviteSpr");
        opened<AllianceInviteView>("Picker");
    };
    const auto inviteFirst = [&]
    {
        Node* picker = top();
        touch(node(shown<AllianceUserCell>(picker)[0], "m_clickNode1"));
        press(opened<YesNoDialog>("PickerAsks"), "keyPressedBtnOk");
        pass(1s);
    };
    // Takes the command, the act that sends it and the way to the act's starting point.
    survivesMishaps("al.invite", inviteFirst, findPlayers);
    auto* picker = top<AllianceInviteView>();
    // Whoever has been invited leaves the list, so 7 rows remain. The shorter list must still ask
    // for the right page, or somebody such as Ivo would be passed over.
    EXPECT_THAT(shownTexts(picker), testing::Not(testing::HasSubstr("Agnar")));
    EXPECT_EQ(shown<AllianceUserCell>(picker).size(), 7u);
    drag({320, 300}, {320, 700});
    pass(1s);
    EXPECT_THAT(shownTexts(picker), testing::HasSubstr("Ivo")) << "the next page leaves out nobody";
}
} // namespace
