/*
 * Declares a node that shows up to two building records and turns taps on them into travel,
 * placing or an explanation. It is made through create, which runs init, and its records stay
 * fixed afterwards; to show others, a new cell is made.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

class AllianceTerritoryInfo;
class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** Two of the alliance's buildings, or places for them, side by side. */
class AllianceTerritoryCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** The second may be null. The tile is where one that is placed begins. */
    static AllianceTerritoryCell* create(unsigned tileIndex, AllianceTerritoryInfo* first,
                                         AllianceTerritoryInfo* second);
    ~AllianceTerritoryCell() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    struct Slot
    {
        /* Null marks an empty slot: fill hides its tNode, and ccTouchEnded passes it over. */
        CCSafeObject<AllianceTerritoryInfo> info;
        Bound<Node> tNode, bgNode, picNode, infoBgPlace, statBgPlace, coordNode;
        Bound<CCLabelQJ> nameLabel, placeLabel, statPlaceLabel, defLabel, coordLabel, statUnplaceLabel,
            lockTipLabel;
        Bound<Sprite> coordIcon, lockNode;
        Bound<NineSprite> underlineSpr;
        Bound<Button> placeBtn;
    };

    bool init(unsigned tileIndex, AllianceTerritoryInfo* first, AllianceTerritoryInfo* second);
    /* The fill methods are static as they need nothing beyond the slot, unlike place, which also
       needs m_tileIndex. */
    static void fill(Slot& slot);
    static void fillLocked(Slot& slot);
    static void fillUnplaced(Slot& slot);
    static void fillPlaced(Slot& slot);
    static void touched(const Slot& slot, Touch* touch);
    static void explainLock(const AllianceTerritoryInfo& info);

    void OnPlaceBtnClick1(RefObject* sender, unsigned event);
    void OnPlaceBtnClick2(RefObject* sender, unsigned event);
    void place(const AllianceTerritoryInfo& info);

    unsigned m_tileIndex = 0;
    /* The index is one less than the digit that ends the layout's names. */
    Slot m_slots[2];
    Bound<Node> m_hintBGNode;
};
