#pragma once

#include <rapidxml/rapidxml.hpp>
#include <string>
#include <vector>

/** A map's file with its layers of tiles, for the tools that make maps. */
class MapFile
{
public:
    using Element = rapidxml::xml_node<>;

    /** Has no layers when there is no such map. */
    explicit MapFile(const std::string& path);
    void save(const std::string& path) const;

    /** The "data" of each layer; null where a layer has none. */
    const std::vector<Element*>& getLayers() const { return m_layers; }
    void addTile(Element* data, int id);
    void setId(Element* tile, int id);
    static int getId(const Element* tile);

private:
    std::string m_text; // the document points into it
    rapidxml::xml_document<> m_document;
    std::vector<Element*> m_layers;
};
