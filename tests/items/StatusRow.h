#pragma once

#include "kit/Find.h"
#include "view/popup/items/ItemStatusView.h"

/** The row of a kind of lasting effects, or null when the list doesn't show it. */
inline ItemStatusTypeCell* statusRow(Node* view, int kind)
{
    const std::vector<ItemStatusTypeCell*> rows = findAll<ItemStatusTypeCell>(view);
    const auto row = std::ranges::find(rows, kind, &ItemStatusTypeCell::getType);
    return row == rows.end() ? nullptr : *row;
}
