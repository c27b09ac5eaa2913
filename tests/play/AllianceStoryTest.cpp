/*
 * Plays a member's life in an alliance through the game's own views and compares the player and
 * AllianceInfo::own() with what they were before. The chapters start from the HUD or a panel and
 * tap controls by name; the tests string them together. Order matters: the player starts as a
 * member, so he has to leave before he can found or join another alliance. Two tests hold back the
 * server's answer, and two others drop the connection while something happens, to see that the
 * client still arrives at the server's state.
 */
#include "Net/NetController.h"
#include "controller/AllianceManager.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/ScienceController.h"
#include "controller/WorldController.h"
#include "engine/control/EditBox.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/AllianceInfoMember.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "view/popup/alliance/AllScienceCell.h"
#include "view/popup/alliance/AllianceFunView.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/alliance/AllianceInfoMembersCell.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/alliance/AllianceInfoRows.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceManagerFunView.h"
#include "view/popup/alliance/AllianceScienceDonateView.h"
#include "view/popup/alliance/AllianceScienceView.h"
#include "view/popup/alliance/AllianceTeamDetailCell.h"
#include "view/popup/alliance/AllianceTerritoryCell.h"
#include "view/popup/alliance/AllianceTerritoryInfoCell.h"
#include "view/popup/alliance/AllianceTerritoryView.h"
#include "view/popup/alliance/AllianceWarCell.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/alliance/CreateAllianceView.h"
#include "view/popup/alliance/JoinAlliaceCell.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
/** A player's way through the alliances, in chapters. */
class AllianceStory : public Player
{
protected:
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
    static AllianceInfo& own() { return AllianceInfo::own(); }
    // The counter is raised before use, so the first picture gets number 1. The number also keeps
    // two pictures of the same name apart, as when leaves() runs twice in one test.
    void show(const std::string& name) { picture("alliance-" + std::to_string(++m_pictures) + '-' + name); }
    // The same button leads a member to AllianceInfoView and a player without an alliance to
    // JoinAllianceView. Callers ask for the view they expect, so a wrong membership shows up
    // there.
    void openAlliance()
    {
        tap(UIComponent::getInstance(), "m_allianceBtn");
        pass(1s);
    }

    /** By its place in the panel. */
    void openFunction(size_t place)
    {
        openAlliance();
        // Places count from 0: the chapters use 0 for the wars, 2 for the sciences and 4 for help.
        // at() throws if the panel has fewer cells, so no other button is touched by mistake.
        tap(findDownwards<AllianceFunCell>(top<AllianceInfoView>()).at(place), "m_renderBG");
    }

    /** However often he is asked. */
    void agree()
    {
        // The top popup is looked up afresh after each tap, so a chain of questions is answered
        // until something else lies on top; no question at all is fine too. The assertion also
        // ends the loop: if a tap failed fatally, the dialog would stay and the loop would not
        // end.
        while (auto* dialog = dynamic_cast<YesNoDialog*>(top()))
            ASSERT_NO_FATAL_FAILURE(tap(dialog, "m_btnOk"));
    }

    void leaves()
    {
        openAlliance();
        tap(top<AllianceInfoView>(), "m_managerSpr");
        show("menu");
        // Leaving is the last entry of the menu, hence back() and not a fixed place.
        tap(findDownwards<AllianceFunBtnCell>(top<AllianceFunView>()).back(), "m_nodeClick1");
        agree();
        ASSERT_FALSE(player().isInAlliance());
        // Nothing may stay open, because the next chapter goes straight to the HUD.
        EXPECT_EQ(popups(), 0);
    }

    void founds(const std::string& name)
    {
        // Kept to show that founding costs this player no gold: the amount must be the same
        // afterwards.
        const int gold = player().gold;
        openAlliance();
        show("finder");
        tap(top<JoinAllianceView>(), "m_btnAlliance");
        auto* form = top<CreateAllianceView>();
        touch(findIn<EditBox>(node(form, "m_nameNode")));
        // inputEnded() is static and names no box, so the touch before it has to choose the one
        // that gets the text.
        EditBox::inputEnded(name, true);
        pass(1s);
        show("founding");
        tap(form, "m_btnCreate");
        ASSERT_TRUE(player().isInAlliance());
        EXPECT_EQ(own().name, name);
        EXPECT_EQ(own().rank, AllianceInfo::leaderRank);
        EXPECT_EQ(player().gold, gold);
        // Founding ends with one more question; once it is answered, no popup is left.
        sayYes();
        EXPECT_EQ(popups(), 0);
    }

    void joins(const std::string& name)
    {
        openAlliance();
        auto* finder = top<JoinAllianceView>();
        for (JoinAlliaceCell* row : findDownwards<JoinAlliaceCell>(finder))
        {
            // Rows show the short name in brackets before the full one, as in "(WLF) Wolfpack",
            // and the caller has to pass just that. Without a match nothing is tapped, and the
            // page expected below doesn't open.
            if (text(row, "m_nameTxt") == name)
            {
                tap(row, "m_clickNode");
                break;
            }
        }
        show("page");
        tap(top<CheckAllianceInfoView>(), "m_joinAlliance");
        ASSERT_TRUE(player().isInAlliance());
        EXPECT_EQ("(" + own().abbr + ") " + own().name, name);
        EXPECT_TRUE(top<AllianceInfoView>());
        closeAll();
    }

    void helps()
    {
        constexpr size_t help = 4;
        openFunction(help);
        auto* list = top<AllianceHelpView>();
        show("help");
        tap(list, "m_helpAll");
        // One tap answers everybody, so a single request goes out however many members wait for
        // help.
        EXPECT_EQ(server.sent("al.helpall").size(), 1u);
        EXPECT_EQ(own().helpcount, 0);
        closeAll();
    }

    void donates()
    {
        const int points = own().accPoint;
        constexpr size_t science = 2;
        openFunction(science);
        tap(findDownwards<AllScienceCell>(top<AllianceScienceView>()).at(0), "m_touchNode");
        show("donation");
        tap(top<AllianceScienceDonateView>(), "m_btn1");
        // Compared as greater, so the check doesn't depend on how many points a donation brings.
        EXPECT_GT(own().accPoint, points);
        closeAll();
    }

    void joinsARally()
    {
        constexpr size_t war = 0;
        openFunction(war);
        // The row is touched at a point and not by a named control. {450, 120} counts from the
        // cell's own corner, and convertToWorldSpace() turns it into a place on the screen.
        touch(findDownwards<AllianceWarCell>(top<AllianceWarView>()).at(0)->convertToWorldSpace({450, 120}));
        pass(1s);
        show("rally");
        constexpr size_t freePlace = 1;
        tap(findDownwards<AllianceTeamDetailCell>(top<AllianceWarDetailView>()).at(freePlace), "m_clickArea");
        // Joining may raise questions before the army is chosen, and BattleView is on top only
        // once they are answered.
        agree();
        tap(top<BattleView>(), "m_marchBtn");
        const auto& marches = WorldController::getInstance()->marchInfo;
        // The map holds the marches of others too, so both the owner and the type have to fit.
        EXPECT_TRUE(std::ranges::any_of(
            marches, [](const auto& entry)
            { return entry.second.isOwn() && entry.second.marchType == MarchMethodType::joinRally; }));
        closeAll();
    }

    /** What the other players do, brought about at once. */
    void others(const std::string& deed)
    {
        Server::happens(deed);
        pass(1s);
    }

    // The deed is done after the line has dropped, so that the client has to catch up on it when
    // it is back. Both waits are needed: right after the drop the client may still think itself
    // connected, and the second wait alone would then end at once.
    void losesTheLineWhile(const std::function<void()>& happens)
    {
        Server::dropsLine();
        happens();
        await([] { return !NetController::shared()->isConnected(); });
        await([] { return NetController::shared()->isConnected(); });
        pass(10s);
    }

    void readsTheApplication()
    {
        std::vector<MailInfo*> letters = storedMails();
        std::erase_if(letters,
                      [](const MailInfo* mail) { return mail->type != MailType::allianceApplication; });
        // Must come before max_element(), which returns the end for an empty list, and that may
        // not be dereferenced.
        ASSERT_FALSE(letters.empty());
        // Letters from earlier in the story are still stored, so the newest application is opened.
        MailController::getInstance()->openMailReadPop(
            (*std::ranges::max_element(letters, {}, &MailInfo::createTime))->uid);
        pass(1s);
    }

    void takesInByLetter()
    {
        readsTheApplication();
        show("application");
        tap(top(), "m_joinAllianceBtn");
        closeAll();
    }

    /** That the player has read and can still answer. */
    static int openApplications()
    {
        return static_cast<int>(std::ranges::count_if(
            storedMails(), [](const MailInfo* mail)
            { return mail->type == MailType::allianceApplication && mail->deal == 0; }));
    }

    // The list is closed and opened anew because an open one doesn't take in later applications.
    void listsTheMembers()
    {
        closeAll();
        openPanel<AllianceInfoMembersView>(own().uid, false, 0);
        pass(1s);
    }
    /** In the open list of members. */
    static std::vector<AllianceOneMembersCell*> applicants()
    {
        // Cells may hang in the tree without being seen, and those don't count. With two members
        // and one application the founder's test expects 1 here, so the members' own cells are not
        // among the result.
        auto cells = findDownwards<AllianceOneMembersCell>(top<AllianceInfoMembersView>());
        std::erase_if(cells, [](const AllianceOneMembersCell* cell) { return !cell->isVisibleInTree(); });
        return cells;
    }
    // Needs the list of members to be open and takes the first applicant. The list is open again
    // afterwards, so the chapter can be played twice in a row.
    void takesInFromTheList()
    {
        ASSERT_FALSE(applicants().empty());
        tap(applicants().front(), "m_clickNode1");
        show("applicant");
        tap(top<AllianceManagerFunView>(), "m_nodeClick3");
        pass(1s);
    }

private:
    int m_pictures = 0;
};
} // namespace

TEST_F(AllianceStory, APlayerFoundsLeavesJoinsHelpsDonatesAndFights)
{
    leaves();
    // The name has a character beyond ASCII; the log-in that follows shows that it comes back
    // unchanged.
    founds("Night Owls 李");
    logInAgain();
    EXPECT_EQ(own().name, "Night Owls 李");
    leaves();
    joins("(WLF) Wolfpack");
    helps();
    wait(11min); // who changes the alliance may not donate at once
    donates();
    joinsARally();
    logInAgain();
    EXPECT_EQ(own().name, "Wolfpack");
    EXPECT_GT(own().accPoint, 0);
}

TEST_F(AllianceStory, ALateAnswerToJoinStillLeadsToTheAlliance)
{
    leaves();
    openAlliance();
    tap(findDownwards<JoinAlliaceCell>(top<JoinAllianceView>()).front(), "m_clickNode");
    // Held before the tap, so that the answer can't arrive while the page is still open. By the
    // time it is released closeAll() has removed the page that asked, and the alliance's panel has
    // to open all the same.
    Server::holds("al.apply");
    tap(top<CheckAllianceInfoView>(), "m_joinAlliance");
    closeAll();
    Server::releases("al.apply");
    await([] { return player().isInAlliance(); });
    pass(1s);
    EXPECT_TRUE(top<AllianceInfoView>());
}

TEST_F(AllianceStory, AFoundingWhoseAnswerWasLostLeavesTheFormOpen)
{
    leaves();
    openAlliance();
    tap(top<JoinAllianceView>(), "m_btnAlliance");
    auto* form = top<CreateAllianceView>();
    touch(findIn<EditBox>(node(form, "m_nameNode")));
    EditBox::inputEnded("Riverfolk", true);
    pass(1s);
    Server::holds("al.create");
    tap(form, "m_btnCreate");
    // The same founding is asked for past the form, while the form's own answer is held and then
    // lost. So the player gets his alliance although the form has heard nothing.
    askServer("al.create", R"({"name": "Riverfolk", "language": "9510001"})");
    Server::loses("al.create");
    giveUp();
    await([] { return player().isInAlliance(); });
    pass(1s);
    EXPECT_EQ(own().name, "Riverfolk");
    EXPECT_EQ(top(), form);
    // A lost answer may not leave the button locked.
    EXPECT_TRUE(isEnabled(form, "m_btnCreate"));
}

TEST_F(AllianceStory, AFoundersAllianceGrowsByWhoAppliesAlsoOverALostLine)
{
    leaves();
    founds("Riverfolk");
    others("application");
    EXPECT_EQ(own().applyCount, 1);
    takesInByLetter();
    EXPECT_EQ(own().curMember, 2);

    others("application");
    listsTheMembers();
    EXPECT_EQ(applicants().size(), 1u);
    others("application");
    EXPECT_EQ(applicants().size(), 1u) << "the list stays as it was when it opened";
    listsTheMembers();
    EXPECT_EQ(applicants().size(), 2u);
    takesInFromTheList();
    EXPECT_EQ(own().curMember, 3);
    // One applicant is left over from before and one comes while the line is down, which makes
    // two. With both taken in, the members go from 3 to 5 and no application is left.
    losesTheLineWhile([this] { others("application"); });
    listsTheMembers();
    EXPECT_EQ(applicants().size(), 2u);
    takesInFromTheList();
    takesInFromTheList();
    EXPECT_EQ(own().curMember, 5);
    EXPECT_EQ(own().applyCount, 0);
    closeAll();

    others("application");
    readsTheApplication();
    // Five have applied by now and four were taken in, by letter or from the list. One open letter
    // means that both ways settle the letters they belong to.
    EXPECT_EQ(openApplications(), 1);
    listsTheMembers();
    takesInFromTheList();
    EXPECT_EQ(openApplications(), 0) << "his letter asks nothing any more";
    closeAll();
    auto* territory = openPanel<AllianceTerritoryView>(0, false);
    pass(1s);
    tap(findDownwards<AllianceTerritoryInfoCell>(territory).at(0), "m_myTouchNode");
    show("fortress");
    EXPECT_TRUE(shows(findDownwards<AllianceTerritoryCell>(territory).at(0), "m_placeBtn1"));
}

TEST_F(AllianceStory, OthersFillAScienceAlsoOverALostLine)
{
    constexpr size_t science = 2;
    openFunction(science);
    auto* tree = top<AllianceScienceView>();
    AllianceScienceDonateView* offers = nullptr;
    const auto opens = [&]
    {
        // The old view has to go before the science can be touched again, and opening anew is what
        // brings the new numbers. On the first call there is none to remove. Afterwards offers
        // points to the new view, which the checks below use.
        if (offers)
            PopupViewController::getInstance()->removePopupView(offers);
        pass(1s);
        tap(findDownwards<AllScienceCell>(tree).at(0), "m_touchNode");
        offers = top<AllianceScienceDonateView>();
        return shownTexts(offers);
    };
    const std::string before = opens();
    others("donation");
    EXPECT_EQ(shownTexts(offers), before) << "it stays as it was when it opened";
    EXPECT_THAT(opens(), testing::HasSubstr("20/100"));
    losesTheLineWhile([this] { others("donation"); });
    EXPECT_THAT(opens(), testing::HasSubstr("40/100"));
    // One deed brings 20 of 100, so three more would fill the 40 reached so far. Nine go well past
    // the end, and the science must simply count as full.
    for (int i = 0; i < 9; ++i)
        others("donation");
    opens();
    show("full");
    EXPECT_FALSE(shows(offers, "m_btn1")) << "it takes no more";
    PopupViewController::getInstance()->removePopupView(offers);
    pass(1s);
    tap(findDownwards<AllScienceCell>(tree).at(0), "m_yesTouchNode");
    show("research");
    EXPECT_GT(ScienceController::getInstance()->findResearchingAlSc(), 0);
}
