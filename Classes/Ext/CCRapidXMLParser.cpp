#include "Ext/CCRapidXMLParser.h"

#include "engine/base/Log.h"
#include "engine/base/Missing.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/CCSAXRapidParser.h"

#include <rapidxml/rapidxml.hpp>

CCRapidXMLParser::CCRapidXMLParser() : m_objects(ValueDict::create()), m_groups(ValueDict::create()) {}

CCRapidXMLParser* CCRapidXMLParser::parseWithFile(const std::string& path, const std::string& fallback)
{
    auto* made = new CCRapidXMLParser();
    if (!made->initWithFile(path) && fallback != path)
        made->initWithFile(fallback);
    return made;
}

bool CCRapidXMLParser::initWithFile(const std::string& path)
{
    std::string text = CCFileUtils::shared()->readFile(path);
    rapidxml::xml_document<> document;
    if (!text.empty() && CCSAXRapidParser::parseTree(text, document, path.c_str()))
        if (const auto* root = document.first_node())
            for (const auto* node = root->first_node("Group"); node; node = node->next_sibling("Group"))
                startElement(node);
    if (isEmpty())
        LOG_WARN("no tables in %s", path.c_str());
    return !isEmpty();
}

void CCRapidXMLParser::startElement(const rapidxml::xml_node<char>* groupNode)
{
    const auto* name = groupNode->first_attribute();
    if (!name)
    {
        LOG_WARN("a group without a name in an XML table");
        return;
    }
    ValueDict* group = ValueDict::create();
    m_groups->set(name->value(), group);
    for (const auto* node = groupNode->first_node(); node; node = node->next_sibling())
    {
        const auto* id = node->first_attribute("id");
        if (!id)
        {
            if (node->type() == rapidxml::node_element)
                LOG_WARN("an item without an id in the table \"%s\"", name->value());
            continue;
        }
        ValueDict* item = ValueDict::create();
        for (const auto* attribute = node->first_attribute(); attribute;
             attribute = attribute->next_attribute())
            item->set(attribute->name(), attribute->value());
        m_objects->set(id->value(), item);
        group->set(id->value(), item);
    }
}

/** Callers chain their questions, so there is always a dictionary to ask. */
static ValueDict* findOrEmpty(const ValueDict* table, const char* kind, const std::string& key)
{
    if (ValueDict* found = table->getDict(key))
        return found;
    if (Missing::add(kind, key))
        LOG_WARN("XML is null %s", key.c_str());
    return ValueDict::create();
}

ValueDict* CCRapidXMLParser::getObjectByKey(const std::string& id) const
{
    return findOrEmpty(m_objects, "row", id);
}

ValueDict* CCRapidXMLParser::getGroupByKey(const std::string& name) const
{
    return findOrEmpty(m_groups, "table", name);
}
