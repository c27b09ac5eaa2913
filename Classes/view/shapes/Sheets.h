#pragma once

#include "Ext/CCLoadSprite.h"

#include <vector>

class Node;

// The common sprite sheets of a view, by number.

/** Loads them now and releases them, and then the downloaded packs, when the node is destroyed. */
void useSheets(Node* node, const std::vector<int>& sheets, const std::vector<CCLoadSpriteType>& packs = {});

// The two halves, for a view that releases other sheets than it loads.
void loadSheets(const std::vector<int>& sheets);
/**
 * This is the node's clean function, and replaces an earlier one. A sheet that several nodes name here goes
 * with the last of them: a popup that closes leaves the panel below it its pictures.
 */
void releaseSheetsWith(Node* node, const std::vector<int>& sheets,
                       const std::vector<CCLoadSpriteType>& packs = {});
