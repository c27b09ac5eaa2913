/*
 * Makes the two helpers of a text input: an invisible field that holds the text and a coloured
 * cursor bar, which starts hidden until its owner shows it.
 */
#include "Ext/GUI/TextEntry.h"

#include "engine/draw/Texture.h"

HiddenTextField* HiddenTextField::create(const std::string& fontName, float fontSize,
                                         TextFieldDelegate* delegate)
{
    auto* field = createWith<HiddenTextField>(&HiddenTextField::initWithPlaceHolder, "", fontName, fontSize);
    field->setVisible(false);
    field->setDelegate(delegate);
    return field;
}

Sprite* createTextCursor(float height, const Color3B& color)
{
    constexpr float width = 4;
    // A single white pixel is enough for the bar, and white lets setColor tint it to the exact
    // colour.
    const unsigned char white[] = {255, 255, 255};
    auto* texture = new Texture;
    texture->initWithData(white, false, 1, 1, {width, height});
    Sprite* cursor = Sprite::createWithTexture(texture, {0, 0, width, height});
    texture->release();
    cursor->setColor(color);
    cursor->setVisible(false);
    return cursor;
}
