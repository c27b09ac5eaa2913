/*
 * Keeps the mails that gather many reports of one kind, and the dragons' reports, which stay
 * single mails. The first message of a kind founds its list; later pushed reports go in through
 * the methods that take a message and a key, and paged ones through those that take an entry and a
 * list. Pushed reports raise the counters and post notices, while paged ones are just added, since
 * they are not new.
 */
#include "controller/MailController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/MailUpkeepCommands.h"
#include "engine/base/BoxedValue.h"
#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/MailCounters.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"

#include <algorithm>

// Reports that come by the hundred are gathered, all of a kind in one mail.

namespace
{
/** Null when the message brings none. */
template <class Report>
Report* pushedReport(const ValueDict* message, const char* key)
{
    // Only the first report of the array is taken. A missing array or a first element that is no
    // dictionary gives null, and the callers then change nothing.
    const ValueArray* reports = message->getArray(key);
    auto* data = reports ? dynamic_cast<ValueDict*>(reports->first()) : nullptr;
    return data ? parsed<Report>(data) : nullptr;
}

// A list read before becomes unread again. The total of system mails is not raised, because it
// counts the list as one mail however many reports it holds.
void countNewReport(MailListInfo& list)
{
    list.status = 0;
    ++list.listUnreadNum;
    ++list.listTotalNum;
    ++GlobalData::shared()->mailCount.sysR;
}

// Null for a null mail and for one of another kind, which removeOneMailResource relies on. The
// callers add to and remove from the array they get.
ValueArray* reportsOf(MailInfo* mail)
{
    if (auto* gathered = dynamic_cast<MailResourceCellInfo*>(mail))
        return gathered->resourceList;
    if (auto* sent = dynamic_cast<MailResourceHelpCellInfo*>(mail))
        return sent->helpList;
    if (auto* hunts = dynamic_cast<MailMonsterCellInfo*>(mail))
        return hunts->monsterList;
    auto* fogs = dynamic_cast<MailClearDenseCellFogInfo*>(mail);
    return fogs ? fogs->getFogList() : nullptr;
}

std::string uidOf(RefObject* report)
{
    if (auto* gathered = dynamic_cast<MailResourceInfo*>(report))
        return gathered->uid;
    if (auto* sent = dynamic_cast<MailResourceHelpInfo*>(report))
        return sent->uid;
    if (auto* hunt = dynamic_cast<MailMonsterInfo*>(report))
        return hunt->uid;
    // What is none of the three above is taken for a fog report without a check, so a new kind of
    // report needs its own branch before this line.
    return static_cast<DenseFogInfo*>(report)->getUid();
}

/** A page comes twice when the list was opened again meanwhile. */
void addOlder(ValueArray& reports, RefObject* report)
{
    const std::string uid = uidOf(report);
    const auto isSame = [&uid](RefObject* held) { return uidOf(held) == uid; };
    // A report without a uid cannot be compared and is added as it is.
    if (uid.empty() || std::ranges::none_of(reports, isSame))
        reports.add(report);
}
} // namespace

// The first of its kind

MailResourceCellInfo* MailController::createResourceCellInfo(ValueDict* message)
{
    return parsed<MailResourceCellInfo>(message);
}

void MailController::foundList(MailListInfo* list, const char* notice)
{
    // A message without numbers stands for one unread report: 0 and 0 become 1 and 1. This has to
    // come before the test for a single report below.
    if (list->listUnreadNum == 0)
        list->listUnreadNum = 1;
    if (list->listTotalNum == 0)
        list->listTotalNum = 1;
    storeMail(list->uid, list);
    // A list already read is stored without being counted or announced.
    if (list->status != 0)
        return;
    MailCountObj& count = GlobalData::shared()->mailCount;
    // Raised by one for the whole list. A listTotalNum of 1 raises sysT as well, one of 12 does
    // not.
    ++count.sysR;
    // With more, the server has counted the list already: it lies beyond the pages that have come.
    if (list->listTotalNum == 1)
        ++count.sysT;
    post(notice);
    post(mailListChange);
}

void MailController::pushMailResourceFirst(ValueDict* message)
{
    foundList(createResourceCellInfo(message), resourceListChange);
}

void MailController::pushMailResourceHelpFirst(ValueDict* message)
{
    foundList(parsed<MailResourceHelpCellInfo>(message), resourceListChange);
}

void MailController::pushMailMonsterFirst(ValueDict* message)
{
    foundList(parsed<MailMonsterCellInfo>(message), monsterListChange);
}

void MailController::pushMailDenseFogFirst(ValueDict* message)
{
    foundList(parsed<MailClearDenseCellFogInfo>(message), fogListChange);
}

/** The dragons' reports have a folder in place of a list. */
void MailController::pushMailDragonFirst(ValueDict* message)
{
    MailInfo* mail = parsed<MailInfo>(message);
    // Has to be settled before storing, as the uid is the key.
    if (mail->uid.empty())
        mail->uid = message->getText("uuid");
    storeMail(mail->uid, mail);
    if (mail->status == 0)
    {
        MailCounters::addUnread(*mail, 1);
        ++MailCounters::of(*mail).total;
    }
    post(mailListChange);
}

// A pushed one

void MailController::addOneResourceToMail(ValueDict* message, const std::string& key)
{
    // An unknown key or a mail of another kind gives null, and the report is then not even parsed.
    // The three methods after this one work alike.
    auto* list = dynamic_cast<MailResourceCellInfo*>(storedMail(key));
    auto* report = list ? pushedReport<MailResourceInfo>(message, "collect") : nullptr;
    if (!report)
        return;
    // The newest stands first, and the list takes its date and its first reward from it.
    list->resourceList->insert(0, report);
    list->createTime = report->createTime;
    list->showFirstRewardOf(*report);
    countNewReport(*list);
    post(mailListChange);
    post(resourceListChange);
}

void MailController::addOneResourceHelpToMail(ValueDict* message, const std::string& key)
{
    auto* list = dynamic_cast<MailResourceHelpCellInfo*>(storedMail(key));
    auto* report = list ? pushedReport<MailResourceHelpInfo>(message, "collect") : nullptr;
    if (!report)
        return;
    list->helpList->insert(0, report);
    list->createTime = report->createTime;
    countNewReport(*list);
    post(mailListChange);
    post(resourceListChange);
}

void MailController::addOneMonsterToMail(ValueDict* message, const std::string& key)
{
    auto* list = dynamic_cast<MailMonsterCellInfo*>(storedMail(key));
    auto* report = list ? pushedReport<MailMonsterInfo>(message, "monster") : nullptr;
    if (!report)
        return;
    list->monsterList->insert(0, report);
    list->createTime = report->createTime;
    // The list shows the experience of its latest report, not a sum.
    list->monsterExp = report->exp;
    countNewReport(*list);
    // The general list's notice carries a delay here, unlike that of the other kinds; the monster
    // list's own goes without.
    post(mailListChange, BoxedFloat::create(battleDelay));
    post(monsterListChange);
}

void MailController::addOneDenseToMail(ValueDict* message, const std::string& key)
{
    auto* list = dynamic_cast<MailClearDenseCellFogInfo*>(storedMail(key));
    auto* report = list ? pushedReport<DenseFogInfo>(message, "misty_open") : nullptr;
    if (!report)
        return;
    // The fog list takes the report in by its own method, so neither its place nor the list's date
    // is set here.
    list->addOneInfo(report);
    countNewReport(*list);
    post(mailListChange);
    post(fogListChange);
}

void MailController::addOneDragonToMail(ValueDict* message, const std::string& key)
{
    // The key just tells whether such a mail is held; if so, the report comes in as a further
    // mail.
    if (storedMail(key))
        addMail(message, false, true, noDelay);
}

// A paged one

void MailController::addOneResourceToMail(ValueDict* entry, MailResourceCellInfo* list)
{
    // Neither numbers nor notices change here: foundList and countNewReport see to those for
    // pushed messages.
    if (list)
        addOlder(*list->resourceList, parsed<MailResourceInfo>(entry));
}

void MailController::addOneResourceHelpToMail(ValueDict* entry, MailResourceHelpCellInfo* list)
{
    if (list)
        addOlder(*list->helpList, parsed<MailResourceHelpInfo>(entry));
}

void MailController::addOneMonsterToMail(ValueDict* entry, MailMonsterCellInfo* list)
{
    if (list)
        addOlder(*list->monsterList, parsed<MailMonsterInfo>(entry));
}

void MailController::addOneDenseToMail(ValueDict* entry, MailClearDenseCellFogInfo* list)
{
    if (list)
        addOlder(*list->getFogList(), parsed<DenseFogInfo>(entry));
}

// Removing

void MailController::removeOneMailResource(const std::string& key, const std::string& entryUid,
                                           const std::string& /*type*/)
{
    auto* list = dynamic_cast<MailListInfo*>(storedMail(key));
    ValueArray* reports = reportsOf(list);
    if (!reports)
        return;
    const std::string uid = entryUid; // it may be the report's own
    // Stops at the first match, since removing shifts the later indexes. A uid that is not held
    // leaves the total alone, but the server is still asked to delete it.
    for (int i = 0; i < reports->count(); ++i)
    {
        if (uidOf(reports->get(i)) != uid)
            continue;
        reports->removeAt(i);
        --list->listTotalNum;
        break;
    }
    // The empty list stays in the store but no longer counts as a mail.
    if (reports->count() == 0)
        --GlobalData::shared()->mailCount.sysT;
    removeMailFromServer(uid, 1);
    post(mailListDelete);
}

void MailController::removeResourceMail(const std::string& key, int tab)
{
    // Taken out of the store first and held here, because its type and numbers are still needed
    // below. A mail that is not a list goes without a command and without a change of the
    // counters.
    const CCSafeObject<MailInfo> mail = takeStoredMail(key);
    if (!mail)
        return;
    if (const auto* list = dynamic_cast<MailListInfo*>(mail.getObject()))
    {
        (new MailDialogDeleteCommand("", list->type, ""))->sendAndRelease();
        MailCounters::subtract(*list);
    }
    post(mailListDelete, tab);
}
