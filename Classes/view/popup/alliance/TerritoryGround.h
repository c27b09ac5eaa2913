#pragma once

class Node;

/** The column of tiles behind the territory's screens, from the bottom to the title. */
void addTerritoryGround(Node* holder);
