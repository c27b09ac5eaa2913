#include "Ext/GUI/TouchInside.h"

#include "engine/base/Log.h"

bool isTouchInside(Node* /*node*/, Touch* /*touch*/)
{
    PENDING();
    return false;
}

bool isNodeVisible(Node* /*node*/)
{
    PENDING();
    return false;
}
