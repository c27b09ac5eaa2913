#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class Sprite;

/** Who helps against the titan: what strikes by itself, a place to invite, then the friends. */
class QBTiansPopupViewCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    enum Row
    {
        autoKill = 0,
        invite = 1,
        firstFriend = 2
    };

    static QBTiansPopupViewCell* create(int row);
    /** Shown when it enters the stage. */
    void setData(int row) { setTag(row); }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int row);

    Bound<Node> m_iconNode;
    Bound<Node> m_pNodeTouch;
    Bound<CCLabelQJ> m_pLblAttack;
    Bound<Sprite> m_pSprLvBg;
};
