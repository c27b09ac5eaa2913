/*
 * Loads a map's XML into a document, collects the "data" element of each layer, and writes the
 * document back after tiles were added or changed. Nodes and strings made on the way come from the
 * document's own pool, so they live as long as the MapFile does.
 */
#include "scene/world/MapFile.h"

#include "engine/base/Log.h"

#include <cstdlib>
#include <fstream>
#include <iterator>
#include <rapidxml/rapidxml_print.hpp>

MapFile::MapFile(const std::string& path)
{
    std::ifstream file(path);
    m_text.assign(std::istreambuf_iterator<char>(file), {});
    try
    {
        // The parser writes into the text and keeps pointers to it, so m_text must not change
        // afterwards. A file that can't be opened leaves it empty, which parses without an error.
        m_document.parse<rapidxml::parse_full>(m_text.data());
    }
    catch (const rapidxml::parse_error& error)
    {
        LOG_WARN("the map %s can't be read: %s", path.c_str(), error.what());
        return;
    }
    const Element* map = m_document.first_node("map");
    for (const Element* layer = map ? map->first_node("layer") : nullptr; layer;
         layer = layer->next_sibling("layer"))
        m_layers.push_back(layer->first_node("data"));
}

void MapFile::save(const std::string& path) const
{
    std::ofstream(path) << m_document;
}

void MapFile::addTile(Element* data, int id)
{
    Element* tile = m_document.allocate_node(rapidxml::node_element, "tile");
    setId(tile, id);
    data->append_node(tile);
}

void MapFile::setId(Element* tile, int id)
{
    // The document stores bare pointers, so the number's text must be copied into its pool before
    // the temporary string dies.
    const char* text = m_document.allocate_string(std::to_string(id).c_str());
    if (auto* known = tile->first_attribute("gid"))
        known->value(text);
    else
        tile->append_attribute(m_document.allocate_attribute("gid", text));
}

int MapFile::getId(const Element* tile)
{
    const auto* id = tile->first_attribute("gid");
    return id ? std::atoi(id->value()) : 0;
}
