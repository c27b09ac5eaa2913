#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class Draft;
class InputFieldMultiLine;
class MailGiftCell;
class NineSprite;
class Sprite;

/** A letter to another player, or to several in a chat room of their own; or one with a gift. */
class MailWritePopUpView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The last is the uid of the gift's mail, when the letter thanks for one. */
    static MailWritePopUpView* create(const std::string& toName, const std::string& title,
                                      const std::string& allianceId, const std::string& thanksUid);
    /** For a gift, whose sending uses up an item: see `ItemId::gift`. */
    static MailWritePopUpView* createWithGift(const std::string& toName, int giftItemId, int consumedItemId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void pressBack() override { onCloseClick(nullptr, 0); }
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool initLetter(const std::string& toName, const std::string& allianceId, const std::string& thanksUid);
    bool initWithGift(const std::string& toName, int giftItemId, int consumedItemId);
    bool load();
    void addFields(const Size& nameSize, int nameLength);
    Button* addNameButton(const char* background, float size, ControlHandler handler);
    void addGift(int giftItemId);

    void updateBtnStatus();
    void onUpdateStatusEvent(RefObject* object);
    void onSendClick(RefObject* sender, unsigned event);
    void sendLetter();
    void onLetterSent(RefObject* result);
    void onLetterLost(RefObject* result);
    void forgetDrafts();
    std::string getLetter() const;
    void onCloseClick(RefObject* sender, unsigned event);
    void onCloseEvent(RefObject* object);

    // A chat room
    void onInvitePlayer(RefObject* sender, unsigned event);
    void onRefreshName(RefObject* object);

    // A gift
    bool isGift() const { return m_giftCell; }
    void onDataRenewed(RefObject* object);
    bool hasGift() const;
    int ownedGifts() const;
    void onChooseName(RefObject* sender, unsigned event);
    void showChooseView();
    void onChoosePlayer(RefObject* choice);
    void askForGift();
    void onSendGift();
    void onSendGiftBack(RefObject* result);
    void onGiftRefused(RefObject* result);

    std::string m_allianceId;
    std::string m_thanksUid;
    std::string m_roomNames; // as the field shows those who were picked for a chat room
    int m_consumeItemId = 0;
    std::string m_chooseUids; // of the members who get a gift
    int m_chooseCount = 0;
    bool m_isSending = false;    // a gift
    bool m_isLetterSent = false; // until its reply
    std::string m_sentLetter;
    bool m_isRoomAskedFor = false;
    CCSafeObject<MailGiftCell> m_giftCell; // only for a gift
    CCSafeObject<InputFieldMultiLine> m_nameInput, m_contentInput;
    Draft* m_nameDraft = nullptr; // these two are their children; a gift's and a room's names have none
    Draft* m_contentDraft = nullptr;
    Bound<Button> m_sendBtn, m_closeBtn;
    Bound<Node> m_titleContainer, m_contentContainer, m_nameContainer, m_downNode, m_listNode, m_nodeContent;
    Bound<Node> m_waitingNode;
    Bound<NineSprite> m_bg, m_buildBG;
    Bound<CCLabelQJ> m_nameText, m_titleText, m_contentText;
    Bound<Sprite> m_sprMailIcon;
};
