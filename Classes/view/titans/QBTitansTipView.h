#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class Sprite;

/** The tip of the day: friends who help strike by themselves. */
class QBTitansTipView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** In `UserDefaults`: when the player has said that he has seen it. */
    static constexpr const char* shownKey = "TitiansAutoKillKey";

    static QBTitansTipView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void onSelectClick(RefObject* sender, unsigned event);

    Bound<Button> m_selectBtn;
    Bound<Sprite> m_selectSpr; // not again today
    Bound<CCLabelQJ> m_pLblTipTxt;
    Bound<CCLabelQJ> m_pLblAwardTitle;
    Bound<CCLabelQJ> m_pLblAward;
    Bound<Node> m_pNodeGold;
};
