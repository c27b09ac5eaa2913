#pragma once

#include "Ext/Bindings.h"
#include "Ext/ChatService/ChatServiceMessageListener.h"
#include "engine/input/TouchDelegate.h"
#include "model/ChatInfo.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>

class Button;
class CCLabelQJ;
class Draft;
class InputFieldMultiLine;
class ListView;
class NineSprite;
class Sprite;

/**
 * The chat panel of the game itself: the kingdom's and the alliance's channel, or an alliance's comment
 * board. The kingdom's has another state, in which the player writes notices that he pays for.
 */
class ChatView : public PopupBaseView,
                 public LayoutOwner,
                 public TouchDelegate,
                 public ChatServiceMessageListener
{
public:
    /** A notice state of 1 opens it for a notice. */
    static ChatView* create(int channel, const std::string& allianceId, int noticeState);

    bool liftsScene() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void sendMessage(const std::string& text) override;
    void onBackPressed() override;

private:
    bool init(int channel, const std::string& allianceId, int noticeState);
    void fitWindow();
    void addInput();
    void addTable();
    void addHornTip();

    // Channels
    void onCountryClick(RefObject* sender, unsigned event);
    void onUnionClick(RefObject* sender, unsigned event);
    void chooseChannel(int channel);
    void markTab();
    void needHistory();
    void askForHistory();
    void onDataRenewed(RefObject* object);
    void showJoinAlert();
    void showJointxt(bool show);
    void onJoinClick(RefObject* sender, unsigned event);

    // The list
    ChatInfos& messages() const;
    Size sizeOfRow(int index) const;
    void showNewest();
    void updateChat(RefObject* object);
    void reload(float seconds);
    void onScroll();
    void reSetRequest(float seconds);

    // Writing
    void onPostBtnClick(RefObject* sender, unsigned event);
    void resetInput();
    void restoreSizes();
    void resizeInput(bool hasStateButton);
    void onAddlineEvent(RefObject* height);
    void onEditTextEvent(RefObject* count);
    void popupCloseEvent(RefObject* id);
    void onEnterFrame(float seconds);

    // Notices
    void onChangeState(RefObject* sender, unsigned event);
    void switchState(bool initial);
    void showState(bool isNotice, bool initial);
    void sendNotice();
    void payNotice(bool usePoint);
    void sureSendNoticeByPoint();
    void sureSendNoticeByTool();
    void cancelSendNotice();

    // The comment board
    void askForComments();
    void getServerData(RefObject* result);
    void callBackSuccess(RefObject* result);

    // All comment boards share a list: whose comments it holds. Only compared, never used.
    static inline const ChatView* m_filledBoard = nullptr;

    int m_chatType = ChatInfo::kingdomChat;
    std::string m_allianceId;
    int m_noticeState = 0;
    int m_secondsSinceSend = 10;

    Bound<Button> m_countryBtn;
    Bound<Button> m_unionBtn;
    Bound<Node> m_tabNode;
    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<NineSprite> m_bg;
    Bound<CCLabelQJ> m_loadingMoreText;
    Bound<Button> m_sendBtn;
    Bound<Button> m_btnState;
    Bound<Node> m_editNode;
    Bound<Node> m_touchEditNode;
    Bound<NineSprite> m_editBg;
    Bound<Node> m_editBGNode;
    Bound<CCLabelQJ> m_inputNum;
    Bound<NineSprite> m_noticeBG1;
    Bound<Sprite> m_noticeBG2;
    Bound<Node> m_noticeBGNode;
    Bound<Node> m_noticeTxtNode;
    CCSafeObject<InputFieldMultiLine> m_inputField;
    Draft* m_draft = nullptr; // its child
    CCSafeObject<ListView> m_tableView;

    // The list's place
    bool m_isAtBottom = false;
    bool m_isReloading = false;
    int m_visibleRows = 4; // of the lowest kind
    float m_lastOffsetY = 0;
    bool m_canRequestHistory = true;
    bool m_needCountryHistory = false;
    bool m_needAllianceHistory = false;

    // As they are while nobody types
    float m_loadingTextY = 0;
    float m_editBaseY = 0;
    float m_tableBaseY = 0;
    Size m_tableBaseSize;
};
