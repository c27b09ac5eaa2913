#pragma once

#include <string>

/** A dragon in training. */
struct TrainDragonInfo
{
    float exp = 0;
    int forces = 0;
    int limit_forces = 0;
    int energy = 0;
    int limit_energy = 0;
    int level = 0;
    int hp = 0;
    int itemid = 0;
    std::string uuid;
    std::string marchid;    // empty at home
    int last_dead_time = 0; // until when it stays dead, in server seconds
    bool selected = false;
    bool marching = false;
    bool canLevelUp = false;
    bool dead = false;
    int power = 0;
};
