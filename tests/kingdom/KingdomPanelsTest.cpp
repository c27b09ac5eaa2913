/*
 * Single panels are opened while the test itself answers their requests, so it decides when a
 * reply, a refusal or a push arrives. That allows states which pass quickly in play: a choice made
 * before the server's answer, an answer to an outdated question, a popup whose subject has gone.
 * The usual course is to open a panel, touch or press something, look at what was sent, reply, and
 * look at the panel again.
 */
#include "Ext/GUI/InputFieldMultiLine.h"
#include "alliance/Ally.h"
#include "controller/MailController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "kit/Shown.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/kingdom/CheckKingdomView.h"
#include "view/popup/kingdom/CountryChooseFlagView.h"
#include "view/popup/kingdom/GiftGiveHistoryView.h"
#include "view/popup/kingdom/KingdomAppointView.h"
#include "view/popup/kingdom/KingdomMailView.h"
#include "view/popup/kingdom/KingdomNameChangeView.h"
#include "view/popup/kingdom/KingdomOfficeCells.h"
#include "view/popup/kingdom/KingdomRemoveAppointView.h"
#include "view/popup/kingdom/KingsGiftView.h"
#include "view/popup/kingdom/ManagerKingdomView.h"

/** The panels of the kingdom, while the test plays the server. */
class KingdomPanels : public Ally
{
protected:
    // The player "me" holds 216000, and his name is long enough to be cut. No entry has 216001, so
    // the first office in the lists is vacant and the second is Bo's. A resIndex of 2 favours
    // iron, the same number that the iron button sends as resType.
    static constexpr const char* officers =
        R"({"kingdomName": "", "resIndex": 2, "officers": [
            {"positionId": 216000, "uid": "me", "name": "A very long royal name", "pic": "g008",
             "alliancename": "Oakenhold"},
            {"positionId": 216002, "uid": "bo", "name": "Bo", "pic": "g015", "abbr": "OAK"},
            {"positionId": 216009, "uid": "cy", "name": "Cy", "pic": "g015"}]})";
};

TEST_F(KingdomPanels, AVisitorSeesWhoRulesThere)
{
    player().serverId = 1;
    player().currentServerId = 7;
    // The view is opened with 0, and the request asks for 7, the server the player is visiting,
    // not for his own, 1.
    auto* view = openPanel<CheckKingdomView>(0);
    EXPECT_EQ(server.sent("kingdom.officers").at(0)["serverId"], "7");
    touch(findAll<KingdomOfficalsCell>(view).at(1));
    EXPECT_TRUE(top<KingdomRemoveAppointView>()) << "the offices are there before their holders are known";
    // A touch outside the popup closes it, so that the reply meets the bare panel.
    touch({20, 20});
    reply("kingdom.officers", officers);
    picture("CheckKingdomView");
    // The kingdom's name is empty in the reply, so just the number is left in the title.
    EXPECT_EQ(text(view, "m_kingTxt"), "Kingdom: #7");
    EXPECT_EQ(text(view, "m_playerTxt"), "A very long royal n...");
    EXPECT_FALSE(node(view, "m_giftNode")->isVisible());
    touch(node(view, "m_giftArea"));
    // A visitor's touch on the gift area opens nothing.
    EXPECT_TRUE(top<CheckKingdomView>());

    touch(findAll<KingdomOfficalsCell>(view).at(1));
    auto* office = top<KingdomRemoveAppointView>();
    ASSERT_TRUE(office);
    EXPECT_FALSE(node(office, "m_btnNode3")->isVisible());
    EXPECT_FALSE(node(office, "m_goBtn")->isVisible());
    touch({20, 20});
    EXPECT_FALSE(dynamic_cast<KingdomRemoveAppointView*>(top()));
}

TEST_F(KingdomPanels, AnOfficeThatIsLostWhileItsPopupIsOpenDoesNoHarm)
{
    player().officer = "216000";
    // The order to dismiss Bo is left unanswered, so each caller can let something happen before
    // the reply. The ASSERT in here leaves only the lambda, not the test.
    const auto dismissBo = [this]
    {
        auto* panel = openPanel<ManagerKingdomView>();
        reply("kingdom.officers", officers);
        touch(findAll<KingdomOfficalsCell>(panel).at(1));
        // This touch must be caught by the popup; if it went through, the gifts would open on top
        // and the next check would fail.
        touch(node(panel, "m_giftArea")); // the popup lies over it
        ASSERT_TRUE(top<KingdomRemoveAppointView>());
        press(top<KingdomRemoveAppointView>(), "btnClick3");
        sayYes();
        EXPECT_TRUE(isWaiting());
    };
    dismissBo();
    // The push takes the player's own office while his order is still under way. The refusal that
    // follows must nevertheless end the waiting.
    server.pushes("push.kingdom.officer.cls", R"({"uid": "me", "o": "Me"})");
    reply("kingdom.king.exec", R"({"errorCode": "102197"})");
    EXPECT_EQ(player().officer, "");
    EXPECT_FALSE(isWaiting());
    closeAll();

    dismissBo();
    closeAll(); // as after a return from the background
    // The reply finds none of the views that asked for it. It must end the waiting without opening
    // anything, hence the count of 0.
    reply("kingdom.king.exec", "{}");
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(KingdomPanels, ACandidateGetsOneOffice)
{
    auto* view = openPanel<KingdomAppointView>("di", "Di");
    auto* appoint = node<Button>(view, "m_appointBtn");
    auto* dismiss = node<Button>(view, "m_removeBtn");
    // The two buttons are summed up in a word: the visible one gives its name, and " later" is
    // added when neither is enabled. A visible but disabled appoint button reads "appoint later".
    const auto shown = [&]
    {
        return std::string(appoint->isVisible() ? "appoint" : "") + (dismiss->isVisible() ? "dismiss" : "") +
               (appoint->isEnabled() || dismiss->isEnabled() ? "" : " later");
    };
    const auto select = [&](size_t row) { touch(findDownwards<KingdomAppointCell>(view).at(row)); };
    reply("kingdom.officers", officers);
    EXPECT_EQ(shown(), "appoint later");
    select(0);
    EXPECT_EQ(shown(), "appoint");
    select(1);
    EXPECT_EQ(shown(), "dismiss");
    picture("KingdomAppointView-selected");

    press(view, "onRemoveAppointedBtn");
    sayYes();
    EXPECT_EQ(server.sent("kingdom.king.exec").at(0)["uid"], "bo");
    reply("kingdom.king.exec", "{}");
    // Row 1 is still selected, and as Bo has left it, the candidate can now be appointed to it.
    EXPECT_EQ(shown(), "appoint");
    press(view, "onClickAppointBtn");
    sayYes();
    EXPECT_EQ(server.sent("kingdom.king.exec").at(1)["posId"], "216002");
    // The reply carries the new holder, and the row builds "(ELM)Di" from its abbr and name.
    reply("kingdom.king.exec",
          R"({"uid": "di", "name": "Di", "pic": "g008", "abbr": "ELM", "posId": "216002"})");
    EXPECT_EQ(shown(), "dismiss");
    EXPECT_EQ(text(findDownwards<KingdomAppointCell>(view).at(1), "m_nameTxt"), "(ELM)Di");
    select(0);
    // Row 0 is as vacant as at the start, but Di has an office by now and can't get a second.
    EXPECT_EQ(shown(), "appoint later");
    press(view, "onClickTab2");
    // Changing the tab drops the selection. The first row there is held, so it can be dismissed
    // even though Di can't be appointed.
    EXPECT_EQ(shown(), "appoint later");
    select(0);
    EXPECT_EQ(shown(), "dismiss");
}

TEST_F(KingdomPanels, ANameIsTriedWhileItIsTyped)
{
    // The safe object holds on to the king's data for the whole test, while the view is handed the
    // plain pointer.
    const CCSafeObject<OfficeInfo> king = OfficeInfo::create();
    auto* view = open<KingdomNameChangeView>(king.getObject());
    // Opening the input makes this box the one that the static inputEnded() speaks to. Two frames
    // later the button tells whether the name may be used.
    const auto type = [&](const std::string& name)
    {
        findIn<EditBox>(view)->openInput();
        EditBox::inputEnded(name, true);
        frame();
        frame();
        return isEnabled(view, "m_nameBtn");
    };
    EXPECT_FALSE(type(""));
    EXPECT_THAT(server.sent("kingdom.check.name"), IsEmpty());
    // The button is enabled while the answer is still awaited; only a refusal disables it.
    EXPECT_TRUE(type("Avalon"));
    reply("kingdom.check.name", R"({"success": false})");
    EXPECT_FALSE(isEnabled(view, "m_nameBtn"));
    EXPECT_FALSE(type(""));
    // A name once refused is remembered: it is turned down at once, and the number of requests
    // stays at 1.
    EXPECT_FALSE(type("Avalon"));
    EXPECT_THAT(server.sent("kingdom.check.name"), SizeIs(1));
    EXPECT_TRUE(type("Camelot"));
    EXPECT_THAT(server.sent("kingdom.check.name"), SizeIs(2));
    // Now two questions are open. Replies come in the order of the requests, so the first refusal
    // is about Camelot and must not touch Lyonesse; the second one does.
    EXPECT_TRUE(type("Lyonesse"));
    reply("kingdom.check.name", R"({"success": false})");
    EXPECT_TRUE(isEnabled(view, "m_nameBtn")) << "that was about Camelot";
    reply("kingdom.check.name", R"({"success": false})");
    EXPECT_FALSE(isEnabled(view, "m_nameBtn"));
}

TEST_F(KingdomPanels, TheBannerInUseIsTheChoiceOnceItIsKnown)
{
    auto* view = openPanel<CountryChooseFlagView>();
    // The flag is chosen by the notification, without touching a cell.
    const auto choose = [](const char* flag) { post("select_banner_cell", flag); };
    choose("FR");
    // The change is pressed before the banner in use is known. The reply then makes US the choice,
    // so FR is neither asked about nor ordered, and the single order further down comes from the
    // second press.
    press(view, "onChangeClick");
    reply("kingdom.banner", R"({"banner": "US"})");
    EXPECT_FALSE(isEnabled(view, "m_changeBtn"));
    pass(1s);
    EXPECT_FALSE(dynamic_cast<YesNoDialog*>(top())) << "it asked about the other one";

    choose("FR");
    press(view, "onChangeClick");
    sayYes();
    const auto orders = server.sent("kingdom.king.exec");
    ASSERT_EQ(orders.size(), 1u);
    EXPECT_EQ(orders[0]["banner"], "FR");
    reply("kingdom.king.exec", "{}");
}

TEST_F(KingdomPanels, TheServerSaysWhichOutputIsFavoured)
{
    auto* view = openPanel<ManagerKingdomView>();
    // The output buttons lie further down, so the panel is scrolled before they are touched.
    drag({320, 200}, {320, 900}, 500ms);
    pass(1s);
    touch(node(view, "m_woodBtn"));
    EXPECT_FALSE(isEnabled(view, "m_woodBtn"));
    // The reply replaces the player's own choice: wood becomes free again, and iron, resIndex 2,
    // is taken.
    reply("kingdom.officers", officers);
    EXPECT_TRUE(isEnabled(view, "m_woodBtn"));
    EXPECT_FALSE(isEnabled(view, "m_ironBtn"));
}

TEST_F(KingdomPanels, TheOutputCanBeChangedAfterARest)
{
    WorldController* world = WorldController::getInstance();
    auto* view = openPanel<ManagerKingdomView>();
    auto* change = node<Button>(view, "m_modifyBtn");
    // The end of the rest is given in milliseconds of the world's clock: with 3 seconds it lies
    // 3000 after now. It takes the place of the question mark in the reply.
    const auto tellRest = [&](int seconds)
    {
        const auto end = static_cast<long long>(world->getTime()) + seconds * 1000LL;
        reply("kingdom.officers",
              json(R"({"officers": [{"positionId": 216000, "uid": "me", "name": "Me", "pic": "g008",
                "time": ?}]})",
                   end));
    };
    const auto scrollDown = [&] { drag({320, 200}, {320, 900}, 500ms); };
    tellRest(3);
    EXPECT_FALSE(change->isEnabled());
    // Five seconds go well past the rest of three, so the button must have been enabled by then.
    pass(5s);
    EXPECT_TRUE(change->isEnabled());
    EXPECT_THAT(shownTexts(change), testing::HasSubstr("00:00:0")) << "the last time stays";
    scrollDown();
    pass(1s);
    picture("ManagerKingdomView-output");
    touch(change);
    EXPECT_THAT(server.sent("kingdom.king.exec"), IsEmpty()); // of what?
    touch(node(view, "m_ironBtn"));
    touch(change);
    ASSERT_THAT(server.sent("kingdom.king.exec"), SizeIs(1));
    EXPECT_EQ(server.sent("kingdom.king.exec")[0]["resType"], "2");
    EXPECT_FALSE(change->isEnabled());
    reply("kingdom.king.exec", R"({"errorCode": "102197"})");
    // A refusal doesn't enable the button again; that takes another choice. The popup on top is
    // removed first, or the touch on the wood button wouldn't reach it.
    EXPECT_FALSE(change->isEnabled());
    PopupViewController::getInstance()->removeLastPopupView();
    touch(node(view, "m_woodBtn"));
    EXPECT_TRUE(change->isEnabled());
}

TEST_F(KingdomPanels, OnlyTheKingGivesGifts)
{
    // Each call opens a new view and answers its request, so the cells returned belong to the
    // latest one. The gifts differ in what is left: none of 1, 1 of 2, and 2 of 2 where usedCount
    // is missing.
    const auto openGifts = [this]
    {
        auto* view = openPanel<KingsGiftView>();
        reply("Get.King.Present.Info", R"({"List": [
            {"presentId": "1", "pDialogId": "110201", "usedCount": 1, "total": 1},
            {"presentId": "2", "pDialogId": "110202", "usedCount": 1, "total": 2, "reward": [
                {"type": 5, "value": 1}, {"type": 5, "value": 2}, {"type": 5, "value": 3},
                {"type": 5, "value": 4}, {"type": 5, "value": 5}]},
            {"presentId": "3", "pDialogId": "110202", "total": 2, "reward": [{"type": 5, "value": 1}]}]})");
        return findDownwards<KingsGiftCell>(view);
    };
    // This gift has one left, so it can only be the missing office that keeps the picker closed.
    touch(node(openGifts().at(1), "m_giftBtn"));
    EXPECT_TRUE(top<KingsGiftView>());
    player().officer = "216000";
    const auto gifts = openGifts();
    ASSERT_THAT(gifts, SizeIs(3));
    picture("KingsGiftView-five");
    // With 1 of 1 used the button does nothing, even for the king.
    touch(node(gifts[0], "m_giftBtn"));
    EXPECT_TRUE(top<KingsGiftView>());
    touch(node(gifts[1], "m_giftBtn"));
    EXPECT_TRUE(top<AllianceInviteView>());
    touch(node(openGifts().at(2), "m_giftBtn")); // below the list's edge, where the history's button lies
    EXPECT_TRUE(top<GiftGiveHistoryView>());
}

TEST_F(KingdomPanels, ALetterInTheKingsNameNeedsAText)
{
    auto* view = openPanel<KingdomMailView>("g008_middle.png", "Oakenhold", "Maud");
    EXPECT_TRUE(isEnabled(view, "m_sendBtn"));
    TextFieldDelegate* field = findIn<InputFieldMultiLine>(view);
    // The deletion is reported straight to the field, as the keyboard would do it, and leaves the
    // letter without a text to send.
    field->onTextFieldDeleteBackward(nullptr, "", 11);
    EXPECT_FALSE(isEnabled(view, "m_sendBtn"));
    // The notification that the mail was sent is enough to close the view.
    post(MailController::mailSent);
    EXPECT_FALSE(dynamic_cast<KingdomMailView*>(top()));
}
