#pragma once

#include "engine/control/ControlEvent.h"

class Node;

using MenuHandler = Handler<RefObject*>;
using KeyframeHandler = Handler<Node*>;

/**
 * Whom a layout's named nodes and handlers are offered to, in file order. An answer of false or of no handler
 * is no error: one file serves several owners.
 */
class LayoutOwner
{
public:
    virtual ~LayoutOwner() = default;

    virtual bool onAssignCCBMemberVariable(RefObject* /*target*/, const char* /*name*/, Node* /*node*/)
    {
        return false;
    }
    virtual ControlHandler onResolveCCBCCControlSelector(RefObject* /*target*/, const char* /*name*/)
    {
        return {};
    }
    virtual MenuHandler onResolveCCBCCMenuItemSelector(RefObject* /*target*/, const char* /*name*/)
    {
        return {};
    }
    virtual KeyframeHandler onResolveCCBCCCallFuncSelector(RefObject* /*target*/, const char* /*name*/)
    {
        return {};
    }
};

class NodeLoader;

/** A node that wants to know when the reader has set all its properties. */
class NodeLoadedListener
{
public:
    virtual ~NodeLoadedListener() = default;
    virtual void onNodeLoaded(Node* node, NodeLoader* loader) = 0;
};
