#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"

#include <string>

/** Flies once. Nobody has to keep it: it lives for as long as its flight. */
class Arrow : public RefObject
{
public:
    /** Null without a parent. */
    static Arrow* create(Node* parent, const std::string& pic);
    /** Flies it, and returns the seconds that it takes: they depend on the way alone. */
    float attack(const Point& from, const Point& to, float seconds);
    void update(float seconds) override;

private:
    Point m_lastPosition;
    CCSafeObject<Sprite> m_sprite;
};
