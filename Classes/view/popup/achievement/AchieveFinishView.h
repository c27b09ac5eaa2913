/*
 * Declares the popup that announces a finished quest. It is both a popup and the owner of its
 * layout, which fills the bound members and finds the button handlers through the two overrides.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

/* Naming these types is enough for the Bound members; the source file includes their full headers. */
class Button;
class CCLabelQJ;

/** Tells that a quest is complete. When it closes, the quest's step of the tutorial begins. */
class AchieveFinishView : public PopupBaseView, public LayoutOwner
{
public:
    static AchieveFinishView* create(const std::string& questId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init(const std::string& questId);
    void keypressedBtnOk(RefObject* sender, unsigned event);
    void keypressedBtnCancel(RefObject* sender, unsigned event);
    /* The common way out of both buttons, so the tutorial step also starts after Cancel. */
    void closehandle2();

    Bound<Button> m_btnOk;
    Bound<Button> m_btnCancel;
    Bound<CCLabelQJ> m_titleText;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_descTxt;
    /* Kept as an id, not a pointer, so a quest removed in the meantime is simply not found. */
    std::string m_questId;
};
