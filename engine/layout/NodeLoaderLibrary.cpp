/*
 * Keeps one loader per class name and builds the shared library on first use.
 */
#include "engine/layout/NodeLoaderLibrary.h"

#include "engine/layout/NodeLoader.h"

void registerEngineLoaders(NodeLoaderLibrary& library);

NodeLoaderLibrary* NodeLoaderLibrary::shared()
{
    static NodeLoaderLibrary* library = nullptr;
    if (!library)
    {
        // The pointer is set before the engine's loaders are registered, so a call to shared()
        // from there would get this library and not start another.
        library = new NodeLoaderLibrary;
        registerEngineLoaders(*library);
    }
    return library;
}

// Defined here because the header only declares NodeLoader.
NodeLoaderLibrary::~NodeLoaderLibrary() = default;

void NodeLoaderLibrary::registerNodeLoader(const std::string& className, NodeLoader* loader)
{
    if (!loader)
        return unregisterNodeLoader(className);
    m_loaders[className] = loader;
}

void NodeLoaderLibrary::unregisterNodeLoader(const std::string& className)
{
    m_loaders.erase(className);
}

NodeLoader* NodeLoaderLibrary::getNodeLoader(std::string_view className) const
{
    const auto found = m_loaders.find(className);
    return found == m_loaders.end() ? nullptr : found->second.getObject();
}
