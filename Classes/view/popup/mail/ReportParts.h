#pragma once

#include "engine/draw/Sprite.h"
#include "view/shapes/ByScreen.h"
#include "view/shapes/PlayerTexts.h"

#include <string>

class CCLabelQJ;
class MailInfo;

// What the readers of reports and their cells have in common.

constexpr Color3B reportTextColor{181, 156, 122};

CCLabelQJ* addReportLabel(Node* parent, const std::string& text, int fontSize, const Point& anchor,
                          const Point& place);

/** Whole paragraphs, cut where a label of that many lines would end. */
std::string plainText(const std::string& text);

/** Makes a panel as large as the window, on a framed ground, and gives that size. */
Size fillWindow(Node* panel, Node* ground);

Sprite* createPortrait(const std::string& pic);
/** Lays the player's own picture over his portrait, if he has one. */
void addCustomPortrait(Node* holder, const std::string& uid, int picVer, float size);

/** A fight between kingdoms has a map of its own. */
Point reportTile(const MailInfo* mail, int pointId);
std::string coordinatesText(const std::string& textId, const Point& tile);
/** Leaves the mails for the world map, and opens the tile when it is loaded. */
void goToReportTile(int pointId, const Point& tile);
