#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

class CCLabelQJ;
class NineSprite;

/** Counts down at a commander while his look lasts. It hides at the end. */
class DragonCDBar : public Node
{
public:
    /** The end is in server seconds. It adds itself to the parent. */
    static DragonCDBar* create(int endTime, const Point& position, Node* parent);
    void startCD();

private:
    bool init(int endTime, const Point& position, Node* parent);
    void scheduleTime(float unused);

    int m_endTime = 0;
    CCSafeObject<NineSprite> m_bgSpr;
    CCSafeObject<CCLabelQJ> m_cdLabel;
};
