/*
 * Checks how script packs are fetched, verified, unpacked and run, with a web server inside the
 * test that counts what it is asked. The pack for the server's version is fetched by
 * checkActLuaValid, the pack of a single panel by checkLuaValid; both answer false while files are
 * missing, and a later call finds them. The tests either serve such packs or put one in place with
 * install. They then look at the files, the saved versions and what the scripts return, also when
 * a script is faulty.
 */
#include "Ext/Everyday.h"
#include "controller/LuaController.h"
#include "engine/node/Node.h"
#include "kit/Feature.h"
#include "kit/Find.h"
#include "model/ActivityEventObj.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "packs/PackServer.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/dialogs/ConfirmCoinView.h"

#include <filesystem>
#include <gmock/gmock.h>

using testing::SizeIs;

namespace
{
std::string inLua(const std::string& name)
{
    return inWritable("lua/" + name);
}

/** The test has made the pack. */
class ScriptUpdate : public WithPackServer
{
protected:
    void SetUp() override
    {
        WithPackServer::SetUp();
        // The id is part of the file names that a pack must hold for this event, such as
        // Activity9AdLuaCell.ccbi and activity_9.plist.
        event.id = "9";
        event.type = ActivityEventObj::exchangeEvent;
        event.name = "Market";
    }

    static LuaController* scripts() { return LuaController::getInstance(); }
    static std::string read(const std::string& name) { return CCFileUtils::shared()->readFile(inLua(name)); }
    /** As if it had come some time ago. */
    static void install(const std::string& main, const std::string& versionFile = "5\nfiles=main\nold=1\n")
    {
        for (const char* folder : {"", "ccbi", "resources"})
            std::filesystem::create_directories(inLua(folder));
        CCFileUtils::writeFile(inLua("main.lua"), main);
        CCFileUtils::writeFile(inLua("luaVersion.bin"), versionFile);
        // The saved version and the server's are equal, so the controller takes the pack as
        // current. It is renewed after the files are written and before its server version is set.
        saved()->setText("lua_client_version", "1.0");
        renew(scripts());
        scripts()->m_serverVersion = "1.0";
    }

    ActivityEventObj event;
};

TEST_F(ScriptUpdate, OnlyThePackThatTheServerAnnouncedIsRun)
{
    const std::string good = zipOf({{"lua/", ""},
                                    {"lua/main.lua", "function getActTips() return 'ran' end"},
                                    {"lua/luaVersion.bin", "1\nfiles=main\n"}});
    serve({{"1.0", good}}, "luaVersion");
    EXPECT_FALSE(scripts()->checkActLuaValid(&event));
    scripts()->m_serverVersion = "1.0";
    // The code is the sum of other bytes, so the pack is fetched but must not be unpacked. The
    // downloaded version is saved all the same, and main.lua does not appear.
    scripts()->m_packCode = md5Of("another");
    EXPECT_FALSE(scripts()->checkActLuaValid(&event));
    await([] { return saved()->getText("lua_downloaded_version") == "1.0"; });
    // Three more questions over six seconds lead to no further download; a pack that was refused
    // is not fetched in a loop.
    for (int i = 0; i < 3; ++i)
    {
        EXPECT_FALSE(scripts()->checkActLuaValid(&event));
        pass(2s);
    }
    EXPECT_THAT(web->asked, SizeIs(1)) << "it rests, however often it is asked for";
    EXPECT_FALSE(std::filesystem::exists(inLua("main.lua")));

    scripts()->m_packCode = md5Of(good);
    // With the right code this call still answers false, for the work is not done when it returns.
    // The client's version is saved in the end, and then the function from the pack can run.
    EXPECT_FALSE(scripts()->checkActLuaValid(&event));
    await([] { return saved()->getText("lua_client_version") == "1.0"; });
    EXPECT_EQ(scripts()->getActTips("9"), "ran");
}

TEST_F(ScriptUpdate, APanelComesByItselfAndBringsOnlyNewerScripts)
{
    install("old");
    // Serves a panel's pack with the given version, waits until its sum stands in the version
    // file, and returns what should follow that file's first line: the new entry for "feast" and
    // the old lines, which must be kept.
    const auto fetch = [this](const std::string& version)
    {
        const std::string zip = zipOf({{"lua/", ""},
                                       {"lua/pack/", ""},
                                       {"lua/pack/version.bin", version + "\n"},
                                       {"lua/pack/main.lua", "of " + version}});
        serve({{"feast", zip}}, "luaVersion");
        EXPECT_FALSE(scripts()->checkLuaValid("feast", md5Of(zip), "3"));
        EXPECT_FALSE(scripts()->checkLuaValid("other", "1", "3")); // one after the other
        await([&] { return read("luaVersion.bin").find(md5Of(zip)) != std::string::npos; });
        return "feast=" + md5Of(zip) + "\nfiles=main\nold=1\n";
    };
    // Version 7 is newer than the installed 5, so the first line and main.lua are both replaced.
    EXPECT_EQ("7\n" + fetch("7"), read("luaVersion.bin"));
    EXPECT_EQ(read("main.lua"), "of 7");
    // Version 3 is older than 7. The panel's new sum is noted, so it is not fetched again, but the
    // common scripts stay those of 7.
    EXPECT_EQ("7\n" + fetch("3"), read("luaVersion.bin"));
    EXPECT_EQ(read("main.lua"), "of 7");
    EXPECT_FALSE(std::filesystem::exists(inWritable("luaTmp.zip")));
}

TEST_F(ScriptUpdate, TheBannerOfAGoldOfferNeedsOnlyItsOwnFilesAndFetchesNone)
{
    serve({}, "luaVersion");
    install("function createGoldExchangeAdvCell1() return 10, 20, 100, 40 end");
    GoldExchangeItem& offer = GlobalData::shared()->goldExchangeItems["1"];
    offer.type = "1";
    offer.popup_image = "sale";
    offer.md5 = "new";
    offer.end = worldTime() + 60;
    // Makes the dialog anew each time, since it is during its creation that the offer is looked at
    // and the light added.
    const auto shines = [] { return findIn<ButtonLightEffect>(ConfirmCoinView::create()) != nullptr; };
    EXPECT_FALSE(shines());
    pass(1s);
    // The sum "new" stands in no version file, and yet nothing is asked from the web: a banner
    // makes do with what is there.
    EXPECT_THAT(web->asked, SizeIs(0));
    // The script and these three files are all the banner needs. Their content is just a word, so
    // their presence alone is what counts.
    for (const char* name : {"ccbi/GoldExchangeAdvnormal_giftLuaCell.ccbi",
                             "resources/normal_giftadv.pvr.ccz", "resources/normal_giftadv.plist"})
        CCFileUtils::writeFile(inLua(name), "there");
    EXPECT_TRUE(shines());
}

TEST_F(ScriptUpdate, AnEventThatTheNewPackDoesNotKnowLeavesTheOthersTheirScripts)
{
    const std::string pack = zipOf({{"lua/", ""},
                                    {"lua/ccbi/", ""},
                                    {"lua/resources/", ""},
                                    {"lua/main.lua", "return"},
                                    {"lua/luaVersion.bin", "1\nfiles=main\n"},
                                    {"lua/ccbi/Activity9AdLuaCell.ccbi", "a"},
                                    {"lua/resources/activity_9.plist", "b"},
                                    {"lua/resources/activity_9.pvr.ccz", "c"}});
    serve({{"1.0", pack}}, "luaVersion");
    scripts()->m_serverVersion = "1.0";
    scripts()->m_packCode = md5Of(pack);
    // The check both starts the fetch and tells when the files have come, so it is repeated until
    // it succeeds.
    await([this] { return scripts()->checkActLuaValid(&event); });
    ActivityEventObj other;
    other.id = "10";
    other.type = ActivityEventObj::exchangeEvent;
    // The pack has files for event 9 alone. Asking for event 10 must fail without discarding the
    // pack, or the next line would fail as well.
    EXPECT_FALSE(scripts()->checkActLuaValid(&other));
    EXPECT_TRUE(scripts()->checkActLuaValid(&event));
}

TEST_F(ScriptUpdate, ABadScriptCostsALogLine)
{
    // Each function fails in its own way: one raises an error, one is missing, others return a
    // text, a table or a number where something else is needed. The caller must get an empty
    // result each time and go on.
    install(R"(
        createActivityRwdView = nil -- an earlier pack may have had it
        function createActivityView() error('on purpose') end
        function createActivityAdCell() return 'no node' end
        function createActivityListCellSprite(folder, activity) return {activity.name} end
        function createGoldExchangeAdvCell1(folder, record)
            if goneCell then goneCell:getTag() end
            goneCell = LuaController:getInstance():getAdvCellContainer()
            return 10, 20, 'wide', 0 / 0
        end
        function getActTips() return 5 end)");
    expectLog("on purpose");
    expectLog("there is no function createActivityRwdView");
    expectLog("invalid 'self' in function 'getTag'");
    EXPECT_FALSE(scripts()->createActivityView(&event));
    EXPECT_FALSE(scripts()->createActivityRwdView(&event));
    EXPECT_FALSE(scripts()->createActivityAdCell(&event));
    EXPECT_FALSE(scripts()->createActivityListCellSprite(&event));
    EXPECT_EQ(scripts()->getActTips("9"), "");

    auto* first = new Node;
    // The third and fourth results are a word and not-a-number, yet the rectangle keeps its usable
    // origin of 10 and 20.
    EXPECT_EQ(scripts()->createExchangeAdvCell(first, "").origin, Point(10, 20));
    // Frees the node while the script still holds it in goneCell. The controller must not point to
    // it any longer, and the next call of the script touches the dead node.
    first->release();
    EXPECT_FALSE(scripts()->getAdvCellContainer());
    // The script now stops at goneCell:getTag(), before its return, so an empty rectangle comes
    // back. A crash here would mean that scripts can reach freed nodes.
    EXPECT_EQ(scripts()->createExchangeAdvCell(Node::create(), ""), Rect());
}
} // namespace
