#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <string>

class NineSprite;
class Sprite;

/** A horizontal bar with caps that appear when it starts and when it is full, and then stay. */
class MRProgressBar : public Node
{
public:
    /** The background may be null. */
    static MRProgressBar* create(NineSprite* bar, Node* background, const std::string& capFrame,
                                 const Size& size, bool showCaps);
    void setData(NineSprite* bar, Node* background, const std::string& capFrame, const Size& size,
                 bool showCaps);
    /** 0 to 1 */
    void changeProgressBar(float fraction);
    void setBarOff(float x, float y);

private:
    CCSafeObject<NineSprite> m_bar;
    CCSafeObject<Node> m_background;
    CCSafeObject<Sprite> m_leftCap;
    CCSafeObject<Sprite> m_rightCap;
    Size m_size;
    Size m_innerSize;
    bool m_showCaps = false;
};
