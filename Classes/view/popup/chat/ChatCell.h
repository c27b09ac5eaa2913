#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/ChatInfo.h"

#include <map>
#include <string>

class Button;
class CCLabelQJ;
class CCLabelQJBMFont;
class CCLabelQJTTF;
class NineSprite;
class PopupBaseView;
class Sprite;

/**
 * A message of a channel, by its place in the chat controller's list. Its parts hang from the upper edge of a
 * bubble that grows with the text; the table gives the row its height.
 */
class ChatCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A text of one or two lines, for which the layout has room. */
    static constexpr float baseTextHeight = 50;

    /** The alliance is the one whose comment board it is, or "". */
    static ChatCell* create(int type, int index, Node* parent, const std::string& allianceId);
    void setData(int type, int index, const std::string& allianceId);
    /** The height of the text or its translation, whichever needs more room. */
    static float textHeight(ChatInfo& message);
    static Size getTextDimension(const std::string& text);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int type, int index, const std::string& allianceId);

    // The look
    void clear();
    void showSender(const ChatInfo& message);
    void showFlag(const ChatInfo& message);
    void showName(const ChatInfo& message);
    void showBadge(int gmFlag);
    void showText(const ChatInfo& message);
    bool showsOriginal(const ChatInfo& message) const;
    void showOriginal(const ChatInfo& message);
    void showTranslation(const ChatInfo& message);
    void showSide(const ChatInfo& message);
    void showGround(const ChatInfo& message, float height);
    void showJoinButton(const ChatInfo& message);
    void showTime(ChatInfo& message);
    void grow(float height);
    static bool checkSameLangBySystem(const std::string& language);

    // What a tap does
    /** Wherever the messages lie by now; null when they are gone. */
    ChatInfo* message() const;
    ChatInfo* askedMessage() const;
    void onTranslateClick();
    void setTranslation(RefObject* result);
    bool openReport(const ChatInfo& message);
    void readMailSuccess(RefObject* result);
    void readDetectRepMailSuccess(RefObject* result);
    void joinSuccess(RefObject* result);
    void openMenu(const ChatInfo& message);
    void openChatFun(RefObject* result);
    static void showMenu(const ChatInfo* message, int type);

    Bound<Node> m_userNode;
    Bound<Node> m_picNode;
    Bound<CCLabelQJTTF> m_nameLabel;
    CCSafeObject<Sprite> m_modIcon;
    CCSafeObject<Sprite> m_gmIcon;
    Bound<Node> m_msgNode;
    Bound<CCLabelQJTTF> m_msgLabel;
    Bound<CCLabelQJTTF> m_timeLabel;
    Bound<Node> m_timeNode;
    Bound<Node> m_touchNode1;
    Bound<Node> m_touchNode2;
    // Its tail
    Bound<Sprite> m_left;
    Bound<Sprite> m_right;
    Bound<Sprite> m_noticeleft;
    Bound<Sprite> m_noticeright;
    // The bubble of a player's own words, of a notice, of everything else
    Bound<NineSprite> m_chatBG;
    Bound<NineSprite> m_noticeBG;
    Bound<NineSprite> m_sysBG;
    Bound<CCLabelQJBMFont> m_vipLabel;
    Bound<Node> m_translateNode;
    Bound<CCLabelQJ> m_translateLabel;
    Bound<Button> m_translateBtn;
    Bound<Node> m_langNode;
    Bound<Button> m_joinBtn; // or the one that opens a shared report

    int m_type = ChatInfo::kingdomChat;
    int m_index = 0;
    int m_messageId = 0;
    std::string m_allianceId;

    // As the layout has them
    Size m_bgSize;
    int m_timeNodeY = 0;
    Point m_namePos;
    Point m_vipPos;
    Point m_translatePos;
    int m_msgLabelY = 0;
    Size m_msgDimensions;
    std::map<unsigned, CCSafeObject<NineSprite>> m_joinGrounds; // by the button's state
    Size m_joinSize;
    Point m_joinPos;

    bool m_isOriginal = false; // the text that shows
    bool m_isWaitingMenu = false;
    // What the server was asked about: by its answer the row may show another message.
    int m_askedMessageId = 0;
    int m_menuMessageId = 0;
    WeakRef<PopupBaseView> m_menuPanel; // the menu opens over no other
    int m_popupCount = -1;              // open popups when the row was first tapped
};
