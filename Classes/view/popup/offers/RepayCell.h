/*
 * Gives the list of event levels its rows and the rows their reward icons. A row is addressed by
 * its index in RepayController's levels, so setData can fill the same cell again for another
 * level, with new RepayItemCell children. The icons reach the view through a notice, not through a
 * pointer to it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;
struct RepayRewardStruct1;

/** A level of the pay-back event: six rewards to a line. */
class RepayCell : public TableViewCell, public LayoutOwner
{
public:
    static RepayCell* create(int level);
    void setData(int level);
    static Size sizeOf(int level);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int level);
    void onGoToPay(RefObject* sender, unsigned event);

    /* The reward node's size as laid out, before rewards stretch it; setData starts from this on a
       refill too. */
    Size m_baseSize;
    Bound<NineSprite> m_sprBG;
    Bound<CCLabelQJ> m_lblTitle, m_gotoTxt;
    Bound<Node> m_nodeReward;
    Bound<Button> m_gotoBtn;
};

/** One of the rewards; a tap tells what it is. */
class RepayItemCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static RepayItemCell* create(const RepayRewardStruct1& reward);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const RepayRewardStruct1& reward);
    void showEquipment(int id);
    void showResource(int type);

    Bound<CCLabelQJ> m_lblNum;
    Bound<Node> m_nodeIcon;
    Bound<Sprite> m_sprBG;
    /* Chosen in init by the reward's type and sent with the notice on a tap. */
    std::string m_name, m_description;
};
