/*
 * Declares a popup that lists an alliance's comments and takes new ones from its own box or from
 * the shell's text input. The comments are no members: they stay in ChatController's list, which
 * the table reads through callbacks. The alliance's id given to create goes into the request for
 * the comments and into each one sent.
 */
#pragma once

#include "Ext/Bindings.h"
#include "Ext/ChatService/ChatServiceMessageListener.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class InputFieldMultiLine;
class ListView;
class NineSprite;

/** An alliance's comment board, to read and to write on. */
class AllianceCommentView : public PopupBaseView,
                            public LayoutOwner,
                            public TouchDelegate,
                            public ChatServiceMessageListener
{
public:
    static AllianceCommentView* create(const std::string& allianceId);
    /** From the shell's text input. */
    void sendMessage(const std::string& text) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& allianceId);
    void fitWindow();
    void addInput();
    void addTable();
    Size sizeOfRow(int index) const;
    static Size getTextDimension(const std::string& text);

    void getServerData(RefObject* result);
    void onPostBtnClick(RefObject* sender, unsigned event);
    bool mayPost() const;
    void post(const std::string& text);
    void callBackSuccess(RefObject* result);
    void updateChat(RefObject* object);
    void onEditTextEvent(RefObject* count);
    void showNativeTextInput(float seconds);
    void popupCloseEvent(RefObject* id);
    void onEnterFrame(float seconds);

    Bound<Button> m_sendBtn;
    Bound<Node> m_editNode;
    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<NineSprite> m_bg;
    Bound<NineSprite> m_editBg;
    Bound<Node> m_editBGNode;
    Bound<CCLabelQJ> m_inputNum;
    Bound<Node> m_touchEditNode;
    Bound<CCLabelQJ> m_loadingMoreText;
    CCSafeObject<InputFieldMultiLine> m_input;
    CCSafeObject<ListView> m_table;

    std::string m_allianceId;
    // Starts at 10 and not at 0, so that the first comment need not wait while the chat's interval
    // is no longer than that.
    int m_secondsSincePost = 10;
    // The text sent last, from which the row is made once the server has answered.
    std::string m_lastComment;
    // Set by the first jump to the end and not cleared again; from then on only a reader at the
    // end is moved.
    bool m_scrolledToEnd = false;
    int m_rowsFit = 0; // of the lowest kind
    // As they are while nobody types
    float m_editBgY = 0;
    float m_tableY = 0;
    Size m_tableViewSize;
};
