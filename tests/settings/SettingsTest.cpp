/*
 * Drives the settings panels and popups the way a player would and checks both ends of the line. A
 * test puts the player's data into the global model, opens a view, touches its nodes or calls its
 * handlers, and then reads which commands the test server received. It feeds back an answer, an
 * error or no answer, and looks at the view, the model and the saved defaults again. An answer can
 * only follow the command it belongs to, so many steps first let a frame or some time pass. The
 * controllers are shared objects that outlive a test, hence the care to put their values back.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCEditText.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/InitData.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/ModeratorCommands.h"
#include "controller/GmController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/TestFeedBackController.h"
#include "controller/ToolController.h"
#include "controller/UploadImageController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Hud.h"
#include "kit/OnTablet.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/PushSettingInfo.h"
#include "model/QueueInfo.h"
#include "view/popup/TestFeedBack/TestEditView.h"
#include "view/popup/TestFeedBack/TestFeedBackView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/settings/CDkeyPopUpView.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/popup/settings/ChangePicView.h"
#include "view/popup/settings/ChangeServeView.h"
#include "view/popup/settings/PushSettingView.h"
#include "view/popup/settings/RegisterView.h"
#include "view/popup/settings/ServerListCell.h"
#include "view/popup/settings/SetAccountNextView.h"
#include "view/popup/settings/SetAccountView.h"
#include "view/popup/settings/SettingPopUpView.h"
#include "view/popup/settings/ShieldUnlockPopUpView.h"
#include "view/popup/settings/SocialPopUpView.h"
#include "view/popup/settings/SuggestionView.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

namespace
{
// Remembers the address, port and zone of the connection, because the tests on changing servers
// may overwrite them and the controller that holds them is shared by the tests that follow.
class Settings : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // These are the values most tests rely on: the uid decides which pushes concern the
        // player, and the channel which entries the settings list. They are set after the base
        // class has set up the game, so that they have the last word.
        global()->publishChannel = "market_global";
        me().uid = "77";
        NetController* net = NetController::shared();
        m_ip = net->getIp();
        m_port = net->getPort();
        m_zone = net->getZone();
    }
    void TearDown() override
    {
        // An own language or a saved account would otherwise leak into the next test. The base
        // class comes last, as in reverse of SetUp.
        LocalController::shared()->setLang("");
        UserDefaults::shared()->clear();
        NetController* net = NetController::shared();
        net->setIp(m_ip);
        net->setPort(m_port);
        net->setZone(m_zone);
        Game::TearDown();
    }
    static GlobalData* global() { return GlobalData::shared(); }
    static PlayerInfo& me() { return global()->playerInfo; }
    static void write(EditBox* box, const std::string& text) { box->setText(text); }

private:
    std::string m_ip;
    int m_port = 0;
    std::string m_zone;
};
} // namespace

TEST_F(Settings, WhatIsListedFollowsFromTheStoreTheLanguageAndThePlayer)
{
    using Cell = SettingCell;
    // The order counts, since the lists are compared as vectors. The cases below also cut entries
    // off the front by position, so account and language have to stay first and second.
    const std::vector<int> usual = {Cell::account,  Cell::language, Cell::help,    Cell::pushNotices,
                                    Cell::switches, Cell::search,   Cell::blocked, Cell::giftCode};
    // Puts the usual entries before the extra ones: with({Cell::lobi}) yields nine kinds, the
    // eight usual ones and then lobi.
    const auto with = [&usual](std::vector<int> more)
    {
        more.insert(more.begin(), usual.begin(), usual.end());
        return more;
    };
    struct Case
    {
        const char* channel;
        const char* language;
        int gmFlag;
        std::vector<int> kinds;
    };
    // Each row changes the channel, the language or the flag. "common" starts at begin() + 1 and
    // so lacks account; "cn_am" starts at begin() + 2, lacks language too and keeps six kinds.
    const Case cases[] = {{"market_global", "en", 0, usual},
                          {"market_global", "ja", 2, with({Cell::lobi})},
                          {"market_global", "ko", 1, with({Cell::cafe, Cell::masterServerSwitch})},
                          {"common", "en", 0, {usual.begin() + 1, usual.end()}},
                          {"cn_am", "en", 0, {usual.begin() + 2, usual.end()}}};
    for (const Case& each : cases)
    {
        global()->publishChannel = each.channel;
        LocalController::shared()->setLang(each.language);
        me().gmFlag = each.gmFlag;
        auto* view = openPanel<SettingPopUpView>();
        std::vector<int> kinds;
        for (const SettingCell* cell : findAll<SettingCell>(view))
            kinds.push_back(cell->getKind());
        EXPECT_EQ(kinds, each.kinds) << each.channel << each.language;
        // The xml part of the time line is for a gmFlag of exactly 1. The row with flag 2 makes
        // sure that a mere test for non-zero would fail.
        EXPECT_EQ(shownTexts(node(view, "m_timeText")).find(" xml:") != std::string::npos, each.gmFlag == 1);
    }
}

using SettingsOnTablet = OnTablet<Settings>;

TEST_F(SettingsOnTablet, AllEntriesAreOnTheScreen)
{
    const auto cells = findAll<SettingCell>(openPanel<SettingPopUpView>());
    ASSERT_EQ(cells.size(), 8u);
    for (SettingCell* cell : cells)
    {
        // The point is given in the icon's own space and turned into screen space, so scaling and
        // scrolling of the panel are taken into account.
        const Point middle = cell->getIcon()->convertToWorldSpace({57, 57});
        EXPECT_TRUE(Rect(100, 100, 1336, 1848).containsPoint(middle)) << middle.x << ", " << middle.y;
    }
}

TEST_F(SettingsOnTablet, NothingCoversTheWayToABinding)
{
    // The touch has to reach the button through whatever lies on the screen; only then does the
    // next view come to the top.
    touch(node(openPanel<SetAccountView>(), "m_bindBtn"));
    EXPECT_TRUE(top<SetAccountNextView>());
}

TEST_F(Settings, AnotherPlatformIsBoundWithoutWhatAnOlderLogInLeftBehind)
{
    constexpr int vk = 9;
    UserDefaults* saved = UserDefaults::shared();
    // An older log-in has left its temporary id, while the proper one is blank. Binding a
    // different platform must not promote the leftover, which the last check of this test
    // confirms.
    saved->setText("tmpFaceBook_uid", "fb7");
    saved->setText("facebookUserID", "");
    me().bindings[vk].bindPf = "vk";
    auto* view = openPanel<SetAccountNextView>(SetAccountNextView::bind);
    auto* row = findIn<SettingAccountButton>(view);
    touch(findIn<Button>(row));
    pass(1500ms);
    EXPECT_EQ(server.sent("user.bind").at(0)["bindPf"], "vk");
    reply("user.bind", "{}");
    // The answer is empty, so the id in the model can only come from the order itself. It has to
    // be the very one that was sent.
    EXPECT_EQ(me().bindings[vk].bindId, server.sent("user.bind")[0]["bindId"]);
    EXPECT_THAT(textsShownIn(row), Contains("VK - remove"));
    EXPECT_EQ(saved->getText("facebookUserID"), "");
}

TEST_F(Settings, ABindingWithoutAnAnswerIsToldAndCanBeTriedAgain)
{
    openPanel<SetAccountNextView>(SetAccountNextView::bind);
    tap(top<SetAccountNextView>(), "m_googlePlayLoginBtn", 1500ms);
    ASSERT_EQ(server.sent("user.bind").size(), 1u);
    EXPECT_TRUE(isWaiting());
    // No answer arrives. The wait sign must go, the player must be told, and the row must still
    // offer "bind" instead of "remove", for nothing was bound.
    giveUp();
    EXPECT_FALSE(isWaiting());
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr("could not be bound"));
    // The dialog is on top by now, so the view beneath it is looked up from the scene.
    EXPECT_THAT(shownTexts(findIn<SetAccountNextView>(scene())), HasSubstr("Google Play - bind"));
}

TEST_F(Settings, AnUnansweredSwitchOfAccountsDoesNotSayThatTheOtherGameIsMissing)
{
    // With an id already saved, the same button is used to change accounts. It sends user.bind as
    // well, so only the text of the dialog tells the two failures apart.
    UserDefaults::shared()->setText("facebookUserID", "fb1");
    openPanel<SetAccountNextView>(SetAccountNextView::switchAccount);
    tap(top<SetAccountNextView>(), "m_googlePlayLoginBtn", 1500ms);
    ASSERT_EQ(server.sent("user.bind").size(), 1u);
    giveUp();
    EXPECT_FALSE(isWaiting());
    // Silence says nothing about whether the other account has a game. The message may therefore
    // blame the connection, but not claim that there is no game.
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), AllOf(HasSubstr("connection"), Not(HasSubstr("No game"))));
}

TEST_F(Settings, NoWaitSignCoversTheQuestionWhetherToSwitchTheAccount)
{
    UserDefaults::shared()->setText("facebookUserID", "fb1");
    openPanel<SetAccountNextView>(SetAccountNextView::switchAccount);
    tap(top<SetAccountNextView>(), "m_googlePlayLoginBtn", 1500ms);
    // Makes sure that the wait sign was up at all; otherwise its absence after the answer would
    // prove nothing.
    ASSERT_TRUE(isWaiting());
    reply("user.bind", R"({"gameUid": "1000008", "gameUserName": "Anna", "gameUserLevel": 12})");
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr("Anna"));
    EXPECT_FALSE(isWaiting());
}

TEST_F(Settings, ANoticeIsSwitchedForItsFirstRecordAndTheServerHearsOfIt)
{
    // Type 2 occurs twice, first with status 1 and later with 0. The order of the pairs matters,
    // because the row has to go by the first of them.
    for (const auto& [type, status] : {std::pair(4, 1), {2, 1}, {9, 1}, {2, 0}, {1, 0}})
    {
        PushSettingInfo* info = PushSettingInfo::create();
        info->type = type;
        info->status = status;
        global()->pushSettings.push_back(info);
    }
    auto* view = openPanel<PushSettingView>();
    const auto rows = findDownwards<PushCell>(view);
    ASSERT_EQ(rows.size(), 2u);
    // Five records went in and four are left once the panel is open, and just two of these have a
    // row.
    EXPECT_EQ(global()->pushSettings.size(), 4u);
    // The first touch must send status 0, which shows that the row began with the status 1 of the
    // first record; the later one would have led to 1. The audio value goes along with the status.
    for (const char* expected : {"2|0|0", "2|1|1"})
    {
        touch(node(rows[0], "m_touchBtnBg"));
        const Received sent = server.sent("parse.push.set").back();
        EXPECT_EQ(sent["type"] + "|" + sent["status"] + "|" + sent["audio"], expected);
    }
    // Starts on the switch and moves 60 to the left and 15 down. Such a slightly slanting slide
    // counts as a flip and brings the third command after the two taps.
    const Point track = middleOf(node(rows[0], "m_touchBtnBg"));
    drag(track, track - Point(60, 15));
    EXPECT_EQ(server.sent("parse.push.set").size(), 3u) << "a switch may be slid";
}

TEST_F(Settings, ASwitchThatWasFlippedWhileTheLineWasCutShowsWhatTheServerHas)
{
    const char* former = R"({"pushSetting": [{"type": 1, "status": 1, "audio": 1}]})";
    InitData::initPushSetting(serverData(former));
    // A queue that is still running gives the game something it could announce, so that the check
    // for no notices further down has a meaning.
    QueueInfo& research = global()->queueMap[6501];
    research.qid = 6501;
    research.type = QueueInfo::research;
    research.key = "706";
    research.updateTime = worldTime() + 1000;
    auto* row = findIn<PushCell>(openPanel<PushSettingView>());
    // The place of the knob tells the state: right of 0 is on, otherwise off.
    const auto isShownOn = [this, row] { return node(row, "m_touchBtn1")->getPositionX() > 0; };
    touch(node(row, "m_touchBtnBg"));
    EXPECT_FALSE(isShownOn());
    EXPECT_THAT(asked("pushNotification"), SizeIs(0));
    InitData::initPushSetting(serverData(former)); // the new log-in comes before the switch's order
    // Rows that are already open have to read the list again after a log-in. The server still had
    // status 1 then, so the knob returns to on although the player has flipped it off.
    post(LogInData::renewed);
    EXPECT_TRUE(isShownOn());
    // The answer carries no status. What was ordered, status 0, must now be written to the record
    // of the renewed list and shown by the row.
    reply("parse.push.set", "{}");
    EXPECT_EQ(global()->pushSettings[0]->status, 0);
    EXPECT_FALSE(isShownOn());
}

TEST_F(Settings, ASwitchThatIsFlippedTwiceOnASlowLineStaysAsTheSecondTapHasIt)
{
    InitData::initPushSetting(serverData(R"({"pushSetting": [{"type": 2, "status": 1, "audio": 1}]})"));
    auto* row = findIn<PushCell>(openPanel<PushSettingView>());
    touch(node(row, "m_touchBtnBg"));
    touch(node(row, "m_touchBtnBg"));
    // The taps went from 1 to 0 and back to 1. The first answer belongs to the 0, yet it must not
    // pull the knob back while the second order is under way; after both answers it is still on.
    for (int answers = 0; answers < 2; ++answers)
    {
        reply("parse.push.set", "{}");
        EXPECT_GT(node(row, "m_touchBtn1")->getPositionX(), 0);
    }
    // A third tap sends 0, so the state behind the knob was on as well, not just its picture.
    touch(node(row, "m_touchBtnBg"));
    EXPECT_EQ(server.sent("parse.push.set").back()["status"], "0");
}

TEST_F(Settings, ASwitchThatIsScrolledOutOfTheListStaysAsItIs)
{
    for (const int type : {1, 2, 3, 5, 6, 7, 8})
    {
        PushSettingInfo* info = PushSettingInfo::create();
        info->type = type;
        global()->pushSettings.push_back(info);
    }
    auto* view = openPanel<PushSettingView>();
    // The finger goes down on a switch, but 150 upwards is a scroll of the list, and a scroll must
    // not flip what it started on.
    const Point shown = middleOf(node(findDownwards<PushCell>(view)[1], "m_touchBtnBg"));
    drag(shown, shown + Point(0, 150));
    pass(1s);
    EXPECT_TRUE(server.sent("parse.push.set").empty()) << "the finger has scrolled";
    // The rows are looked up again because the scroll has moved them. The first one now lies
    // outside the visible part: its node can still be found, but a touch there must send nothing,
    // while the second row answers.
    const auto rows = findDownwards<PushCell>(view);
    touch(node(rows[0], "m_touchBtnBg"));
    EXPECT_EQ(server.sent("parse.push.set").size(), 0u);
    touch(node(rows[1], "m_touchBtnBg"));
    EXPECT_EQ(server.sent("parse.push.set").size(), 1u);
}

TEST_F(Settings, AGiftCodeIsSentAsTypedAndItsResultEndsThePopup)
{
    auto* view = open<CDkeyPopUpView>();
    // An empty box sends nothing. The count of 1 further down relies on this.
    touch(node(view, "m_btnOk"));
    EXPECT_EQ(server.sent("activation.code").size(), 0u);
    // The leading blank is part of the check: it must reach the server, and it must still be in
    // the box after an error, so that the player can correct what he typed.
    write(findIn<EditBox>(view), " aB1");
    pass(100ms);
    touch(node(view, "m_btnOk"));
    ASSERT_EQ(server.sent("activation.code").size(), 1u);
    EXPECT_EQ(server.sent("activation.code")[0]["code"], " aB1");
    reply("activation.code", R"({"errorCode": "E100001"})");
    EXPECT_EQ(findIn<EditBox>(view)->getText(), " aB1");
    PopupViewController::getInstance()->removeLastPopupView(); // the error
    pass(500ms);
    // Taps with the refused code still in the box, and only then corrects it. Whether this tap
    // sends anything is left open, which is why the last command is checked below and not their
    // number.
    touch(node(view, "m_btnOk"));
    write(findIn<EditBox>(view), "aB12");
    pass(500ms);
    touch(node(view, "m_btnOk"));
    EXPECT_EQ(server.sent("activation.code").back()["code"], "aB12") << "a corrected one needn't wait";
    reply("activation.code", R"({"result": "5"})");
    pass(500ms);
    EXPECT_EQ(popups(), 0);
}

TEST_F(Settings, ANameIsJudgedByTheServerAndByItsBytes)
{
    struct Case
    {
        const char* name;
        const char* answer;
        bool isGood;
    };
    const Case cases[] = {{"ab", R"({"length": "2"})", false},
                          {"abc", R"({"length": "3"})", true},
                          {"(abc", R"({"length": "4"})", false},
                          {"\u4e2d", R"({"length": "3"})", true},
                          {"\u4e2d\u4e2d\u4e2d\u4e2d\u4e2d\u4e2d", R"({"length": "12"})", true},
                          {"\u4e2d\u4e2d\u4e2d\u4e2d\u4e2d\u4e2d", R"({"length": "18"})", true},
                          {"taken", R"({"exist": "-1", "length": "5"})", false}};
    for (const Case& each : cases)
    {
        auto* view = open<ChangeNickNameView>();
        findIn<InputFieldMultiLine>(view)->setText(each.name);
        // The check of the name goes out with the next frame, and the answer below needs a command
        // to belong to.
        frame();
        reply("user.check.nickName", each.answer);
        EXPECT_EQ(isEnabled(view, "m_okBtn"), each.isGood) << each.name;
        closeAll();
    }
}

TEST_F(Settings, ARenameThatTheServerRefusesOrNeverAnswersFreesTheButton)
{
    me().name = "Rolf";
    me().gold = 100000;
    auto* view = open<ChangeNickNameView>();
    findIn<InputFieldMultiLine>(view)->setText("Osric");
    frame();
    reply("user.check.nickName", R"({"length": "5"})");
    // One full attempt: the button, then yes to the question that has come to the top. While the
    // order is open the button has to be disabled, or a second tap could order again.
    const auto rename = [&]
    {
        press(view, "onOkBtnClick");
        press(top(), "keyPressedBtnOk");
        pass(500ms);
        EXPECT_FALSE(isEnabled(view, "m_okBtn"));
    };
    rename();
    reply("user.modify.nickName", R"({"errorCode": "105251"})");
    EXPECT_TRUE(isEnabled(view, "m_okBtn"));
    EXPECT_EQ(me().name, "Rolf");
    // The error would otherwise stay open and spoil the count of popups at the end.
    PopupViewController::getInstance()->removeLastPopupView(); // the error
    rename();
    giveUp();
    EXPECT_TRUE(isEnabled(view, "m_okBtn"));
    rename();
    // The gold in the answer is the new total, not a price: 100000 becomes 5. The name is not in
    // the answer, so it is taken from what was typed.
    reply("user.modify.nickName", R"({"gold": "5"})");
    EXPECT_EQ(me().name, "Osric");
    EXPECT_EQ(me().gold, 5);
    EXPECT_EQ(popups(), 0);
}

/** As when the data of a new line tell that his last scroll has gone. */
TEST_F(Settings, TheRenameButtonShowsWhatANewNameCostsByNow)
{
    // The count is the new total and not an addition: scrolls(0) takes the last scroll away.
    const auto scrolls = [](int count) { ToolController::getInstance()->addTool(200021, count, "scroll"); };
    scrolls(1);
    auto* view = open<ChangeNickNameView>();
    const auto isGold = [&] { return node(view, "m_goldIcon")->isVisible(); };
    EXPECT_FALSE(isGold());
    EXPECT_FALSE(node(view, "m_goldNum")->isVisible());
    EXPECT_THAT(shownTexts(node(view, "m_okBtn")), HasSubstr("Rename"));
    // The view is open already and has to follow the change by itself. Without a scroll it shows
    // the gold icon and the price of 200.
    scrolls(0);
    EXPECT_TRUE(isGold());
    EXPECT_NE(shownTexts(view).find("200"), std::string::npos);
    scrolls(1);
    EXPECT_FALSE(isGold());

    findIn<InputFieldMultiLine>(view)->setText("Osric");
    frame();
    reply("user.check.nickName", R"({"length": "5"})");
    press(view, "onOkBtnClick");
    pass(500ms);
    EXPECT_FALSE(isGold()); // this name costs the scroll
    reply("user.modify.nickName", R"({"errorCode": "105251"})");
    EXPECT_FALSE(isGold()); // which has come back
    PopupViewController::getInstance()->removeLastPopupView();
    press(view, "onOkBtnClick");
    // Unlike a refusal, silence does not bring the scroll back, since the server may have used it.
    // The button therefore shows gold for the next name.
    giveUp();
    EXPECT_TRUE(isGold());
    // The tools belong to a shared controller, so none may be left for other tests.
    scrolls(0);
}

TEST_F(Settings, ANewNameIsPaidOnceHoweverOftenTheButtonIsTapped)
{
    me().gold = 100000;
    auto* view = open<ChangeNickNameView>();
    findIn<InputFieldMultiLine>(view)->setText("Osri");
    frame();
    reply("user.check.nickName", R"({"length": "4"})");
    // "Osri" has been approved and the button is free when the last letter is typed. The order is
    // given before the check of "Osric" is answered.
    findIn<InputFieldMultiLine>(view)->setText("Osric");
    frame();
    press(view, "onOkBtnClick");
    sayYes(0s);
    // A good answer to a check normally frees the button. Here it arrives while the rename is open
    // and must not do so; only the answer to the rename itself may.
    reply("user.check.nickName", R"({"length": "5"})"); // of the last letter
    EXPECT_FALSE(isEnabled(view, "m_okBtn"));
    reply("user.modify.nickName", R"({"errorCode": "105251"})");
    EXPECT_TRUE(isEnabled(view, "m_okBtn"));
}

TEST_F(Settings, OnlyTheTappedPortraitIsMarkedAndTaken)
{
    me().pic = "g007";
    auto* view = open<ChangePicView>();
    const auto cells = findAll<ChangePicCell>(view);
    ASSERT_EQ(cells.size(), 4u);
    EXPECT_TRUE(node(cells[1], "m_selectNode")->isVisible());
    // Two portraits are tapped in turn, so the mark has to leave the first when it goes to the
    // last. The short drag afterwards starts on the first cell and must not bring it back there.
    touch(cells[0]);
    touch(cells[3]);
    const Point first = middleOf(cells[0]);
    drag(first, first - Point(0, 20)); // which scrolls, and chooses nothing
    pass(1s);
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(node(cells[i], "m_selectNode")->isVisible(), i == 3);
    picture("Portraits");
}

TEST_F(Settings, ConfirmingWithoutATapLeavesThePlayerHisPhoto)
{
    // The flag and a picVer of 5 together make the photo count as the player's picture, which the
    // ASSERT in the loop confirms for both portraits.
    UploadImageController::shared()->setUploadImageFlag(1);
    me().picVer = 5;
    for (const char* pic : {"", "g007"})
    {
        me().pic = pic;
        ASSERT_TRUE(me().isUseCustomPic());
        press(open<ChangePicView>(), "onChangeClick");
        pass(500ms);
        // *pic is false for a portrait name without characters, so just that round expects the
        // hint. In both rounds the popup closes and nothing is sent.
        EXPECT_EQ(takeHints(), *pic ? "" : "You have chosen this one already.");
        EXPECT_EQ(server.sent("pic.change").size(), 0u) << pic;
        EXPECT_EQ(popups(), 0);
    }
    UploadImageController::shared()->setUploadImageFlag(0);
}

TEST_F(Settings, ThePortraitBehindThePhotoComesBackFreeOfCharge)
{
    UploadImageController::shared()->setUploadImageFlag(1);
    ToolInfo& brush = ToolController::getInstance()->getToolInfoById(200026);
    // With one brush in stock a charge would show as a count of 0.
    brush.setCNT(1);
    me().pic = "g007";
    me().picVer = 5;
    auto* view = open<ChangePicView>();
    // This cell is g007, the portrait the player had before his photo. Choosing it asks no
    // question and uses up no brush, but the server still has to hear of it.
    touch(findAll<ChangePicCell>(view).at(1));
    press(view, "onChangeClick");
    pass(500ms);
    EXPECT_EQ(popups(), 0);
    ASSERT_EQ(server.sent("pic.change").size(), 1u);
    EXPECT_EQ(server.sent("pic.change")[0]["pic"], "g007");
    reply("pic.change", "{}");
    EXPECT_FALSE(me().isUseCustomPic());
    EXPECT_EQ(brush.getCNT(), 1);
    brush.setCNT(0);
    UploadImageController::shared()->setUploadImageFlag(0);
}

TEST_F(Settings, APhotoIsSignedAndOnlyWhatTheGatewayHasStoredIsCounted)
{
    me().picVer = 1000007;
    // The upload takes its own time, so the test waits for the command instead of passing a fixed
    // span.
    UploadImageController::shared()->onUploadImage(0);
    await([this] { return !server.sent("user.update.picVer").empty(); });
    reply("user.update.picVer", R"({"picVer": "8", "nextUpdateTime": "5000"})");
    // The number is taken over from the server, not counted up here: 1000007 becomes 8.
    EXPECT_EQ(me().picVer, 8);
    EXPECT_EQ(me().nextPicChangeTime, 5000);

    // Such a push may concern somebody else. Uid 78 is not this player, so his version stays 8;
    // the next push names 77 and is taken.
    push("push.picVer.update", R"({"uid": "78", "picVer": "9"})");
    EXPECT_EQ(me().picVer, 8);
    push("push.picVer.update", R"({"uid": "77", "picVer": "3000008"})");
    EXPECT_EQ(me().picVer, 3000008);
}

TEST_F(Settings, ABlockedPlayerStaysUntilTheServerLetsHimGo)
{
    me().uid = "77";
    auto* view = openPanel<ShieldUnlockPopUpView>();
    // The second player has no "abbr", so his name must be shown without brackets in front.
    reply("chat.shield.list", R"({"chatShield": [
        {"uuid": "b1", "other": "5", "name": "Rolf", "abbr": "ABC", "power": "1200"},
        {"uuid": "b2", "other": "6", "name": "Mirela", "power": "900"}]})");
    picture("BlockedPlayers");
    EXPECT_THAT(textsShownIn(view), AllOf(Contains("(ABC) Rolf"), Contains("Mirela")));
    touch(node(findDownwards<ShieldUnlockCellView>(view).at(0), "m_unBlockBtn"));
    EXPECT_EQ(server.sent("chat.unlock").at(0)["uuid"], "b1");
    // The order runs without a wait sign, and the row stays until the answer names its uuid. A
    // lost order thus leaves the list true to the server.
    EXPECT_FALSE(isWaiting());
    EXPECT_THAT(shownTexts(view), HasSubstr("Rolf"));
    reply("chat.unlock", R"({"uuid": "b1"})");
    EXPECT_THAT(shownTexts(view), Not(HasSubstr("Rolf")));
}

TEST_F(Settings, ASuggestionNeedsMoreThanBlanks)
{
    auto* view = openPanel<SuggestionView>();
    auto* field = findIn<CCEditText>(view);
    // Each of these brings up a reminder, which is removed for the next round. The single command
    // counted below shows that neither was sent.
    for (const char* text : {"", "   "})
    {
        field->setString(text);
        press(view, "onPostBtnClick");
        PopupViewController::getInstance()->removeLastPopupView(); // a reminder
    }
    // Blanks around real words are not trimmed away.
    field->setString(" More ships! ");
    press(view, "onPostBtnClick");
    ASSERT_EQ(server.sent("suggestion.make").size(), 1u);
    EXPECT_EQ(server.sent("suggestion.make")[0]["contents"], " More ships! ");
    // The field is emptied as soon as the order is out, but the thanks wait for the answer; until
    // then the panel itself stays on top.
    EXPECT_EQ(field->getString(), "");
    EXPECT_EQ(top(), view);
    reply("suggestion.make", "{}");
    EXPECT_THAT(shownTexts(top()), HasSubstr(localText("105204")));
}

TEST_F(Settings, AnAnswerToTheSurveyThatTheServerMissedGoesOutAgain)
{
    auto* survey = TestFeedBackController::shared();
    survey->initFeedBack();
    auto* view = open<TestFeedBackView>();
    // The middle entry is a text and not an object. It must be skipped, so three entries give two
    // rows, and the second row is the question with index 2.
    reply("suggestion.get",
          R"({"version": "3", "name": "Rolf", "serverId": "0012", "endTime": "999", "suggestion":
        [{"index": "1", "content": "What do you like best?", "suggestion": ""}, "no question",
         {"index": "2", "content": "What would you change? Write as much as you like, we read it all."}]})");
    pass(100ms);
    picture("Survey");
    const auto rows = findDownwards<TestFeedBackCell>(view);
    ASSERT_EQ(rows.size(), 2u);
    touch(rows[1]);
    pass(500ms);
    auto* editor = top<TestEditView>();
    ASSERT_TRUE(editor);
    picture("SurveyAnswer");
    findIn<InputFieldMultiLine>(editor)->setText("Nothing");
    tap(editor, "m_okBtn", 500ms);
    EXPECT_THAT(textsShownIn(rows[1]), Contains("Answered"));
    press(view, "onOkClick");
    const auto saved = [this] { return server.sent("suggestion.save"); };
    ASSERT_EQ(saved().size(), 1u);
    // Joins answer, index and server: "Nothing", "2" and "12". The leading zeros of "0012" are
    // gone in what is sent.
    EXPECT_EQ(saved()[0]["suggestion"] + saved()[0]["index"] + saved()[0]["serverId"], "Nothing212");
    // After an error the answer is still waiting, so sendCmd sends it a second time. Once the
    // server has accepted it, a further sendCmd sends nothing and the count stays 2.
    reply("suggestion.save", R"({"errorCode": "E100001"})");
    survey->sendCmd();
    EXPECT_EQ(saved().size(), 2u);
    reply("suggestion.save", "{}");
    survey->sendCmd();
    EXPECT_EQ(saved().size(), 2u);
}

using SurveyOnHud = HudGame;

TEST_F(SurveyOnHud, AnswersOutliveALogOutAndStayWithTheirPlayer)
{
    // Logs out and in again. The views go before the models they show, and the new player's data
    // are filled in before the GUI is built from them.
    const auto comeBackAs = [this](const char* uid)
    {
        SceneController::getInstance()->removeGUI();
        LogoutCommand::purgeModels();
        data().initFinished = true;
        player().uid = uid;
        player().serverId = 0; // the test kingdom
        SceneController::getInstance()->addGUI();
        post(PopupViewController::sceneChanged);
        frame();
    };
    // Puts a dot after every answer, so a question without one gives "." and a missing list gives
    // nothing at all.
    const auto answers = []
    {
        std::string all;
        for (RefObject* question : *TestFeedBackController::shared()->getSuggestArr())
            all += static_cast<ValueDict*>(question)->getText("suggestion") + ".";
        return all;
    };
    comeBackAs("77");
    const size_t asked = server.sent("suggestion.get").size();
    reply("suggestion.get", R"({"suggestion": [{"index": "1", "content": "What do you like best?"}]})");
    // The text is typed and the editor closed without its button, and that is enough to keep the
    // answer.
    open<TestEditView>(1, "");
    findIn<InputFieldMultiLine>(top())->setText("Dragons");
    closeAll();
    comeBackAs("77");
    EXPECT_EQ(answers(), "Dragons.");
    // The same player finds his questions and answers still there and the server isn't asked
    // again. Another uid starts with an empty list and causes exactly one new request.
    EXPECT_EQ(server.sent("suggestion.get").size(), asked);
    comeBackAs("78");
    EXPECT_EQ(answers(), "");
    EXPECT_EQ(server.sent("suggestion.get").size(), asked + 1);
}

TEST_F(Settings, AGameMasterGoesToAListedServerOnlyWithItsConsent)
{
    me().gmFlag = 1;
    UserDefaults::shared()->setText("account_uuid", "local-77"); // whose server is known
    auto* view = openPanel<ChangeServeGMView>();
    // The list of servers arrives later. Either the name of a zone or a second cell shows that it
    // is there.
    await(
        [view] {
            return shownTexts(view).find("VRH1") != std::string::npos ||
                   findAll<TableViewCell>(view).size() > 1;
        });
    picture("MasterServerSwitch");
    const auto boxes = findDownwards<EditBox>(view);
    const auto buttons = findAll<Button>(view);
    // Finds the button by its title. It has to exist, as the result is dereferenced at once.
    Button* change = *std::ranges::find(buttons, "change", &Button::getCurrentTitle);
    // An address that is not in the list is stopped before anything is sent.
    write(boxes.at(0), "nowhere.test");
    touch(change);
    EXPECT_EQ(server.sent("gm.ch.sv").size(), 0u);
    write(boxes.at(0), "game.test");
    write(boxes.at(1), "9933");
    write(boxes.at(2), "VRH2");
    touch(change);
    ASSERT_EQ(server.sent("gm.ch.sv").size(), 1u);
    // The server refuses, so the login must stay an ordinary one. Only the later, empty answer
    // saves the new port and zone and leads to a login with gmLogin set.
    reply("gm.ch.sv", R"({"errorCode": "E100001"})");
    EXPECT_EQ(GmController::getInstance()->m_gmLogin, 0);
    pass(500ms);
    touch(change);
    reply("gm.ch.sv", "{}");
    await([this] { return !server.sent("login").empty(); });
    EXPECT_EQ(server.sent("login").back()["gmLogin"], "1");
    EXPECT_EQ(UserDefaults::shared()->getText("account_zone"), "VRH2");
    EXPECT_EQ(UserDefaults::shared()->getInt("account_port"), 9933);
}

TEST_F(Settings, AChosenServerIsForTheNextStartOfTheGame)
{
    ServerInfo info;
    info.name = "Kingdom 2";
    // The cell first shows the server the player is connected to. Choosing it asks nothing; the
    // same cell with another address does.
    info.ip = NetController::shared()->getIp();
    info.level = 7;
    auto* cell = ServerListCell::create(0, info);
    scene()->addChild(cell);
    picture("ServerCell");
    press(cell, "onBtnClick");
    EXPECT_EQ(popups(), 0) << "the player is there already";
    info.ip = "other.test";
    info.gameUid = "1000008";
    cell->setInfo(0, info);
    press(cell, "onBtnClick");
    EXPECT_NE(UserDefaults::shared()->getText("account_ip"), "other.test") << "he has not answered yet";
    sayYes(0s);
    // Address and account are saved together, and not before the yes, so a question left open
    // changes nothing.
    EXPECT_EQ(UserDefaults::shared()->getText("account_ip"), "other.test");
    EXPECT_EQ(UserDefaults::shared()->getText("game_uid"), "1000008");
}

TEST_F(Settings, APasswordThatWasTypedTwiceAlikeNamesTheAccountAndIsNotKept)
{
    auto* view = open<RegisterView>();
    const auto boxes = findDownwards<EditBox>(view);
    write(boxes.at(0), "rolf@example.test");
    write(boxes.at(1), "Secret");
    // Differs from the first password in one capital only, so the comparison has to heed case.
    // Nothing may be saved until both are alike.
    write(boxes.at(2), "secret");
    press(view, "keyPressedBtnOk");
    EXPECT_NE(UserDefaults::shared()->getText("custom_uid"), "rolf@example.test");
    PopupViewController::getInstance()->removeLastPopupView(); // the error
    write(boxes.at(2), "Secret");
    press(view, "keyPressedBtnOk");
    EXPECT_EQ(UserDefaults::shared()->getText("custom_uid"), "rolf@example.test");
}

TEST_F(Settings, ThePagesOutsideAndTheZoneSwitchHaveTheirPanels)
{
    auto* pages = openPanel<SocialPopUpView>();
    touch(node(pages, "m_goBtn"));
    // ElementsAre also makes sure that the page was asked for just once.
    EXPECT_THAT(asked("gotoMarket"), ElementsAre("https://facebook.test/game"));
    openPanel<ChangeServeView>();
}
