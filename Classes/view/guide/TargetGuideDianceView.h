#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class NineSprite;

/** The bar with the goal that the tutorial has set. A tap leads to where it is reached. */
class TargetGuideDianceView : public CCAniNode, public LayoutOwner, public TouchDelegate, public KeyDelegate
{
public:
    static TargetGuideDianceView* create();
    bool init() override;
    Node* getGuideNode() { return m_touchNode; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    bool isClickSwallowed() override { return true; }
    int getPriority() override { return 0; }

private:
    void onTime(float unused);
    void updateNum(RefObject* unused);
    void reload(RefObject* unused);

    Bound<Node> m_mainNode;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_decTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_btnTxt;
    Bound<NineSprite> m_progBar;
    Bound<NineSprite> m_btn;
    Bound<Node> m_lightNode;
    bool m_isFadeIn = false; // the goal's celebration has run
};
