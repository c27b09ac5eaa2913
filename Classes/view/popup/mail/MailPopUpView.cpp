/*
 * Fills the mail box from the shared store of mails. On each refresh findRows walks the store
 * once, folds the mails of a folder into one row, sorts the others and notes whether the server
 * holds more. The base class turns the resulting keys into rows. The map m_folderRows is rebuilt
 * along with the keys, and tick relies on it later to tell a folder's row from a single mail.
 */
#include "view/popup/mail/MailPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/MailReadCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/mail/MailCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
/** The newest mails of a folder; an unread one stands for it first. */
struct FolderRow
{
    struct Newest
    {
        std::string key;
        int time = 0;
    };

    void offer(const std::string& key, const MailInfo& mail)
    {
        // The reports are one list, read or not, and a lost zone is always told.
        const bool isReport = mail.tabType == MailFolder::reports;
        // An unread notice of time 50 goes to unread and a read one of time 90 to read; key() then
        // gives the unread one, although it is older. Reports go to unread whatever their status,
        // so among them time alone decides.
        Newest& newest = mail.status == 1 && !isReport ? read : unread;
        if (mail.type == MailType::heldZone)
            newest.key = key;
        else if (mail.createTime > newest.time)
            newest = {key, mail.createTime};
    }
    const std::string& key() const { return unread.key.empty() ? read.key : unread.key; }

    Newest unread;
    Newest read;
};

bool hasEntries(const ValueArray* list)
{
    return list && list->count() > 0;
}

/** A conversation or a list of reports can have lost its last entry. */
bool isListed(const MailInfo& mail)
{
    if (mail.tabType == MailFolder::persons)
        return hasEntries(mail.dialogs) && !mail.isBegunHere();
    if (const auto* gathered = dynamic_cast<const MailResourceCellInfo*>(&mail))
        return hasEntries(gathered->resourceList);
    if (const auto* sent = dynamic_cast<const MailResourceHelpCellInfo*>(&mail))
        return hasEntries(sent->helpList);
    if (const auto* hunts = dynamic_cast<const MailMonsterCellInfo*>(&mail))
        return hasEntries(hunts->monsterList);
    return true;
}

bool isFolder(int tabType)
{
    // Relies on the folder constants from notices to dragons being consecutive numbers.
    return tabType >= MailFolder::notices && tabType <= MailFolder::dragons;
}
} // namespace

MailPopUpView* MailPopUpView::create(int /*tab*/)
{
    return createWith<MailPopUpView>(&MailPopUpView::init);
}

bool MailPopUpView::init()
{
    if (!MailListPopUp::init())
        return false;
    setIsHDPanel(true);
    MailController* mails = MailController::getInstance();
    mails->initTranslateMails();
    loadSheets({6, 1000});
    // Sheet 1000 is loaded with the other but isn't released with this view.
    releaseSheetsWith(this, {6});
    setContentSize(Director::shared()->getWinSize());
    CCCommonUtils::setComPanelRedBack(this);
    initList(MailController::mailListChange);
    setTitleName(localText("105513"));
    mails->showMailWarning();
    mails->getAllianceMember();
    return true;
}

bool MailPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base looks first; the three nodes here are tried when it doesn't know the name.
    return MailListPopUp::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_userUnreadNode, m_sysUnreadNode, m_saveUnreadNode);
}

void MailPopUpView::pressReturn()
{
    PopupViewController::getInstance()->removeAllPopupView();
}

// The rows

void MailPopUpView::refreshView()
{
    MailListPopUp::refreshView();
    const MailCountObj& count = GlobalData::shared()->mailCount;
    m_userUnreadNode->setVisible(count.perR >= 1);
    m_sysUnreadNode->setVisible(count.sysR >= 1);
    m_saveUnreadNode->setVisible(count.saveR >= 1);
    // An empty store while the server counts mails means that none have been loaded yet, so the
    // first page is asked for a second later.
    const int onServer = count.perT + count.saveT + count.studioT + count.sysT + count.modT + count.fightT;
    if (GlobalData::shared()->mailMap.empty() && onServer > 0)
        scheduleOnce(&MailPopUpView::requestFirstPage, 1);
}

MailListPopUp::Keys MailPopUpView::findRows()
{
    // Ordered by folder number, which is also the order of the folder rows on the screen.
    std::map<int, FolderRow> folders;
    Keys unread;
    Keys read;
    int counted = 0; // the persons' and the system's, as the server counts them
    for (const auto& [key, mail] : GlobalData::shared()->mailMap)
    {
        if (!mail)
            continue;
        const int folder = mail->tabType;
        // Leaves out what the server's two totals below don't include, so that both sides of the
        // comparison count the same mails.
        if (folder != MailFolder::reports && folder != MailFolder::notices && folder != MailFolder::studio &&
            mail->type != MailType::chatRoom && !mail->isBegunHere())
            ++counted;
        if (isFolder(folder))
            folders[folder].offer(key, *mail);
        else if (isListed(*mail))
            (mail->status == 1 ? read : unread).push_back(key);
    }
    const MailCountObj& count = GlobalData::shared()->mailCount;
    // With 18 mails counted here and totals of 15 and 10, 18 is less than 25 and a row for the
    // next page follows.
    m_hasMore = counted < count.perT + count.sysT;

    Keys keys;
    m_folderRows.clear();
    for (const auto& [folder, row] : folders)
    {
        // A folder whose mails all have a time of 0 ends without a key, unless one of them is a
        // held zone, and gets no row.
        if (row.key().empty())
            continue;
        keys.push_back(row.key());
        m_folderRows[row.key()] = folder;
    }
    // Each group is sorted by itself, so an old unread mail still stands above a new read one.
    for (Keys* mails : {&unread, &read})
    {
        sortByTime(*mails);
        keys.insert(keys.end(), mails->begin(), mails->end());
    }
    return keys;
}

MailRow* MailPopUpView::createRow(MailInfo* mail)
{
    return m_listView->cell<MailCell>(mail, m_listView.getObject());
}

bool MailPopUpView::cameWithItsContent(const MailInfo& mail) const
{
    // These are not asked for again: moderators' mails, those that already hold messages, and
    // those of the list classes.
    return mail.tabType == MailFolder::moderator || !mail.messages().empty() ||
           dynamic_cast<const MailListInfo*>(&mail);
}

// The next page

void MailPopUpView::requestFirstPage(float /*seconds*/)
{
    requestNextPage();
}

/** The server leaves the folders and the chat rooms out of this list. */
void MailPopUpView::requestNextPage()
{
    // A key can outlive its mail in the store, hence the null check. Folder rows are among m_keys
    // too and drop out by their tabType.
    const auto isInList = [](const std::string& key)
    {
        const MailInfo* mail = storedMail(key);
        return mail && mail->type != MailType::chatRoom &&
               (mail->tabType < MailFolder::notices || mail->tabType > MailFolder::reports);
    };
    requestPage(MailReadBatchCommand::wholeBox, static_cast<int>(std::ranges::count_if(m_keys, isInList)));
}

// Editing

void MailPopUpView::tick(const Keys& keys)
{
    for (const std::string& key : keys)
    {
        // A folder's row is ticked as a whole: it passes the folder's number and no mail, while a
        // single mail passes its key and folder 0.
        const auto folder = m_folderRows.find(key);
        if (folder == m_folderRows.end())
            MailController::getInstance()->addToOpMails(key, 0);
        else
            MailController::getInstance()->addToOpMails("", folder->second);
    }
}

void MailPopUpView::onNothingToClaim()
{
    YesNoDialog::show(localText("7100170"));
}
