/*
 * Reads the layout files under the resource folder and gathers what the log says above the info
 * level meanwhile, so one run tells the mistakes of all files. The loaders and sprite frames have
 * to be there before the first layout is read, or good files would be reported too.
 */
#include "Ext/GUI/CCBLoadFile.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/layout/LayoutReader.h"
#include "engine/node/Node.h"
#include "scene/battle/GuideActors.h"

#include <filesystem>
#include <gmock/gmock.h>

// What players would see as a hole or a button without effect: misspelt words, names, classes, pictures.
TEST(LayoutFiles, HoldNoMistakes)
{
    AutoreleasePool pool;
    // The variable must be set, since a path cannot be made from null.
    const std::filesystem::path resources = getenv("GAME_RESOURCES");
    CCBLoadFile("Example", nullptr, nullptr); // the first call adds the game's loaders
    GuideActor::registerLoaders();

    for (const auto& file : std::filesystem::recursive_directory_iterator(resources))
    {
        if (file.path().extension() == ".plist" && file.path().parent_path().filename() != "particle")
            SpriteFrameCache::shared()->addSpriteFramesWithFile(file.path(), static_cast<Texture*>(nullptr));
    }
    std::vector<std::string> mistakes;
    // Set only now, so that messages from loading the frames do not count.
    Log::setSink(
        [](LogLevel level, const char* text, void* to)
        {
            if (level != LogLevel::info)
                static_cast<std::vector<std::string>*>(to)->emplace_back(text);
        },
        &mistakes);
    const std::pair<const char*, Size> folders[] = {
        {"ccbi", {640, 1136}}, {"hdccbi", {1536, 2048}}, {"wideccbi", {1536, 2048}}};
    for (const auto& [folder, window] : folders)
    {
        for (const auto& file : std::filesystem::recursive_directory_iterator(resources / folder))
        {
            // Frees each layout before the next one is read.
            AutoreleasePool inner;
            const std::string name = std::filesystem::relative(file.path(), resources);
            if (file.path().extension() != ".ccbi")
                continue;
            EXPECT_TRUE(LayoutReader::create()->readNodeGraphFromFile(name, nullptr, window)) << name;
        }
    }
    // The sink points to a local list, so it must go before the list does.
    Log::setSink(nullptr, nullptr);
    SpriteFrameCache::shared()->removeSpriteFrames();
    EXPECT_THAT(mistakes, testing::IsEmpty());
}
