#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <string>

class Sprite;

/** A reward's icon that pops up where the reward was shown and flies into the bag. */
class FlyRewardPic : public Node
{
public:
    /** Dims the screen and starts one icon, from a place on the screen. The kind changes nothing. */
    static void addFlyRewardAnim(const std::string& kind, const Point& start, const std::string& iconName,
                                 float delay);
    /** For the head-up display to hold. Flies `delay` seconds after it has popped up. */
    static FlyRewardPic* create(const std::string& kind, const Point& start, const std::string& iconName,
                                float delay);

private:
    bool init(const Point& start, const std::string& iconName, float delay);

    // The stages, each started by the one before
    void playScaleAnim(const Point& start);
    void playFlyAnim();
    void onFlyRewardDelete();

    CCSafeObject<Sprite> m_icon;
    float m_delay = 0;
};
