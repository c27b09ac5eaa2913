#pragma once

#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

class CCLabelQJ;
class MailInfo;
class SystemLabel;

// What the readers of reports and their cells have in common.

constexpr Color3B reportTextColor{181, 156, 122};

/** A length on a telephone, or the one on an HD tablet. */
int byScreen(int phone, int pad);

CCLabelQJ* addReportLabel(Node* parent, const std::string& text, int fontSize, const Point& anchor,
                          const Point& place);

/** What another player wrote, as one line of at most that many letters. */
std::string plainLine(const std::string& text, size_t letters = 60);
/** Whole paragraphs, cut where a label of that many lines would end. */
std::string plainText(const std::string& text);
/** For a label that knows markup: its marks show as they were written. */
std::string withoutMarkup(const std::string& text);
/** A name in a label that knows no markup, made smaller where it is wider than that. */
void showName(SystemLabel* label, const std::string& name, int width);
/** Like `localText`, but a placeholder or a written line break in a name stays as it is. */
std::string textWithNames(const std::string& textId, const std::vector<std::string>& names);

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
