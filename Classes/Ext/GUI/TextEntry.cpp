#include "Ext/GUI/TextEntry.h"

#include "Ext/Utf8Utils.h"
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
    const unsigned char white[] = {255, 255, 255};
    auto* texture = new Texture;
    texture->initWithData(white, false, 1, 1, {width, height});
    Sprite* cursor = Sprite::createWithTexture(texture, {0, 0, width, height});
    texture->release();
    cursor->setColor(color);
    cursor->setVisible(false);
    return cursor;
}

static bool continuesCharacter(char byte)
{
    return (byte & 0xc0) == 0x80;
}

size_t characterLength(std::string_view text, size_t start)
{
    const size_t whole = Utf8Utils::fetch_utf_length(text.data() + start);
    size_t length = 1;
    while (length < whole && start + length < text.size() && continuesCharacter(text[start + length]))
        ++length;
    return length;
}

int countCharacters(std::string_view text)
{
    int count = 0;
    for (size_t at = 0; at < text.size(); at += characterLength(text, at))
        ++count;
    return count;
}

std::string firstCharacters(const std::string& text, int count)
{
    size_t end = 0;
    for (; count > 0 && end < text.size(); --count)
        end += characterLength(text, end);
    return text.substr(0, end);
}

std::string firstBytes(const std::string& text, size_t count)
{
    if (text.size() <= count)
        return text;
    constexpr size_t longest = 3; // more of them belong to no character
    size_t end = count;
    while (end > 0 && count - end < longest && continuesCharacter(text[end]))
        --end;
    return text.substr(0, end);
}
