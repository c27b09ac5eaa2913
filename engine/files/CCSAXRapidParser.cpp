/*
 * Turns an XML text into start, end and text events for a delegator, by way of a complete rapidxml
 * tree. The text is copied, checked for its nesting depth, parsed in place and then walked depth
 * first. The walk calls a visitor, which hands elements and text to the parser's event methods,
 * and these pass them to the delegator. parseTree also serves callers who want the tree alone and
 * keep the text alive for it.
 */
#include "engine/files/CCSAXRapidParser.h"

#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"

#include <rapidxml/rapidxml.hpp>

namespace
{
/** Elements within elements, as the parser recurses into them: tells tags apart as it does. */
size_t nestingDepth(const char* text)
{
    constexpr const char* endsName = " \t\r\n/>?"; // nothing else does, not even a bracket or quote
    size_t depth = 0;
    size_t deepest = 0;
    while (text && (text = strchr(text, '<')))
    {
        // Comments, CDATA and instructions are jumped over whole, since a '<' inside them opens no
        // element. Where their end is missing, strstr gives null and the loop stops with the depth
        // found so far.
        if (strncmp(text, "<!--", 4) == 0)
            text = strstr(text + 4, "-->");
        else if (strncmp(text, "<![CDATA[", 9) == 0)
            text = strstr(text, "]]>");
        else if (text[1] == '?')
            text = strstr(text + 2, "?>");
        else if (text[1] == '!')
        {
            text += strcspn(text, "[>");
            if (*text == '[')
                return SIZE_MAX; // declarations, which may hold anything
        }
        else if (text[1] == '/')
        {
            // A stray closing tag at depth 0 must not wrap the unsigned count.
            depth -= depth > 0;
            text += 2 + strcspn(text + 2, endsName);
        }
        else
        {
            // For "<a><b/></a>" the depth goes to 1, to 2, back to 1 at "/>" and to 0 at the end,
            // so the deepest is 2.
            deepest = std::max(deepest, ++depth);
            text += 1 + strcspn(text + 1, endsName);
            // Quoted values may hold a bracket.
            for (; *text && *text != '>'; ++text)
                if ((*text == '"' || *text == '\'') && !(text = strchr(text + 1, *text)))
                    return deepest;
            if (text[-1] == '/')
                --depth;
        }
    }
    return deepest;
}

// Recurses once per level, which the limit in parseTree keeps bounded. "<a>x<b/></a>" reports
// start a, text x, start b, end b, end a. The visitor's answers are ignored, so it can't stop the
// walk.
void visit(const RapidXMLVisitor::Element& node, RapidXMLVisitor& visitor)
{
    switch (node.type())
    {
    case rapidxml::node_element:
        LOG_INFO("repid node name %s", node.name());
        visitor.VisitEnter(node, node.first_attribute());
        for (auto* child = node.first_node(); child; child = child->next_sibling())
            visit(*child, visitor);
        visitor.VisitExit(node);
        break;
    case rapidxml::node_data:
    case rapidxml::node_cdata:
        visitor.Visit(node);
        break;
    default:
        visitor.VisitOther(node);
    }
}
} // namespace

bool CCSAXRapidParser::init(const char*)
{
    return true;
}

bool CCSAXRapidParser::parse(const char* path)
{
    std::string content = CCFileUtils::shared()->readFile(path);
    return !content.empty() && parse(content.data(), content.size());
}

bool CCSAXRapidParser::parse(const char* data, size_t length)
{
    // The parser writes into its text and needs it terminated, hence the copy. Names and values
    // point into that copy, so a delegator that keeps them beyond this call must make its own.
    std::string text(data, length);
    rapidxml::xml_document<> document;
    if (!parseTree(text, document))
        return false;
    XmlRapidSaxHander handler(this);
    for (auto* node = document.first_node(); node; node = node->next_sibling())
        visit(*node, handler);
    return true;
}

bool CCSAXRapidParser::parseTree(std::string& text, rapidxml::xml_document<>& document, const char* name)
{
    constexpr size_t deepest = 500;
    if (nestingDepth(text.c_str()) > deepest)
    {
        LOG_WARN("the XML of %s is nested too deeply", name);
        return false;
    }
    try
    {
        document.parse<rapidxml::parse_default>(text.data());
    }
    catch (const rapidxml::parse_error& error)
    {
        LOG_WARN("broken XML in %s at byte %td of %zu: %s", name, error.where<char>() - text.data(),
                 text.size(), error.what());
        return false;
    }
    return true;
}

void CCSAXRapidParser::startElement(const char* name, const char** attributes)
{
    if (m_delegator)
        m_delegator->startElement(this, name, attributes);
}

void CCSAXRapidParser::endElement(const char* name)
{
    if (m_delegator)
        m_delegator->endElement(this, name);
}

void CCSAXRapidParser::textHandler(const char* text, int length)
{
    if (m_delegator)
        m_delegator->textHandler(this, text, length);
}

bool XmlRapidSaxHander::VisitEnter(const Element& element, const Attribute* attribute)
{
    LOG_INFO(" VisitEnter %s", element.name());
    // The attribute x="1" arrives as "x", "1", null; an element without attributes gives a lone
    // null. The array is gone after the event.
    std::vector<const char*> attributes;
    for (; attribute; attribute = attribute->next_attribute())
    {
        for (const char* part : {attribute->name(), attribute->value()})
        {
            LOG_INFO("%s", part);
            attributes.push_back(part);
        }
    }
    attributes.push_back(nullptr);
    m_parser->startElement(element.name(), attributes.data());
    return true;
}

bool XmlRapidSaxHander::VisitExit(const Element& element)
{
    LOG_INFO("VisitExit %s", element.name());
    m_parser->endElement(element.name());
    return true;
}

bool XmlRapidSaxHander::Visit(const Element& text)
{
    LOG_INFO("Visit %d characters", static_cast<int>(text.value_size())); // a map has nearly a million
    // "x<![CDATA[y]]>" makes two nodes and so two calls, which the receiver has to join.
    m_parser->textHandler(text.value(), static_cast<int>(text.value_size()));
    return true;
}
