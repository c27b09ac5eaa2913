#pragma once

#include "engine/draw/Sprite.h"
#include "view/shapes/PlayerTexts.h"

#include <string>

class CCLabelQJ;
class ListView;
class MailInfo;
class NineSprite;
class Touch;

// What the readers of reports and their cells have in common.

constexpr Color3B reportTextColor{181, 156, 122};
// On paper
constexpr Color3B rewardNameColor{130, 99, 56};
constexpr Color3B rewardAmountColor{127, 35, 29};

CCLabelQJ* addReportLabel(Node* parent, const std::string& text, int fontSize, const Point& anchor,
                          const Point& place, const Color3B& color = reportTextColor);

/** The light ground of dark words. */
NineSprite* addPaper(Node* parent, const Size& size, const Point& middle);

/** Past its end a list of mails follows a fifth of the finger's way. */
void pullSlowly(ListView* list, const Touch* touch);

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
