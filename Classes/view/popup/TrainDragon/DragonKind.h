#pragma once

#include <string>
#include <vector>

/** What the tables say of a dragon's level. */
struct DragonLevel
{
    /** The level need not exist. */
    explicit DragonLevel(int level);

    int value = 0; // the experience at which the level ends
    int forces = 0;
    int shape = 1;
    bool exists = false;
};

/** What the tables say of a kind of dragon. Its strength follows that of the player's soldiers. */
struct DragonKind
{
    explicit DragonKind(int itemId);

    /** Without ".png"; empty when the kind has no such shape. */
    std::string pictureOf(int shape) const;
    float attackWith(int forces) const { return strengthOf(forces, attack); }
    float defenceWith(int forces) const { return strengthOf(forces, defence); }

    bool exists = false;
    std::string name; // a text id
    std::string elementIcon;
    std::string modeIcon;
    std::vector<std::string> featureIcons;
    std::vector<std::string> pictures; // by shape
    int revivalTime = 0;               // seconds
    int attack = 0;                    // of the soldiers
    int defence = 0;

private:
    static float strengthOf(int forces, int soldiers);
};
