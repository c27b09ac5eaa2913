#pragma once

#include "engine/node/Node.h"

#include <string>

class Touch;

/** The zombies that walk through the city. */
class CityZombieController : public Node
{
public:
    // Notices
    static constexpr const char* zombieReward = "zombie_reward";
    static constexpr const char* zombieInfo = "zombieInfo";
    static constexpr const char* attackZombieNotice = "attack_zombie";

    static CityZombieController* create();
    /** The one in the city now, or null. */
    static CityZombieController* shared();
    static bool enable() { return true; }
    /** True when a zombie was hit. */
    bool onClick(Touch* touch);
    void doGuide(bool on);
    Point getZombiePos();
    bool getIsHasZombie();
};
