/*
 * Declares the page on which the player writes a suggestion. The field and its draft belong to the
 * node tree, and the view keeps plain pointers to them for the button's handler.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCEditText;
class CCLabelQJ;
class Draft;
class NineSprite;

/** The player writes to the makers of the game. */
class SuggestionView : public PopupBaseView, public LayoutOwner
{
public:
    static SuggestionView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void onPostBtnClick(RefObject* sender, unsigned event);
    // Given to the draft as the callback of a send; the result it receives is not looked at.
    void onTaken(RefObject* result);

    Bound<CCLabelQJ> m_tips;
    Bound<CCLabelQJ> m_titleName1;
    Bound<Node> m_editNode;
    Bound<Node> m_infoNode;
    Bound<Button> m_sendBtn;
    Bound<NineSprite> m_BG;
    Bound<NineSprite> m_infoBG;
    CCEditText* m_editText = nullptr; // a child of m_infoNode
    Draft* m_draft = nullptr;         // and its child
};
