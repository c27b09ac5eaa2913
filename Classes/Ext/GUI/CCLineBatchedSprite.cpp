/*
 * Draws a line between two points as a strip of one repeated picture, cut into cells that are
 * child sprites. The line itself shows nothing but carries position, rotation and scale, so the
 * cells lie along its x axis in pixels of the texture. While on stage, each cell shifts its
 * texture rectangle at every update, which makes the picture run along the line; the speed
 * lineDefault holds it still.
 */
#include "Ext/GUI/CCLineBatchedSprite.h"

#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

#include <algorithm>
#include <cmath>

static constexpr float cellLength = 15360; // at most, in pixels of the texture

CCLineBatchedSpriteCell* CCLineBatchedSpriteCell::create(float speed, float halfTextureWidth,
                                                         const Rect& rect)
{
    auto* cell = createWith<CCLineBatchedSpriteCell>(static_cast<bool (Sprite::*)()>(&Sprite::init));
    if (!cell)
        return nullptr;
    cell->m_speed = speed;
    cell->m_halfTextureWidth = halfTextureWidth;
    cell->m_fullRect = rect;
    cell->setTextureRect(rect);
    return cell;
}

void CCLineBatchedSpriteCell::onEnter()
{
    Sprite::onEnter();
    scheduleUpdate();
}

void CCLineBatchedSpriteCell::onExit()
{
    unscheduleUpdate();
    Sprite::onExit();
}

void CCLineBatchedSpriteCell::update(float seconds)
{
    if (m_speed == lineDefault)
        return;
    // Progress is a share of one picture, kept from 0 up to 1. With half a width of 32 and speed
    // 16, half a second adds 0.25 and puts the rectangle at x -16. Taking off the floor also wraps
    // negative speeds: -0.25 becomes 0.75.
    m_progress += m_speed * seconds / m_halfTextureWidth;
    m_progress -= std::floor(m_progress);
    m_fullRect.origin.x = -std::floor(2 * m_progress * m_halfTextureWidth);
    setTextureRect(m_fullRect);
}

CCLineBatchedSprite* CCLineBatchedSprite::create(const Point& start, const Point& end, float width,
                                                 float speed)
{
    auto* line = new CCLineBatchedSprite(start, end, width, speed);
    // Done before init, so that a line whose picture is missing is still freed when null is
    // returned.
    line->autorelease();
    return line->init(TextureCache::shared()->addImage("footprintsingle.png")) ? line : nullptr;
}

CCLineBatchedSprite::CCLineBatchedSprite(const Point& start, const Point& end, float width, float speed)
    : m_start(start), m_end(end), m_width(width), m_speed(speed)
{
}

bool CCLineBatchedSprite::init(Texture* texture)
{
    if (!texture || !initWithTexture(texture))
        return false;
    texture->setSmooth(true);
    // Cells are wider than the picture and their rectangles start left of it, so the texture has
    // to repeat.
    texture->setRepeat(true);
    const auto pictureWidth = static_cast<float>(texture->getPixelsWide());
    const auto pictureHeight = static_cast<float>(texture->getPixelsHigh());
    if (m_width == lineDefault)
        m_width = pictureHeight;
    const float scale = m_width / pictureHeight;

    const Point back = m_start - m_end;
    // The vector points from end to start, hence the half turn: a line to the right gives 0, one
    // straight up 270, which is the same as -90.
    setRotation((1 - std::atan2(back.y, back.x) / static_cast<float>(M_PI)) * 180);
    setAnchorPoint({0, 0.5f});
    // Empties the line's own rectangle, or a whole picture would show at the start besides the
    // cells.
    setTextureRect({});
    setScale(scale);
    setPosition(m_start);

    // Each cell begins with a whole picture, so that no seam shows.
    const float whole = std::ceil(cellLength / pictureWidth) * pictureWidth;
    const float total = std::floor(std::hypot(back.x, back.y) / scale);
    float x = 0;
    // Runs at least once, so even a line without length has a cell. A picture 100 wide makes a
    // whole cell 15400, and a total of 20000 is split into 15400 and 4600.
    do
    {
        auto* cell =
            CCLineBatchedSpriteCell::create(m_speed, static_cast<float>(texture->getPixelsWide() / 2),
                                            {0, 0, std::min(whole, total - x), pictureHeight});
        cell->setAnchorPoint({0, 0.5f});
        cell->setPosition(x, 0);
        addChild(cell);
        x += whole;
    } while (x < total);
    return true;
}

void CCLineBatchedSprite::setColor(const Color3B& color)
{
    Sprite::setColor(color);
    // The cells do the drawing, so each needs the colour itself.
    for (Node* cell : getChildren())
        cell->asColored()->setColor(color);
}

void CCLineBatchedSprite::changeUpdatingSpeed(float speed)
{
    // Compares with the last speed that was taken over, so tiny steps still count once they add up
    // to 0.001.
    if (std::abs(speed - m_speed) < 0.001f)
        return;
    m_speed = speed;
    for (Node* cell : getChildren())
        static_cast<CCLineBatchedSpriteCell*>(cell)->setSpeed(speed);
}
