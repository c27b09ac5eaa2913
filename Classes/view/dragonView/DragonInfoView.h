#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** A dragon in figures. It shows sample texts so far, and nothing opens it. */
class DragonInfoView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static DragonInfoView* create();
    using ArcPopupBaseView::init;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void onOKClick(RefObject* sender, unsigned event);
    void onCloseclick(RefObject* sender, unsigned event);

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<Button> m_OKBtn;
    Bound<Node> m_mainNode;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<Node> m_iconNode;
    Bound<Sprite> m_iconSpr;
    Bound<Node> m_starNode;
    Bound<Sprite> m_starSpr;
    Bound<Node> m_attributeNode;
    Bound<Sprite> m_attributeSpr;
    Bound<Node> m_outputNode;
    Bound<CCLabelQJ> m_outputTxt;
    Bound<Sprite> m_outputSpr;
    Bound<CCLabelQJ> m_detailTxt;
    Bound<CCLabelQJ> m_countTxt;
    Bound<CCLabelQJ> m_haveTxt;
};
