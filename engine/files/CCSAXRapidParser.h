#pragma once

#include <cstddef>
#include <string>

namespace rapidxml
{
template <class Ch>
class xml_node;
template <class Ch>
class xml_attribute;
template <class Ch>
class xml_document;
} // namespace rapidxml

/** Receives the events of an XML text; the context is the parser. */
class CCSAXRapidDelegator
{
public:
    /** Attributes: name, value, name, value ... in the order of the text, then null. */
    virtual void startElement(void* context, const char* name, const char** attributes) = 0;
    virtual void endElement(void* context, const char* name) = 0;
    /** The text need not be terminated. */
    virtual void textHandler(void* context, const char* text, int length) = 0;

protected:
    ~CCSAXRapidDelegator() = default;
};

/** Reads an XML text and reports it to its receiver, which it does not own. */
class CCSAXRapidParser
{
public:
    /** Takes any encoding. */
    bool init(const char* encoding);
    void setDelegator(CCSAXRapidDelegator* delegator) { m_delegator = delegator; }

    /** False when the file is missing, empty or damaged. */
    bool parse(const char* path);
    /** False, with a log line and without any event, when the text is damaged. */
    bool parse(const char* data, size_t length);
    /** Only the tree: it points into the text, which it changes. False, with a log line that names the text,
     * when it is damaged. */
    static bool parseTree(std::string& text, rapidxml::xml_document<char>& document,
                          const char* name = "the text");

    void startElement(const char* name, const char** attributes);
    void endElement(const char* name);
    void textHandler(const char* text, int length);

private:
    CCSAXRapidDelegator* m_delegator = nullptr;
};

/** Visits the nodes of a parsed tree; each answer is true. */
class RapidXMLVisitor
{
public:
    using Element = rapidxml::xml_node<char>;
    using Attribute = rapidxml::xml_attribute<char>;

    virtual ~RapidXMLVisitor() = default;
    virtual bool VisitEnter(const Element& /*element*/, const Attribute* /*firstAttribute*/) { return true; }
    virtual bool VisitExit(const Element& /*element*/) { return true; }
    virtual bool Visit(const Element& /*text*/) { return true; }
    virtual bool VisitOther(const Element& /*node*/) { return true; }
};

/** Turns visits into the events of a parser. */
class XmlRapidSaxHander : public RapidXMLVisitor
{
public:
    explicit XmlRapidSaxHander(CCSAXRapidParser* parser) : m_parser(parser) {}

    bool VisitEnter(const Element& element, const Attribute* firstAttribute) override;
    bool VisitExit(const Element& element) override;
    bool Visit(const Element& text) override;

private:
    CCSAXRapidParser* m_parser;
};
