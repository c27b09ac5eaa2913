#include "Ext/ChatService/ChatServiceGlintbox.h"

#include "engine/base/Log.h"

void ChatServiceGlintbox::showChatActivityFrom2dx()
{
    PENDING();
}

void ChatServiceGlintbox::showChannelListFrom2dx(bool /*flag*/)
{
    PENDING();
}

void ChatServiceGlintbox::exitChatActivityFrom2dx()
{
    PENDING();
}

void ChatServiceGlintbox::stopReturnToChat()
{
    PENDING();
}

void ChatServiceGlintbox::disableChatInputView()
{
    PENDING();
}

void ChatServiceGlintbox::postUIShow()
{
    PENDING();
}

void ChatServiceGlintbox::flyHint(const std::string& /*icon*/, const std::string& /*title*/,
                                  const std::string& /*text*/, float /*duration*/, float /*y*/,
                                  bool /*useDefault*/)
{
    PENDING();
}

void ChatServiceGlintbox::flySystemUpdateHint(double /*remaining*/, bool /*isCountdown*/, bool /*showAtOnce*/,
                                              const std::string& /*text*/, const std::string& /*icon*/)
{
    PENDING();
}

void ChatServiceGlintbox::setCurrentUserId(const std::string& /*uid*/)
{
    PENDING();
}

void ChatServiceGlintbox::initDatabase()
{
    PENDING();
}

void ChatServiceGlintbox::setPlayerInfo()
{
    PENDING();
}

void ChatServiceGlintbox::setPlayerAllianceInfo(const std::string& /*abbr*/,
                                                const std::string& /*allianceId*/, int /*rank*/,
                                                bool /*isFirstJoin*/)
{
    PENDING();
}

void ChatServiceGlintbox::resetPlayerIsInAlliance()
{
    PENDING();
}

void ChatServiceGlintbox::resetPlayerFirstJoinAlliance()
{
    PENDING();
}

void ChatServiceGlintbox::onPlayerChanged()
{
    PENDING();
}

void ChatServiceGlintbox::notifySearchedUserInfo(int /*index*/)
{
    PENDING();
}

void ChatServiceGlintbox::setGameLanguage()
{
    PENDING();
}

void ChatServiceGlintbox::notifyChangeLanguage()
{
    PENDING();
}

void ChatServiceGlintbox::setAutoTranlateEnable()
{
    PENDING();
}

std::string ChatServiceGlintbox::getChannelInfo()
{
    PENDING();
    return {};
}

void ChatServiceGlintbox::postChannelNoMoreData(int /*channel*/, bool /*noMore*/)
{
    PENDING();
}

bool ChatServiceGlintbox::isStickMsg(const std::string& /*msg*/)
{
    PENDING();
    return false;
}

void ChatServiceGlintbox::setGlobalMailCount(int /*saved*/, int /*studio*/, int /*fight*/, int /*mod*/)
{
    PENDING();
}

void ChatServiceGlintbox::setIsNewMailListEnable(bool /*enabled*/)
{
    PENDING();
}

void ChatServiceGlintbox::setMailNewUIEnable(bool /*enabled*/)
{
    PENDING();
}

void ChatServiceGlintbox::postNoMoreMessage(int /*channelType*/)
{
    PENDING();
}

void ChatServiceGlintbox::notifyMailDataIndex(int /*index*/, bool /*isFromSync*/)
{
    PENDING();
}

void ChatServiceGlintbox::postMailUpdate(const std::string& /*data*/)
{
    PENDING();
}

void ChatServiceGlintbox::handleGetNewMailMsg(const std::string& /*info*/)
{
    PENDING();
}

void ChatServiceGlintbox::setMailSave(const std::string& /*uid*/, int /*type*/, int /*saved*/)
{
    PENDING();
}

void ChatServiceGlintbox::setMailRewardStatus(const std::string& /*uid*/, int /*type*/)
{
    PENDING();
}

void ChatServiceGlintbox::deleteMail(const std::string& /*uid*/, int /*channelType*/, int /*type*/)
{
    PENDING();
}

void ChatServiceGlintbox::notifyUserUids(const std::string& /*uids*/, const std::string& /*lastUpdateTimes*/)
{
    PENDING();
}

void ChatServiceGlintbox::setChannelMemberArray(int /*channelType*/, const std::string& /*roomId*/,
                                                const std::string& /*memberUids*/,
                                                const std::string& /*roomName*/)
{
    PENDING();
}

void ChatServiceGlintbox::postIsChatRoomMemberFlag(const std::string& /*roomId*/, bool /*isMember*/)
{
    PENDING();
}

void ChatServiceGlintbox::setChatRoomFounder(const std::string& /*roomId*/, const std::string& /*founderUid*/)
{
    PENDING();
}

void ChatServiceGlintbox::deleteUserMail(const std::string& /*fromUid*/)
{
    PENDING();
}

void ChatServiceGlintbox::setMailInfo(const std::string& /*fromUid*/, const std::string& /*mailUid*/,
                                      const std::string& /*fromName*/, int /*type*/)
{
    PENDING();
}

void ChatServiceGlintbox::notifyMessageIndex(int /*index*/, const std::string& /*channelId*/,
                                             const std::string& /*customName*/, bool /*isModerator*/)
{
    PENDING();
}

void ChatServiceGlintbox::updateChannelMemberArray(int /*channelType*/, const std::string& /*roomId*/,
                                                   const std::string& /*uids*/, bool /*add*/)
{
    PENDING();
}

void ChatServiceGlintbox::deleteChatRoom(const std::string& /*roomId*/)
{
    PENDING();
}

void ChatServiceGlintbox::postMailDealStatus(const std::string& /*mailUid*/)
{
    PENDING();
}

void ChatServiceGlintbox::showMemberSelectorFrom2dx()
{
    PENDING();
}

void ChatServiceGlintbox::showChatInputView()
{
    PENDING();
}

void ChatServiceGlintbox::hideChatInputView()
{
    PENDING();
}

void ChatServiceGlintbox::enableChatInputView()
{
    PENDING();
}

std::string ChatServiceGlintbox::getChatInputText()
{
    PENDING();
    return {};
}

void ChatServiceGlintbox::setSendMessageListener(ChatServiceMessageListener* /*listener*/)
{
    PENDING();
}

std::string ChatServiceGlintbox::getMailLastUpdateTime()
{
    PENDING();
    return {};
}

void ChatServiceGlintbox::postChannelInfo(const std::string& /*info*/)
{
    PENDING();
}

void ChatServiceGlintbox::notifyUserInfo(int /*index*/)
{
    PENDING();
}

void ChatServiceGlintbox::setDisableLang(const std::string& /*languages*/)
{
    PENDING();
}

void ChatServiceGlintbox::onJoinAnnounceInvitationSuccess()
{
    PENDING();
}
