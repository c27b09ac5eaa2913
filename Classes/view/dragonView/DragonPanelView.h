#pragma once

#include "Ext/Bindings.h"
#include "view/popup/ArcPopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** What the panels of a dragon have in common. They show sample texts so far. */
class DragonPanelView : public ArcPopupBaseView, public LayoutOwner
{
public:
    DragonPanelView();
    ~DragonPanelView() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

protected:
    using ArcPopupBaseView::init;
    bool initPanel(const char* layout);
    MemberBindings bindPanel(RefObject* target, const char* name, Node* node);
    virtual void onSellClick(RefObject* /*sender*/, unsigned /*event*/) {}
    virtual void onMoveClick(RefObject* /*sender*/, unsigned /*event*/) {}

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<Button> m_OKBtn;
    Bound<CCLabelQJ> m_attributeTxt;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_levelTxt;
    Bound<CCLabelQJ> m_outputTxt;
    Bound<CCLabelQJ> m_outputValueTxt;
    Bound<Node> m_starNode;
    Bound<Node> m_dragonNode;
    Bound<Node> m_btnNode1;
    Bound<Sprite> m_starSpr;
    Bound<Button> m_sellBtn;
    Bound<Button> m_moveBtn;

private:
    void onOKClick(RefObject* sender, unsigned event);
};
