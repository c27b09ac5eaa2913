#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class NineSprite;
class PlayerInfo;

/** One area of a player's attributes: its name over a grid of them. */
class AttSiteCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static AttSiteCell* create(int area, PlayerInfo* player);
    void setData(int area, PlayerInfo* player);
    /** How many rows the grid of an area has. */
    static int rowsOf(int area);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int area, PlayerInfo* player);

    Bound<Node> m_mainNode;
    Bound<NineSprite> m_itemBg;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_iconNode;
    Bound<Node> m_touchNode;
    // As the layout has them, for one row
    Point m_mainPlace;
    Size m_groundSize;
    Size m_touchSize;
};

/** One attribute: its picture and the player's value. */
class AttributeCell : public Node, public LayoutOwner
{
public:
    static AttributeCell* create(int attributeId, PlayerInfo* player);
    int getAttributeId() const { return m_attributeId; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int attributeId, PlayerInfo* player);

    int m_attributeId = 0;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_valueLabel;
};
