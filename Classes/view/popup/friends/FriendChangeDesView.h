/*
 * Declares the popup that edits the note on one friend, who is known to it by uid alone. The
 * layout loader hands it nodes and button handlers through the two overrides, which fill the
 * `Bound` fields.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class Button;
class CCLabelQJ;
class Draft;
class InputFieldMultiLine;

/** Takes the player's note on a friend. */
class FriendChangeDesView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** Null for who is not in the list of friends. */
    static FriendChangeDesView* create(const std::string& uid);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& uid);
    void checkNameFun(float seconds);
    void onOkBtnClick(RefObject* sender, unsigned event);
    void onNotTaken(RefObject* result);

    std::string m_uid;
    CCSafeObject<InputFieldMultiLine> m_editBox;
    // A plain pointer, unlike the counted `m_editBox`: it is good only as long as the parent node
    // keeps the child.
    Draft* m_draft = nullptr; // its child
    Bound<Node> m_bg;
    Bound<Node> m_nameNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Button> m_okBtn;
    Bound<CCLabelQJ> m_msgLabel;
};
