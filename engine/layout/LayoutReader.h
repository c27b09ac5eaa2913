#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"
#include "engine/base/WeakNode.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AnimationManager;
class Node;
class NodeLoader;
class NodeLoaderLibrary;
class SpriteFrame;
struct LayoutFile;
struct LayoutNode;
struct LayoutProperty;

/**
 * Builds the nodes of layout files; Resources/ccbi/README.md tells how those are written. What is wrong in a
 * file is one log line each, with the file's own line, and the rest is built all the same.
 *
 * First the whole tree is made, then its named nodes and handlers are offered to the owner in file order,
 * those of nested layouts included, then the timelines that start by themselves begin.
 */
class LayoutReader : public RefObject
{
public:
    /** Null is the shared library. */
    static LayoutReader* create(NodeLoaderLibrary* library = nullptr);
    explicit LayoutReader(NodeLoaderLibrary* library = nullptr);

    /**
     * The layout's root, autoreleased, or null with a log line. Adds ".ccbi" to a name without it. The owner
     * may be null or no `LayoutOwner`; shares in the root's place and size refer to `rootSize`. `batch`
     * changes nothing, as neighbours of one texture are drawn together anyway.
     */
    Node* readNodeGraphFromFile(const std::string& file, RefObject* owner, const Size& rootSize,
                                bool batch = false);
    /** That of the last root; null when it could not be read, or is gone. */
    AnimationManager* getAnimationManager() const;

    // For loaders, while they make a node.
    /** What the file says for a property of the node that is being made; "" when it has none. */
    const std::string& getValue(std::string_view name) const;
    /** A property's picture: from the loaded sheets, else a file of its own; else null. */
    SpriteFrame* getPicture(std::string_view name = "picture") const;
    /** Another layout's root, for the same owner; null with a log line. */
    Node* readNested(const std::string& file);

    /** Files are parsed once and kept. This drops those that have changed since, so that they are read anew.
     */
    static void reloadChangedFiles();

    /** For tools: sees each node as soon as it has its properties. */
    using Observer = void (*)(Node* node, const LayoutNode& line, const LayoutFile& file);
    static void setObserver(Observer observer);

private:
    struct Building;
    Node* build(const std::shared_ptr<const LayoutFile>& file, const Size& area);
    Node* makeNode(Node* parent, const LayoutNode& line, Building& building);
    void setProperties(Node* node, NodeLoader* loader, const LayoutNode& line);
    bool setProperty(Node* node, NodeLoader* loader, const LayoutProperty& property);
    void bind();

    struct Binding
    {
        Node* node;
        const LayoutNode* line;
        const LayoutFile* file;
    };
    NodeLoaderLibrary* m_library;
    RefObject* m_owner = nullptr;
    Building* m_building = nullptr; // the innermost file's
    std::vector<Binding> m_bindings;
    std::vector<AnimationManager*> m_managers; // of all files read for one root; autoreleased
    WeakRef<RefObject> m_manager;
};
