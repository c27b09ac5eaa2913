#pragma once

#include "scene/world/MonsterCard.h"

/** A wild monster, and the attack on it. */
class WildMonsterPopUp : public MonsterCard
{
public:
    static WildMonsterPopUp* create(WorldCityInfo& tile);
    /** "attack" is the button. */
    Node* getGuideNode(const std::string& name) override;

private:
    bool initWithTile(const WorldCityInfo& tile);
    Point getBustOffset(const std::string& frame) const override;
    void onAttackButton(RefObject* sender, unsigned event) override;
};
