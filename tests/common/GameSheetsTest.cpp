/*
 * Checks which sprite sheets CCLoadSprite loads and releases, and what it gives for a missing
 * picture. The fixture points the file utilities at a temporary folder, into which ship writes
 * tiny sheets, so a test decides exactly what exists on disk. Whether a sheet is loaded is seen by
 * asking for the frame that bears its name. The scene id, the building style, the caches and the
 * resource folder are shared by the whole process, so the fixture resets them around each test.
 * The filling in of numbers in file names is tested by itself, without a scene.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/NumberedName.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/draw/Image.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"
#include "kit/Screen.h"
#include "model/GlobalData.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
/** Hears a notice, and what was loaded in the background. */
class Listener : public RefObject
{
public:
    void onNotice(RefObject*) { ++notices; }
    // Keeps the bare pointer without retaining it; null is recorded too, so the length tells how
    // often the callback ran.
    void onLoaded(RefObject* texture) { loaded.push_back(texture); }

    int notices = 0;
    std::vector<RefObject*> loaded;
};

/** A resource folder with small sheets of its own; each has one frame, named after it. */
class GameSheets : public Screen
{
protected:
    void SetUp() override
    {
        scenes = SceneController::getInstance();
        Screen::SetUp();
        // Possible only after Screen::SetUp, which provides the scene.
        scenes->sceneContainer = scene();
        SceneController::getInstance(); // sees its container, else the next start of the game counts as too
                                        // early
        forgetSheets();                 // an earlier test's
        LocalController::shared();      // the tables are read before their folder is another one
        CCFileUtils::shared()->setResourcesFolder(folder);
    }
    void TearDown() override
    {
        // Tests change the scene and the building style, and both decide what later loads and
        // releases do.
        scenes->currentSceneId = SceneController::sceneLoading;
        GlobalData::shared()->buildingPicStyle = 0;
        forgetSheets();
        CCFileUtils::shared()->setResourcesFolder(getenv("GAME_RESOURCES"));
        std::filesystem::remove_all(folder);
        Screen::TearDown();
    }

    static void forgetSheets()
    {
        // Frames go first: a texture is unused only when no frame holds on to it any more.
        SpriteFrameCache::shared()->removeSpriteFrames();
        TextureCache::shared()->removeUnusedTextures();
    }

    /** A sheet such as "Common/Common_7" with a frame "Common_7.png" and others. */
    void ship(const std::string& sheet, const std::vector<std::string>& others = {}, bool namesTexture = true)
    {
        // "Common/Common_7" gives "Common_7". Without a slash rfind returns npos, which plus 1
        // wraps to 0, so the whole text is the name.
        const std::string name = sheet.substr(sheet.rfind('/') + 1);
        std::string list = "<plist><dict><key>frames</key><dict>";
        std::vector<std::string> frames = others;
        frames.push_back(name + ".png");
        // All frames share one rectangle of 4 by 4, but claim a source size of 6 by 5, so a test
        // can tell which of the two sizes it was given.
        for (const std::string& frame : frames)
            list += "<key>" + frame +
                    "</key><dict><key>rect</key><string>{{0,0},{4,4}}</string>"
                    "<key>sourceSize</key><string>{6,5}</string></dict>";
        list += "</dict>";
        // Without this entry the list does not say which picture it belongs to.
        if (namesTexture)
            list +=
                "<key>metadata</key><dict><key>textureFileName</key><string>" + name + ".png</string></dict>";
        // The folder of a family must exist before the two files can be written into it.
        std::filesystem::create_directories(std::filesystem::path(folder + sheet).parent_path());
        CCFileUtils::writeFile(folder + sheet + ".plist", list + "</dict></plist>");
        const std::vector<unsigned char> pixels(4 * 4 * 4, 200);
        Image image;
        image.initWithPixels(pixels.data(), 4, 4, true);
        image.saveToFile(folder + sheet + ".png");
    }

    static bool isLoaded(const std::string& frame) { return CCLoadSprite::getSF(frame); }

    /** Which numbers of a family are loaded. */
    static std::vector<int> loaded(const std::string& family)
    {
        std::vector<int> numbers;
        // Looks at numbers 0 to 59 only; a family with higher numbers would need a larger limit.
        for (int number = 0; number < 60; ++number)
            if (isLoaded(family + "_" + std::to_string(number) + ".png"))
                numbers.push_back(number);
        return numbers;
    }

    void shipFamily(const std::string& family, int last)
    {
        // The last number is included: a last of 50 ships 51 sheets.
        for (int number = 0; number <= last; ++number)
            ship(family + "/" + family + "_" + std::to_string(number));
    }

    SceneController* scenes = nullptr;
    // The process id keeps test programs that run at the same time apart. The slash at the end is
    // needed, as sheet names are appended directly.
    const std::string folder =
        std::filesystem::temp_directory_path() / ("sheets" + std::to_string(getpid()) + "/");
};
} // namespace

TEST(NumberedName, FillsInNumbersAndNothingElse)
{
    // Each %d takes the same number, so 7 fills both places of the second pattern. A width is only
    // a minimum: 123 stays whole in %02d. Whatever else follows a percent sign is copied
    // unchanged, where printf would take %s and %n for pointers that were never passed.
    const std::tuple<const char*, int, const char*> cases[] = {
        {"Common/Common_%d.plist", 305, "Common/Common_305.plist"},
        {"walk_%02d_%d.png", 7, "walk_07_7.png"},
        {"fog000%02d.png", 123, "fog000123.png"},
        {"100%%_%d", 1, "100%_1"},
        {"%s%n%999999d%", 1, "%s%n%999999d%"}, // a table from the network may hold anything
    };
    for (const auto& [pattern, number, name] : cases)
        EXPECT_EQ(numberedName(pattern, number), name);
}

TEST_F(GameSheets, AMissingPictureShowsItsStandIn)
{
    ship("Common/Common_1", {"no_iconFlag.png", "rm_bust.png", "rm.png"});
    CCLoadSprite::doResourceByCommonIndex(1, true);

    EXPECT_EQ(CCLoadSprite::getSF("gone.png"), nullptr);
    EXPECT_EQ(CCLoadSprite::createScale9Sprite("gone.png")->getContentSize(), Size(2, 2));
    const std::tuple<bool, CCLoadSpriteType, const char*> cases[] = {
        {false, CCLoadSpriteType::monsterBust, nullptr},
        {true, CCLoadSpriteType::icon, "no_iconFlag.png"},
        {true, CCLoadSpriteType::goods, "no_iconFlag.png"},
        {true, CCLoadSpriteType::equipment, "no_iconFlag.png"},
        {true, CCLoadSpriteType::monsterBust, "rm_bust.png"},
        {true, CCLoadSpriteType::monster, "rm.png"},
    };
    for (const auto& [fallback, type, standIn] : cases)
    {
        Sprite* sprite = CCLoadSprite::createSprite("gone.png", fallback, type);
        ASSERT_TRUE(sprite);
        if (standIn)
            EXPECT_TRUE(sprite->isFrameDisplayed(CCLoadSprite::getSF(standIn))) << standIn;
        else
            EXPECT_EQ(sprite->getContentSize(), Size(2, 2));
    }
}

TEST_F(GameSheets, OneReleaseTakesASheetFromAllButTheWorldMapsOwn)
{
    ship("Common/Common_7");
    ship("Common/Common_208");
    // Sheet 7 is loaded twice on purpose: loads are not counted, so the single release below is
    // enough to remove it.
    for (int number : {7, 7, 208})
        CCLoadSprite::doResourceByCommonIndex(number, true);

    scenes->currentSceneId = SceneController::sceneWorld;
    CCLoadSprite::doResourceByCommonIndex(7, false);
    CCLoadSprite::doResourceByCommonIndex(208, false);
    EXPECT_FALSE(isLoaded("Common_7.png"));
    // While the world map is the current scene, a release of 208 has no effect; the same call
    // works once the city is current.
    EXPECT_TRUE(isLoaded("Common_208.png"));

    scenes->currentSceneId = SceneController::sceneCity;
    CCLoadSprite::doResourceByCommonIndex(208, false);
    EXPECT_FALSE(isLoaded("Common_208.png"));
}

TEST_F(GameSheets, ASceneLoadsItsSetInTheStyleOfTheCity)
{
    // More sheets are shipped than a scene needs, so one loaded by mistake would show up in the
    // lists below.
    shipFamily("Imperial", 50);
    shipFamily("World", 6);
    // Set before the load, as the style has a say in which sheets are picked.
    GlobalData::shared()->buildingPicStyle = 2;

    CCLoadSprite::loadResourceBySceneId(SceneController::sceneCity);
    EXPECT_THAT(loaded("Imperial"), ElementsAre(0, 29, 41, 42, 43, 44, 45, 46, 47, 48));
    CCLoadSprite::releaseResourceBySceneId(SceneController::sceneCity);
    EXPECT_THAT(loaded("Imperial"), IsEmpty());

    CCLoadSprite::loadResourceBySceneId(SceneController::sceneDragonValley);
    EXPECT_THAT(loaded("Imperial"),
                ElementsAre(0, 21, 23, 24, 25, 26, 27, 29, 41, 42, 43, 44, 45, 46, 47, 48));
    // Sheet 22 is not in the set that the scene loads, but releasing the scene must take it away
    // as well.
    CCLoadSprite::doResourceByImperialIndex(22, true); // by the scene itself
    CCLoadSprite::releaseResourceBySceneId(SceneController::sceneDragonValley);
    EXPECT_THAT(loaded("Imperial"), IsEmpty());

    CCLoadSprite::loadResourceBySceneId(SceneController::sceneWorld);
    // 0 and 6 exist on disk too, but stay unloaded.
    EXPECT_THAT(loaded("World"), ElementsAre(1, 2, 3, 4, 5));
}

TEST_F(GameSheets, TheEndOfALoadIsToldOnceOnALaterFrame)
{
    Listener listener;
    CCSafeNotificationCenter* hub = CCSafeNotificationCenter::sharedNotificationCenter();
    CCLoadSprite::loadResourceBySceneId(3);
    // Announced before the call that writes it to the log.
    expectLog("Unknown scene id : 12  Load resource failed!");
    CCLoadSprite::loadResourceBySceneId(12);
    // Added after both loads and still in time, because the notice is only sent on a later frame.
    // The two calls together lead to one notice.
    hub->addObserver(&listener, &Listener::onNotice, "spriteLoadComplete");
    EXPECT_EQ(listener.notices, 0);
    pass(0.1s);
    EXPECT_EQ(listener.notices, 1);
    CCLoadSprite::releaseResourceBySceneId(3);
    pass(0.1s);
    // A release sends no notice, so the count stays.
    EXPECT_EQ(listener.notices, 1);
    // The listener lives on the stack, so the hub must forget it before the test returns.
    hub->removeObserver(&listener, "spriteLoadComplete");
}

TEST_F(GameSheets, ALoadInTheBackgroundCallsBackWithTheTexture)
{
    ship("General/General_1", {"unit.png"}, false); // the texture is then looked for beside the list
    // On the heap because the callbacks hold references to it; the test's own reference is given
    // up at the end.
    auto* listener = new Listener;
    const auto load = [&](int number)
    {
        CCLoadSprite::doLoadResourceAsync("General/General_%d.plist",
                                          ObjectCallback::create(listener, &Listener::onLoaded), number);
    };
    // The same sheet is asked for twice before it has arrived, and both requests are answered.
    // Number 99 was never shipped, so two calls are expected from three requests.
    load(1);
    load(1);
    load(99);
    EXPECT_THAT(listener->loaded, IsEmpty());
    await([&] { return listener->loaded.size() == 2; });
    ASSERT_EQ(listener->loaded.size(), 2u);
    EXPECT_EQ(listener->loaded[0], CCLoadSprite::getSF("unit.png")->getTexture());

    // The sheet is in memory by now, so the callback runs within the call itself, and with null
    // instead of a texture.
    load(1);
    ASSERT_EQ(listener->loaded.size(), 3u);
    EXPECT_EQ(listener->loaded[2], nullptr);
    // Gives finished callbacks a few frames to let go of the listener, after which only the test's
    // reference is left.
    pass(0.1s);
    EXPECT_EQ(listener->retainCount(), 1u);
    listener->release();

    CCLoadSprite::doResourceByGeneralIndex(1, false);
    EXPECT_FALSE(isLoaded("unit.png"));
    // Works although the sheet has just been released, and gives the source size from the list,
    // not the 4 by 4 of the rectangle. An unknown frame has size zero.
    EXPECT_EQ(CCLoadSprite::getSpriteSize("General/General_%d.plist", 1, "unit.png"), Size(6, 5));
    EXPECT_EQ(CCLoadSprite::getSpriteSize("General/General_%d.plist", 1, "gone.png"), Size());
}
