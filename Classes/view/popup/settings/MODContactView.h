/*
 * Ties the buttons of one layout to two requests, one for the languages that moderators speak and
 * one for a moderator to write to. The offered languages are held here between the reply and the
 * tap that needs them, while the chosen language is not a member but is read from the saved
 * settings.
 */
#pragma once

#include "view/popup/settings/ModeratorPanel.h"

#include <string>

class Button;
class CCLabelQJ;
class ValueArray;
class ValueDict;

/** Finds a moderator to write to. */
class MODContactView : public ModeratorPanel
{
public:
    static MODContactView* create();
    MODContactView();
    ~MODContactView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void getMODLanguageFromSever();
    void getMODLanguageFromSeverBack(ValueDict* reply);
    // Takes the code that the notice brings, which may be null.
    void changeFlagIcon(RefObject* code);
    void showFlag(const std::string& code);
    void onClickSendMail(RefObject* sender, unsigned event);
    void onGetModDataBack(ValueDict* moderator);
    void onClickIntro(RefObject* sender, unsigned event);
    void onClickLanBtn(RefObject* sender, unsigned event);
    void onClickMailBtn(RefObject* sender, unsigned event);

    CCSafeObject<ValueArray> m_languages; // that moderators speak; null until the server has told
    Bound<Button> m_contactBtn;
    Bound<Button> m_howToBtn;
    Bound<Button> m_mailBtn;
    Bound<CCLabelQJ> m_introText;
    Bound<Node> m_lanNode;
};
