#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <string>

class QBAnimationSprite;

enum QBTitansMosterUI_STATUS : int
{
    STATUS_NORMAL = 1,
    STATUS_HIT = 2,
    STATUS_DEAD = 3
};

/** The titan that moves. Its pictures are loaded in the background. */
class QBTitansMosterUI : public Node
{
public:
    static QBTitansMosterUI* create();

    void setup(int level, int animId, int fpsNormal, int fpsHit, int fpsThird);
    /** For ever. */
    void play(QBTitansMosterUI_STATUS status);
    /** Once, and then the next one for ever. */
    void play(QBTitansMosterUI_STATUS status, QBTitansMosterUI_STATUS next);
    /** Drops the animations and their sheet. */
    void clear();

private:
    static constexpr int noSheet = -658;

    void initMoster();
    void onMonsterImgLoaded(RefObject* object);
    void addAnimation(QBTitansMosterUI_STATUS status, int fps);
    std::string getStatusName(QBTitansMosterUI_STATUS status) const;

    CCSafeObject<QBAnimationSprite> m_animation; // the only child
    int m_level = 0;
    int m_animId = noSheet;
    int m_fpsNormal = 12;
    int m_fpsHit = 12;
};
