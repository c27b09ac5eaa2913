#pragma once

class LayoutOwner;
class Node;

/**
 * Hears of each node that a layout names, for a member or for a handler, once the owner has been offered it.
 * Tests and tools find nodes this way; the game sets no listener.
 */
struct NamedNodes
{
    using Listener = void (*)(LayoutOwner* owner, const char* name, Node* node);
    static inline Listener listener = nullptr;

    /** Called by the reader. */
    static void tell(LayoutOwner* owner, const char* name, Node* node)
    {
        if (listener)
            listener(owner, name, node);
    }
};
