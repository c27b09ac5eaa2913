#pragma once

class Node;

/** Fades in a wall of tiles behind a panel, from the middle of a window that is so much higher than usual. */
void addTiledWall(Node* holder, float extraHeight, float widening);
