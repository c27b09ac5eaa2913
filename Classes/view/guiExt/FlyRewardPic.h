#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"

#include <string>

/** A reward's icon that pops up where the reward was shown and flies into the bag. */
class FlyRewardPic : public Node
{
public:
    /** Dims the screen and starts one icon; the start is a place on the screen. */
    static void addFlyRewardAnim(const std::string& kind, const Point& start, const std::string& iconName,
                                 float delay);
    static FlyRewardPic* create(const std::string& kind, const Point& start, const std::string& iconName,
                                float delay);
    bool init(const std::string& kind, const Point& start, const std::string& iconName);

    // The stages, each started by the one before
    void playScaleAnim();
    void playFlyAnim();
    void onFlyRewardDelete();

private:
    using Node::init;

    CCSafeObject<Sprite> m_icon;
    std::string m_kind;
    Point m_start;
    std::string m_iconName;
    Point m_target;
    float m_delay = 0;
};
