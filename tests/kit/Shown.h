#pragma once

#include "kit/Find.h"

#include "Ext/CCLoadSprite.h"
#include "engine/draw/Sprite.h"

#include <gmock/gmock.h>
#include <string>

/** The texts in the tree that are not hidden, in the order of drawing. */
inline std::vector<std::string> textsShownIn(Node* root)
{
    std::vector<std::string> texts;
    if (!root->isVisible())
        return texts;
    if (const auto* label = dynamic_cast<LabelProtocol*>(root))
        return *label->getString() ? std::vector<std::string>{label->getString()} : texts;
    for (Node* child : root->getChildren())
        for (std::string& text : textsShownIn(child))
            texts.push_back(std::move(text));
    return texts;
}

/** The same as one text, with "|" between them; empty without a tree. */
inline std::string shownTexts(Node* root)
{
    std::string joined;
    if (root)
        for (const std::string& text : textsShownIn(root))
            joined += (joined.empty() ? "" : "|") + text;
    return joined;
}

inline void expectTexts(Node* view, const std::vector<std::string>& texts)
{
    for (const std::string& text : texts)
        EXPECT_THAT(textsShownIn(view), testing::Contains(text));
}

/** The sprites of that frame that are not hidden. */
inline std::vector<Sprite*> spritesShownIn(Node* root, const std::string& frame)
{
    SpriteFrame* picture = CCLoadSprite::getSF(frame);
    std::vector<Sprite*> sprites = findAll<Sprite>(root);
    std::erase_if(sprites, [&](Sprite* sprite)
                  { return !picture || !sprite->isVisibleInTree() || !sprite->isFrameDisplayed(picture); });
    return sprites;
}

/** Of a node with a size, on the screen. */
inline Point middleOf(const Node* node)
{
    return node->convertToWorldSpace({node->getContentSize().width / 2, node->getContentSize().height / 2});
}
