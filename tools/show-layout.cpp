// Draws one layout by itself and tells what looks wrong; see show-layout.
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/control/Control.h"
#include "engine/control/MenuItem.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Image.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/EngineLoaders.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/LayoutReader.h"
#include "engine/layout/NodeLoaderLibrary.h"
#include "engine/platform/View.h"
#include "engine/platform/desktop/DesktopSurface.h"
#include "engine/text/SystemLabel.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

namespace
{
constexpr int screenWidth = 640;
constexpr int screenHeight = 1136;

/** A node and what the file says of it. */
struct Entry
{
    // Not owned: the pointer holds as long as the tree that main has read.
    Node* node;
    // The full form is file, line and name, as in "Shop:12 m_nameLabel". drawPlaces cuts it at the
    // first space.
    std::string name; // "m_nameLabel" or "CCLabelQJ", with the line
    // True if the file gives the node a member name, through which code can reach it.
    bool isMember;
};
// Filled by see in the order in which the reader reports the nodes. tellWhatLooksWrong depends on
// that order.
std::vector<Entry> entries;

void see(Node* node, const LayoutNode& line, const LayoutFile& file)
{
    const std::string& name = line.member.empty() ? line.className : line.member;
    entries.push_back(
        {node,
         std::filesystem::path(file.path).stem().string() + ":" + std::to_string(line.line) + " " + name,
         !line.member.empty()});
    // Code will set the text: until then the sample of the file, or the member's name.
    auto* label = dynamic_cast<LabelProtocol*>(node);
    // Looks at the first character, so an empty text counts as none and a text already set is
    // kept.
    if (!label || *label->getString())
        return;
    const LayoutProperty* sample = line.find("string");
    // The 2 skips the prefix: "m_nameLabel" is shown as "nameLabel".
    label->setString(sample ? sample->text : name.c_str() + (name.starts_with("m_") ? 2 : 0));
}

Rect placeOf(const Node* node)
{
    if (dynamic_cast<const CCLabelQJ*>(node)) // only holds the text
        node = node->getChildren().front();
    // World coordinates make nodes under different parents comparable.
    return node->nodeToWorldTransform().apply(Rect({}, node->getContentSize()));
}

// Climbs the parents until it meets the ancestor or runs out at the top. A node counts as inside
// itself.
bool isInside(const Node* node, const Node* ancestor)
{
    while (node && node != ancestor)
        node = node->getParent();
    return node != nullptr;
}

/** Texts and what can be pressed: nothing may cover them. */
bool isForReading(Node* node)
{
    return dynamic_cast<LabelProtocol*>(node) || dynamic_cast<Control*>(node) ||
           dynamic_cast<MenuItem*>(node);
}

// Prints each remark as a line of its own and returns how many there were. All places are in world
// coordinates, so the root must already stand where the screen rectangle expects it.
int tellWhatLooksWrong(const Rect& screen)
{
    int count = 0;
    const auto tell = [&count](const std::string& text)
    {
        ++count;
        puts(text.c_str());
    };
    for (size_t i = 0; i < entries.size(); ++i)
    {
        Node* node = entries[i].node;
        const Rect place = placeOf(node);
        // Comes before the test for visibility, so a hidden member without size is mentioned too.
        // Other nodes without size are passed over in silence.
        if (place.size.width < 1 || place.size.height < 1)
        {
            if (entries[i].isMember)
                tell(entries[i].name + " has no size");
            continue;
        }
        if (!node->isVisibleInTree())
            continue;
        constexpr float slack = 3;
        if (isForReading(node) &&
            (place.minX() < screen.minX() - slack || place.minY() < screen.minY() - slack ||
             place.maxX() > screen.maxX() + slack || place.maxY() > screen.maxY() + slack))
            tell(entries[i].name + " reaches outside");
        if (!isForReading(node))
            continue;
        // Looking at earlier entries alone compares each pair once. A label inside its own button
        // is no overlap, but isInside is asked in one direction, so a container has to stand
        // before its contents in entries.
        for (size_t k = 0; k < i; ++k)
        {
            Node* other = entries[k].node;
            if (!isForReading(other) || !other->isVisibleInTree() || isInside(node, other))
                continue;
            const Rect there = placeOf(other);
            // The shared stretch on each axis, negative if there is a gap. Places from 100 to 200
            // and from 190 to 260 share 200 - 190 = 10, which is over the slack. Both axes must
            // exceed it for a remark.
            const float width = std::min(place.maxX(), there.maxX()) - std::max(place.minX(), there.minX());
            const float height = std::min(place.maxY(), there.maxY()) - std::max(place.minY(), there.minY());
            if (width > slack && height > slack)
                tell(entries[i].name + " lies on " + entries[k].name);
        }
    }
    return count;
}

/** Frames the members that draw nothing: the places that code fills. */
void drawPlaces(Node* on)
{
    // The corners come from placeOf in world coordinates, so the node passed in must itself stand
    // untransformed at the origin.
    DrawNode* frames = DrawNode::create();
    on->addChild(frames);
    for (const Entry& entry : entries)
    {
        if (!entry.isMember || entry.node->asColored() || entry.node->getChildrenCount() > 0 ||
            !entry.node->isVisibleInTree())
            continue;
        const Rect place = placeOf(entry.node);
        const Point corners[] = {place.origin,
                                 {place.maxX(), place.minY()},
                                 {place.maxX(), place.maxY()},
                                 {place.minX(), place.maxY()}};
        frames->drawPolygon(corners, 4, {1, 1, 1, 0.06f}, 1, {1, 1, 1, 0.5f});
        SystemLabel* name = SystemLabel::create(entry.name.substr(entry.name.find(' ') + 1), "", 13);
        name->setAnchorPoint({0, 1});
        name->setPosition(Point(place.minX() + 3, place.maxY() - 2));
        name->setOpacity(170);
        // Shrinks a name to fit its frame with 3 to spare on either side, but never below half
        // size. A name 80 wide in a place 46 wide gets (46 - 6) / 80 = 0.5.
        name->setScale(std::clamp((place.size.width - 6) / name->getContentSize().width, 0.5f, 1.f));
        on->addChild(name);
    }
}

/** Makes up for game classes whose loaders are not there yet. */
void addStandIns()
{
    // Asks the library before each registration, so a loader that is already there wins. This must
    // therefore run after the game's own loaders are added.
    NodeLoaderLibrary* library = NodeLoaderLibrary::shared();
    for (const char* name : {"CCLabelQJ", "CCLabelQJTTF", "CCLabelQJBMFont", "CCLabelLocal"})
    {
        if (!library->getNodeLoader(name))
            library->registerNodeLoader(name, SystemLabelLoader::loader());
    }
    for (const char* name : {"CCModelLayer", "CCModelLayerColor"})
    {
        if (!library->getNodeLoader(name))
            library->registerNodeLoader(name, LayerColorLoader::loader());
    }
}
} // namespace

// Takes the layout's name below ccbi/ and the path for the picture. Returns 2 for a wrong number
// of arguments and 1 if the surface, the layout or the picture fails. Remarks do not change the
// result, which is then 0.
int main(int argc, char** argv)
{
    if (argc != 3)
        return 2;
    // The surface must be current before the first texture is made, as textures belong to a
    // graphics context.
    const auto surface = DesktopSurface::createOffscreen(screenWidth, screenHeight);
    if (!surface || !surface->makeCurrent())
        return 1;
    View::shared()->setFrameSize(screenWidth, screenHeight);
    AutoreleasePool pool;
    // GAME_RESOURCES has to be set to the resource folder.
    const std::filesystem::path resources = getenv("GAME_RESOURCES");
    for (const auto& file : std::filesystem::recursive_directory_iterator(resources))
    {
        // A .plist counts as a sprite sheet if a .png of the same name lies beside it. The path is
        // copied first, because replace_extension changes the object it is called on.
        if (file.path().extension() == ".plist" &&
            std::filesystem::exists(std::filesystem::path(file.path()).replace_extension(".png")))
            SpriteFrameCache::shared()->addSpriteFramesWithFile(file.path());
    }

    CCBLoadFile("Example", nullptr, nullptr); // the first call adds the game's loaders
    addStandIns();
    Log::setSink(
        [](LogLevel level, const char* text, void*)
        {
            if (level != LogLevel::info)
                puts(text);
        },
        nullptr);
    // Set after the example has been loaded, so that entries holds nothing but the nodes of the
    // layout asked for.
    LayoutReader::setObserver(see);
    Node* root = LayoutReader::create()->readNodeGraphFromFile(std::string("ccbi/") + argv[1], nullptr,
                                                               {screenWidth, screenHeight});
    if (!root)
        return 1;
    // No scene runs here, so entering and the clock are worked by hand: 60 steps of 1/30 make two
    // seconds.
    root->onEnter();
    for (int i = 0; i < 60; ++i) // what starts by itself has arrived
        ActionManager::shared()->update(1.f / 30);

    // A row or a cell is shown in its own size.
    const Size size = root->getContentSize();
    // Keeps the picture at a usable size: a root without size gets 32 by 32, and one 3000 wide is
    // cut to 2048.
    const Rect screen(0, 0, std::clamp(size.width, 32.f, 2048.f), std::clamp(size.height, 32.f, 2048.f));
    // Brings the root's lower left corner to the origin, so that its area and the screen rectangle
    // coincide. The measuring and drawing below rely on it.
    root->setPosition(Point());
    root->setAnchorPoint({0, 0});
    const int count = tellWhatLooksWrong(screen);
    RenderTexture* picture =
        RenderTexture::create(static_cast<int>(screen.size.width), static_cast<int>(screen.size.height));
    picture->beginWithClear(0.25f, 0.32f, 0.25f, 1);
    picture->drawNode(root);
    Node* places = Node::create();
    drawPlaces(places);
    // Drawn after the root, so the frames and names lie on top of the layout.
    picture->drawNode(places);
    picture->end();
    const Image* image = picture->newImage();
    if (!image || !image->saveToFile(argv[2]))
        return 1;
    printf("%d nodes, %d remarks, picture in %s\n", static_cast<int>(entries.size()), count, argv[2]);
    // _Exit does not flush the standard streams, so without this buffered remarks could be lost.
    fflush(stdout);
    _Exit(0); // nobody needs the tidying up
}
