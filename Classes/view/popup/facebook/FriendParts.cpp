/*
 * Gives the friends' lists a search box, a name test and pictures loaded from the web. The new
 * nodes are handed to the holder they are added to.
 */
#include "view/popup/facebook/FriendParts.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/LoadWebImg.h"
#include "engine/control/EditBox.h"
#include "engine/draw/NineSprite.h"

#include <algorithm>

namespace
{
// Changes only a to z, byte by byte, so the bytes of other UTF-8 letters stay whole.
std::string upperCased(std::string text)
{
    std::ranges::transform(text, text.begin(),
                           [](char c)
                           { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c; });
    return text;
}
} // namespace

EditBox* addSearchBox(Node* holder, const char* picture, const Size& size, float fontSize)
{
    EditBox* box = EditBox::create(size, CCLoadSprite::createScale9Sprite(picture));
    box->setMaxLength(20);
    box->setFontSize(fontSize);
    box->setFontColor({0, 0, 0});
    box->setReturnType(EditBox::returnDone);
    box->setInputFlag(EditBox::flagSentenceCapitals);
    holder->addChild(box);
    return box;
}

bool hasInName(const std::string& name, const std::string& typed)
{
    // "ann" is found in "Joanna". An empty typed text is found at position 0 and so fits any name
    // that isn't empty.
    return !name.empty() && upperCased(name).find(upperCased(typed)) != std::string::npos;
}

void addWebPicture(Node* holder, const std::string& address, float scale)
{
    if (address.empty())
        return;
    LoadWebImg* picture = LoadWebImg::create();
    picture->setLoadURL(address);
    picture->setScale(scale);
    holder->addChild(picture);
}
