#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class NineSprite;
class ScrollView;

/** The army's figures and formations, then each kind of soldier and trap, as they were when it was opened. */
class TroopsView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static TroopsView* create(int unused);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void layGround();
    void updateInfo();
    void changeGuideTip(RefObject* places);
    void showGuideTip(int step);

    Bound<NineSprite> m_buildBG;
    Bound<Node> m_infoList;
    Bound<Node> m_BGNode;
    CCSafeObject<ScrollView> m_scrollView;
    int m_tipStep = 0; // which of the two tips shows; 0 is none
    Point m_tipPos1;   // on the screen
    Point m_tipPos2;
};
