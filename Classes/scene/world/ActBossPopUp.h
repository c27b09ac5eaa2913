#pragma once

#include "scene/world/MonsterCard.h"

class NineSprite;

/** An event's boss, what is left of it, and the way to a rally against it. */
class ActBossPopUp : public MonsterCard
{
public:
    /** For any of its four tiles. */
    static ActBossPopUp* create(WorldCityInfo& tile);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool initWithTile(const WorldCityInfo& tile);
    Point getBustOffset(const std::string& frame) const override;
    void showHitPoints(int current, int most);
    void onDetailCallback(RefObject* detail);
    void onAttackButton(RefObject* sender, unsigned event) override;

    int m_tappedIndex = 0;
    Bound<CCLabelQJ> m_joinAllianceTips;
    Bound<NineSprite> m_bar;
    Bound<CCLabelQJ> m_hpLabel;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
};
