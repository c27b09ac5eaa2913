/*
 * Draws one row of a conversation: a message in its bubble or the line that stands for older
 * messages. setData tells these cases apart and picks the side with isOwn; showOwnMessage or
 * showOthersMessage then fill that side through showHead and showText. The measure in textHeight
 * sets the bubble here and the row's height in the view, so both have to use the same margins.
 * Whether text or translation is shown is kept in the message's showOriginal, so a row filled anew
 * starts from it. The cell itself takes touches only on another's portrait and on the language
 * button.
 */
#include "view/popup/mail/MailDialogCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/lord/PlayerInfoBtnPopUpView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr float textWidth = 305;
// Serves for measuring only. The label has its size from the layout, and the bubble fits only
// while the two agree.
constexpr float fontSize = 24;
constexpr int lowestBubble = 82; // one line; a higher one lifts the row's content

/** That of the text or its translation, whichever needs more room. A width of 0 does not wrap. */
Size roomOf(const MailDialogInfo* message, float width)
{
    // Width and height are compared separately: texts of 200 by 30 and 150 by 60 give a room of
    // 200 by 60. Two empty texts give 0 by 0.
    Size room;
    for (const std::string* text : {&message->contents, &message->translationMsg})
        if (!text->empty())
        {
            const Size size = SystemLabel::measure(plainText(*text), "", fontSize, {width, 0});
            room = {std::max(room.width, size.width), std::max(room.height, size.height)};
        }
    return room;
}
} // namespace

MailDialogCell* MailDialogCell::create(MailDialogInfo* message, MailInfo* thread, int index)
{
    return createWith<MailDialogCell>(&MailDialogCell::init, message, thread, index);
}

bool MailDialogCell::init(MailDialogInfo* message, MailInfo* thread, int index)
{
    // The layout has to be loaded first, because it binds the nodes that the lines below and
    // setData use.
    loadLayout(this, "MailDialogCell", {640, 130});
    m_loadMoreLabel = CCLabelQJ::create(localText("105502"), 22);
    m_loadMoreLabel->setVerticalAlignment(VerticalAlignment::top);
    m_loadMoreLabel->setHorizontalAlignment(HorizontalAlignment::left);
    m_loadMoreLabel->setColor({117, 62, 15});
    m_loadMoreLabel->setPosition(290, 20);
    m_loadMoreLabel->setVisible(false);
    // The view looks this label up by its tag to darken it while the player pulls the list.
    addChild(m_loadMoreLabel, loadMoreTag, loadMoreTag);
    m_translateLabel2->setString(localText("105322"));
    touchesOnStage(this, 2, Swallow::no);
    setData(message, thread, index);
    return true;
}

bool MailDialogCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // In these names the first digit is the side, 1 for the player and 2 for others; a further 1
    // marks the alternative ground or arrow.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_totalNode, m_timeNode, m_timeText1)
        .as("m_cellnode1", m_own.cellnode)
        .as("m_headNode1", m_own.headNode)
        .as("m_headBGSpr1", m_own.headBGSpr)
        .as("m_contentText1", m_own.contentText)
        .as("m_cellBGSpr1", m_own.cellBGSpr)
        .as("m_cellBGSpr11", m_own.cellBGSprOther)
        .as("m_cellBGSprArrow1", m_own.cellBGSprArrow)
        .as("m_cellBGSprArrow11", m_own.cellBGSprArrowOther)
        .as("m_cellnode2", m_other.cellnode)
        .as("m_headNode2", m_other.headNode)
        .as("m_headBGSpr2", m_other.headBGSpr)
        .as("m_contentText2", m_other.contentText)
        .as("m_cellBGSpr2", m_other.cellBGSpr)
        .as("m_cellBGSpr21", m_other.cellBGSprOther)
        .as("m_cellBGSprArrow2", m_other.cellBGSprArrow)
        .as("m_cellBGSprArrow21", m_other.cellBGSprArrowOther)
        .asFamily("m_deleteBtn", m_deleteBtn)
        .MEMBERS(m_translateNode2, m_langNode2, m_translateLabel2);
}

ControlHandler MailDialogCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onTranslateClick", &MailDialogCell::onTranslateClick);
}

// The message

bool MailDialogCell::isOwn(const MailDialogInfo* message)
{
    // In a room the message's uid is that of its writer, elsewhere that of the message, so it is
    // compared in rooms only. An empty uid never counts as the player's.
    const bool isOwnInRoom =
        message->type == MailType::chatRoom && !message->uid.empty() && message->uid == player().uid;
    return message->type == MailType::sent || message->type == MailType::moderatorSent || isOwnInRoom;
}

int MailDialogCell::textHeight(const MailDialogInfo* message)
{
    // Needs no cell, so the view can size a row before the row exists.
    return static_cast<int>(roomOf(message, textWidth).height);
}

void MailDialogCell::setData(MailDialogInfo* message, MailInfo* thread, int /*index*/)
{
    m_dialogInfo = message;
    m_mailInfo = thread;
    // A cell may be filled again with another message, so both sides and the date are hidden
    // before one side is chosen.
    m_own.cellnode->setVisible(false);
    m_other.cellnode->setVisible(false);
    m_timeNode->setVisible(false);
    m_loadMoreLabel->setVisible(message->type == loadMore);
    if (message->type == loadMore)
        return;
    // Relies on m_dialogInfo being set above, since it takes the side and the date from there.
    setCellStatus(false);
    for (const Bound<Button>& button : m_deleteBtn) // a room keeps what was said
        button->setVisible(message->type != MailType::chatRoom);
    if (isOwn(message))
        showOwnMessage();
    else
        showOthersMessage();
    m_timeText1->setString(CCCommonUtils::timeStampToDate(message->createTime));
}

void MailDialogCell::setCellStatus(bool isAlternative)
{
    Side& side = isOwn(m_dialogInfo) ? m_own : m_other;
    side.cellBGSprArrow->setVisible(!isAlternative);
    side.cellBGSpr->setVisible(!isAlternative);
    side.cellBGSprArrowOther->setVisible(isAlternative);
    side.cellBGSprOther->setVisible(isAlternative);
    m_timeNode->setVisible(m_dialogInfo->showTime);
}

void MailDialogCell::showHead(Side& side, const std::string& pic, const std::string& uid, int picVer)
{
    constexpr float size = 75;
    Sprite* head = createPortrait(pic);
    // Portraits are only ever made smaller: one 150 wide is halved, one 60 wide keeps its size.
    head->setScale(std::min(size / head->getContentSize().width, 1.f));
    // Without this, the portrait of the message shown before would stay underneath.
    side.headNode->removeAllChildren();
    side.headNode->addChild(head);
    addCustomPortrait(side.headNode, uid, picVer, size);
}

/** The bubble is as wide as the text. Gives its height. */
int MailDialogCell::showText(Side& side)
{
    // The width is measured without wrapping. A text 100 wide gets a bubble of 136; one of 305 or
    // more is wrapped at 305 and gets a bubble of 352.
    const int width = static_cast<int>(roomOf(m_dialogInfo, 0).width);
    const bool isWrapped = width >= static_cast<int>(textWidth);
    side.contentText->setDimensions(isWrapped ? Size(textWidth, 0) : Size());
    side.contentText->setString(plainText(m_dialogInfo->contents));
    // The 48 are the margins above and below the text; sizeOfRow in the view adds the same number.
    const int bubble = textHeight(m_dialogInfo) + 48;
    for (Node* ground : partsOf(side.cellBGSpr, side.cellBGSprOther))
        ground->setContentSize(Size(isWrapped ? 352 : width + 36, bubble));
    side.contentText->setPositionY(side.cellBGSpr->getPositionY() - bubble / 2);
    // A text 34 high makes a bubble of 82 and no shift. One 90 high makes 138 and lifts the
    // content by 56, the amount by which the view heightens the row of an own message.
    m_totalNode->setPositionY(std::max(bubble - lowestBubble, 0));
    return bubble;
}

void MailDialogCell::showOwnMessage()
{
    m_own.cellnode->setVisible(true);
    m_translateNode2->setVisible(false);
    showHead(m_own, player().pic, player().uid, player().picVer);
    showText(m_own);
}

void MailDialogCell::showOthersMessage()
{
    m_other.cellnode->setVisible(true);
    const bool isInRoom = m_dialogInfo->type == MailType::chatRoom;
    std::string pic = m_mailInfo->pic;
    int picVer = m_mailInfo->picVer;
    const ValueDict* members = ChatController::getInstance()->m_userInfoCache;
    // In a room the portrait is that of the writer, not of the thread. If the cache doesn't know
    // the writer, the thread's picture stays, though the writer's uid is still used.
    if (const ValueDict* writer = isInRoom ? members->getDict(m_dialogInfo->uid) : nullptr)
    {
        pic = writer->getText("headPic");
        picVer = writer->getInt("headPicVer");
    }
    showHead(m_other, pic, isInRoom ? m_dialogInfo->uid : m_mailInfo->fromUid, picVer);

    const std::string& translation = m_dialogInfo->translationMsg;
    const bool isForeign = m_dialogInfo->fromUid != player().uid;
    m_translateNode2->setVisible(isForeign);
    // The translation comes up by itself only if the setting is on, the message is another's in a
    // different language, and the translation exists and differs from the text.
    if (!checkSameLangBySystem(m_dialogInfo->originalLang) && GlobalData::shared()->mailTranslateOn &&
        isForeign && !translation.empty() && translation != m_dialogInfo->contents)
        m_dialogInfo->showOriginal = false;
    // This writes the original text first; showTranslation then puts in the one that showOriginal
    // asks for.
    const int bubble = showText(m_other);
    showTranslation(!m_dialogInfo->showOriginal);
    if (!isForeign)
        return;
    // Makes room for the language button under the text. showText sets the position outright each
    // time, so the 20 don't add up when the cell is filled again.
    m_other.contentText->moveBy(0, 20);
    m_translateNode2->setPositionY(m_other.cellBGSpr->getPositionY() - bubble + 25);
}

/** All kinds of Chinese are one. */
bool MailDialogCell::checkSameLangBySystem(const std::string& code)
{
    const std::string language = LocalController::shared()->getLanguageFileName();
    const bool isChinese = code.find("zh") != std::string::npos && language.find("zh") != std::string::npos;
    // A message without a language code counts as being in the player's language. "zh-Hant"
    // matches any language name with "zh" in it.
    return isChinese || code.empty() || code == language;
}

// Touches

bool MailDialogCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The row for older messages has no touches of its own, and parts of a cell that the list cuts
    // off must not react.
    if (isOwn(m_dialogInfo) || m_dialogInfo->type == loadMore || !isTouchUnclipped(this, touch))
        return false;
    return isTouchInside(m_other.headBGSpr, touch) ||
           (m_translateNode2->isVisible() && isTouchInside(m_langNode2, touch));
}

void MailDialogCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved further than this was scrolling the list, not tapping.
    if (movedY(touch) > 30)
        return;
    if (isTouchInside(m_other.headBGSpr, touch))
    {
        // In a room the menu is about the writer of this message, elsewhere about the partner of
        // the whole thread.
        const bool isInRoom = m_dialogInfo->type == MailType::chatRoom;
        PlayerInfoBtnPopUpView* menu =
            PlayerInfoBtnPopUpView::create(isInRoom ? m_dialogInfo->fromName : m_mailInfo->senderName);
        if (!menu)
            return;
        menu->InitCommonBtns(isInRoom ? m_dialogInfo->fromName : m_mailInfo->fromName,
                             isInRoom ? m_dialogInfo->uid : m_mailInfo->fromUid, false);
        openPopup(menu);
    }
    else if (m_translateNode2->isVisible() && isTouchInside(m_langNode2, touch))
    {
        // A tap goes back to the original if the translation is shown. Otherwise it shows the
        // translation, or asks the controller for one if there is none yet.
        if (m_translationShown)
            showTranslation(false);
        else if (m_dialogInfo->translationMsg.empty())
            MailController::getInstance()->addLocalTranslate(m_dialogInfo);
        else
            showTranslation(true);
    }
}

/** The bubble has room for the longer one. */
void MailDialogCell::showTranslation(bool isTranslated)
{
    m_translationShown = isTranslated;
    // Kept in the message too, because the cell may show another one later.
    m_dialogInfo->showOriginal = !isTranslated;
    m_translateLabel2->setString(isTranslated ? localText("105321", {m_dialogInfo->originalLang})
                                              : localText("105322"));
    m_other.contentText->setString(
        plainText(isTranslated ? m_dialogInfo->translationMsg : m_dialogInfo->contents));
}

/** The layout's name for the button that deletes the message. */
void MailDialogCell::onTranslateClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Messages of a saved thread can't be deleted; the player gets a hint instead.
    if (m_mailInfo->save != 0)
        return hint("105575");
    MailController::getInstance()->removeMailDialog(m_mailInfo->uid, m_dialogInfo->uid,
                                                    std::to_string(m_dialogInfo->type));
}
