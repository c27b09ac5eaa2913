#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/AllianceInfo.h"
#include "view/popup/alliance/AllianceInfoMembersCell.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/alliance/AllianceInfoRows.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/alliance/AllianceRankAttrView.h"
#include "view/popup/alliance/AllianceUserCell.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

namespace
{
class AlliancePanel : public Player
{
protected:
    template <class View>
    View* opened(const std::string& name)
    {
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
        touch(node);
        pass(1s);
    }
    template <class Cell>
    std::vector<Cell*> shown(Node* view)
    {
        return findDownwards<Cell>(view);
    }
};

TEST_F(AlliancePanel, ShowsTheNewestEventAndAllOfThemAfterATap)
{
    auto* panel = openPanelOfMine();
    EXPECT_THAT(shownTexts(panel), testing::HasSubstr("(OAK) Oakenhold"));
    EXPECT_EQ(shown<AllianceFunCell>(panel).size(), 6u);
    EXPECT_EQ(server.sent("al.event").at(0)["lastEventTime"], "0");

    tap(panel, "m_EditNode");
    picture("Events");
    const std::vector<AllianceEventCell*> rows = shown<AllianceEventCell>(panel);
    ASSERT_GT(rows.size(), 5u);
    press(panel, "onArrowBtnClick");
    pass(1s);
    EXPECT_EQ(shown<AllianceFunCell>(panel).size(), 6u);

    tap(panel, "m_memberSpr");
    opened<AllianceInfoMembersView>("Members");
}

TEST_F(AlliancePanel, MembersStandBelowTheirRanks)
{
    openPanel<AllianceInfoMembersView>(AllianceInfo::own().uid, false, 0);
    auto* list = opened<AllianceInfoMembersView>("MembersApplicants");
    tapOn(shown<AllianceInfoMembersCell>(list)[0]);
    tapOn(shown<AllianceInfoMembersCell>(list)[2]);
    picture("MembersOpen");
    press(list, "onHelpClick");
    opened<AllianceRankAttrView>("Rights");
}

TEST_F(AlliancePanel, AManagerInvitesPlayers)
{
    tap(openPanelOfMine(), "m_inviteSpr");
    auto* picker = opened<AllianceInviteView>("Picker");
    ASSERT_GE(shown<AllianceUserCell>(picker).size(), 8u);
    touch(node(shown<AllianceUserCell>(picker)[0], "m_clickNode1"));
    opened<YesNoDialog>("PickerAsks");
}
} // namespace
