#pragma once

#include "engine/base/Geometry.h"

#include <string>

class EditBox;
class Node;

// What the lists of friends on the social network share.

/** Where the player types whom he looks for. */
EditBox* addSearchBox(Node* holder, const char* picture, const Size& size, float fontSize);
/** Whether the name has the typed text in it, whatever the case of plain letters. Nothing finds no name. */
bool hasInName(const std::string& name, const std::string& typed);
/** What the address shows, once it is there; nothing without an address. */
void addWebPicture(Node* holder, const std::string& address, float scale);
