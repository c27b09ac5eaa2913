#pragma once

#include "Ext/Bindings.h"

class CCLabelQJ;
class Sprite;
struct VipEffect;

/** A page of the VIP screen: what a level gives, and what the next one does. */
class VipDetailCell : public Node
{
public:
    /** From 0, for VIP level 1. */
    static VipDetailCell* create(int levelIndex);
    float getHG() const { return getContentSize().height; }

private:
    bool init(int levelIndex);
};

/** An effect at both levels. */
class VipEffectCell : public Node, public LayoutOwner
{
public:
    static VipEffectCell* create(const VipEffect& effect, int leftValue, int rightValue);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const VipEffect& effect, int leftValue, int rightValue);

    Bound<CCLabelQJ> m_leftText, m_rightText, m_leftValueText, m_rightValueText;
    Bound<Node> m_leftPicNode, m_rightPicNode;
    Bound<Sprite> m_rightAddFlag;
};
