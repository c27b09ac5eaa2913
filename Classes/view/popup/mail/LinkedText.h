#pragma once

#include <string>

class CCRichLabelTTF;

struct LinkedTextLook
{
    float width = 0;
    float fontSize = 22;
    std::string color = "ffD6C4AC"; // of what is no link: opacity, red, green, blue
    bool isFromPlayer = false;      // then marks show as written, and only web pages open
};

/** The text of a mail, in which `<a href="address">words</a>` is a link. */
CCRichLabelTTF* createLinkedText(const std::string& text, const LinkedTextLook& look);
