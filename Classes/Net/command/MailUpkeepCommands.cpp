/*
 * Sends what the player does to stored mails and carries out the server's answer. Commands for a
 * selection read the mails and folders back from their own request, while those for one mail keep
 * its uid and type as members. On success the stored mails, the player's data and the window are
 * updated, some steps depending on whether the new mail list is on. Where rewards are claimed, the
 * points are read first, then goods fly, and then the rewards are given.
 */
#include "Net/command/MailUpkeepCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/EquipmentController.h"
#include "controller/GCMRewardController.h"
#include "controller/MailController.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

namespace
{
bool isNativeListOn()
{
    return MailController::getInstance()->getIsNewMailListEnable();
}

// Both values go straight into the player's alliance data, so a claim has to read them before
// anything that shows them is told.
void readAlliancePoints(const ValueDict* params)
{
    AllianceInfo& alliance = player().allianceInfo;
    params->read("honor", alliance.accPoint);
    params->read("alliancepoint", alliance.point);
}

/** Before the rewards are given: what flies is the new count less the one that the bag still has. */
void flyGoods(const ValueDict* params)
{
    if (ValueArray* goods = params->getArray("goods"))
        GCMRewardController::getInstance()->flyToolReward(goods);
}

// What retReward() makes of the reply is what flies. Call it after flyGoods(), whose count depends
// on the bag as it was.
void giveRewards(ValueDict* params)
{
    GCMRewardController* rewards = GCMRewardController::getInstance();
    rewards->flyReward(rewards->retReward(params));
}
} // namespace

// Deleting

MailDeleteCommand::MailDeleteCommand(const std::string& uids, int num) : CommandBase("mail.delete", silent)
{
    putParam("uids", uids);
    putParam("num", num);
}

MailDeleteAllCommand::MailDeleteAllCommand() : CommandBase("mail.delete.all", silent) {}

// The selection

MailSelectionCommand::MailSelectionCommand(const std::string& key, const std::string& uids,
                                           const std::string& types)
    : CommandBase(key)
{
    // An empty list is not sent at all. The keys "uids" and "types" must match those that
    // askedMails() and askedFolders() read when the reply is here.
    if (!uids.empty())
        putParam("uids", uids);
    if (!types.empty())
        putParam("types", types);
}

std::vector<std::string> MailSelectionCommand::askedMails()
{
    return CCCommonUtils::splitString(getData()->getText("uids"), ",");
}

std::vector<int> MailSelectionCommand::askedFolders()
{
    std::vector<int> folders;
    // The request holds the server's folder numbers, so each is turned into the client's before
    // the controller gets it.
    for (const int folder : numbersOf(getData()->getText("types"), ","))
        folders.push_back(MailController::folderOfServer(folder));
    return folders;
}

MailBatchDelCommand::MailBatchDelCommand(const std::string& uids, const std::string& types)
    : MailSelectionCommand("mail.delete.batch", uids, types)
{
}

void MailBatchDelCommand::take(ValueDict* params)
{
    // With the new mail list on, the reply changes nothing here. Otherwise the controller gets
    // what was asked together with the server's result.
    if (!isNativeListOn())
        MailController::getInstance()->endRemoveAllOpMails(askedMails(), askedFolders(),
                                                           params->dict("RetObj"));
}

MailBatchRewardCommand::MailBatchRewardCommand(const std::string& uids, const std::string& types)
    : MailSelectionCommand("mail.reward.batch", uids, types)
{
}

void MailBatchRewardCommand::take(ValueDict* params)
{
    readAlliancePoints(params);
    flyGoods(params);
    giveRewards(params);
    // Comes last and names the mails and folders of the request, not those that are ticked now.
    MailController::getInstance()->endRewardAllOpMails(askedMails(), askedFolders());
}

// One mail

OneMailCommand::OneMailCommand(const std::string& key, const std::string& uid, int type)
    : CommandBase(key), m_uid(uid), m_type(type)
{
    putParam("uid", uid);
    putParam("type", type);
}

MailMarkCommand::MailMarkCommand(const std::string& key, const std::string& uid, int type, int saved)
    : OneMailCommand(key, uid, type), m_saved(saved)
{
}

void MailMarkCommand::take(ValueDict* /*params*/)
{
    // The window learns of the mark only once the server has agreed, while the stored mail was
    // marked on sending.
    ChatServiceGlintbox::setMailSave(m_uid, m_type, m_saved);
}

void MailMarkCommand::refuse(const std::string& code, ValueDict* params)
{
    OneMailCommand::refuse(code, params);
    // The mail may have left the store, or its mark may have been changed again since. The mark is
    // taken back only while it is still the one that this command asked for.
    if (MailInfo* mail = storedMail(m_uid); mail && mail->save == m_saved)
    {
        // Turns 1 into 0 and 0 into 1: a refused save (1) leaves the mail unsaved, a refused
        // cancel (0) leaves it saved.
        mail->save = 1 - m_saved;
        post(MailController::saveRefused);
    }
}

MailSaveCommand::MailSaveCommand(const std::string& uid, int type)
    : MailMarkCommand("mail.save", uid, type, 1)
{
}

MailCancelSaveCommand::MailCancelSaveCommand(const std::string& uid, int type)
    : MailMarkCommand("mail.cancel.save", uid, type, 0)
{
}

MailGetRewardCommand::MailGetRewardCommand(const std::string& uid, int type)
    : OneMailCommand("mail.reward", uid, type)
{
}

void MailGetRewardCommand::take(ValueDict* params)
{
    // The window is told by uid and type, so this works even when the mail is no longer stored
    // here.
    if (isNativeListOn())
        ChatServiceGlintbox::setMailRewardStatus(m_uid, m_type);
    readAlliancePoints(params);
    if (MailInfo* mail = storedMail(m_uid)) // not when it is too old for the log-in data that have come since
        mail->rewardStatus = 1;
    flyGoods(params);
    if (ValueArray* pieces = params->getArray("equip"))
        EquipmentController::getInstance()->addEquip(pieces);
    giveRewards(params);
    // Posted last, when the mail's status, the points and the pieces of equipment are already set
    // for whoever listens.
    post(MailController::rewardTaken, m_uid);
}

// A conversation, or a list of reports

MailDialogSaveCommand::MailDialogSaveCommand(const std::string& partnerUid, int flag, int type,
                                             const std::string& threadUid)
    : MailThreadCommand("chatMail.save", partnerUid, type, threadUid)
{
    putParam("flag", flag);
}

// The type and the thread's uid are kept beside the request, because take() needs them to name the
// thread to the window. The partner's uid is needed for the request alone.
MailDialogDeleteCommand::MailDialogDeleteCommand(const std::string& partnerUid, int type,
                                                 const std::string& threadUid)
    : MailThreadCommand("chatMail.delete", partnerUid, type, threadUid), m_type(type), m_threadUid(threadUid)
{
}

void MailDialogDeleteCommand::take(ValueDict* /*params*/)
{
    if (isNativeListOn())
        ChatServiceGlintbox::deleteMail(m_threadUid, WindowChannel::systemMail, m_type);
}
