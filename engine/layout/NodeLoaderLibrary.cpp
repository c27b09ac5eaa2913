#include "engine/layout/NodeLoaderLibrary.h"

#include "engine/layout/NodeLoader.h"

void registerEngineLoaders(NodeLoaderLibrary& library);

NodeLoaderLibrary* NodeLoaderLibrary::shared()
{
    static NodeLoaderLibrary* library = nullptr;
    if (!library)
    {
        library = new NodeLoaderLibrary;
        registerEngineLoaders(*library);
    }
    return library;
}

NodeLoaderLibrary::~NodeLoaderLibrary()
{
    for (const auto& entry : m_loaders)
        entry.second->release();
}

void NodeLoaderLibrary::registerNodeLoader(const std::string& className, NodeLoader* loader)
{
    if (!loader)
        return unregisterNodeLoader(className);
    loader->retain();
    NodeLoader*& place = m_loaders[className];
    if (place)
        place->release();
    place = loader;
}

void NodeLoaderLibrary::unregisterNodeLoader(const std::string& className)
{
    const auto found = m_loaders.find(className);
    if (found == m_loaders.end())
        return;
    found->second->release();
    m_loaders.erase(found);
}

NodeLoader* NodeLoaderLibrary::getNodeLoader(std::string_view className) const
{
    const auto found = m_loaders.find(className);
    return found == m_loaders.end() ? nullptr : found->second;
}
