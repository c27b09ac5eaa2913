#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"

#include <string>

namespace rapidxml
{
template <class Ch>
class xml_node;
}

/**
 * The tables of an XML file: below the root "Group" elements, named by their first attribute, and in them
 * items, each an element with an "id" and further attributes. All values are texts.
 */
class CCRapidXMLParser : public RefObject
{
public:
    /**
     * The first of the two files that holds any group; an empty table when neither does, never null. The
     * caller's to release.
     */
    static CCRapidXMLParser* parseWithFile(const std::string& path, const std::string& fallback);
    /** False when the file can't be read, is damaged or holds no group. */
    bool initWithFile(const std::string& path);
    bool isEmpty() const { return m_groups->count() == 0; }
    virtual void startElement(const rapidxml::xml_node<char>* groupNode);

    /** An item's attributes. An unknown id is logged once, as "XML is null ID", and gives an empty
     * dictionary. */
    ValueDict* getObjectByKey(const std::string& id) const;
    /** The attributes of an item that may be absent: null then, and no log line. */
    ValueDict* findObject(const std::string& id) const { return m_objects->getDict(id); }
    /** The items of a group by id; an unknown group as an unknown item. */
    ValueDict* getGroupByKey(const std::string& name) const;

protected:
    CCRapidXMLParser();

private:
    CCSafeObject<ValueDict> m_objects;
    CCSafeObject<ValueDict> m_groups;
};
