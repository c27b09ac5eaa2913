#pragma once

#include "engine/control/TextField.h"

#include <string_view>

class Sprite;

/** Lends its text to the keyboard and shows nothing, so that a long text costs nothing here. */
class HiddenTextField : public TextField
{
public:
    static HiddenTextField* create(const std::string& fontName, float fontSize, TextFieldDelegate* delegate);
    void hold(const std::string& text) { showText("", text); }
    void setString(const std::string& text) override { hold(text); }
};

/** The bar that marks where the next character goes; it takes any colour. */
Sprite* createTextCursor(float height, const Color3B& color);

// Texts from the keyboard may be cut inside a character: what is left of it counts as one.
/** The bytes of the character that starts there; at least 1. */
size_t characterLength(std::string_view text, size_t start);
int countCharacters(std::string_view text);
std::string firstCharacters(const std::string& text, int count);
/** The first so many bytes, less those of a character that would be cut. */
std::string firstBytes(const std::string& text, size_t count);
