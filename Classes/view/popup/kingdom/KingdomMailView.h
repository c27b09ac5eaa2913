/*
 * Declares a popup for composing a letter, with a layout that supplies the fixed nodes and a text
 * field that is added in code. The handlers come in two sorts: those for clicks are found by name
 * through the layout, and those for events are registered in init.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class InputFieldMultiLine;
class NineSprite;
class Sprite;
class SystemLabel;

/** Writing a letter in the king's name. Nothing opens it yet, and nobody gets the letter. */
class KingdomMailView : public PopupBaseView, public LayoutOwner
{
public:
    /** The sender: a frame name and two lines of text. */
    static KingdomMailView* create(const std::string& picture, const std::string& allianceLine,
                                   const std::string& playerLine);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init(const std::string& picture, const std::string& allianceLine, const std::string& playerLine);
    /* Needs the layout's nodes, and must run before updateBtnStatus, which reads the field. */
    void addField();
    void onCloseClick(RefObject* sender, unsigned event);
    void onCloseEvent(RefObject* object);
    void onSendClick(RefObject* sender, unsigned event);
    void onUpdateStatusEvent(RefObject* object);
    void updateBtnStatus();

    /* Null until addField has made it. */
    CCSafeObject<InputFieldMultiLine> m_field;
    /* Tells onEnter the first entry from later ones; it is never set back. */
    bool m_wasEntered = false;
    Bound<Button> m_sendBtn;
    Bound<Button> m_closeBtn;
    Bound<Node> m_contentContainer;
    Bound<Node> m_downNode;
    Bound<NineSprite> m_bg;
    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJ> m_contentText;
    Bound<Node> m_listNode;
    Bound<Sprite> m_sprMailIcon;
    Bound<NineSprite> m_sprDownBorder;
    Bound<Node> m_kingNode;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_allianceTxt;
    Bound<SystemLabel> m_playerTxt;
};
