#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/ChatInfo.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class NineSprite;

/** What the player can do with the sender of a message, and with its text. */
class ChatFunView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum ChatBtnType
    {
        CHAT_BTN_INVITE = 0,
        CHAT_BTN_BLOCK = 1,
        CHAT_BTN_BLOCK_ALLIANCE = 2, // on a comment board
        CHAT_BTN_COPY = 3,
        CHAT_BTN_MAIL = 4,
        CHAT_BTN_VIEW = 5,
        CHAT_BTN_JOIN = 6,
        CHAT_BTN_MUTE = 7
    };

    /** The type is that of the list that the message lies in. */
    static ChatFunView* create(const ChatInfo& message, int type);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const ChatInfo& message, int type);
    void chooseButtons();
    void chooseForBoard();
    void buildButtons();
    std::string titleOf(ChatBtnType type) const;
    void run(ChatBtnType type);
    void close();

    bool isOwn() const;
    /** As far as is known by now. */
    bool isBanned() const;
    void setBanBtnStatus(RefObject* object);
    void showBan();

    void onInviteClick();
    void inviteFunc(RefObject* result);
    void onJoinClick();
    void joinFunc(RefObject* result);
    void onBanClick();
    void onYesBan();
    void onCopyBtnClick();
    void onMailBtnClick();
    void onViewBtnClick();
    void onBlockBtnClick();
    void onYesBlock();
    void onYesBlockAlliance();

    Bound<CCLabelQJ> m_nameLabel;
    Bound<NineSprite> m_bg;
    Bound<Node> m_titleBg;
    Bound<Node> m_totalNode;
    Bound<Node> m_titleNode;
    Bound<Node> m_btnNode;
    CCSafeObject<Button> m_banBtn;
    std::vector<ChatBtnType> m_btnTypes; // the topmost first
    std::vector<Button*> m_buttons;      // in the same order

    int m_type = ChatInfo::kingdomChat;
    ChatInfo m_message;
};
