#include "view/popup/achievement/TiledWall.h"

#include "Ext/CCLoadSprite.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"

#include <algorithm>
#include <cmath>

void addTiledWall(Node* holder, float extraHeight, float widening)
{
    constexpr const char* frame = "technology_09.png";
    if (!holder)
        return;
    const Size window = Director::shared()->getWinSize();
    const float left = std::trunc(-std::trunc(window.width) / 2);
    const float top = std::trunc(window.height);
    SpriteBatch* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    for (float y = std::trunc(-top / 2); y < top;)
    {
        Sprite* tile = CCLoadSprite::createSprite(frame);
        tile->setAnchorPoint({0, 1});
        tile->setScaleX(widening);
        tile->setPosition(left, y);
        tile->runAction(FadeIn::create(0.5f));
        batch->addChild(tile);
        y += std::max(std::trunc(tile->getContentSize().height), 1.f);
    }
    holder->addChild(batch);
    holder->setPositionY(holder->getPositionY() - std::trunc(extraHeight));
}
