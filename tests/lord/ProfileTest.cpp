/*
 * Opens the profiles of the own lord and of other players against the local server and follows the
 * ways that lead on from them, such as details, alliance, portrait and celebrity text. The
 * fixture's openOwn and openOther close what is open, bring up a profile and wait for its bust, so
 * that a test begins with a finished view. Server::holds keeps an answer back while a test looks
 * at the state in between. The answer is then released, or thrown away with Server::loses, often
 * beside an error that the test supplies. Texts, sprites and requests sent tell the outcome.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/InitCommand.h"
#include "Net/command/ProfileCommands.h"
#include "controller/FunBuildController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/EditBox.h"
#include "engine/control/ScrollView.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "view/popup/achievement/AchievementNewView.h"
#include "view/popup/achievement/MedalNewView.h"
#include "view/popup/alliance/AllRankListPopUpView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/AttInfoView.h"
#include "view/popup/lord/AttSiteCell.h"
#include "view/popup/lord/ChangePicPopupView.h"
#include "view/popup/lord/GeneralCustomPicView.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/lord/PlayerInfoBtnPopUpView.h"
#include "view/popup/lord/QJSupermanTip.h"
#include "view/popup/lord/RoleCell.h"
#include "view/popup/lord/RoleInfoView.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::Not;

namespace
{
constexpr const char* mirela = "1000002"; // a celebrity, as the next
constexpr const char* silent = "5002";
constexpr const char* grumble = "1000044"; // of another alliance

class Profile : public Player
{
protected:
    // A reference to the live data, so a test can set fields of the lord and later sees what the
    // server has made of them.
    static PlayerInfo& me() { return GlobalData::shared()->playerInfo; }

    // Takes the same way as the interface does. As everything else is closed first, going back
    // from here leaves no popup at all.
    GeneralsPopupView* openOwn()
    {
        closeAll();
        UIComponent::getInstance()->showRoleInfo();
        pass(1s);
        awaitBust();
        return top<GeneralsPopupView>();
    }
    // The profile appears only once the server has answered get.user.info. A test that holds this
    // answer has to call createInfoByUid itself, since top would find no profile here.
    GeneralsPopupView* openOther(const std::string& uid = mirela)
    {
        closeAll();
        RoleInfoView::createInfoByUid(uid);
        pass(1s);
        awaitBust();
        return top<GeneralsPopupView>();
    }
    /** It comes with each of its three sheets, which workers load. */
    void awaitBust()
    {
        // Both busts are awaited whichever lord is shown, g044 being the own one. A test can then
        // change the portrait to g026 without waiting for another load.
        await([] { return CCLoadSprite::getSF("g044_bust.png") && CCLoadSprite::getSF("g026_bust.png"); });
        pass(1s);
    }
    /** Both leave by the button of the title bar. */
    void goBack()
    {
        UIComponent::getInstance()->onPopupReturnClick(nullptr, 0);
        pass(1s);
    }
};

// The same game on a screen of squarer shape, on which the lower part of a profile has to be
// scrolled into reach.
class ProfileOnATablet : public Profile
{
    Size pixels() const override { return {768, 1024}; }
};
} // namespace

TEST_F(Profile, TheOwnLordShowsHisStateAndLeadsOn)
{
    GeneralsPopupView* lord = openOwn();
    picture("LordProfile");
    EXPECT_THAT(shownTexts(lord), HasSubstr("Aldric"));
    EXPECT_THAT(shownTexts(lord), HasSubstr("640/1500"));
    EXPECT_THAT(shownTexts(lord), HasSubstr("VIP"));
    EXPECT_EQ(spritesShownIn(lord, "g044_bust.png").size(), 1u);
    // The first site holds a piece of level 1 and the second is bare, so both kinds of label are
    // covered.
    EXPECT_EQ(shownTexts(node(lord, "m_equipLabel1")), "Lv.1");
    EXPECT_EQ(shownTexts(node(lord, "m_equipLabel2")), "");

    tap(lord, "m_clickNode6");
    top<AchievementNewView>();
    goBack();
    // Twice, because the list has to open again after it was closed.
    for (int i = 0; i < 2; ++i)
    {
        tap(top<GeneralsPopupView>(), "m_clickNode5");
        top<AllRankListPopUpView>();
        goBack();
    }
    // The profile is asked for anew after each way back, which also proves that it is on top
    // again.
    tap(top<GeneralsPopupView>(), "m_clickNode4");
    pass(2s);
    auto* details = top<RoleInfoView>();
    picture("OwnDetails");
    EXPECT_FALSE(isWaiting());
    // shownTexts joins neighbouring texts with a bar. Looking for the label together with its
    // figure makes sure that the 14 belongs to this line and not to another.
    EXPECT_THAT(shownTexts(details), HasSubstr("Wars won|14"));
    EXPECT_THAT(shownTexts(details), HasSubstr("Victories|82%"));
    EXPECT_THAT(shownTexts(details), HasSubstr("Soldiers to train at once|94")) << "as the barracks have it";
    EXPECT_THAT(shownTexts(details), HasSubstr("Wood production|+"));
    EXPECT_THAT(shownTexts(details), HasSubstr("Training speed|+4%")) << "his tent's 3, and a friend's help";
    auto* list = findIn<ScrollView>(node(details, "m_infoList"));
    // Scrolls to the far end, where the last row should have come into view.
    list->setContentOffset(list->maxContainerOffset());
    picture("OwnDetailsEnd");
    // Looks for the lowest row by the height of its middle on the screen. As y grows upwards, it
    // has to lie above the lower edge of the list.
    float lowest = middleOf(list).y;
    for (const RoleCell* row : findAll<RoleCell>(list))
        lowest = std::min(lowest, middleOf(row).y);
    EXPECT_GT(lowest, list->convertToWorldSpace({}).y) << "the last figure can be reached";
    goBack();
    // Holding the answer keeps the details waiting, so that leaving them early can be tried. The
    // waiting sign has to go along with them, or it would stay over the profile.
    Server::holds("get.power.info");
    tap(top<GeneralsPopupView>(), "m_clickNode4");
    EXPECT_TRUE(isWaiting());
    goBack();
    EXPECT_FALSE(isWaiting()) << "he has left before the answer";
    goBack();
    EXPECT_EQ(popups(), 0);
}

TEST_F(Profile, TheOwnDetailsShowWhatIsKnownWhenTheServerTellsNothing)
{
    // One round gets an error as its answer and the other gets none and gives up waiting. Either
    // way the waiting ends, and the details fall back on what the client knows by itself.
    for (const bool isLost : {false, true})
    {
        SCOPED_TRACE(isLost);
        openOwn();
        Server::holds("get.power.info");
        tap(top<GeneralsPopupView>(), "m_clickNode4");
        if (isLost)
            giveUp();
        else
            server.replies("get.power.info", R"({"errorCode": "E100000"})");
        pass(1s);
        EXPECT_FALSE(isWaiting());
        EXPECT_THAT(shownTexts(top<RoleInfoView>()), HasSubstr("Wood production|+"));
        // Throws away the answer that is still held, so that the next round starts without it.
        Server::loses("get.power.info");
    }
}

TEST_F(Profile, ANameShowsInWhateverScriptItIsWritten)
{
    me().name = "Ярослав";
    GeneralsPopupView* lord = openOwn();
    picture("LordProfileCyrillic");
    // The width tells whether the letters were really drawn, since an empty label would have next
    // to none. In the details the alliance's letters share the label, hence the higher bound
    // there.
    EXPECT_GT(node(lord, "m_nameTxt")->boundingBox().size.width, 50);
    tap(lord, "m_clickNode4");
    auto* details = top<RoleInfoView>();
    picture("OwnDetailsCyrillic");
    EXPECT_GT(node(details, "m_nameTxt")->boundingBox().size.width, 100)
        << "more than the alliance's letters";
}

TEST_F(Profile, TheStaminaTipGoesWithTheFingerAndNothingElseHappens)
{
    GeneralsPopupView* lord = openOwn();
    // The place is taken before the finger lands, while nothing covers the bar.
    const Point bar = middleOf(node(lord, "m_touchNode"));
    // The finger stays down until lift, unlike with tap, so the tip can be seen in between.
    land({bar});
    pass(100ms);
    picture("StaminaTip");
    EXPECT_THAT(shownTexts(lord), HasSubstr("stamina comes back"));
    lift();
    pass(100ms);
    EXPECT_THAT(shownTexts(lord), Not(HasSubstr("stamina comes back")));
    // The same pointer as before means that the touch opened nothing on top and didn't replace the
    // profile.
    EXPECT_EQ(top<GeneralsPopupView>(), lord);
}

TEST_F(Profile, SitesAreShutUntilTheForgeOpens)
{
    GeneralsPopupView* lord = openOwn();
    // This is the controller's own tile, so changing it changes what the profile answers. While it
    // is hidden, a site tells of a later update; once it is shown and open, the sites answer for
    // themselves: 8 takes nothing, 7 wants level 15 and 2 offers a choice.
    TileInfo& forge = FunBuildController::getInstance()->m_tiles[53];
    forge.hide = 1;
    tap(lord, "m_eBgSpr8");
    EXPECT_THAT(takeHints(), HasSubstr("opens with a later update"));
    forge.hide = 0;
    forge.setOpen();
    tap(lord, "m_eBgSpr8");
    EXPECT_THAT(takeHints(), HasSubstr("Nothing can be worn here"));
    tap(lord, "m_eBgSpr7");
    EXPECT_THAT(takeHints(), HasSubstr("level 15"));
    tap(lord, "m_eBgSpr2");
    // The sites count from 0 but their nodes from 1, so m_eBgSpr2 is site 1.
    EXPECT_EQ(top<EquipNewUseView>()->m_site, 1);
}

TEST_F(Profile, AnotherPlayerShowsHisMedalAndWhatHeWears)
{
    GeneralsPopupView* lord = openOther();
    picture("OthersProfile");
    EXPECT_THAT(shownTexts(lord), HasSubstr("Mirela"));
    EXPECT_THAT(shownTexts(lord), HasSubstr("Builder's medal"));
    EXPECT_THAT(shownTexts(lord), Not(HasSubstr("Settings")));
    // What another player wears can just be looked at: the name shows while the finger is down,
    // and no popup for choosing equipment opens as it does on the own profile.
    const Point sword = middleOf(node(lord, "m_eBgSpr1"));
    land({sword});
    pass(100ms);
    picture("OthersSword");
    EXPECT_THAT(shownTexts(lord), HasSubstr("Knight's sword"));
    lift();
    pass(100ms);
    EXPECT_THAT(shownTexts(lord), Not(HasSubstr("Knight's sword")));

    tap(lord, "m_clickNode4");
    pass(2s);
    auto* details = top<RoleInfoView>();
    picture("OthersDetails");
    EXPECT_THAT(shownTexts(details), HasSubstr("Battles"));
    // Another player's details list his battles but keep his production back.
    EXPECT_THAT(shownTexts(details), Not(HasSubstr("Wood production")));
    tap(details, "m_medalIcon");
    top<MedalNewView>();
}

TEST_F(Profile, TheWayHomeFromHisAllianceIsSafe)
{
    // The alliance can be reached from the profile and from the details, and both ways have to end
    // at the same one. Closing everything afterwards takes the views beneath the alliance down
    // along with it.
    tap(openOther(grumble), "m_btnAlliance");
    EXPECT_THAT(shownTexts(top<CheckAllianceInfoView>()), HasSubstr("Wolfpack"));
    closeAll(1s);

    tap(openOther(grumble), "m_clickNode4");
    pass(2s);
    tap(top<RoleInfoView>(), "m_btnAlliance");
    EXPECT_THAT(shownTexts(top<CheckAllianceInfoView>()), HasSubstr("Wolfpack"));
    closeAll(1s);
}

TEST_F(ProfileOnATablet, AnothersAllianceIsReachedByScrolling)
{
    GeneralsPopupView* lord = openOther(grumble);
    // The finger moves up by 300, which pulls the lower part of the profile with the alliance
    // button into view.
    drag({320, 300}, {320, 600});
    pass(1s);
    picture("OthersProfileScrolled");
    tap(lord, "m_btnAlliance");
    top<CheckAllianceInfoView>();
}

TEST_F(Profile, ARefusedOrLostCardOpensNothing)
{
    survivesMishaps(
        "get.user.info", [] { RoleInfoView::createInfoByUid(mirela); }, [this] { closeAll(); });
    EXPECT_EQ(popups(), 1) << "only the one that was answered";
}

TEST_F(Profile, ALateCardStillOpensAndLeadsBackToWhatThePlayerHasOpenedSince)
{
    // The card is asked for first and its answer kept back, while the player opens his own profile
    // in the meantime. When the answer arrives, the card has to lie on top of that profile without
    // replacing it.
    Server::holds("get.user.info");
    RoleInfoView::createInfoByUid(mirela);
    GeneralsPopupView* own = openOwn();
    Server::releases("get.user.info");
    pass(1s);
    EXPECT_EQ(text(top<GeneralsPopupView>(), "m_nameTxt"), "Mirela");
    goBack();
    // Comparing pointers shows that it is the very popup from before and not one built again.
    EXPECT_EQ(top<GeneralsPopupView>(), own);
}

TEST_F(Profile, AFriendIsAskedOnce)
{
    // This player is neither a friend nor in an alliance, so the first button offers to ask him
    // and the other is disabled.
    GeneralsPopupView* stranger = openOther("4711");
    EXPECT_THAT(shownTexts(node(stranger, "m_friendBtn")), HasSubstr("Add friend"));
    EXPECT_FALSE(dynamic_cast<Button*>(node(stranger, "m_btnAlliance"))->isEnabled());
    Server::holds("contact.apply");
    tap(stranger, "m_friendBtn");
    // The button changes with the tap and doesn't wait for the answer. An error or a lost answer
    // therefore has to take the change back, or he could never be asked again.
    EXPECT_THAT(shownTexts(node(stranger, "m_friendBtn")), HasSubstr("Asked"));
    server.pushes("contact.apply", R"({"errorCode": "E100081"})");
    EXPECT_THAT(shownTexts(node(stranger, "m_friendBtn")), HasSubstr("Add friend"));
    tap(stranger, "m_friendBtn");
    giveUp();
    EXPECT_THAT(shownTexts(node(stranger, "m_friendBtn")), HasSubstr("Add friend"));
    // Drops the held answers, so that the third request is the first one the server answers. The
    // card opened after it is a new one and has to know of the request too.
    Server::loses("contact.apply");
    tap(stranger, "m_friendBtn");
    EXPECT_THAT(shownTexts(node(openOther("4711"), "m_friendBtn")), HasSubstr("Asked"));
}

TEST_F(Profile, APortraitCostsABrushOrGold)
{
    tap(openOwn(), "m_clickNode4");
    pass(2s);
    auto* details = top<RoleInfoView>();
    tap(details, "m_picBtn");
    auto* choice = top<ChangePicPopupView>();
    picture("PortraitChoice");
    EXPECT_THAT(shownTexts(node(choice, "m_goldNum")), Not(""));
    const int gold = me().gold;
    const Point page = middleOf(node(choice, "m_scrollContainer"));
    // Dragging 300 to the left turns to the next portrait, which is g012.
    drag({page.x + 150, page.y}, {page.x - 150, page.y});
    pass(500ms);
    picture("PortraitChoiceSecond");
    tap(choice, "m_resetPicBtn");
    // Without a brush the button merely asks whether gold may be spent. Nothing may be sent before
    // the player agrees.
    EXPECT_EQ(server.sent("pic.change").size(), 0u);
    sayYes();
    pass(1s);
    EXPECT_EQ(me().pic, "g012");
    EXPECT_LT(me().gold, gold);
    top<RoleInfoView>();
}

TEST_F(Profile, WhatWasChangedUnheardShowsWhenTheLineIsBack)
{
    // Changes the player on the server without a word to the client, then breaks the line. Within
    // the ten seconds the client connects again and has to bring its open views up to date.
    const auto changesUnheard = [this](const std::string& name, const std::string& portrait)
    {
        Server::changesPlayer(
            json(R"({"lord": {"medal": "261001"}, "user": {"name": ?, "pic": ?}})", name, portrait));
        Server::dropsLine();
        pass(10s);
    };
    GeneralsPopupView* lord = openOwn();
    changesUnheard("Aldo", "g026");
    // The pointer from before the break is used again, so the open profile has to renew its
    // contents in place.
    EXPECT_THAT(shownTexts(lord), HasSubstr("Aldo"));
    EXPECT_EQ(spritesShownIn(lord, "g026_bust.png").size(), 1u);

    tap(lord, "m_clickNode4");
    pass(2s);
    auto* details = top<RoleInfoView>();
    // Noted before the change, because renewing the details must not shift what the player is
    // looking at.
    const Point medal = middleOf(node(details, "m_medalIcon"));
    changesUnheard("Alban", "g044");
    EXPECT_EQ(middleOf(node(details, "m_medalIcon")), medal) << "at the top of the figures";
    EXPECT_THAT(shownTexts(details), HasSubstr("Alban"));
    // The head in the details goes by getPic, while the profile shows the large bust.
    EXPECT_EQ(spritesShownIn(node(details, "m_head"), me().getPic()).size(), 1u);
}

TEST_F(Profile, ARefusedPortraitCostsNoBrush)
{
    // A reference to the stored tool, so the counts below are read as they stand at that moment.
    ToolInfo& brush = ToolController::getInstance()->getToolInfoById(200026);
    brush.setCNT(1);
    PopupViewController::getInstance()->addPopupView(ChangePicPopupView::create());
    pass(500ms);
    Server::holds("pic.change");
    // With a brush at hand there is no question about gold. The popup closes and the brush goes
    // from 1 to 0 while the answer is still held.
    tap(top<ChangePicPopupView>(), "m_resetPicBtn");
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(brush.getCNT(), 0);
    // The held success is thrown away and a refusal sent in its stead. That has to give the brush
    // back and leave the portrait as it was.
    Server::loses("pic.change");
    server.pushes("pic.change", R"({"errorCode": "102152"})");
    pass(1s);
    EXPECT_EQ(brush.getCNT(), 1);
    EXPECT_EQ(me().pic, "g044");
}

TEST_F(Profile, TheCameraGivesTheGameAPicture)
{
    GlobalData::shared()->generalConfig.customPicSwitch = 1;
    PopupViewController::getInstance()->addPopupView(ChangePicPopupView::create());
    pass(500ms);
    tap(top<ChangePicPopupView>(), "m_setUserPicBtn");
    auto* source = top<GeneralCustomPicView>();
    picture("PictureSource");
    tap(source, "m_pictureBtn");
    pass(500ms);
    // The device is asked for a picture just once, and the popup with the sources makes way for
    // the choice beneath it.
    EXPECT_EQ(asked("onUploadPhoto").size(), 1u);
    top<ChangePicPopupView>();
}

TEST_F(Profile, AnOwnPictureOutlivesTheAppsReturnAndNoChangeKeepsTheNextOneWaiting)
{
    (new UpdatePicCommand)->sendAndRelease();
    pass(100ms);
    EXPECT_EQ(me().picVer, 1);
    (new RequestPicVerCommand)->sendAndRelease(); // as after each return
    pass(100ms);
    // Asking for the version has to confirm the 1 that the upload gave; a lower number would take
    // the own picture away again.
    EXPECT_EQ(me().picVer, 1);
    // The last change returns to a portrait used before. After each of them haveUpload has to be
    // false, as an upload still marked as under way would hold up the next picture.
    for (const char* portrait : {"g012", "g026", "g012"})
    {
        (new ChangePicCommand(portrait))->sendAndRelease();
        pass(100ms);
        EXPECT_EQ(me().pic, portrait);
        EXPECT_FALSE(ChangePicPopupView::haveUpload());
    }
}

TEST_F(Profile, TheMenuOfAnotherPlayerFitsWhoHeIs)
{
    // Builds the menu for the same player each time, so that the reference is all that differs
    // between the two calls.
    const auto openMenu = [this](const char* reference)
    {
        closeAll();
        auto* menu = PlayerInfoBtnPopUpView::create(reference);
        menu->InitCommonBtns("Mirela", mirela, true);
        PopupViewController::getInstance()->addPopupView(menu);
        pass(500ms);
        return menu;
    };
    // The button is found by its place among the menu's buttons. Index 1 is the second one, which
    // leads to the profile.
    const auto press = [this](Node* menu, int index)
    {
        touch(middleOf(findDownwards<Button>(menu).at(index)));
        pass(2s);
    };
    auto* menu = openMenu("");
    picture("PlayerMenu");
    press(menu, 1);
    top<GeneralsPopupView>();
    // Mirabel isn't the name that the player bears now, so a notice about another name appears in
    // place of his profile.
    press(openMenu("Mirabel"), 1);
    EXPECT_THAT(shownTexts(top()), HasSubstr("another name"));
}

TEST_F(Profile, ACelebrityDescribesHimself)
{
    // The flag is set before the details are created, and gives them the mark that is tapped
    // below.
    me().gmFlag = 11;
    PopupViewController::getInstance()->addPopupInView(RoleInfoView::create(&me(), 0, "", "", ""));
    pass(2s);
    auto* details = top<RoleInfoView>();
    Server::holds("celebrity.desc.get");
    tap(details, "m_renzhengSp");
    // The first request is answered with an error, and sayYes closes the notice about it. The held
    // answer is then dropped, so that the second tap asks afresh and gets the true text.
    server.replies("celebrity.desc.get", R"({"errorCode": "E100000"})");
    pass(500ms);
    sayYes();
    Server::loses("celebrity.desc.get");
    tap(details, "m_renzhengSp");
    auto* tip = findIn<QJSupermanTip>(details);
    ASSERT_TRUE(tip) << "a refusal is no last word";
    picture("CelebrityTip");
    EXPECT_THAT(shownTexts(tip), HasSubstr("A lord of few words."));
    tap(tip, "m_editBtn");
    // The text is put in directly, without a keyboard.
    findIn<EditBox>(tip)->setText("I came and saw.");
    picture("CelebrityEdits");
    tap(tip, "m_saveBtn");
    EXPECT_THAT(shownTexts(tip), HasSubstr("I came and saw."));
    EXPECT_EQ(server.sent("celebrity.desc.save")[0]["description"], "I came and saw.");
    // A touch beside the tip removes it, so the pointer to it is no longer used. The tip opened
    // next is a new one and has to show the saved words.
    touch({320, 60});
    pass(100ms);
    EXPECT_EQ(findIn<QJSupermanTip>(details), nullptr);
    tap(details, "m_renzhengSp");
    EXPECT_THAT(shownTexts(findIn<QJSupermanTip>(details)), HasSubstr("I came and saw."));
}

TEST_F(Profile, OnlyACelebrityWhoSaysSomethingCanBeTranslated)
{
    for (const auto& [uid, description] : {std::pair{mirela, "Rides at dawn, reads at dusk."}, {silent, ""}})
    {
        tap(openOther(uid), "m_clickNode4");
        pass(2s);
        auto* details = top<RoleInfoView>();
        tap(details, "m_renzhengSp");
        auto* tip = findIn<QJSupermanTip>(details);
        ASSERT_TRUE(tip);
        picture(*description ? "OthersCelebrityTip" : "SilentCelebrityTip");
        EXPECT_EQ(shownTexts(node(tip, "m_editLb")), description);
        EXPECT_EQ(node(tip, "m_translateSp")->isVisible(), *description != 0);
        // Posts what arrives when a translation is finished. The source goes in front of the
        // translation, because the tip compares it with its own text.
        const auto translate = [](const char* source, const char* translation)
        {
            ValueArray* texts = ValueArray::create();
            texts->add(source);
            texts->add(translation);
            post(QJSupermanTip::translated, texts);
        };
        translate(description, "Chevauche");
        // This one belongs to other words, so the tip has to keep the translation it already
        // shows.
        translate("Another's words", "Les mots d'un autre");
        EXPECT_EQ(shownTexts(node(tip, "m_editLb")), "Chevauche");
        if (*description)
        {
            // While the translation shows, a tap brings the player's own words back.
            tap(tip, "m_translateSp");
            EXPECT_EQ(shownTexts(node(tip, "m_editLb")), description);
        }
    }
}

TEST_F(Profile, AnAreaGrowsWithItsAttributesAndEachExplainsItself)
{
    constexpr int battles = 2; // nine of them
    constexpr int resources = 5;
    auto* area = open<AttSiteCell>(battles, &me());
    // Nine attributes need several rows. The area grows to 340, and m_mainNode is lifted by 220 so
    // that the last cell comes to lie at the bottom, at 0.
    EXPECT_EQ(node(area, "m_touchNode")->getContentSize(), Size(600, 340));
    EXPECT_EQ(node(area, "m_mainNode")->getPosition(), Point(0, 220));
    const auto cells = findAll<AttributeCell>(area);
    EXPECT_EQ(cells.size(), 9u);
    EXPECT_EQ(cells[8]->getPosition(), Point(0, 0));
    EXPECT_THAT(shownTexts(cells[2]), HasSubstr("82%"));
    touch(middleOf(cells[2]));
    pass(500ms);
    auto* panel = top<AttInfoView>();
    picture("Attribute");
    EXPECT_THAT(shownTexts(panel), HasSubstr("Victories"));
    touch({320, 800});
    pass(500ms);
    // The panel closes with a touch beside it. The area itself isn't counted as a popup, hence 0.
    EXPECT_EQ(popups(), 0);

    // The same area is filled again. It has to drop its nine cells first, or eleven would be
    // found, and to lower m_mainNode back to 0.
    area->setData(resources, &me());
    EXPECT_EQ(findAll<AttributeCell>(area).size(), 2u);
    EXPECT_EQ(node(area, "m_mainNode")->getPosition(), Point(0, 0));
}
