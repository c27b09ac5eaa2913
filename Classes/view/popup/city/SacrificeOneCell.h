/*
 * Declares the cell for one kind of prayer. It keeps little more than its kind, because everything
 * that changes is read from the shared SacrificeInfo.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableView.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class NineSprite;
class Sprite;

/** What a prayer for one resource brings and costs. A tap prays. */
class SacrificeOneCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** 0 wood, 1 stone, 2 iron, 3 food, 4 silver */
    static SacrificeOneCell* create(int kind);
    void setData(int kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    using TableViewCell::init;
    /* The using line above keeps the inherited init methods visible, which this one would hide. */
    bool init(int kind);
    void showLock(int openLevel);
    int getPrice() const;
    void buyPray(int price);
    void freeWell(RefObject* result);

    Bound<NineSprite> m_graySpr;
    /* The area that takes the tap, and also the node the request waits on. */
    Bound<Sprite> m_hintBG;
    Bound<Node> m_picNode;
    /* Also serves as state: when it is hidden the resource is locked, and both the grey cover and
       ccTouchBegan go by that. */
    Bound<Node> m_openNode;
    Bound<Node> m_totalNode;
    Bound<CCLabelQJ> m_closeDesText;
    Bound<CCLabelQJ> m_clickText;
    Bound<CCLabelQJ> m_costNumText;
    Bound<CCLabelQJ> m_getNumText;
    Bound<Sprite> m_goldSpr;
    Bound<CCLabelQJ> m_name;
    /* Index into the table of prayers. */
    int m_kind = 0;
};
