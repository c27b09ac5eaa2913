#include "view/popup/alliance/TerritoryGround.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"

#include <algorithm>
#include <cmath>

void addTerritoryGround(Node* holder)
{
    constexpr const char* frame = "technology_09.png";
    constexpr float titleHeight = 79;
    const float top = std::trunc(Director::shared()->getWinSize().height - titleHeight);
    SpriteBatch* column = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    for (float y = 0; y < top;)
    {
        Sprite* tile = CCLoadSprite::createSprite(frame);
        tile->setAnchorPoint({0, 0});
        tile->setPosition(0, y);
        column->addChild(tile);
        y += std::max(std::trunc(tile->getContentSize().height), 1.f);
    }
    if (CCCommonUtils::isIosAndroidPad())
        column->setScaleX(2.4f);
    holder->addChild(column);
}
