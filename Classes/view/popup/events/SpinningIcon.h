#pragma once

#include "engine/node/Node.h"

#include <string>
#include <vector>

/** An item's picture. It can turn over to others before it comes to rest at its own. */
class SpinningIcon : public Node
{
public:
    static constexpr float turnTime = 0.4f;

    /** When it tells of possession, what the player has none of is grey. */
    static SpinningIcon* create(float size, bool tellsPossession);
    /** At once. */
    void show(const std::string& itemId);
    /** Shows the others on the way, a turn for each, and then the item. */
    void spinTo(const std::string& itemId, std::vector<std::string> others, float delay = 0);
    /** The player has gained or lost items. */
    void refreshSprColor();

private:
    void turn(float seconds);
    void changePic();

    float m_size = 0;
    bool m_tellsPossession = false;
    std::string m_shown;
    std::string m_rest;
    std::vector<std::string> m_others; // the next is the last
};
