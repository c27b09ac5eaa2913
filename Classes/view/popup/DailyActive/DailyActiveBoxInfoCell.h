#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class DailyActiveBoxInfo;
class Sprite;

/** A box on the strip of points, or the beginning of the strip. */
class DailyActiveBoxInfoCell : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    /** The id is the points that the box needs; without one it is the beginning. */
    static DailyActiveBoxInfoCell* create(const std::string& id);
    void updateInfo(RefObject* unused);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& id);
    DailyActiveBoxInfo box() const;
    void scaleBox(float onPhone);

    Bound<Node> m_particleNode;
    Bound<Node> m_particleNode2;
    Bound<Sprite> m_rewardSp;
    Bound<CCLabelQJ> m_pointTTF;
    Bound<CCLabelQJ> m_btnTTF;
    Bound<Sprite> m_spr;
    std::string m_boxId;
};
