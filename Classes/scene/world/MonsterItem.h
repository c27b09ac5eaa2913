#pragma once

#include "scene/world/BatchTagType.h"

class TileCanvas;

/** Draws the tile's monster at rest, fighting, or fighting until it dies. */
void addMonsterItem(const TileCanvas& on, BatchTagType kind);
