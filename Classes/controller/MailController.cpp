#include "controller/MailController.h"

#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "engine/base/Log.h"

MailController* MailController::getInstance()
{
    static auto* instance = new MailController();
    return instance;
}

void MailController::stageMailData(ValueArray* mails, bool isFromSync)
{
    const int index = getCurNotifyMailDataIndex();
    mailDataBatches->set(index, mails);
    ChatServiceGlintbox::notifyMailDataIndex(index, isFromSync);
    setCurNotifyMailDataIndex(index + 1);
}

void MailController::addMail(ValueDict* /*mail*/, bool /*isReadContent*/, bool /*post*/, float /*delay*/)
{
    PENDING();
}

bool MailController::isMailFull(int /*box*/)
{
    PENDING();
    return false;
}

bool MailController::sendMail(const std::string& /*toName*/, const std::string& /*title*/,
                              const std::string& /*contents*/, const std::string& /*allianceId*/,
                              const std::string& /*mailUid*/, bool /*getUnread*/, int /*type*/,
                              const std::string& /*thanksUid*/, bool /*flag*/)
{
    PENDING();
    return false;
}

void MailController::clearOpMails()
{
    PENDING();
}

void MailController::showMailTips(const std::string& /*mailId*/)
{
    PENDING();
}

void MailController::showMailPopupFromAnroid(MailInfo* /*mail*/)
{
    PENDING();
}

int MailController::getNewMailUnreadNum()
{
    PENDING();
    return 0;
}

void MailController::setNewMailUnreadNum(int /*count*/)
{
    PENDING();
}

bool MailController::getIsNewMailUIEnable()
{
    PENDING();
    return false;
}

void MailController::setIsNewMailUIEnable(bool /*enabled*/)
{
    PENDING();
}

ValueArray* MailController::getSortMailByTime(ValueArray* /*uids*/)
{
    PENDING();
    return nullptr;
}

void MailController::endRemoveAllOpMails(ValueDict* /*counts*/)
{
    PENDING();
}

void MailController::endRewardAllOpMails()
{
    PENDING();
}

void MailController::refreshMailContent(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshMailContent(const std::string& /*uid*/, const std::string& /*text*/)
{
    PENDING();
}

void MailController::refreshMailDialogContent(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshGeneralTrainConten(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshDetectContent(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshOcupyContnet(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshDiGongContnet(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshExploreContnet(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshAllianceInviteContnet(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshAllianceApplyContnet(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshAllianceKickOutContent(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshRefuseAllApplyContent(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshInviteTeleportContent(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshWorldBossConten(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshHoldZone(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::refreshDragonAction(const std::string& /*uid*/, ValueDict* /*content*/)
{
    PENDING();
}

void MailController::pushMailResourceFirst(ValueDict* /*message*/)
{
    PENDING();
}

void MailController::pushMailResourceHelpFirst(ValueDict* /*message*/)
{
    PENDING();
}

void MailController::pushMailMonsterFirst(ValueDict* /*message*/)
{
    PENDING();
}

void MailController::pushMailDenseFogFirst(ValueDict* /*message*/)
{
    PENDING();
}

void MailController::pushMailDragonFirst(ValueDict* /*message*/)
{
    PENDING();
}

void MailController::addOneResourceToMail(ValueDict* /*message*/, const std::string& /*key*/)
{
    PENDING();
}

void MailController::addOneResourceHelpToMail(ValueDict* /*message*/, const std::string& /*key*/)
{
    PENDING();
}

void MailController::addOneMonsterToMail(ValueDict* /*message*/, const std::string& /*key*/)
{
    PENDING();
}

void MailController::addOneDenseToMail(ValueDict* /*message*/, const std::string& /*key*/)
{
    PENDING();
}

void MailController::addOneDragonToMail(ValueDict* /*message*/, const std::string& /*key*/)
{
    PENDING();
}

void MailController::addOneResourceToMail(ValueDict* /*entry*/, MailResourceCellInfo* /*list*/)
{
    PENDING();
}

void MailController::addOneResourceHelpToMail(ValueDict* /*entry*/, MailResourceHelpCellInfo* /*list*/)
{
    PENDING();
}

void MailController::addOneMonsterToMail(ValueDict* /*entry*/, MailMonsterCellInfo* /*list*/)
{
    PENDING();
}

void MailController::addOneDenseToMail(ValueDict* /*entry*/, MailClearDenseCellFogInfo* /*list*/)
{
    PENDING();
}

void MailController::showClearDenseTips(ValueDict* /*params*/)
{
    PENDING();
}

void MailController::pushMailDialogFirst(ValueDict* /*message*/)
{
    PENDING();
}

void MailController::addOneDialogToMailEnd(ValueDict* /*message*/, const std::string& /*key*/,
                                           int /*channel*/)
{
    PENDING();
}

void MailController::addOneDialogToMail(MailInfo* /*thread*/, ValueDict* /*message*/, bool /*notify*/)
{
    PENDING();
}

void MailController::backInitTranslateMails(ValueArray* /*result*/, const std::string& /*threadUids*/)
{
    PENDING();
}

MailDialogInfo* MailController::parseChatRoomDic(ValueDict* /*message*/, bool /*refresh*/, bool /*listed*/,
                                                 bool /*live*/)
{
    PENDING();
    return nullptr;
}

void MailController::notifyMailMsgToAndroid(ValueArray* /*messages*/, const std::string& /*channelId*/,
                                            const std::string& /*customName*/, bool /*isModerator*/)
{
    PENDING();
}
