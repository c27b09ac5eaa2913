/*
 * Builds a tree of nodes from a layout file and connects it to its owner. The text is parsed on
 * first use and cached by full path; the build then makes a node for each line, parents first, and
 * sets its properties before it joins its parent. A loader may call readNested() meanwhile, which
 * runs the same build one level deeper, with m_building pointing at the innermost level. Names,
 * handlers and timelines are only collected on the way; bind() hands them out once the whole tree
 * stands, so the owner is offered finished nodes.
 */
#include "engine/layout/LayoutReader.h"

#include "engine/base/Log.h"
#include "engine/control/Control.h"
#include "engine/control/MenuItem.h"
#include "engine/control/Slider.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"
#include "engine/layout/AnimationManager.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/layout/NamedNodes.h"
#include "engine/layout/NodeLoader.h"
#include "engine/layout/NodeLoaderLibrary.h"
#include "engine/particle/ParticleSystem.h"

#include <algorithm>
#include <functional>
#include <unordered_map>

namespace
{
// A place for something to come, or a group, is never without a size: code reads it.
constexpr Size usualSize{100, 100};

// The hash is of the text that was parsed, so that reloadChangedFiles() can tell a changed file
// without keeping its text.
struct CachedFile
{
    std::shared_ptr<const LayoutFile> file;
    size_t hash;
};

std::unordered_map<std::string, CachedFile>& cachedFiles()
{
    // Never deleted, so the cache can still be used while other statics are being destroyed at
    // exit.
    static auto* files = new std::unordered_map<std::string, CachedFile>;
    return *files;
}

LayoutReader::Observer theObserver = nullptr;

/** From the cache, or parsed; null with a log line. */
std::shared_ptr<const LayoutFile> fileNamed(const std::string& name)
{
    // "menu" and "menu.ccbi" lead to the same file and the same cache entry.
    const std::string file = name.ends_with(".ccbi") ? name : name + ".ccbi";
    const auto* files = CCFileUtils::shared();
    const std::string path = files->getFullPath(file);
    const auto found = cachedFiles().find(path);
    if (found != cachedFiles().end())
        return found->second.file;
    if (!files->isFileExist(path))
    {
        LOG_WARN("there is no layout '%s'", file.c_str());
        return nullptr;
    }
    std::string text;
    if (!files->readFile(path, text))
        return nullptr;
    // The layout is given the name with its suffix, not the full path; readNested() searches that
    // name for its folder. A text that fails to parse is not cached, so the next read tries it
    // again.
    auto parsed = LayoutFile::parse(file, text);
    if (parsed)
        cachedFiles()[path] = {parsed, std::hash<std::string>()(text)};
    return parsed;
}

/** How far the children reach to the right and up. */
Size reachOf(const Node* node)
{
    // Starts at zero, so children that lie wholly to the left or below add nothing. Each direction
    // falls back to the usual size by itself: a reach of 250 by 0 gives 250 by 100.
    Size reach;
    for (const Node* child : node->getChildren())
    {
        const Rect box = child->boundingBox();
        reach.width = std::max(reach.width, box.maxX());
        reach.height = std::max(reach.height, box.maxY());
    }
    return {reach.width > 0 ? reach.width : usualSize.width,
            reach.height > 0 ? reach.height : usualSize.height};
}

// One direction is enough: a line of 200 by 0 counts as having a size.
bool hasSize(const Node* node)
{
    return node->getContentSize().width > 0 || node->getContentSize().height > 0;
}
} // namespace

/** What is being built from one file. */
struct LayoutReader::Building
{
    const LayoutFile& file;
    // The build that was under way when this one began, or null for the outermost. readNested()
    // follows this chain to find a layout that would hold itself.
    Building* outer;
    const LayoutNode* line = nullptr;
    Size area; // what shares of the current node's place and size refer to
};

LayoutReader* LayoutReader::create(NodeLoaderLibrary* library)
{
    return static_cast<LayoutReader*>((new LayoutReader(library))->autorelease());
}

LayoutReader::LayoutReader(NodeLoaderLibrary* library)
    : m_library(library ? library : NodeLoaderLibrary::shared())
{
}

void LayoutReader::setObserver(Observer observer)
{
    theObserver = observer;
}

// Forgets entries whose file is gone, can't be read or has another text. Nothing is parsed here:
// the next read of such a file does that, and trees already built are left alone.
void LayoutReader::reloadChangedFiles()
{
    std::erase_if(cachedFiles(),
                  [](const auto& entry)
                  {
                      std::string text;
                      const auto* files = CCFileUtils::shared();
                      return !files->isFileExist(entry.first) || !files->readFile(entry.first, text) ||
                             std::hash<std::string>()(text) != entry.second.hash;
                  });
}

// The manager of the last tree read, or null when that read failed. The cast holds because build()
// has just put an AnimationManager on the root when the pointer is taken.
AnimationManager* LayoutReader::getAnimationManager() const
{
    return static_cast<AnimationManager*>(m_manager.get());
}

Node* LayoutReader::readNodeGraphFromFile(const std::string& file, RefObject* owner, const Size& rootSize,
                                          bool /*batch*/)
{
    m_manager = nullptr;
    const auto parsed = fileNamed(file);
    if (!parsed)
        return nullptr;
    m_owner = owner;
    Node* root = build(parsed, rootSize);
    // Taken before bind(), as the owner's callbacks may give the root another user object.
    m_manager = root->getUserObject();
    bind();
    return root;
}

Node* LayoutReader::readNested(const std::string& name)
{
    if (name.empty() || !m_building)
        return nullptr;
    // Written as code names layouts: from the top of their folder, which has variants for some devices.
    const std::string& outer = m_building->file.path;
    // The folder is taken from the layout being built: within "hd/ccbi/menu.ccbi", the name "part"
    // is first sought as "hd/ccbi/part.ccbi", then as "ccbi/part.ccbi". The 5 is the length of
    // "ccbi/".
    const size_t top = outer.rfind("ccbi/");
    const std::string file = name.ends_with(".ccbi") ? name : name + ".ccbi";
    std::string path = top == std::string::npos ? "" : outer.substr(0, top + 5) + file;
    if (path.empty() || !CCFileUtils::shared()->isFileExist(path))
        path = "ccbi/" + file;
    if (!CCFileUtils::shared()->isFileExist(path))
    {
        m_building->file.report(m_building->line->line, "there is no layout '" + name + "'");
        return nullptr;
    }
    const auto parsed = fileNamed(path);
    if (!parsed)
        return nullptr;
    // Comparing addresses is enough, as the cache gives out one object per file. All levels are
    // searched, so a layout that holds itself by way of another is found too, before the recursion
    // starts.
    for (const Building* holder = m_building; holder; holder = holder->outer)
    {
        if (&holder->file != parsed.get())
            continue;
        m_building->file.report(m_building->line->line, "'" + name + "' would hold itself");
        return nullptr;
    }
    return build(parsed, m_building->area);
}

Node* LayoutReader::build(const std::shared_ptr<const LayoutFile>& file, const Size& area)
{
    // Lives on the stack and is the current level until m_building is set back at the end. A
    // return in between would leave m_building pointing at a dead object.
    Building building{*file, m_building, nullptr, area};
    m_building = &building;

    const std::vector<LayoutNode>& lines = file->nodes;
    std::vector<Node*> nodes(lines.size());
    // A node without a size passes on the area it was given itself: within 480 by 320, the
    // children of an unsized group still take their shares of 480 by 320.
    std::vector<Size> areas(lines.size()); // of the children
    for (size_t i = 0; i < lines.size(); ++i)
    {
        const bool isRoot = i == 0;
        // Meaningless for the root, whose parent is -1, so it is used only after isRoot has been
        // checked.
        const auto parent = static_cast<size_t>(lines[i].parent);
        building.area = isRoot ? area : areas[parent];
        Node* node = makeNode(isRoot ? nullptr : nodes[parent], lines[i], building);
        nodes[i] = node;
        areas[i] = hasSize(node) ? node->getContentSize() : building.area;
        if (isRoot)
            continue;
        nodes[parent]->addChild(node);
        // The place in the file becomes the order of arrival, so of two siblings the later line
        // has the higher number.
        node->setOrderOfArrival(static_cast<unsigned>(i));
    }
    // Backwards, as children come after their parents in the file: a group is measured only when
    // the groups within it have their sizes. The shares of the children were worked out in the
    // first pass and don't follow a size found here.
    for (size_t i = lines.size(); i-- > 0;)
    {
        Node* node = nodes[i];
        // A contentSize that was written counts even when it is zero, so a file can ask for a node
        // without a size.
        if (hasSize(node) || node->asColored() || lines[i].find("contentSize") ||
            dynamic_cast<ParticleSystem*>(node))
            continue;
        // With the anchor at zero a new size moves nothing. With any other anchor it would shift
        // the node and its children, so the file has to state the size.
        if (node->getAnchorPoint() == Point())
            node->setContentSize(reachOf(node));
        else
            file->report(lines[i].line, "an anchor needs a size");
    }

    auto* manager = new AnimationManager(file, nodes[0], m_owner);
    for (size_t i = 0; i < lines.size(); ++i)
    {
        // Targets get the same area that their place was worked out from, so that shares in
        // keyframes mean the same as in the node's own line.
        if (lines[i].target >= 0)
            manager->addTarget(lines[i].target, nodes[i],
                               i == 0 ? area : areas[static_cast<size_t>(lines[i].parent)]);
    }
    // Timelines may animate the root under its reserved name, whatever its own line says, so it is
    // looked up among the targets separately.
    const auto root = std::find(file->targets.begin(), file->targets.end(), LayoutFile::rootName);
    if (root != file->targets.end())
        manager->addTarget(static_cast<int>(root - file->targets.begin()), nodes[0], area);
    nodes[0]->setUserObject(manager);
    // Nested builds end within makeNode(), so their managers stand before that of the layout
    // holding them, and begin in that order. The list holds plain pointers, which the autorelease
    // below keeps good until bind().
    m_managers.push_back(manager);
    manager->autorelease(); // an owner may give the root another user object

    m_building = building.outer;
    return nodes[0];
}

Node* LayoutReader::makeNode(Node* parent, const LayoutNode& line, Building& building)
{
    // Set first, as loaders may ask for getValue(), getPicture() or readNested() while the node is
    // being made, and all of these go by the current line.
    building.line = &line;
    // Before the node is made, as that may read a nested layout, whose names come later in file order.
    const size_t binding = m_bindings.size();
    const bool isBound = !line.member.empty() || !line.handler.empty();
    if (isBound)
        m_bindings.push_back({nullptr, &line, &building.file});

    NodeLoader* loader = m_library->getNodeLoader(line.className);
    if (!loader)
    {
        std::vector<std::string_view> names;
        for (const auto& entry : m_library->getNodeLoaders())
            names.push_back(entry.first);
        building.file.report(line.line, "there is no class '" + line.className + "'" +
                                            suggestion(line.className, names));
    }
    Node* node = loader ? loader->createCCNode(parent, this) : nullptr;
    if (!node)
    {
        // A missing class has been reported above; this is for a loader that gave no node. Either
        // way a plain node takes the place, so that the children still have a parent and indices
        // stay in step with the lines.
        if (loader)
            building.file.report(line.line, "this " + line.className + " can't be made");
        loader = nullptr;
        node = Node::create();
    }
    // By index, as a nested layout may have added bindings and moved the vector's contents.
    if (isBound)
        m_bindings[binding].node = node;
    setProperties(node, loader, line);
    // At this point the node has its own properties but no parent yet, and none of the children
    // from the lines below it.
    if (auto* listener = dynamic_cast<NodeLoadedListener*>(node))
        listener->onNodeLoaded(node, loader);
    if (theObserver)
        theObserver(node, line, building.file);
    return node;
}

void LayoutReader::setProperties(Node* node, NodeLoader* loader, const LayoutNode& line)
{
    // In place of what could not be made stands a plain node, which takes no more than it can.
    static NodeLoader* const plain = new NodeLoader;
    for (const LayoutProperty& property : line.properties)
    {
        // Without a loader a refusal stays silent: the log already has the missing node, and each
        // of its special properties would only add noise.
        if (setProperty(node, loader ? loader : plain, property) || !loader)
            continue;
        // The log uses the word as files write it. A known word is merely wrong for this class, so
        // a spelling is suggested only for unknown ones.
        const std::string word = LayoutFile::wordFor(property.name);
        const std::vector<std::string_view> known = LayoutFile::knownWords();
        const bool isKnown = std::find(known.begin(), known.end(), word) != known.end();
        m_building->file.report(property.line, line.className + " has no '" + word + "'" +
                                                   (isKnown ? "" : suggestion(word, known)));
    }
}

// False means that the loader does not take the property. What all nodes have is set directly and
// gives true.
bool LayoutReader::setProperty(Node* node, NodeLoader* loader, const LayoutProperty& property)
{
    const float x = property.x.points;
    const float y = property.y.points;
    const Size& area = m_building->area;
    switch (property.kind)
    {
    case LayoutKind::picture:
        return loader->takePicture(node, property.name, getPicture(property.name));
    case LayoutKind::font:
        // Two properties share this kind: the size is a number, while the font's name is text.
        return property.name == "fontSize" ? loader->takeFloatScale(node, property.name, x)
                                           : loader->takeFont(node, property.name, property.text);
    case LayoutKind::color:
        return loader->takeColor(node, property.name, property.color);
    case LayoutKind::byte:
        return loader->takeByte(node, property.name, static_cast<uint8_t>(x));
    case LayoutKind::blend:
        return loader->takeBlend(node, property.name, property.blend);
    case LayoutKind::text:
        return loader->takeText(node, property.name, property.text);
    case LayoutKind::point:
        return loader->takePoint(node, property.name, {x, y});
    case LayoutKind::integer:
        return loader->takeInteger(node, property.name, static_cast<int>(x));
    case LayoutKind::number:
        return loader->takeFloatScale(node, property.name, x);
    case LayoutKind::flag:
        return loader->takeFlag(node, property.name, x != 0);
    case LayoutKind::size:
    {
        // For a label, the contentSize of the file is handed to the loader as its dimensions.
        const bool isBox = property.name == "contentSize" && dynamic_cast<LabelProtocol*>(node);
        // Shares refer to the parent's area: 10 points and a share of 0.5 in a width of 480 give
        // 250.
        return loader->takeSize(node, isBox ? "dimensions" : property.name,
                                {property.x.of(area.width), property.y.of(area.height)});
    }
    case LayoutKind::anchor:
        node->setAnchorPoint({x, y});
        return true;
    case LayoutKind::scale:
        // Only shrinks: a node 640 high in an area of 320 gets 0.5, one 160 high stays at 1. The
        // lower bound of 1 avoids a division by zero. The size must be set before this, which the
        // order of the kinds provides.
        if (property.text == LayoutFile::fit)
            node->setScale(std::min(1.f, area.height / std::max(1.f, node->getContentSize().height)));
        else if (x == y)
            node->setScale(x);
        else
        {
            node->setScaleX(x);
            node->setScaleY(y);
        }
        return true;
    case LayoutKind::rotation:
        node->setRotation(x);
        return true;
    case LayoutKind::skew:
        node->setSkewX(x);
        node->setSkewY(y);
        return true;
    case LayoutKind::place:
        node->setPosition(Point(property.x.of(area.width), property.y.of(area.height)));
        return true;
    case LayoutKind::z:
        node->setZOrder(static_cast<int>(x));
        return true;
    case LayoutKind::tag:
        node->setTag(static_cast<int>(x));
        return true;
    case LayoutKind::visible:
        node->setVisible(x != 0);
        return true;
    // What is bound needs no setting here: makeNode() and bind() read it from the line. True keeps
    // it from being reported as unknown.
    default:
        return true;
    }
}

// Reads from the line being built; outside a build, or when the line lacks the property, the
// answer is an empty string. That one is static because a reference is returned.
const std::string& LayoutReader::getValue(std::string_view name) const
{
    static const std::string none;
    const LayoutProperty* property = m_building && m_building->line ? m_building->line->find(name) : nullptr;
    return property ? property->text : none;
}

// Loaded sheets come before single files. A file of its own becomes a frame that covers the whole
// texture. No picture written gives null without a log line, one that can't be found gives null
// with one.
SpriteFrame* LayoutReader::getPicture(std::string_view name) const
{
    const std::string& picture = getValue(name);
    if (picture.empty())
        return nullptr;
    if (SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(picture))
        return frame;
    Texture* texture =
        CCFileUtils::shared()->isFileExist(picture) ? TextureCache::shared()->addImage(picture) : nullptr;
    if (texture)
        return SpriteFrame::createWithTexture(texture, Rect({}, texture->getContentSize()));
    m_building->file.report(m_building->line->line, "no loaded sheet has a picture '" + picture + "'");
    return nullptr;
}

void LayoutReader::bind()
{
    // The lists and the owner are moved out before any callback runs. An owner that reads another
    // layout with this reader from within one then starts with empty lists, and nothing is bound
    // twice.
    const std::vector<Binding> bindings = std::exchange(m_bindings, {});
    const std::vector<AnimationManager*> managers = std::exchange(m_managers, {});
    RefObject* const owner = std::exchange(m_owner, nullptr);
    // Null when there is no owner or it is no LayoutOwner. The loop still runs then, so misplaced
    // handlers are reported, and the timelines still begin.
    auto* hooks = dynamic_cast<LayoutOwner*>(owner);
    for (const auto& [node, line, file] : bindings)
    {
        if (hooks && !line->member.empty())
        {
            hooks->onAssignCCBMemberVariable(owner, line->member.c_str(), node);
            NamedNodes::tell(hooks, line->member.c_str(), node);
        }
        if (line->handler.empty())
            continue;
        NamedNodes::tell(hooks, line->handler.c_str(), node);
        if (auto* control = dynamic_cast<Control*>(node))
        {
            const ControlHandler handler =
                hooks ? hooks->onResolveCCBCCControlSelector(owner, line->handler.c_str()) : ControlHandler();
            // Used when the line names no events: a slider reports its changing value, other
            // controls a touch that ends inside.
            const unsigned usual =
                dynamic_cast<Slider*>(node) ? ControlEvent::valueChanged : ControlEvent::touchUpInside;
            if (handler)
                control->addTargetWithActionForControlEvents(owner, handler,
                                                             line->events ? line->events : usual);
        }
        else if (auto* item = dynamic_cast<MenuItem*>(node))
        {
            const MenuHandler handler =
                hooks ? hooks->onResolveCCBCCMenuItemSelector(owner, line->handler.c_str()) : MenuHandler();
            if (handler)
                item->setTarget(owner, handler);
        }
        else
            file->report(line->line,
                         line->className + " can't be pressed: 'does' is for buttons and menu items");
    }
    // Last, so that the owner has been offered its nodes before a timeline can call one of its
    // handlers.
    for (AnimationManager* manager : managers)
        manager->begin(hooks);
}
