/*
 * Lists the mails of one folder and loads further pages from the server. findRows picks the
 * folder's mails out of the shared mailMap and, by comparing their number with the server's total,
 * decides whether more can be fetched. The base class drives the list and calls the overrides here
 * for rows, paging and editing. After a deletion the next page waits until the ticked mails are
 * dealt with, because its start is counted from the mails still held.
 */
#include "view/popup/mail/MailSystemListPopUp.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "model/MailCounters.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/MailSystemCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

namespace
{
struct FolderLook
{
    const char* title;
    int category; // by which the server pages it
};

// The folder is the index into the table, so the range from persons to dragons must stay within
// its seven entries, in the same order. Index and category part ways at the end: 4 is paged as 6,
// and 6 as 43. A folder outside the range has no title and is its own category.
FolderLook lookOf(int folder)
{
    constexpr FolderLook looks[] = {{"", 0},       {"", 1},  {"105569", 2}, {"103731", 3},
                                    {"105519", 6}, {"", 10}, {"", 43}};
    return folder >= MailFolder::persons && folder <= MailFolder::dragons ? looks[folder]
                                                                          : FolderLook{"", folder};
}

int totalOf(int folder)
{
    // The system's total includes the dragons' reports.
    return folder == MailFolder::dragons ? GlobalData::shared()->mailCount.dragonT
                                         : MailCounters::ofFolder(folder).total;
}
} // namespace

MailSystemListPopUp* MailSystemListPopUp::create(int folder)
{
    return createWith<MailSystemListPopUp>(&MailSystemListPopUp::init, folder);
}

bool MailSystemListPopUp::init(int folder)
{
    PopupBaseView::init();
    // Set ahead of initList, since findRows and the totals go by it.
    m_type = folder;
    setIsHDPanel(true);
    setContentSize(Director::shared()->getWinSize());
    CCCommonUtils::setComPanelBack(this, 0);
    CCCommonUtils::setFourNailsToBack(this);
    loadSheets({6});
    // The flag belongs to the shared controller, so it could still be set from another page; rows
    // hide their button while it is.
    MailController::getInstance()->delState = false;
    initList(MailController::savedMailListChange);
    if (const char* title = lookOf(folder).title; *title)
        setTitleName(localText(title));
    return true;
}

void MailSystemListPopUp::onEnter()
{
    MailListPopUp::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::mailBox, true);
}

// The rows

MailListPopUp::Keys MailSystemListPopUp::findRows()
{
    Keys keys;
    Keys read;
    // Read mails go behind the unread ones, each part sorted by time. Reports are not split and
    // form one sequence.
    for (const auto& [key, mail] : GlobalData::shared()->mailMap)
        if (mail && mail->tabType == m_type)
            (mail->status == 1 && m_type != MailFolder::reports ? read : keys).push_back(key);
    // With 20 mails held and a total of 35 there is more to fetch; at 35 there is not.
    m_hasMore = static_cast<int>(keys.size() + read.size()) < totalOf(m_type);
    sortByTime(keys);
    sortByTime(read);
    keys.insert(keys.end(), read.begin(), read.end());
    return keys;
}

MailRow* MailSystemListPopUp::createRow(MailInfo* mail)
{
    return m_listView->cell<MailSystemCell>(mail, m_listView.getObject());
}

bool MailSystemListPopUp::isKnownToBeEmpty() const
{
    // Only folders up to notices are judged by their total; for later ones an empty list is not
    // taken as proof.
    return m_keys.empty() && m_type <= MailFolder::notices && totalOf(m_type) <= 0;
}

bool MailSystemListPopUp::staysWithoutRows()
{
    PopupViewController::getInstance()->goBackPopupView();
    return false;
}

// The next page

void MailSystemListPopUp::requestNextPage()
{
    // Not by the rows, which wait for the contents that are on their way.
    requestPage(lookOf(m_type).category, static_cast<int>(findRows().size()));
}

// Editing

void MailSystemListPopUp::tick(const Keys& keys)
{
    for (const std::string& key : keys)
        MailController::getInstance()->addToOpMails(key, 0);
}

void MailSystemListPopUp::deleteTicked()
{
    // Set before the base class starts, so that a refresh during its work already finds the flag.
    m_isDeleting = true;
    MailListPopUp::deleteTicked();
}

/** The next page is counted from what is left, so it is asked for behind the deletion. */
void MailSystemListPopUp::refreshView()
{
    MailListPopUp::refreshView();
    // While canOp() is still true the flag stays, and a later refresh tries again.
    if (!m_isDeleting || MailController::getInstance()->canOp())
        return;
    m_isDeleting = false;
    if (m_hasMore)
        requestNextPage();
}
