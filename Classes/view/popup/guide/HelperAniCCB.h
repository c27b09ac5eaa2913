#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;
class Sprite;

/** Introduces the helper, who flies to his button in the display at the first touch. */
class HelperAniCCB : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static HelperAniCCB* create();
    bool init() override;
    Node* getGuideNode(const std::string& /*name*/) override { return this; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    void aniEnd(float unused);
    void moveEnd();

    int m_touchCount = 0; // that have sent him off
    Bound<CCLabelQJ> m_contentText;
    Bound<Sprite> m_helperItemBg;
};
