/*
 * Shows the player short notices and clears state left from an earlier log-in. A notice becomes a
 * FlyHint, a system update handed to Lua, a dialog or a label floating on a parent node. For a
 * log-in, resetData marks parsing as begun, drops alliance and chat state, tells the chat window
 * about it, and empties the personal caches only while initFinished is still false. What it
 * empties lives in shared controllers and GlobalData, so other code sees the change at once.
 */
#include "Ext/CCCommonUtils.h"

#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/NumberLists.h"
#include "Net/command/RecordCommands.h"
#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/GuideController.h"
#include "controller/LuaController.h"
#include "controller/MailController.h"
#include "controller/PortActController.h"
#include "controller/TimerController.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>

// Messages to the player, and what a new log-in forgets

void CCCommonUtils::flyHint(const std::string& icon, const std::string& title, const std::string& content,
                            float duration, float verticalOffset, bool centre, float heightRatio,
                            const std::string& mailId, int iconSizeKind)
{
    LOG_INFO("CCCommonUtils::flyHint");
    FlyHint* hint = FlyHint::create(icon, title, content, duration, verticalOffset, false, iconSizeKind);
    if (!hint)
        return;
    // Centring wins over heightRatio, and with neither the hint stays where create put it. In a
    // 640 x 1136 window centring gives (320, 668), and a ratio of 0.25 gives (320, 284).
    const Size window = Director::shared()->getWinSize();
    if (centre)
        hint->setPosition(window.width / 2, window.height / 2 + 100);
    else if (heightRatio > 0)
        hint->setPosition(window.width / 2, window.height * heightRatio);
    // The hint is tied to a mail only while the chat is not on screen.
    if (!mailId.empty() && !ChatServiceGlintbox::isChatShowing)
        hint->setMailId(mailId);
}

// Differs from flyHint in passing true for the sixth argument of create and 0 as the icon size
// kind. The position is left to create, and the last parameter has no effect.
void CCCommonUtils::flyHintWithDefault(const std::string& icon, const std::string& title,
                                       const std::string& content, float duration, float verticalOffset,
                                       int /*kind*/)
{
    FlyHint::create(icon, title, content, duration, verticalOffset, true, 0);
}

void CCCommonUtils::flySystemUpdateHint(double endTime, bool isLogin, const std::string& tip,
                                        FlyHintType type, const std::string& icon)
{
    LuaController::getInstance()->addSystemUpdate(endTime, isLogin, tip, type, icon);
}

// Opens a dialog rather than a moving text, so colour and size have no effect. While a guide runs
// the text is dropped, not kept for later.
void CCCommonUtils::flyText(const std::string& text, const Color3B& /*color*/, float /*size*/)
{
    if (!GuideController::share()->hasGuide())
        YesNoDialog::showYesDialog(text);
}

void CCCommonUtils::flyTextOnParent(const std::string& text, Node* parent, const Point& position,
                                    const Color3B& color, FloatingTypeEnum type, int fontSize)
{
    if (!parent)
    {
        // Without a parent the text goes through flyText, so position, type and font size are lost
        // and a running guide suppresses it.
        flyText(text, color);
        return;
    }
    CCFloatingText* floating = CCFloatingText::create(text, fontSize);
    if (!floating)
        return;
    // Colour, type and position are set before startAnimation, so the label is complete when it
    // begins to move.
    floating->setColor(color);
    floating->setFloatingType(type);
    floating->setPosition(position);
    parent->addChild(floating);
    floating->startAnimation();
}

void CCCommonUtils::flyUiResText(const std::string& text, Node* parent, const Point& position,
                                 const Color3B& color, FloatingTypeEnum type, int fontSize)
{
    flyTextOnParent(text, parent, position, color, type, fontSize);
}

void CCCommonUtils::recordStep(const std::string& step)
{
    if (!step.empty())
        (new GuideRecordCommand(step))->sendAndRelease();
}

// Compares whole numbers, not text: with "12,30" the id 12 is open but 1 is not. An empty match
// means closed.
bool CCCommonUtils::isBtnOpen(int id)
{
    return std::ranges::count(numbersOf(GlobalData::shared()->playerInfo.openedSystem, ","), id) > 0;
}

/** What was said while nobody listened is missing between the messages: they are asked for anew. */
static void forgetMessages()
{
    ChatController* chat = ChatController::getInstance();
    // The flags return to true together with the emptied lists; a false one left behind would say
    // that nothing older is to be had.
    chat->m_hasMoreCountry = true;
    chat->m_hasMoreAlliance = true;
    chat->m_countryList.clear();
    chat->m_allianceList.clear();
    chat->m_lastAllianceMsg.seqId = 0;
}

// Runs from resetData only before the game has finished its first start. The stages and mail
// batches are emptied in place, so their pointers stay valid for other holders.
static void forgetFormerPlayer()
{
    GlobalData::shared()->friendsInfo.clear();
    GlobalData::shared()->invitedFriends.clear();
    ChatServiceGlintbox::m_curSendChatIndex = 0;
    ChatServiceGlintbox::m_curSendMailIndex = 0;
    ChatServiceGlintbox::m_curAllianceMemberIndex = 0;
    ChatServiceGlintbox::m_curUserInfoIndex = 0;
    ChatController::getInstance()->m_commentList.clear();
    ChatController::getInstance()->m_chatMsgStage->clear();
    ChatController::getInstance()->m_userInfoStage->clear();
    MailController::getInstance()->mailMsgBatches->clear();
    MailController::getInstance()->mailDataBatches->clear();
    PortActController::getInstance()->m_dailyRewards.clear();
    PortActController::getInstance()->m_timeRewards.clear();
    AllianceManager::getInstance()->clearEvents();
}

static void tellChatWindow()
{
    ChatServiceGlintbox::resetPlayerIsInAlliance();
    ChatServiceGlintbox::onPlayerChanged();
    ChatServiceGlintbox::notifyChangeLanguage();
    // Takes back the "no more data" mark of these channels, in step with the flags that
    // forgetMessages has just set to true.
    for (const int channel : {0, 2, 3})
        ChatServiceGlintbox::postChannelNoMoreData(channel, false);
}

/** No push is heard in the background: the player may come back without his alliance, or in another one. */
static void forgetFormerAlliance(ValueDict* data)
{
    AllianceInfo& alliance = AllianceInfo::own();
    const ValueDict* told = CCCommonUtils::castDict(data)->dict("alliance");
    // Nothing is dropped when there was no alliance or it is still the same one. With own uid
    // "a1", a told uid of "a2" or an empty one leads to the reset.
    if (alliance.uid.empty() || alliance.uid == told->getText("uid"))
        return;
    alliance.reset();
    AllianceManager::getInstance()->clearEvents();
}

void CCCommonUtils::resetData(ValueDict* data)
{
    GlobalData* game = GlobalData::shared();
    game->initParsing = true;
    game->harvestEffectName.clear();
    game->fortSkillEffectName.clear();
    // The comparison that follows reads the uid of AllianceInfo::own(), not this id.
    game->playerInfo.setAllianceId("");
    forgetFormerAlliance(data);
    AllianceManager::getInstance()->forgetNews();
    AllianceManager::getInstance()->forgetWaitingHelps();
    forgetMessages();
    tellChatWindow();
    // A player who is in the game already goes on with what his screens hold.
    if (!game->initFinished)
        forgetFormerPlayer();
    ActivityController::getInstance()->m_ckfNeedLeave = 0;
    // The returned pointer is dropped; the call counts for what getInstance itself does.
    TimerController::getInstance();
    UserDefaults::shared()->setText("alliance_member_btn_status", "");
}
