#pragma once

#include "engine/node/Node.h"

#include <algorithm>
#include <vector>

/** Everything of that class in the tree, the root included, parents before their children. */
template <class T>
std::vector<T*> findAll(Node* root)
{
    std::vector<T*> found;
    const auto collect = [&](auto& self, Node* node) -> void
    {
        if (auto* fitting = dynamic_cast<T*>(node))
            found.push_back(fitting);
        for (Node* child : node->getChildren())
            self(self, child);
    };
    if (root)
        collect(collect, root);
    return found;
}

/** The same from the top of the screen down, as the rows of a list are read. */
template <class T>
std::vector<T*> findDownwards(Node* root)
{
    std::vector<T*> found = findAll<T>(root);
    std::ranges::stable_sort(found, std::greater(), [](T* node) { return node->convertToWorldSpace({}).y; });
    return found;
}

/** The first one, or null. */
template <class T>
T* findIn(Node* root)
{
    const std::vector<T*> found = findAll<T>(root);
    return found.empty() ? nullptr : found.front();
}
