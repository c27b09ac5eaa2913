#pragma once

#include "engine/node/Node.h"

/** A row. Its place and index are the table's business; its position is its lower-left corner. */
class TableViewCell : public Node
{
public:
    static constexpr int noIndex = -1;

    static TableViewCell* create();

    virtual int getIndex() const { return m_index; }
    virtual void setIndex(int index) { m_index = index; }
    virtual unsigned getObjectID() const { return m_objectID; }
    virtual void setObjectID(unsigned id) { m_objectID = id; }
    /** It left the list. */
    virtual void reset() { m_index = noIndex; }

private:
    int m_index = noIndex;
    unsigned m_objectID = 0;
};
