#pragma once

#include <string>

class CCSliderBar;
class EditBox;
class EditBoxDelegate;
class Node;

// How many items to use, in the popups with a strip of items.

/** Its values go from 0 to 1. */
CCSliderBar* addCountSlider(Node* container);
/** As large as its holder. */
EditBox* addCountBox(Node* holder, EditBoxDelegate* delegate);
/** Only the digits count, and no number is too large. */
int typedCount(std::string text);
