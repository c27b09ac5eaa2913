#pragma once

#include "Ext/Bindings.h"
#include "view/popup/ArcPopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** Brings a dragon up. It shows sample texts so far, and nothing opens it. */
class DragonUpgradeView : public ArcPopupBaseView, public LayoutOwner
{
public:
    static DragonUpgradeView* create();
    using ArcPopupBaseView::init;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    void onOKClick(RefObject* sender, unsigned event);
    void onSkillClick(RefObject* sender, unsigned event);
    void onSellClick(RefObject* sender, unsigned event);
    void onMoveClick(RefObject* sender, unsigned event);
    void onFeed1Click(RefObject* sender, unsigned event);
    void onFeed2Click(RefObject* sender, unsigned event);

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<Button> m_OKBtn;
    Bound<CCLabelQJ> m_attributeTxt;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_levelTxt;
    Bound<CCLabelQJ> m_outputTxt;
    Bound<CCLabelQJ> m_outputValueTxt;
    Bound<CCLabelQJ> m_consumemTxt;
    Bound<CCLabelQJ> m_allFoodTxt;
    Bound<Node> m_starNode;
    Bound<Node> m_dragonNode;
    Bound<Node> m_btnNode1;
    Bound<Node> m_btnNode2;
    Bound<Sprite> m_starSpr;
    Bound<Sprite> m_foodSpr;
    Bound<Button> m_skillBtn;
    Bound<Button> m_sellBtn;
    Bound<Button> m_moveBtn;
    Bound<Button> m_feedBtn1;
    Bound<Button> m_feedBtn2;
};
