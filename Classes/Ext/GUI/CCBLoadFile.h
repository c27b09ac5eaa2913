#pragma once

#include <string>

class Button;
class CCLabelQJ;
class Node;
class RefObject;
struct Size;

/**
 * Builds the layout "ccbi/" + name (on HD pads its HD variant), adds its root to the parent and binds the
 * named members and handlers of the owner. A `CCAniNode` gets the layout's timelines. Parent and owner may be
 * null. Returns the root, or null when the file cannot be read.
 */
Node* CCBLoadFile(const char* name, Node* parent, RefObject* owner, bool batch = false);

/**
 * A view loads its own: `loadLayout(this, "MyView")`. It becomes as large as the layout, or as the given
 * size.
 */
Node* loadLayout(Node* view, const std::string& name);
Node* loadLayout(Node* view, const std::string& name, const Size& size);

/**
 * The title of all states of a button, in a size that fits the given shares of the button. With `scale` the
 * font shrinks by the smaller share instead.
 */
void setButtonTitle(Button* button, const char* text, float scaleX, float scaleY, bool scale);

/** Narrows a text that is wider on the screen, and widens it again when it has become short. */
void fitLabelWidth(CCLabelQJ* label, float width);
