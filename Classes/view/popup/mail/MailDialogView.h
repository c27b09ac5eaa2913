/*
 * Declares a popup whose list is rebuilt from its thread: setData fills m_data anew each time, and
 * the table asks for count, size and cell by an index into it. While the placeholder stands in
 * front, that index is one higher than the message's place in the thread. The remaining state
 * concerns the text being written and the loading of older messages.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/MailInfo.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class Draft;
class InputFieldMultiLine;
class ListView;
class MailDialogInfo;
class NineSprite;

/** The mails with one person, or a chat room. The newest message stands at the end. */
class MailDialogView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static MailDialogView* create(MailInfo* thread);
    ~MailDialogView() override;

    bool liftsScene() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(MailInfo* thread);
    std::string titleOfThread() const;
    std::string placeOfDraft() const;
    static std::string getModLangeage(const std::string& code);

    // The list
    void setData();
    void refresh(RefObject* object);
    void refreshAddList(RefObject* count);
    Size sizeOfRow(int index) const;
    bool isPulledDeep();
    void sendReloadMoreMail(float seconds);

    // Handlers
    void onPostBtnClick(RefObject* sender, unsigned event);
    void sendMessage(const std::string& text);
    void onAddSaveClick(RefObject* sender, unsigned event);
    void readDialogContent();

    // Not fixed for the life of the popup: refresh may replace it with the stored record of the
    // same conversation.
    CCSafeObject<MailInfo> m_mailInfo;
    std::vector<CCSafeObject<MailDialogInfo>> m_data; // in front of them, while `m_hasMore`, a placeholder
    bool m_hasMore = false;
    // Handed to the request for older messages; while it is true, ccTouchEnded starts no further
    // one.
    bool m_isLoadingPage = false;
    CCSafeObject<InputFieldMultiLine> m_editBox;
    Draft* m_draft = nullptr; // its child
    CCSafeObject<ListView> m_tableView;
    WaitSign m_loading;
    // Of the last two only one is visible at a time: m_unSaveBtn while the thread's save is 0,
    // m_addSaveBtn otherwise.
    Bound<Button> m_sendBtn, m_unSaveBtn, m_addSaveBtn;
    Bound<Node> m_editNode, m_infoList;
    Bound<CCLabelQJ> m_titleText;
    Bound<NineSprite> m_buildBG, m_bg, m_editBg;
};
