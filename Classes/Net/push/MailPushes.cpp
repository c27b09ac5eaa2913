/*
 * Takes in one new mail: books its reward, files it with MailController and then starts what
 * follows from its type. Messages of a conversation join their thread or begin one, and end there.
 * Reports of the kinds in reportLists are gathered in one mail for each kind, and the rest are
 * added singly. All steps share the same params object, and handToWindow rewrites its contents, so
 * the order of the steps matters. A battle or a monster hunt ends with a delayed tip.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/GCMRewardController.h"
#include "controller/MailController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

namespace
{
/** The kinds of reports that one mail gathers. */
constexpr struct
{
    int type;
    // Adds the report to the stored mail whose uid is the second argument.
    void (MailController::*join)(ValueDict*, const std::string&);
    // Called when no mail of this type is stored yet, so there is no uid to pass.
    void (MailController::*found)(ValueDict*);
} reportLists[] = {
    {MailType::gathering, &MailController::addOneResourceToMail, &MailController::pushMailResourceFirst},
    {MailType::resourceHelp, &MailController::addOneResourceHelpToMail,
     &MailController::pushMailResourceHelpFirst},
    {MailType::monsterHunt, &MailController::addOneMonsterToMail, &MailController::pushMailMonsterFirst},
    {MailType::dragonAction, &MailController::addOneDragonToMail, &MailController::pushMailDragonFirst},
    {MailType::clearedFog, &MailController::addOneDenseToMail, &MailController::pushMailDenseFogFirst},
};

bool isConversation(int type)
{
    return type == MailType::sent || type == MailType::received || type == MailType::toAlliance ||
           MailType::isModerator(type);
}

// The thread is looked up by the sender's uid together with the moderator flag, so a moderator's
// messages and a player's are searched for separately. The uid is passed as a string of its own,
// independent of the stored mail that the call may change.
void storeMessage(ValueDict* params, int type)
{
    MailController* mails = MailController::getInstance();
    if (const MailInfo* thread = storedConversation(params->getText("fromUid"), MailType::isModerator(type)))
        mails->addOneDialogToMailEnd(params, std::string(thread->uid), WindowChannel::persons);
    else
        mails->pushMailDialogFirst(params);
}

// A type found in the table never reaches addMail. For example, a gathering report goes to
// addOneResourceToMail if a gathering mail is stored and to pushMailResourceFirst if not. A new
// kind of gathered report needs only a row in the table.
void fileMail(ValueDict* params, int type)
{
    MailController* mails = MailController::getInstance();
    for (const auto& list : reportLists)
    {
        if (list.type != type)
            continue;
        if (const MailInfo* stored = storedMailOfType(type))
            (mails->*list.join)(params, std::string(stored->uid));
        else
            (mails->*list.found)(params);
        return;
    }
    // A battle report gets the same battleDelay that announceOutcome puts in its tip, so the two
    // delays should be changed together.
    const bool isBattle = type == MailType::battleReport;
    mails->addMail(params, false, true, isBattle ? MailController::battleDelay : MailController::noDelay);
}

/** A march brings at most one kind of item. */
void takeFoundItems(const ValueDict* params)
{
    constexpr int item = 7;
    for (const ValueDict* report : params->records("collect"))
        for (const ValueDict* drop : report->records("drop"))
            if (const ValueDict* found = drop->getDict("value"); found && drop->getInt("type") == item)
            {
                // A drop counts only if it has a "value" and its type is 7. With drops of the
                // types 3, 7 and 7, the second is added and the break skips the third; the search
                // then goes on with the next report.
                ToolController::getInstance()->addTool(found->getInt("itemId"), found->getInt("count"),
                                                       found->getText("uuid"));
                break;
            }
}

/** The window has its own form of the contents: only after the mail is stored may it replace the other. */
void handToWindow(ValueDict* params, int type)
{
    if (params->has("contentsLocal"))
    {
        const std::string local = params->getText("contentsLocal");
        LOG_HERE("contentsLocal %s", local.c_str());
        params->set("contents", local);
    }
    // When both forms are present, the joined pieces win, as they are written to "contents" last.
    if (const ValueArray* pieces = params->getArray("contentsArr"))
    {
        LOG_HERE("contentsArr size %d", pieces->count());
        for (RefObject* piece : *pieces)
            if (const auto* text = dynamic_cast<BoxedText*>(piece))
                LOG_HERE("content I :%s", text->getCString());
        const std::string whole = joinTexts(pieces);
        LOG_HERE("actualContent :%s", whole.c_str());
        params->set("contents", whole);
    }
    LOG_HERE("CHANNEL_TYPE_OFFICIAL mail: type:%d  contents:%s", type, params->getText("contents").c_str());
    ValueArray* block = ValueArray::create();
    block->add(params);
    MailController::getInstance()->stageMailData(block, false);
}

// The tip carries its own delay and the ids that tell its listener which mail to show. A battle
// passes the mail's uid; a hunt passes its type number as text, with the uid of the report inside
// that mail.
void announceOutcome(const std::string& mailId, const std::string& reportUid = "")
{
    ValueDict* tip = ValueDict::create();
    tip->set("delayTime", BoxedFloat::create(MailController::battleDelay));
    tip->set("mailId", mailId);
    tip->set("reportUid", reportUid);
    post("DELAY_TIME_SHOWTIPS", tip);
}

// Looks the report up by uid among the stored mails, so it has to run after fileMail. The report
// is marked as read even when the push brings no "fightContents"; only with them is the content
// refreshed and the outcome announced.
void followBattle(const ValueDict* params)
{
    const std::string uid = params->getText("uid");
    MailInfo* report = storedMail(uid);
    if (!report)
        return;
    report->isReadContent = true;
    if (!params->has("fightContents"))
        return;
    MailController::getInstance()->refreshMailContent(uid, params->dict("fightContents"));
    announceOutcome(uid);
}

/** The two hunts of the zombie guide are not announced: the guide is speaking. */
void followHunt(const ValueDict* params)
{
    UserDefaults* defaults = UserDefaults::shared();
    for (const char* mark : {"onZombieGuide_attackMail", "onZombieGuide_firstKillMail"})
    {
        // A mark counts as set only when its text is "1"; one never written reads as "0".
        if (defaults->getText(mark, "0") != "1")
            continue;
        // Each silent hunt uses up one mark. With both set, the first two hunts pass without a
        // tip, one mark at a time, and the third is announced. The flush follows at once, so that
        // a used mark does not come back after a restart.
        defaults->setText(mark, "0");
        defaults->flush();
        return;
    }
    const std::vector<ValueDict*> hunts = params->records("monster");
    announceOutcome(std::to_string(MailType::monsterHunt),
                    hunts.empty() ? "" : hunts.front()->getText("uid"));
}

/** One new mail, with what it brings. */
struct MailPush
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // The reward is taken before the type is looked at, because a conversation returns early
        // and would otherwise lose it.
        if (params->has("reward"))
            GCMRewardController::getInstance()->retReward(params->dict("reward"));

        const int type = params->getInt("type");
        if (isConversation(type))
        {
            storeMessage(params, type);
            return;
        }
        MailController* mails = MailController::getInstance();
        if (type == MailType::gathering)
            takeFoundItems(params);
        fileMail(params, type);
        if (type == MailType::clearedFog)
            mails->showClearDenseTips(params);
        if (mails->getIsNewMailListEnable())
            handToWindow(params, type);
        if (type == MailType::battleReport)
            followBattle(params);
        else if (type == MailType::monsterHunt)
            followHunt(params);
    }
};

// PushBase also knows the key "push.mail" by name, to let it through in the background while the
// chat window shows. A change of the key must be made in both places.
const PushRoutes routes = {
    {"push.mail", MailPush::handleResponse},
};
} // namespace
