#pragma once

#include "engine/control/TextField.h"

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
