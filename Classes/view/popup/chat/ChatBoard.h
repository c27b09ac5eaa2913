#pragma once

#include <string>

class ChatCell;
class InputFieldMultiLine;
class ListView;
class Node;
struct Size;

// What the game's chat and an alliance's comment board have in common.

/** The field for a message of up to 500 letters. */
InputFieldMultiLine* addChatInput(Node* holder, const Size& size);
/** For a list's `fill`. */
ChatCell* chatCell(ListView* list, int channel, int index, const std::string& allianceId);
/** The keyboard had lifted it. */
void setSceneDown();
