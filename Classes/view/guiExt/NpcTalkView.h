/*
 * A popup for a single line of speech, which takes its text at construction, puts it into the
 * layout's label during init and closes on a tap.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;

/** Somebody of the city says one line to the player; a tap anywhere ends it. */
class NpcTalkView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static NpcTalkView* create(const std::string& text);
    bool init() override;
    /* Writes the kept text into the label, so the layout must be loaded first. */
    void refreshWord();
    void onCloseClick(RefObject* sender, unsigned event);

    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    explicit NpcTalkView(const std::string& text) : m_text(text) {}

    /* Kept because the label does not exist yet when the constructor runs. */
    std::string m_text;
    Bound<CCLabelQJ> m_contentText;
    Bound<Node> m_nameText;
    Bound<Node> m_mainNode;
    Bound<Node> m_iconNode;
    Bound<Node> m_txtNode;
    Bound<Node> m_nextNode;
};
