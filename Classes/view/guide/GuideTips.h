#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class CCLabelQJ;
class NineSprite;

/** A hint of the tutorial in a bubble. Any tap closes it and leads on. */
class GuideTips : public CCAniNode, public LayoutOwner, public TouchDelegate, public KeyDelegate
{
public:
    static GuideTips* create(const std::string& tipsId);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& tipsId);

    Bound<Node> m_container;
    Bound<CCLabelQJ> m_contentText;
    Bound<NineSprite> m_bg;
};
