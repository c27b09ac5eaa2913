#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AnimationManager;
class Node;
class NodeLoaderLibrary;
class SpriteFrame;

/**
 * Builds the nodes of layout files; Resources/ccbi/README.md tells how those are written. What is wrong in a
 * file is one log line each, with the file's own line, and the rest is built all the same.
 *
 * First the whole tree is made, then its named nodes and handlers are offered to the owner in file order,
 * those of nested layouts included, then the timeline that starts by itself begins.
 */
class LayoutReader : public RefObject
{
public:
    static LayoutReader* create(NodeLoaderLibrary* library = nullptr); // null: the shared one
    explicit LayoutReader(NodeLoaderLibrary* library = nullptr);
    ~LayoutReader() override;

    /**
     * The layout's root, autoreleased, or null with a log line. Adds ".ccbi" to a name without it. The owner
     * may be null or no `LayoutOwner`; shares of the root's place and size refer to `rootSize`. `batch`
     * changes nothing, as neighbours of one texture are drawn together anyway.
     */
    Node* readNodeGraphFromFile(const std::string& file, RefObject* owner, const Size& rootSize,
                                bool batch = false);
    /** That of the last root; null when it could not be read. */
    AnimationManager* getAnimationManager() const;

    // For loaders, while they make a node.
    /** The file's text for a property of the node that is being made; "" when it has none. */
    const std::string& getValue(std::string_view name) const;
    /** The picture named by a property, also when its sheet is not loaded; null when there is none. */
    SpriteFrame* getPicture(std::string_view name = "picture") const;
    /** Another layout's root, for the same owner. */
    Node* readNested(const std::string& file);

    /** Parsed files are kept. This drops those that have changed since, so that they are read anew. */
    static void reloadChangedFiles();

private:
    struct Reading;
    NodeLoaderLibrary* m_library;
    Reading* m_reading = nullptr;
    AnimationManager* m_manager = nullptr;
};
