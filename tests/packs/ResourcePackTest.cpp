/*
 * Checks how resource packs are fetched, verified, unpacked and reported as installed. Most checks
 * of the controller do two things: they answer whether a pack is usable and, if it is not, start
 * to get it, so the tests call them repeatedly with time passing in between. Installed packs are
 * followed through the downloadFinish listener, and requests through web->asked. The packs come
 * either from serve, with contents made here, or from the local server once it is told to offer
 * them.
 */
#include "Ext/CCLoadSprite.h"
#include "Net/command/LoginCommand.h"
#include "controller/DynamicResourceController.h"
#include "controller/SoundController.h"
#include "engine/base/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Scene.h"
#include "kit/Listener.h"
#include "kit/Loudspeaker.h"
#include "kit/Ogg.h"
#include "kit/ServerData.h"
#include "packs/PackServer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::SizeIs;

namespace
{
// Makes the smallest pack that counts as complete for a sheet: the plist and its two textures. The
// folder entry comes first, and further entries go last, so they are reached after the good ones.
std::string sheetPack(const std::string& name, const std::string& content, const Entries& more = {})
{
    Entries entries = {{"dresource/", ""},
                       {"dresource/" + name + ".plist", content},
                       {"dresource/_alpha_" + name + ".pkm", "colours"},
                       {"dresource/_alpha_" + name + "_alpha.pkm", "opacity"}};
    entries.insert(entries.end(), more.begin(), more.end());
    return zipOf(entries);
}

class ResourcePack : public WithPackServer
{
protected:
    void TearDown() override
    {
        saved()->remove("dr_common_oldv");
        WithPackServer::TearDown();
    }

    static DynamicResourceController* packs() { return DynamicResourceController::getInstance(); }

    // Being a member, it listens before the test body starts and collects the names of the packs
    // in the order of their installation.
    const Listener installed{{DynamicResourceController::downloadFinish}};
};
} // namespace

TEST_F(ResourcePack, TheMinimapComesFromTheLocalServerAfterTheLogIn)
{
    EXPECT_FALSE(packs()->checkMinimapViewResource());
    Server::tell(R"({"do": "packs", "offered": true})");
    Server::behaves();
    (new LoginCommand(0, false))->sendAndRelease();
    await([&] { return packs()->checkMinimapViewResource(); });
    EXPECT_THAT(installed.heard, ElementsAre("ckf_map", "miniMapView"));

    packs()->loadNameTypeResource("miniMapView", false);
    Sprite* map = CCLoadSprite::createSprite("minimap_1.png");
    EXPECT_EQ(map->getContentSize(), Size(884, 518));
    EXPECT_TRUE(map->getTexture()->getAlphaTexture());
    map->setPosition(width / 2, height / 2);
    scene()->addChild(map);
    picture("MinimapPack");
    // The flag reverses the call above: false loads the sheet and true releases it, after which
    // its frames can no longer be found.
    packs()->loadNameTypeResource("miniMapView", true);
    EXPECT_FALSE(CCLoadSprite::getSF("minimap_1.png"));

    // One missing file is enough to make the pack unusable. The check that notices it also has the
    // pack fetched again, which the wait below relies on.
    std::filesystem::remove(inWritable("dresource/_alpha_miniMapView_alpha.pkm"));
    EXPECT_FALSE(packs()->checkMinimapViewResource());
    await([&] { return packs()->checkMinimapViewResource(); });
}

TEST_F(ResourcePack, ABadOneInstallsNothingAndLeavesTheLastGoodOne)
{
    const std::string good = sheetPack("goods", "good", {{"beside", "!"}});
    serve({{"goods1_android", good}});
    // The first call finds nothing and starts the download; later ones return true once version 1
    // is unpacked.
    await([&] { return packs()->hasVersionTypeResource("goods", "1", 1, md5Of(good)); });
    EXPECT_TRUE(std::filesystem::exists(inWritable("beside"))) << "its files may lie anywhere in the folder";

    const std::string next = sheetPack("goods", "bad");
    std::string flipped = next;
    // Works because the entries are stored uncompressed. The length stays the same but the entry's
    // checksum no longer fits, so the damage shows up only on unpacking.
    flipped[flipped.find("opacity")] = 'O';
    // The second is cut in half and so loses the directory at its end. The next three after the
    // flipped one try to leave the folder, by a relative path inside it, an absolute path and a
    // leading "..". The last three cannot be written: a folder that does not exist, a file and a
    // folder of one name, and a name of 300 characters, where file systems commonly allow 255.
    const std::string bad[] = {
        next, // not what was announced
        next.substr(0, next.size() / 2),
        flipped,
        sheetPack("goods", "bad", {{"dresource/../escaped", "!"}}),
        sheetPack("goods", "bad", {{inWritable("escaped"), "!"}}),
        sheetPack("goods", "bad", {{"../escaped", "!"}}),
        sheetPack("goods", "bad", {{"dresource/nowhere/file", "!"}}),
        sheetPack("goods", "bad", {{"dresource/both", "!"}, {"dresource/both/", ""}}),
        sheetPack("goods", "bad", {{"dresource/" + std::string(300, 'n'), "!"}}),
    };
    int number = 1;
    for (const std::string& zip : bad)
    {
        // The nine packs get the versions 2 to 10, so that the rest imposed after one failure does
        // not hold back the next.
        const std::string version = std::to_string(++number);
        SCOPED_TRACE(version);
        // Only the first pack is announced with a foreign digest, that of the good one. The others
        // carry their own and pass that comparison, so they have to be refused while unpacking.
        const auto check = [&]
        { return packs()->hasVersionTypeResource("goods", version, 1, md5Of(zip == next ? good : zip)); };
        serve({{"goods" + version + "_android", zip}});
        for (int i = 0; i < 3; ++i)
        {
            EXPECT_FALSE(check());
            pass(3s);
        }
        EXPECT_THAT(web->asked, SizeIs(1)) << "it rests, however often it is asked for";
        EXPECT_EQ(CCFileUtils::shared()->readFile(inWritable("dresource/goods.plist")), "good");
        EXPECT_EQ(saved()->getText("DRVersion_client_goods"), "1");
    }
    for (const char* file : {"escaped", "../escaped"})
        EXPECT_FALSE(std::filesystem::exists(inWritable(file)));
    // Just the good pack was announced, none of the nine others.
    EXPECT_THAT(installed.heard, SizeIs(1));

    // Still "10", the version of the last bad pack, whose server is also still running and has
    // been asked once.
    const std::string version = std::to_string(number);
    const auto logIn = [&](const std::string& zip)
    {
        packs()->initGoodsInfo(serverData(
            json(R"({"goodsVersion": ?, "goodsMd5Android": ?, "goodsMd5Ios": ""})", version, md5Of(zip))));
    };
    logIn(bad[std::size(bad) - 1]);
    // Moves the clock past the rest after the failure, so the check below asks a second time.
    Clock::pass(60);
    EXPECT_FALSE(packs()->checkGoodsResource());
    pass(3s);
    EXPECT_THAT(web->asked, SizeIs(2));
    const std::string corrected = sheetPack("goods", "corrected");
    serve({{"goods" + version + "_android", corrected}});
    // Same version but a new digest, and this time the clock is not moved: the rest belongs to the
    // digest that failed.
    logIn(corrected);
    EXPECT_FALSE(packs()->checkGoodsResource());
    pass(5s);
    EXPECT_TRUE(packs()->checkGoodsResource()) << "another digest is another pack";
}

TEST_F(ResourcePack, OneThatLacksAFileIsNotFetchedAgainAtOnce)
{
    // Valid as an archive but without the two textures. It is installed and announced, yet the
    // check keeps saying false, and that must not lead to a request on each call.
    const std::string zip = zipOf({{"dresource/", ""}, {"dresource/goods.plist", "alone"}});
    serve({{"goods1_android", zip}});
    for (int i = 0; i < 3; ++i)
    {
        EXPECT_FALSE(packs()->hasVersionTypeResource("goods", "1", 1, md5Of(zip)));
        pass(5s);
    }
    EXPECT_THAT(installed.heard, ElementsAre("goods"));
    EXPECT_THAT(web->asked, SizeIs(1));
}

TEST_F(ResourcePack, CommonSheetsAndSoundsFollowTheServersList)
{
    const std::string sheet = sheetPack("Common_101", "sheet");
    const std::string sounds =
        zipOf({{"sounds/", ""}, {"sounds/effects/", ""}, {"sounds/effects/hit.ogg", ogg(1)}});
    serve({{"Common_101_android", sheet}, {"effsound_android", sounds}});
    const auto entry = [](const std::string& name, const std::string& zip)
    {
        return json(R"({"version": 1, "checksize": 1, "iosmd5": "", "name": ?, "androidmd5": ?})", name,
                    md5Of(zip));
    };
    CCLoadSprite::doLoadCommonResourceAsync();
    // Common_103 is on the list but not served. The two requests counted below are for Common_101
    // and effsound, so it is not fetched.
    server.replies("drconfig.get", json(R"({"drconfig": [..., ..., ...]})", entry("effsound", sounds),
                                        entry("Common_103", sheet), entry("Common_101", sheet)));
    // A string of 33 digits, 8 and 25, with a single 1. The file compared further down holds 33
    // zeros under the same name.
    EXPECT_EQ(saved()->getText("dr_common_oldv"), "00000001" + std::string(25, '0'));
    EXPECT_FALSE(packs()->checkCommonResource("Common_101"));
    packs()->downloadSoundResource("effsound");

    await([&] { return installed.heard.size() == 2; });
    EXPECT_THAT(installed.heard, ElementsAre("Common_101", "effsound"));
    EXPECT_THAT(web->asked, SizeIs(2));
    EXPECT_TRUE(packs()->checkCommonResource("Common_101"));
    const Loudspeaker loudspeaker;
    EXPECT_GT(SoundController::sharedSound()->playEffects("hit"), 0);
    // One line of name=value for each entry, in alphabetical order, with the digest as the value
    // for a pack.
    EXPECT_EQ(CCFileUtils::shared()->readFile(inWritable("dresource/dynamicmd5version.bin")),
              "Common_101=" + md5Of(sheet) + "\ndr_common_oldv=" + std::string(33, '0') +
                  "\neffsound=" + md5Of(sounds) + "\n");
    packs()->downloadSoundResource("effsound"); // as for each sound that it lacks
    pass(3s);
    EXPECT_THAT(web->asked, SizeIs(2));
}

TEST_F(ResourcePack, TheLocalServerHasTheSounds)
{
    Server::tell(R"({"do": "packs", "offered": true})");
    Server::behaves();
    CCLoadSprite::doLoadCommonResourceAsync();
    // Here both sound packs arrive without a call to downloadSoundResource.
    await([&] { return installed.heard.size() == 2; });
    EXPECT_THAT(installed.heard, ElementsAre("bgsound", "effsound"));
    for (const char* file : {"sounds/background/m_city.ogg", "sounds/effects/ui_confirm.ogg"})
        EXPECT_TRUE(std::filesystem::exists(inWritable(file))) << file;
}

TEST_F(ResourcePack, AZipThatCameBeforeARestartIsInstalledAtOnce)
{
    const std::string zip = sheetPack("city_ice", "sheet",
                                      {{"dresource/skinparticle/", ""},
                                       {"dresource/skinparticle/city_ice.config", "pcnt=2=3\nbpt=\nword\n"}});
    // Recreates what a finished download leaves behind: the zip under its temporary name and its
    // digest in the saved settings. No server is started, so the pack can only come from this
    // file.
    CCFileUtils::writeFile(inWritable("tmpZR_city_ice.zip"), zip);
    saved()->setText("DRVersion_download_city_ice", md5Of(zip));
    // Returns false although the pack is installed during this very call, as the listener shows.
    // Only the next call finds it in place.
    EXPECT_FALSE(packs()->checkMainCityResource("city_ice", md5Of(zip)));
    EXPECT_THAT(installed.heard, ElementsAre("city_ice"));
    EXPECT_TRUE(packs()->checkMainCityResource("city_ice", md5Of(zip)));
    EXPECT_FALSE(std::filesystem::exists(inWritable("tmpZR_city_ice.zip")));

    std::map<std::string, std::string> configuration;
    packs()->initMainCityConfig("city_ice", configuration);
    // Of "pcnt=2=3" only the part between the first two equals signs is kept. "bpt=" has no value
    // and "word" no equals sign, so neither gets an entry.
    EXPECT_EQ(configuration, (decltype(configuration){{"pcnt", "2"}}));
}
