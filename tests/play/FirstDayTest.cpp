/*
 * Leads a new player through the tutorial and then through a day of hunting, reading mail,
 * building, researching, joining an alliance, chatting and buying gold. The chapters build on each
 * other: the report comes from the hunt, and the research needs the academy that was built before
 * it. They go back to a bare city before they end, because the next one starts with a tap on the
 * city or on the display. At the end the player logs in again, and his goods and his alliance must
 * be as they were.
 */
#include "Ext/Everyday.h"
#include "play/Tutorial.h"

#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/ChatController.h"
#include "engine/control/Button.h"
#include "kit/Listener.h"
#include "kit/Shown.h"
#include "model/FunBuildInfo.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/WildMonsterPopUp.h"
#include "view/popup/alliance/AlertAddAllianceView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/alliance/JoinAlliaceCell.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/MailMonsterListView.h"
#include "view/popup/mail/MailPopUpView.h"
#include "view/popup/mail/MailRow.h"
#include "view/popup/offers/FreeListView.h"
#include "view/popup/offers/GoldExchangeItemView.h"
#include "view/popup/offers/GoldExchangeView.h"
#include "view/popup/research/ScienceCell.h"
#include "view/popup/research/SciencePopupView.h"
#include "view/popup/research/ScienceView.h"
#include "view/popup/world/WorldPopupOnceView.h"

namespace
{
constexpr int castle = 400000000;
constexpr int townPlace = 5;
// The last three digits are the place, so the academy built on place 5 gets the key 403000005. It
// has to change along with townPlace.
constexpr int academy = 403000005;
constexpr int logging = 730000;

/** What a new player does once the tutorial has let him go. */
class FirstDay : public Tutorial
{
protected:
    static UIComponent* hud() { return UIComponent::getInstance(); }
    void show(const std::string& name) { picture("day-" + std::to_string(++m_pictures) + '-' + name); }
    /** Panels have the display's button for it, dialogs close when he touches beside them. */
    void closeAll()
    {
        // A dialog above a panel takes two rounds: in the first the button changes nothing and the
        // touch beside it closes the dialog, in the second the button closes the panel. Five
        // rounds are the limit, so a popup that stays makes the check below fail instead of
        // hanging the test.
        for (int i = 0; i < 5 && popups() > 0; ++i)
        {
            const auto* open = top();
            tap(hud(), "m_popupReturnBtn");
            // Another popup on top, or none, means that the button has worked. The touch beside is
            // then left out, since it would reach whatever lies below.
            if (open != top())
                continue;
            touch(Point(320, 20));
            pass(1s);
        }
        ASSERT_EQ(popups(), 0);
    }
    /** The first tap may only collect, or go to a bubble. */
    void openRing(int key)
    {
        // An open ring isn't enough, it has to be that of this building. After three taps the
        // method gives up without a failure, and the caller's next step has to find out.
        for (int i = 0; i < 3 && !(city()->isListShow() && city()->getShowListBuildId() == key); ++i)
            tapPlace(key);
    }
    void waitFor(int key)
    {
        // The work must already have begun, as its end is read from the building's record. The
        // seconds after it leave time for the building to be finished.
        wait(Seconds(record(key).updateTime - worldTime()));
        pass(6s);
    }

    void learns()
    {
        // Listens before the first step is followed, so that the end of the guide can't be missed.
        // The loop has no other way out than that message or a failed step.
        const Listener end({GuideController::guideEnd});
        while (end.heard.empty())
            ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
        wait(15min); // his first soldiers come home, others are trained
        pass(5s);
        EXPECT_FALSE(findIn<DragonGetUnLockTile>(hud()));
    }
    void huntsAMonster()
    {
        touch(node(hud(), "m_worldBtn"));
        await([] { return map() && map()->isRunning(); });
        awaitArea();
        pass(2s);
        tap(top<WorldPopupOnceView>(), "m_closeBtn");
        tapTile(monster);
        show("monster");
        tap(top<WildMonsterPopUp>(), "m_btn");
        pass(500ms);
        tap(top<BattleView>(), "m_marchBtn");
        ASSERT_EQ(world->marchInfo.size(), 1u);
        // One wait for the way there and one for the way home, with a pause between them in which
        // the second march can begin. The list of marches is empty only after both.
        wait(10min);
        pass(10s);
        wait(10min);
        pass(10s); // what he has won flies to him first
        EXPECT_TRUE(world->marchInfo.empty());
        touch(node(hud(), "m_worldBtn"));
        await([] { return city(); });
        pass(3s);
    }
    void readsTheReport()
    {
        tap(hud(), "m_playerBG"); // the list of buttons below his face
        tap(hud(), "m_mailBtn");
        auto* box = top<MailPopUpView>();
        ASSERT_TRUE(box);
        // The panel is there before its rows are, and the row touched below has to exist.
        await([&] { return findIn<MailRow>(box); }); // the contents come
        show("mail");
        // The point is given within the row and turned into one on the screen, so it holds
        // wherever the row lies.
        touch(findDownwards<MailRow>(box).at(0)->convertToWorldSpace({300, 80}));
        pass(1s);
        show("report");
        EXPECT_TRUE(top<MailMonsterListView>());
        closeAll();
        // The same tap as at the beginning, to put the list of buttons away again.
        tap(hud(), "m_playerBG");
    }
    void takesAReward()
    {
        // Read before the tap, because the tap itself already asks for the reward.
        const int wood = GlobalData::shared()->resourceInfo.wood;
        tap(hud(), "m_questBG");
        pass(2s);
        show("reward");
        EXPECT_EQ(server.sent("task.reward.get").size(), 1u);
        EXPECT_GT(GlobalData::shared()->resourceInfo.wood, wood);
        closeAll();
    }
    void raisesTheCastle()
    {
        openRing(castle);
        tap(hud()->getFunBuildBtnview(), "m_btn1");
        show("castle");
        tap(top<BuildUpgradeView>(), "m_upBtn");
        pass(1s);
        waitFor(castle);
        // Taken before the check, so that there is a picture to look at when the check fails.
        show("castle-2");
        ASSERT_EQ(record(castle).level, 2);
        closeAll();
    }
    void buildsAnAcademy()
    {
        tapPlace(townPlace);
        auto* choice = top<BuildCreateView>();
        ASSERT_TRUE(choice);
        // Turns the choice to the right until the academy is named, at most twelve times, so that
        // a missing academy can't keep the test running for ever.
        for (int i = 0; i < 12 && shownTexts(choice).find("Academy") == std::string::npos; ++i)
            tap(choice, "m_rightBtn");
        show("academy");
        tap(choice, "m_buildBtn");
        // The site has to be in place before its record is read for the time that is left.
        pass(3s);
        waitFor(academy);
        ASSERT_EQ(record(academy).level, 1);
        closeAll();
    }
    void researches()
    {
        openRing(academy);
        tap(hud()->getFunBuildBtnview(), "m_btn3");
        auto* tree = top<ScienceView>();
        ASSERT_TRUE(tree);
        tap(tree->getGuideNode(logging), "m_mainNode");
        show("research");
        tap(top<SciencePopupView>(), "m_upBtn");
        // A fixed hour, not the time read from the queue: the research must be over within it.
        wait(1h);
        pass(5s);
        EXPECT_EQ(GlobalData::shared()->scienceInfo.itemMap.at(logging).level, 1);
        closeAll();
    }
    void joinsAnAlliance()
    {
        tap(hud(), "m_allianceBtn");
        pass(1s);
        show("first alliance");
        tap(top<AlertAddAllianceView>(), "m_btnJoin"); // he reads what he would get
        auto* finder = top<JoinAllianceView>();
        ASSERT_TRUE(finder);
        show("alliances");
        tap(findDownwards<JoinAlliaceCell>(finder).at(0), "m_clickNode");
        show("alliance");
        tap(top<CheckAllianceInfoView>(), "m_joinAlliance");
        EXPECT_TRUE(GlobalData::shared()->playerInfo.isInAlliance());
        closeAll();
    }
    void talks()
    {
        tap(hud(), "m_chatBG");
        auto* panel = top<ChatView>();
        ASSERT_TRUE(panel);
        // Sets the text straight into the field, without a keyboard; sending it is again a tap.
        findIn<InputFieldMultiLine>(panel)->setText("Good morning!");
        tap(panel, "m_sendBtn");
        show("chat");
        EXPECT_NE(shownTexts(panel).find("Good morning!"), std::string::npos);
        closeAll();
    }
    void buysGold()
    {
        const int gold = GlobalData::shared()->playerInfo.gold;
        tap(hud(), "m_goldBuyBtn");
        auto* store = top<GoldExchangeView>();
        ASSERT_TRUE(store);
        // The first offer is bought by touching the first button found inside it.
        touch(findIn<Button>(findDownwards<GoldExchangeItemView>(store).at(0)));
        pass(3s);
        show("gold");
        EXPECT_GT(GlobalData::shared()->playerInfo.gold, gold);
        // Two popups follow a purchase, and the order matters: the thanks lie above the list of
        // what he got.
        sayYes();                            // thanks
        tap(top<FreeListView>(), "m_okBtn"); // what he got, in the store's place
        ASSERT_EQ(popups(), 0);
        // The store is opened once more to see that it still comes up after a purchase, and that
        // its own button closes it.
        tap(hud(), "m_goldBuyBtn");
        tap(top<GoldExchangeView>(), "m_closeBtn");
        ASSERT_EQ(popups(), 0);
    }

private:
    // The first picture becomes day-10, so the names keep two digits and sort in the order they
    // were taken.
    int m_pictures = 9;
};
} // namespace

TEST_F(FirstDay, ANewPlayerDoesABitOfEverythingAndFindsItAllTheNextTime)
{
    ASSERT_NO_FATAL_FAILURE(learns());
    ASSERT_NO_FATAL_FAILURE(huntsAMonster());
    ASSERT_NO_FATAL_FAILURE(readsTheReport());
    ASSERT_NO_FATAL_FAILURE(takesAReward());
    ASSERT_NO_FATAL_FAILURE(raisesTheCastle());
    ASSERT_NO_FATAL_FAILURE(buildsAnAcademy());
    ASSERT_NO_FATAL_FAILURE(researches());
    ASSERT_NO_FATAL_FAILURE(joinsAnAlliance());
    ASSERT_NO_FATAL_FAILURE(talks());
    ASSERT_NO_FATAL_FAILURE(buysGold());

    EXPECT_FALSE(isWaiting());
    Belongings counted = belongings();
    // Copied before the log-in, which tells the game about the player afresh.
    const std::string alliance = GlobalData::shared()->playerInfo.allianceInfo.name;
    logInAgain();
    show("next");
    EXPECT_EQ(GlobalData::shared()->playerInfo.allianceInfo.name, alliance);
    for (const auto& [name, told] : belongings())
    {
        // Queues are passed over; other entries must agree, and one that is new is compared with
        // an empty text.
        if (!name.starts_with("queue"))
            EXPECT_EQ(counted[name], told) << name;
    }
}
