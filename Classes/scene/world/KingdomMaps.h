#pragma once

#include "engine/base/Geometry.h"

#include <string>

class Node;
class ServerListInfo;
class Sprite;
class SpriteBatch;

// What the views that show kingdoms share.

/** Null when the list lacks it. */
const ServerListInfo* findKingdom(int kingdomId);
/** The code of the flag that this player sees for a banner. */
std::string flagCodeOf(const std::string& banner);

/** On the sheet of that frame. */
SpriteBatch* createBatchOf(const char* frame);
Sprite* addSpriteAt(Node* parent, const std::string& frame, const Point& position, int z = 0);
/** Whether the point lies on a child's picture, as large as that is before any scale. */
bool coversUnscaled(const Node* child, const Point& point);

/** Four mirrored quarters that meet in the point. */
void addTitleFrame(Node* parent, const Point& centre, float scale);
/** Twice as large on HD pads. */
Sprite* addCornerButton(Node* view, const char* frame, const Point& position);
Sprite* addBackButton(Node* view);

/** No finger moves the world map while the view is on stage. */
void lockWorldMapOnStage(Node* view);
/** Closes all popups and shows the kingdom: the current one at the player's city, another at its throne. */
void leaveForKingdom(int kingdomId);
