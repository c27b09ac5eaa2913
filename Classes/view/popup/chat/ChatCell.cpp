/*
 * Draws one chat message as a row that can be reused for another. init remembers the measures of
 * the fresh layout, and setData then runs for each message: it restores those measures, fills in
 * sender, text, time and side, works out the bubble's height, and finally moves the upper parts up
 * by the growth. Text heights and the time caption are stored in the message itself, so a row that
 * shows it again need not work them out. The order in setData matters, since later steps read what
 * earlier ones have placed.
 */
#include "view/popup/chat/ChatCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr float textWidth = 450;
constexpr float textWidthBesideButton = 380;
constexpr int portraitSize = 80;
/** The base row leaves this much less than `ChatCell::baseTextHeight` for the text. */
constexpr float textRoom = 45;

bool isOwn(const ChatInfo& message)
{
    return message.senderUid == player().uid;
}

float heightOf(const std::string& text)
{
    return ChatCell::getTextDimension(text).height;
}

/** A call to a sea monster bears only the monster's id. */
std::string wordsOf(const ChatInfo& message)
{
    return message.post == ChatInfo::rallyCall ? localText("7100270") + " " + localText("7100271")
                                               : message.msg;
}

/** Today's messages tell the hour only. */
std::string timeText(int time)
{
    constexpr size_t dateLength = 10;
    const std::string text = CCCommonUtils::timeStampToDHM(time);
    const std::string today = CCCommonUtils::timeStampToDHM(serverTime());
    // Two times fall on the same day when their first ten characters agree.
    const bool isToday = text.compare(0, dateLength, today, 0, dateLength) == 0;
    return isToday ? CCCommonUtils::timeStampToHour(time) : text;
}
} // namespace

ChatCell* ChatCell::create(int type, int index, Node* /*parent*/, const std::string& allianceId)
{
    return createWith<ChatCell>(&ChatCell::init, type, index, allianceId);
}

bool ChatCell::init(int type, int index, const std::string& allianceId)
{
    loadLayout(this, "ChatCell", {640, 130});
    // From here to the button's grounds the untouched layout is recorded. It has to happen before
    // setData, which moves and resizes these parts.
    m_bgSize = m_chatBG->getContentSize();
    m_timeNodeY = static_cast<int>(m_timeNode->getPositionY());
    m_namePos = m_nameLabel->getPosition();
    m_vipPos = m_vipLabel->getPosition();
    m_translatePos = m_translateNode->getPosition();
    m_msgLabelY = static_cast<int>(m_msgLabel->getPositionY());
    m_msgDimensions = m_msgLabel->getDimensions();
    m_joinSize = m_joinBtn->getPreferredSize();
    m_joinPos = m_joinBtn->getPosition();
    // showJoinButton may put a report picture on this button, so the original grounds are kept for
    // restoring it.
    for (const unsigned state : {ControlState::normal, ControlState::highlighted, ControlState::disabled})
        m_joinGrounds[state] = m_joinBtn->getBackgroundSpriteForState(state);

    m_vipLabel->setFntFile("pve_fnt_title.fnt");
    m_vipLabel->setScale(0.7f);
    // Both badges must exist before setData, because clear hides them and grow moves them. They
    // are made in code and hung in m_msgNode, so that they share the name's coordinates and shift
    // with the bubble.
    m_modIcon = CCLoadSprite::createSprite("mod.png");
    m_gmIcon = CCLoadSprite::createSprite("gm.png");
    for (Node* badge : partsOf(m_modIcon, m_gmIcon))
    {
        badge->setAnchorPoint({0, 0.5f});
        badge->setVisible(false);
        m_msgNode->addChild(badge);
    }
    m_translateBtn->setTouchPriority(2);
    m_joinBtn->setTouchPriority(2);
    touchesOnStage(this, 2, Swallow::no);
    setData(type, index, allianceId);
    return true;
}

bool ChatCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_userNode, m_picNode, m_nameLabel, m_msgNode, m_msgLabel, m_vipLabel, m_timeLabel,
                 m_touchNode1, m_touchNode2, m_timeNode, m_left, m_right, m_chatBG, m_sysBG, m_translateNode,
                 m_translateLabel, m_translateBtn, m_langNode, m_joinBtn, m_noticeBG, m_noticeleft,
                 m_noticeright);
}

void ChatCell::setData(int type, int index, const std::string& allianceId)
{
    // The index is not checked here, so the caller must give one that lies within the channel's
    // list.
    ChatInfo& message = ChatController::getInstance()->messagesOf(type)[index];
    m_type = type;
    m_index = index;
    // The index may point to another message once the list changes; the id still tells which one
    // this row shows.
    m_messageId = message.id;
    m_allianceId = allianceId;
    // A reused row still carries the last message's positions, badges and button, so everything is
    // reset before anything is shown.
    clear();
    showSender(message);
    showText(message);
    message.isNew = false;
    showTime(message);
    showSide(message);

    float height = m_bgSize.height;
    // The comment board measures the label as showText has just filled it, so this cannot move
    // above showText. Other channels use the taller of text and translation, which keeps the
    // height steady when the two are switched.
    const float needed =
        type == ChatInfo::commentBoard ? m_msgLabel->getContentSize().height : textHeight(message);
    // A text of 50 or less keeps the layout's height. Above that the bubble gains whatever exceeds
    // 45: a text 80 high adds 35.
    if (needed > baseTextHeight)
        height += needed - textRoom;
    showGround(message, height);
    showJoinButton(message);
    // Comes last, since it overrides the label's size and the heights set by the steps before.
    grow(height);
}

void ChatCell::clear()
{
    // The portrait or flag is added anew for each message, so the old one has to go or they would
    // pile up.
    m_picNode->removeAllChildren();
    // Positions are restored here because grow returns early for a row of base height and would
    // leave those of a taller message.
    m_nameLabel->setPosition(m_namePos);
    m_vipLabel->setPosition(m_vipPos);
    m_translateNode->setPosition(m_translatePos);
    m_msgLabel->setPositionY(static_cast<float>(m_msgLabelY));
    m_timeNode->setPositionY(static_cast<float>(m_timeNodeY));
    m_vipLabel->setString("");
    m_msgLabel->setString(""); // or the old text would be laid out for the new size
    // The 5 is the number of nodes that follow and has to change with the list.
    CCCommonUtils::setNodeShow(false, 5, m_modIcon.getObject(), m_gmIcon.getObject(), m_joinBtn.getObject(),
                               m_noticeright.getObject(), m_noticeleft.getObject());
}

// The sender

void ChatCell::showSender(const ChatInfo& message)
{
    // The sheet is loaded before showFlag or the portrait asks for pictures by name.
    if (m_type == ChatInfo::commentBoard)
        loadSheets({205});
    // On the comment board, chatType 2 marks a comment shown under an alliance's flag; the same
    // value in other channels still gives a portrait.
    const bool isByAlliance = m_type == ChatInfo::commentBoard && message.chatType == 2;
    if (isByAlliance)
        showFlag(message);
    else
    {
        const bool hasPicture = !message.senderPic.empty() && message.senderPic != "0";
        const char* unknown = m_type == ChatInfo::allianceChat ? "hero_xiao" : "g044";
        Sprite* portrait = CCLoadSprite::createSprite(hasPicture ? plainLine(message.senderPic) + ".png"
                                                                 : std::string(unknown) + ".png");
        m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(portrait, portraitSize));
        addCustomPortrait(m_picNode, message.senderUid, message.senderPicVer, portraitSize);
    }
    showName(message);
}

void ChatCell::showFlag(const ChatInfo& message)
{
    AllianceFlagPar* flag =
        AllianceFlagPar::create(AllianceInfo::getFlagPicture(plainLine(message.senderPic)));
    flag->setScale(0.4f);
    m_picNode->addChild(flag);
}

void ChatCell::showName(const ChatInfo& message)
{
    const bool isChat = m_type != ChatInfo::commentBoard;
    if (isChat && message.vip > 0)
    {
        m_vipLabel->setString(localText("103001", {std::to_string(message.vip)}));
        // The name starts 10 beyond the scaled VIP text: at x 100, with width 80 and a scale of
        // 0.5, it starts at 150. Without VIP it stays where clear put it.
        m_nameLabel->setPositionX(m_vipLabel->getPositionX() +
                                  m_vipLabel->getContentSize().width * m_vipLabel->getOriginScaleX() + 10);
    }
    const std::string name =
        message.asn.empty() ? message.senderName : "(" + message.asn + ") " + message.senderName;
    m_nameLabel->setString(plainLine(name, 28));
    // Must follow the name's text and position, from which the badge takes its place.
    if (isChat)
        showBadge(message.gmFlag);
}

void ChatCell::showBadge(int gmFlag)
{
    constexpr int gameMaster = 3;
    // Flags 2, 4 and 5 share one sprite whose picture is swapped; 3 has a sprite of its own. Any
    // other flag gives no badge and the ordinary brown name.
    const char* moderatorPicture = gmFlag == 2   ? "mod.png"
                                   : gmFlag == 4 ? "smod.png"
                                   : gmFlag == 5 ? "tmod.png"
                                                 : nullptr;
    Sprite* badge = gmFlag == gameMaster ? m_gmIcon.getObject() : nullptr;
    Color3B color{111, 26, 0};
    if (gmFlag == gameMaster)
        color = {33, 111, 169};
    else if (moderatorPicture)
    {
        badge = m_modIcon;
        badge->setDisplayFrame(CCLoadSprite::loadResource(moderatorPicture));
        color = {65, 119, 41};
    }
    // Set even without a badge, as a reused row may still have the colour of a game master or
    // moderator.
    m_nameLabel->setColor(color);
    if (!badge)
        return;
    badge->setVisible(true);
    // The badge follows the name by 10: a name at x 150 that is 90 wide puts it at 250.
    badge->setPosition(m_nameLabel->getPositionX() + m_nameLabel->boundingBox().size.width + 10,
                       m_nameLabel->getPositionY());
}

// The text

Size ChatCell::getTextDimension(const std::string& text)
{
    // An empty text is measured with a sample word, so it reports the height of one line but a
    // width of 0.
    const bool isEmpty = text.empty() || text == "\n";
    const Size size =
        SystemLabel::measure(isEmpty ? "sample" : plainText(text), "Helvetica", 20, {textWidth, 0});
    return {isEmpty ? 0 : size.width, size.height};
}

float ChatCell::textHeight(ChatInfo& message)
{
    // A height of 0 means not measured yet. A text that changes after measuring needs its height
    // set back to 0, or the row keeps the old size.
    if (message.textHeight == 0)
        message.textHeight = heightOf(wordsOf(message));
    if (message.translationHeight == 0 && !message.translationMsg.empty())
        message.translationHeight = heightOf(message.translationMsg);
    return std::max(message.textHeight, message.translationHeight);
}

/** All kinds of Chinese are one. */
bool ChatCell::checkSameLangBySystem(const std::string& language)
{
    const std::string own = LocalController::shared()->getLanguageFileName();
    // Any two names containing "zh" count as one language, so "zh_CN" matches "zh_TW". An empty
    // language also counts as the player's own.
    const bool isChinese = language.find("zh") != std::string::npos && own.find("zh") != std::string::npos;
    return isChinese || language.empty() || language == own;
}

// Decides which text shows. A player's own message and one without a translation always appear as
// written. Outside the kingdom channel the translation switch, the player's settings for single
// languages and a matching language can each force the original too. Only after that does the
// message's own isShowOriginal count.
bool ChatCell::showsOriginal(const ChatInfo& message) const
{
    if (isOwn(message) || message.translationMsg.empty())
        return true;
    if (m_type != ChatInfo::kingdomChat)
    {
        // A stored entry for the language, whatever its text, means that the player does not want
        // it translated.
        const bool isWanted =
            message.originalLang.empty() ||
            UserDefaults::shared()->getText("LanguageTranslation.set." + message.originalLang).empty();
        if (!GlobalData::shared()->chatTranslateOn || !isWanted ||
            checkSameLangBySystem(message.originalLang))
            return true;
    }
    return message.isShowOriginal;
}

void ChatCell::showText(const ChatInfo& message)
{
    bool canTranslate = !isOwn(message) && message.post != ChatInfo::rallyCall;
    // The comment board is stricter: it offers the button only when there is already a translation
    // that differs from the original, in a foreign language and with translation switched on.
    if (m_type == ChatInfo::commentBoard)
        canTranslate = canTranslate && !checkSameLangBySystem(message.originalLang) &&
                       GlobalData::shared()->chatTranslateOn && !message.translationMsg.empty() &&
                       message.translationMsg != message.msg;
    m_translateNode->setVisible(canTranslate);
    // Height 0 lets the label grow with its text, and the width is the one getTextDimension
    // measures with. It also undoes the narrower box that showJoinButton may have left.
    m_msgLabel->setDimensions({textWidth, 0});
    if (showsOriginal(message))
        showOriginal(message);
    else
        showTranslation(message);
}

void ChatCell::showOriginal(const ChatInfo& message)
{
    m_translateLabel->setString(localText("105322"));
    m_msgLabel->setString(plainText(wordsOf(message)));
    m_isOriginal = true;
}

void ChatCell::showTranslation(const ChatInfo& message)
{
    m_translateLabel->setString(
        textWithNames("105321", {withoutMarkup(plainLine(message.originalLang, 10))}));
    m_msgLabel->setString(plainText(message.translationMsg));
    m_isOriginal = false;
}

/** Decided once for each message, when it is first seen. */
void ChatCell::showTime(ChatInfo& message)
{
    const ChatController* chat = ChatController::getInstance();
    if (!message.showTextReady)
    {
        const ChatInfos& messages = ChatController::getInstance()->messagesOf(m_type);
        // The time is left out when the message comes less than the interval after its neighbour
        // at the index before. With an interval of 300, a gap of 200 hides it and one of 400 shows
        // it. The first message has no such neighbour and gets a time.
        const bool followsSoon =
            m_index > 0 && message.time - messages[m_index - 1].time < chat->m_timeLabelInterval;
        message.showText = followsSoon ? "" : timeText(message.time);
        message.showTextReady = true;
    }
    m_timeLabel->setString(message.showText);
    m_timeNode->setVisible(!message.showText.empty());
}

// The bubble

void ChatCell::showSide(const ChatInfo& message)
{
    const bool isNotice = m_type == ChatInfo::kingdomChat && message.post == ChatInfo::notice;
    bool isAtRight = isOwn(message);
    // On the comment board the side depends on the alliance, not the writer: comments from the
    // player's own alliance stand at the right, whoever wrote them.
    if (m_type == ChatInfo::commentBoard)
        isAtRight = player().isInAlliance() && message.senderAllianceId == player().allianceInfo.uid;
    m_userNode->setPositionX(isAtRight ? 510 : 0);
    m_msgNode->setPositionX(isAtRight ? -102 : 0);
    // Only a player's own words get the ordinary tail and only kingdom notices the notice tail;
    // other posts have none.
    const bool hasTail = message.post == ChatInfo::ownWords;
    m_left->setVisible(hasTail && !isAtRight);
    m_right->setVisible(hasTail && isAtRight);
    m_noticeleft->setVisible(isNotice && !isAtRight);
    m_noticeright->setVisible(isNotice && isAtRight);
}

void ChatCell::showGround(const ChatInfo& message, float height)
{
    // The system bubble is the fallback, which also takes notices outside the kingdom channel.
    NineSprite* ground = m_sysBG;
    if (message.post == ChatInfo::ownWords)
        ground = m_chatBG;
    else if (m_type == ChatInfo::kingdomChat && message.post == ChatInfo::notice)
        ground = m_noticeBG;
    const Size size(m_bgSize.width, height);
    for (Node* one : partsOf(m_chatBG, m_sysBG, m_noticeBG))
    {
        one->setVisible(one == ground);
        // The hidden grounds are resized too, so all three have the row's present size.
        one->setContentSize(size);
    }
    m_touchNode1->setContentSize(size);
}

void ChatCell::showJoinButton(const ChatInfo& message)
{
    // One button serves two purposes: an invitation in the kingdom channel, for players without an
    // alliance, and a shared battle or scout report in the alliance channel. For other messages it
    // stays hidden, as clear left it.
    const bool isInvitation = m_type == ChatInfo::kingdomChat && message.post == ChatInfo::allianceShare &&
                              !player().isInAlliance();
    const bool isReport =
        m_type == ChatInfo::allianceChat && player().isInAlliance() &&
        (message.post == ChatInfo::battleReportShare || message.post == ChatInfo::scoutReportShare);
    if (!isInvitation && !isReport)
        return;
    m_joinBtn->setVisible(true);
    if (isReport)
        CCCommonUtils::setButtonSprite(m_joinBtn, "mail_battlereport.png");
    else
        for (const auto& [state, ground] : m_joinGrounds)
            m_joinBtn->setBackgroundSpriteForState(ground, state);
    CCCommonUtils::setButtonTitle(m_joinBtn, isReport ? "" : localText("115262"));
    m_joinBtn->setPreferredSize(isReport ? Size(94, 49) : m_joinSize);
    m_joinBtn->setPosition(isReport ? Point(547, 49) : m_joinPos);
    // The text becomes narrower, 380 instead of 450, to leave room for the button.
    m_msgLabel->setDimensions({textWidthBesideButton, baseTextHeight});
}

/** What hangs from the upper edge goes up with it. */
void ChatCell::grow(float height)
{
    const float growth = height - m_bgSize.height;
    // At base height the positions from clear are already right, and the label keeps the size that
    // showText or showJoinButton gave it.
    if (growth == 0)
        return;
    m_timeNode->setPositionY(static_cast<float>(m_timeNodeY) + growth);
    // The badges take the name's height, since showBadge placed them level with it before the
    // growth was known.
    for (Node* node : partsOf(m_nameLabel, m_modIcon, m_gmIcon))
        node->setPositionY(m_namePos.y + growth);
    m_vipLabel->setPositionY(m_vipPos.y + growth);
    m_translateNode->setPositionY(m_translatePos.y + growth);
    // Positions are counted from the layout's values and not from the present ones, so repeated
    // calls do not add up.
    m_msgLabel->setPositionY(static_cast<float>(m_msgLabelY) + growth);
    m_msgLabel->setDimensions({m_msgDimensions.width, m_msgDimensions.height + growth});
}
