#pragma once

#include "Ext/Bindings.h"

#include <string>
#include <vector>

class CCLabelQJ;
class NineSprite;
class Sprite;
class Touch;

// What the table, its cards and the list of prizes have in common.

constexpr int lotteryCards = 9;

/** Of a prize by its key: 0 to 5. */
int lotteryQuality(const std::string& key);
/** Four glowing edges, for a card that multiplies. */
void addMultiplierGlow(Node* holder);

/** Which place shows which prize of the deal: the first number is the place of the first prize. */
using CardOrder = std::vector<int>;
/** Empty when none is kept under that name in the user defaults. */
CardOrder keptCardOrder(const char* name);
/** That one, or a new one, which is then kept. */
CardOrder cardOrder(const char* name);

/** A card that lies on the table of a layout; its parts go by tags. */
struct TableCard
{
    TableCard(Node* table, int place);
    /** False when the table has no such card. */
    explicit operator bool() const { return static_cast<bool>(card); }
    void show(const std::string& key, const std::string& amount) const;
    /** In place of the icon, until `clearFactor`. */
    void showFactor(const std::string& key, bool glows) const;
    void clearFactor() const;
    /** Of that place, or -1. */
    static int touched(Node* table, Touch* touch);

    CCSafeObject<Node> card;
    Bound<Node> front;
    Bound<Sprite> icon;
    Bound<CCLabelQJ> amountLabel;
    Bound<Sprite> iconGround;
    Bound<Node> amountGround;
    Bound<Sprite> rating;
    Bound<Sprite> face;
};

/** The bubble that describes a card while it is held. */
struct CardBubble
{
    void hide() const;
    /** Beside the card, towards the middle. Hidden without two lines or without a card. */
    void show(const std::vector<std::string>& lines, const Node* card, int place) const;

    Bound<Node> node;
    Bound<CCLabelQJ> name;
    Bound<CCLabelQJ> description;
    Bound<NineSprite> ground;
};
