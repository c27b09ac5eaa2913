#pragma once

#include <string>

class CCRichLabelTTF;

/**
 * The text of a mail, in which `<a href="address">words</a>` is a link. Only an address on the web is opened.
 */
CCRichLabelTTF* createLinkedText(const std::string& text, float width);
