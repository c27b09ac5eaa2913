#pragma once

#include "view/titans/QBTitansConfig.h"

#include <string>

// Who fights in the titans game.

class QBTitansRoleVO
{
public:
    virtual int getAttack() const { return attack; }
    void setCastleLv(int castleLevel, int castleAttack)
    {
        castleLv = castleLevel;
        attack = castleAttack;
    }

    std::string name;
    std::string pic; // the frame's name
    int attack = 0;
    int castleLv = 0;

protected:
    ~QBTitansRoleVO() = default;
};

class QBTitansPlayerVO final : public QBTitansRoleVO
{
public:
    int energy = 0; // friends' presents raise it directly
    int energyMax = 0;
};

class QBTitansFriendVO final : public QBTitansRoleVO
{
public:
    /** Scales his attack. A factor that is not above 0 counts as 1. */
    void setFriendliness(int value, float modulus, float hitModulus);

    int friendliness = 0;
};

/** The titan that stands. */
class QBTitansMosterVO
{
public:
    void setup(const QBTitansConfigVO& record)
    {
        config = record;
        hp = record.hp;
    }

    QBTitansConfigVO config;
    int hp = 0; // what is left
};
