/*
 * Builds dictionaries and arrays from XML property lists, given as a file or as text. Both ways
 * meet in readList, which parses the text, lets valueOf turn the elements into objects from the
 * root down, and checks that the outermost is of the wanted class. One element that cannot be read
 * makes the whole list null, never a part of it.
 */
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/CCSAXRapidParser.h"

#include <rapidxml/rapidxml.hpp>

namespace
{
using Element = rapidxml::xml_node<char>;

/** Its characters; comments and marked sections part them. */
std::string textOf(const Element& element)
{
    std::string text;
    for (const Element* part = element.first_node(); part; part = part->next_sibling())
        text.append(part->value(), part->value_size());
    return text;
}

/** Null when the element is missing or stands for no value. */
RefObject* valueOf(const Element* element)
{
    // A missing element gets the empty name, which matches no kind and so ends in null.
    const std::string_view kind = element ? element->name() : "";
    if (kind == "dict")
    {
        ValueDict* dict = ValueDict::create();
        // Keys and values alternate, so each step goes two elements on. The first next_sibling()
        // cannot be null here: a key without a value has already made valueOf return null.
        for (const Element* key = element->first_node(); key; key = key->next_sibling()->next_sibling())
        {
            RefObject* value =
                key->name() == std::string_view("key") ? valueOf(key->next_sibling()) : nullptr;
            if (!value)
                return nullptr;
            dict->set(textOf(*key), value);
        }
        return dict;
    }
    if (kind == "array")
    {
        ValueArray* array = ValueArray::create();
        for (const Element* part = element->first_node(); part; part = part->next_sibling())
        {
            RefObject* value = valueOf(part);
            if (!value)
                return nullptr;
            array->add(value);
        }
        return array;
    }
    if (kind == "true" || kind == "false")
        return BoxedFlag::create(kind == "true");
    // Numbers stay texts, as in what the server sends: every getter reads them.
    for (const char* scalar : {"string", "integer", "real", "date", "data"})
        if (kind == scalar)
            return BoxedText::create(textOf(*element));
    return nullptr;
}

// Takes its own copy of the text, because rapidxml parses in place and its nodes point into these
// characters; they must outlive the document.
template <class T>
T* readList(std::string text, const char* name)
{
    rapidxml::xml_document<> document;
    if (!CCSAXRapidParser::parseTree(text, document, name))
        return nullptr;
    // The "plist" element may be left out, with the dictionary or array itself as the root.
    const Element* root = document.first_node("plist");
    // Gives null both for a failed value and for the wrong class, such as an array where a
    // dictionary is wanted.
    auto* list = dynamic_cast<T*>(valueOf(root ? root->first_node() : document.first_node()));
    if (!list)
        LOG_WARN("%s is no such property list", name);
    return list;
}

template <class T>
T* readFile(const std::string& path)
{
    std::string text;
    return CCFileUtils::shared()->readFile(path, text) ? readList<T>(std::move(text), path.c_str()) : nullptr;
}
} // namespace

ValueDict* ValueDict::createWithFile(const std::string& path)
{
    return readFile<ValueDict>(path);
}

ValueDict* ValueDict::createWithText(std::string_view propertyList)
{
    return readList<ValueDict>(std::string(propertyList), "the text");
}

ValueArray* ValueArray::createWithFile(const std::string& path)
{
    return readFile<ValueArray>(path);
}
