#pragma once

#include "engine/base/Handler.h"

#include <string>

class Node;

/** What the list of wars and the view of one team have in common. */
namespace WarPlaces
{
/** "418,507" */
std::string coordinatesOf(int tile);

/** A tap on a place: it lights up, and then the map shows it. */
void flashThen(Node* place, RefObject* target, Handler<> showPlace);
/** Closes all popups; opens what stands on the tile. */
void showTile(int tile);
/** Closes all popups; the map follows the march. */
void followMarch(const std::string& uuid);
} // namespace WarPlaces
