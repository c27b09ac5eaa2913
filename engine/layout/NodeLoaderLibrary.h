#pragma once

#include "engine/base/Ref.h"
#include "engine/base/RefObject.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>

class NodeLoader;

/** The loaders by class name, as layout files write it. */
class NodeLoaderLibrary : public RefObject
{
public:
    /** Knows the engine's nodes; the game adds its own. */
    static NodeLoaderLibrary* shared();
    ~NodeLoaderLibrary() override;

    /** Takes the place of an earlier one of that name. */
    void registerNodeLoader(const std::string& className, NodeLoader* loader);
    void unregisterNodeLoader(const std::string& className);
    /** Null for an unknown class. */
    NodeLoader* getNodeLoader(std::string_view className) const;
    const std::map<std::string, Ref<NodeLoader>, std::less<>>& getNodeLoaders() const { return m_loaders; }

private:
    std::map<std::string, Ref<NodeLoader>, std::less<>> m_loaders;
};
