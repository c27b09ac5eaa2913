/*
 * Writes a layout as text into a temporary file and measures how long LayoutReader takes to turn
 * it into nodes for an owner. The text is built once; each round reads the same file and lets go
 * of its nodes through a pool of its own.
 */
#include "Bench.h"

#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/CCFileUtils.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/layout/LayoutReader.h"
#include "engine/node/Node.h"

#include <filesystem>

namespace
{
class Popup : public Node, public LayoutOwner
{
};
} // namespace

BENCH("a layout of 60 nodes, read before", 3)
{
    std::string text = "Node 640x1136\n  NineSprite panel.png 600x900 at center,center as m_bg\n";
    // Each row brings four nodes, so 14 rows make 56. With the root, the panel, and the sprite and
    // title added below, that is 60.
    for (int i = 0; i < 14; ++i)
    {
        const std::string number = std::to_string(i);
        const std::string place = std::to_string(40 + 60 * i);
        text += "  Node 600x60 at 20," + place + " as m_row" + number +
                "\n    Sprite panel.png at 40,50% size 48x48\n" +
                "    SystemLabel \"Row\" font 22 at 120,50% anchor left color #ffcf8f as m_name" + number +
                "\n    Button panel.png at right-80,50% size 140x50 does onClick" + number + " priority 1\n";
    }
    text += "  Sprite panel.png at 320,1100\n  SystemLabel \"Title\" font 30 at 320,1100\n"
            "timeline FadeIn 0.5s starts\n  m_bg opacity 0:0 0.3:255 sineOut\n";
    const auto file = std::filesystem::temp_directory_path() / "bench.ccbi";
    CCFileUtils::writeFile(file, text);
    AutoreleasePool pool;
    // Registers a frame without a texture under the name that the layout uses, so that no picture
    // file has to exist for it.
    SpriteFrameCache::shared()->addSpriteFrame(SpriteFrame::createWithTexture(nullptr, Rect(0, 0, 100, 40)),
                                               "panel.png");
    Popup popup;
    measure(
        [&]
        {
            AutoreleasePool inner;
            keep(*LayoutReader::create()->readNodeGraphFromFile(file, &popup, {640, 1136}));
        });
    // Only now, as each round was given the file's path.
    std::filesystem::remove(file);
}
