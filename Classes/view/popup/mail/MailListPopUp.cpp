/*
 * Runs a scrolling list of mails with paging and a bar for editing many at once. m_keys holds the
 * keys of the rows on show, and the table asks it for their number and content, so it has to
 * change before the table does. refreshView gets the keys from findRows, requests contents that
 * aren't there yet, and shows the rows only when no such request is running. Notices bring in new
 * pages, deletions and the editing mode, while the ticks themselves are kept on the shared mails.
 */
#include "view/popup/mail/MailListPopUp.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/command/MailReadCommands.h"
#include "Net/command/RecordCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/BGTouchLayer.h"
#include "view/popup/mail/MailRow.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <iterator>

namespace
{
// The distance past the end from which a pull loads the next page; a gap this large after a
// deletion does the same.
constexpr float farPull = 30;
constexpr float editBarHeight = 80;

void recordVisit(ValueArray* data = nullptr)
{
    constexpr int buttons = 2;
    constexpr int mailButton = 8;
    ValueArray* what = ValueArray::create();
    what->add(BoxedInt::create(mailButton));
    (new DataRecordCommand(buttons, what, data))->sendAndRelease();
}
} // namespace

void MailListPopUp::initList(const char* changeNotice)
{
    const Size window = Director::shared()->getWinSize();
    loadLayout(this, "MailView", window);
    m_backGround->setContentSize(window);
    m_listContainer->setContentSize({window.width, window.height - getTopBarHei()});

    const auto width = byScreen(604.f, 1450.f);
    const Size rowSize(width, byScreen(159, 309));
    const Size lastSize(width, byScreen(60, 120));
    // While more mails can be loaded there is one row beyond the keys: 20 keys make 21 rows, and
    // row 20 gets a null mail and the smaller height.
    m_listView = ListView::in(
        m_listContainer, rowSize, [this] { return m_keys.size() + (m_hasMore ? 1 : 0); },
        [this](size_t index)
        { return createRow(index < m_keys.size() ? storedMail(m_keys[index]) : nullptr); });
    m_listView->setCellSizes([this, rowSize, lastSize](size_t index)
                             { return index < m_keys.size() ? rowSize : lastSize; });
    m_listView->setTouchPriority(1);
    m_listView->onScroll([this] { onScroll(); });
    m_listView->onPullPastEnd(farPull, [this] { sendReloadMoreMail(nullptr); });

    BGTouchLayer* ground = BGTouchLayer::create(m_listContainer->getContentSize());
    ground->setPosition(m_listContainer->getPosition());
    m_BGNode->addChild(ground);
    m_noMail->setString(localText("105514"));
    m_nodeEdit->setVisible(false);
    // The mails outlive this popup, so ticks from an earlier visit have to be cleared.
    for (MailInfo* mail : storedMails())
        mail->selectedForDelete = false;

    // Comes ahead of the list, which has priority 1, and doesn't swallow, so the list still
    // scrolls with the same touch.
    touchesOnStage(this, -3, Swallow::no);
    observeOnStage(this, changeNotice, &MailListPopUp::onListChange);
    observeOnStage(this, MailController::mailListAdd, &MailListPopUp::refreshAddList);
    observeOnStage(this, nextPageWanted, &MailListPopUp::sendReloadMoreMail);
    observeOnStage(this, MailController::mailListDelete, &MailListPopUp::deleteMailcellByIndex);
    observeOnStage(this, "mail_edit_msg", &MailListPopUp::onEditAllMail);
    refreshView();
}

bool MailListPopUp::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_noMail, m_BGNode, m_nodeEdit, m_backGround);
}

ControlHandler MailListPopUp::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAllSelected", &MailListPopUp::onAllSelected)
        .does("onDelete", &MailListPopUp::onDelete)
        .does("onReward", &MailListPopUp::onReward)
        .does("onWriteMailBtnClick", &MailListPopUp::onWriteMailBtnClick)
        .does("onAddSaveClick", &MailListPopUp::onAddSaveClick);
}

void MailListPopUp::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->resetMailBtns();
    // The first time, initList has already filled the list.
    if (!m_isFirstEnter)
        refreshView();
    recordVisit();
}

void MailListPopUp::onExit()
{
    m_isFirstEnter = false;
    MailController::getInstance()->delState = false;
    // Checked because moveForEditBar shifts the offset by a fixed step; hiding a hidden bar would
    // move the rows.
    if (m_nodeEdit->isVisible())
        moveForEditBar(false);
    PopupBaseView::onExit();
}

// The rows

void MailListPopUp::sortByTime(Keys& keys)
{
    // The controller reorders this array in place, so the keys are copied in and read back by
    // index. Their number has to stay the same.
    ValueArray* uids = ValueArray::create();
    for (const std::string& key : keys)
        uids->add(key);
    MailController::getInstance()->getSortMailByTime(uids);
    for (size_t i = 0; i < keys.size(); ++i)
        keys[i] = uids->getText(static_cast<int>(i));
}

void MailListPopUp::onListChange(RefObject* /*object*/)
{
    refreshView();
}

void MailListPopUp::refreshView()
{
    const Keys keys = findRows();
    // Hidden until showRows knows whether the list is really empty.
    m_noMail->setVisible(false);
    // While contents are loading the old rows stay; a later notice or the failure handler comes
    // back here.
    if (!requestContents(keys))
        showRows(keys, &ListView::reloadAtSameOffset);
}

/** Once for each mail: one that the server leaves out must not keep the list waiting. */
bool MailListPopUp::requestContents(const Keys& keys)
{
    std::string uids;
    std::string types;
    for (const std::string& key : keys)
    {
        MailInfo* mail = storedMail(key);
        // Passes over keys without a stored mail, mails whose content is there, and those without
        // a uid to ask by.
        if (!mail || mail->isReadContent || mail->uid.empty())
            continue;
        if (cameWithItsContent(*mail))
            mail->isReadContent = true;
        else if (m_requested.insert(mail->uid).second)
        {
            // Both strings grow together, so the places match: mails 71 and 72 of types 2 and 5
            // give "71|72|" and "2|5|".
            uids += mail->uid + "|";
            types += std::to_string(mail->type) + "|";
        }
    }
    // On failure the list is built again; m_requested keeps that from asking for the same mails
    // once more.
    if (!uids.empty())
        request(this, new MailReadCommand(uids, types))
            .spinIn(m_listContainer)
            .sets(m_isLoadingContent)
            .orElse(&MailListPopUp::onListChange)
            .send();
    // Also true when this call sent nothing but an earlier request is still running.
    return m_isLoadingContent;
}

void MailListPopUp::showRows(const Keys& keys, void (ListView::*reload)())
{
    m_keys = keys;
    // Until rows have been shown once there is no scroll position worth keeping, so the given way
    // of reloading applies only afterwards.
    if (m_isFilled)
        (m_listView.getObject()->*reload)();
    else
        m_listView->reloadData();
    m_isFilled = m_isFilled || !keys.empty();
    m_noMail->setVisible(isKnownToBeEmpty());
}

void MailListPopUp::deleteMailcellByIndex(RefObject* index)
{
    // A notice without a number gives -1 and is dropped, like an index past the last mail.
    const int row = numberIn(index, -1);
    if (row < 0 || static_cast<size_t>(row) >= m_keys.size())
        return;
    // The key goes first, so that the table counts one row less when its cell is removed.
    m_keys.erase(m_keys.begin() + row);
    m_listView->removeCellAtIndex(row);
    if (m_keys.empty() && !staysWithoutRows())
        return;
    const Keys keys = findRows();
    if (!requestContents(keys))
        showRows(keys, &ListView::reloadInPlace);
    if (m_listView->getContentOffset().y > farPull) // they do not fill the view any more
        sendReloadMoreMail(nullptr);
}

// The next page

bool MailListPopUp::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // The slowed pull is needed only while there is a next page.
    return m_hasMore;
}

void MailListPopUp::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    pullSlowly(m_listView, touch);
}

void MailListPopUp::onScroll()
{
    // The extra row stands right behind the last key. The cast gives null when it doesn't exist or
    // isn't in view.
    if (auto* last = dynamic_cast<MailRow*>(m_listView->shownCell(static_cast<int>(m_keys.size()))))
        last->showLoadingMoreAnim(m_listView->pastEnd() > farPull);
}

void MailListPopUp::sendReloadMoreMail(RefObject* /*object*/)
{
    // A pull, a notice and a deletion can all ask for the same page; the flags let just one
    // request through, and none while contents load.
    if (m_hasMore && !m_isLoadingPage && !m_isLoadingContent)
        requestNextPage();
}

void MailListPopUp::requestPage(int category, int held)
{
    request(this, new MailReadBatchCommand(category, held, MailController::pageSize))
        .spinIn(m_listContainer)
        .sets(m_isLoadingPage)
        .send();
}

void MailListPopUp::refreshAddList(RefObject* /*count*/)
{
    const Keys keys = findRows();
    if (m_isAllSelected)
    {
        // What the player has unticked stays so.
        Keys added;
        // Compared with the old m_keys, so this has to run before showRows replaces them. With a
        // and b on show and a, b, c found, only c is ticked.
        std::ranges::copy_if(keys, std::back_inserter(added),
                             [this](const std::string& key) { return !std::ranges::count(m_keys, key); });
        tick(added);
    }
    showRows(keys, &ListView::reloadInPlace);
}

// Editing

void MailListPopUp::onEditAllMail(RefObject* isEditing)
{
    if (!isEditing)
        return;
    // Both entering and leaving the mode start without "all selected", so pages that arrive later
    // aren't ticked.
    m_isAllSelected = false;
    // A value of 1 starts editing and any other number ends it.
    const bool isShown = numberIn(isEditing) == 1;
    // The mode may be announced twice, but the list must move only once.
    if (isShown != m_nodeEdit->isVisible())
        moveForEditBar(isShown);
    if (isShown)
        UIComponent::getInstance()->changeMailDelState();
}

void MailListPopUp::moveForEditBar(bool isShown)
{
    const float bar = isShown ? editBarHeight : 0;
    // Read before the view is resized, so that the shift starts from the place the player was at.
    const Point offset = m_listView->getContentOffset();
    const Size size = m_listContainer->getContentSize();
    m_nodeEdit->setVisible(isShown);
    m_listView->setViewSize({size.width, size.height - bar});
    m_listView->setPositionY(bar);
    // Cancels the raised position to keep the rows still on screen: with the bar shown the view
    // moves up by 80 and an offset of -200 becomes -280. The height comes from the container, but
    // this step is relative, so calls have to alternate between showing and hiding.
    m_listView->setContentOffset({offset.x, offset.y + (isShown ? -editBarHeight : editBarHeight)});
}

void MailListPopUp::onAllSelected(RefObject* /*sender*/, unsigned /*event*/)
{
    m_isAllSelected = !m_isAllSelected;
    if (m_isAllSelected)
        tick(m_keys);
    else
        MailController::getInstance()->clearOpMails();
    // The rows read their ticks anew without losing the scroll position.
    m_listView->reloadInPlace();
}

void MailListPopUp::onDelete(RefObject* /*sender*/, unsigned /*event*/)
{
    if (MailController::getInstance()->canOp())
        YesNoDialog::show(localText("105570"), VoidCallback::create(this, &MailListPopUp::deleteTicked));
    else
        hint("105599");
    // Reset before the question is answered. The ticks remain for deleteTicked, but mails loaded
    // meanwhile don't join them.
    m_isAllSelected = false;
}

void MailListPopUp::deleteTicked()
{
    MailController::getInstance()->removeAllOpMails();
}

void MailListPopUp::onReward(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!MailController::getInstance()->rewardAllOpMails())
        onNothingToClaim();
    m_isAllSelected = false;
}

void MailListPopUp::onWriteMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Leaves no ticks behind for the time after the letter; the reload then takes them off the
    // rows.
    MailController::getInstance()->clearOpMails();
    m_isAllSelected = false;
    m_listView->reloadInPlace();
    openPanel(MailWritePopUpView::create("", "", "", ""));
    ValueArray* write = ValueArray::create();
    write->add(BoxedInt::create(1));
    recordVisit(write);
}

void MailListPopUp::onAddSaveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    hint("E100008");
}
