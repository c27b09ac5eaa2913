/*
 * Runs a list of reports that grows page by page from the server. Subclasses supply the reports,
 * their cells and sizes; the base adds a last row while the server has more. A pull past the end
 * sends one request, and the notice of added mails reloads the list and scrolls so that the player
 * keeps his place. Changes to the saved, read or deleted state are made locally along with the
 * command, and the shared counts follow.
 */
#include "view/popup/mail/ReportListView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "model/StoredMails.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>

namespace
{
// Both are distances past the list's end: beyond 30 a pull loads, and from 30 before the end on
// the hint is kept up to date.
constexpr float pullToLoad = 30;
constexpr float nearEnd = -30;

/** The last row while the server has more. */
class MoreReportsCell : public TableViewCell
{
public:
    static MoreReportsCell* create(bool isTall)
    {
        return createWith<MoreReportsCell>(&MoreReportsCell::init, isTall);
    }
    static Size size(bool isTall)
    {
        return isTall ? Size(640, 460) : byScreen(Size(640, 50), Size(1456, 100));
    }
    void setData(bool isTall)
    {
        // This call makes the hint visible, so the line that hides it in a tall row must come
        // after.
        showPull(false);
        m_hint->setVisible(!isTall);
    }
    void showPull(bool isFarEnough)
    {
        m_hint->setString(localText(isFarEnough ? "105318" : "115189"));
        m_hint->setVisible(true);
    }

private:
    bool init(bool isTall)
    {
        const Size room = size(isTall);
        if (!isTall) // its words are dark
            addPaper(this, Size(room.width - byScreen(40, 96), room.height - byScreen(6, 12)),
                     {room.width / 2, room.height / 2});
        // Has to exist before setData, which writes to it.
        m_hint = CCLabelQJ::create("", isTall ? 22 : byScreen(22, 44));
        m_hint->setColor(isTall ? Color3B{200, 171, 140} : Color3B{23, 8, 1});
        m_hint->setPosition(room.width / 2, isTall ? 20 : room.height / 2);
        addChild(m_hint);
        setData(isTall);
        return true;
    }

    CCLabelQJ* m_hint = nullptr;
};

void flySaveHint(const char* textId)
{
    CCCommonUtils::flyHint("quest_icon_1.png", "", localText(textId));
}
} // namespace

ReportListView::ReportListView() = default;
ReportListView::~ReportListView() = default;

bool ReportListView::initList(MailListInfo* mail, const Kind& kind)
{
    if (!mail)
        return false;
    PopupBaseView::init();
    m_mail = mail;
    // Only the address is kept, so the kind must outlive the view.
    m_kind = &kind;
    setIsHDPanel(true);
    CCBLoadFile("MailResourceCCB", this, this);
    setTitleName(localText(kind.title));

    const Size window = fillWindow(this, m_backGround);
    m_totalNode->setPositionY(window.height);
    m_titleText->setString(localText(kind.heading));
    m_titleText->setColor(kind.headingColor);
    m_infoList->setContentSize(
        {window.width, window.height - getTopBarHei() - m_downNode->getContentSize().height - 18});

    // Reports take the rows from 0 to held() - 1, and the row after them is the extra one. With 20
    // held of 45 there are 21 rows, and row 20 asks for more; with 45 of 45 there is none.
    const auto isMore = [this](int row) { return row == held(); };
    m_list = ListView::in(
        m_infoList, MoreReportsCell::size(kind.endsTall), [this] { return held() + hasMore(); },
        [this, isMore](int row) {
            return isMore(row) ? m_list->cell<MoreReportsCell>(m_kind->endsTall)
                               : cellOf(reports()->get(row));
        });
    m_list->setCellSizes(
        [this, isMore](int row)
        { return isMore(row) ? MoreReportsCell::size(m_kind->endsTall) : sizeOf(reports()->get(row)); });
    m_list->setTouchPriority(1);
    m_list->onScroll([this] { showPull(); });
    m_list->onPullPastEnd(pullToLoad, [this] { reloadMore(); });
    m_list->reloadData();
    showSaveState();

    // The touch is not swallowed, so the list can be dragged by the same finger that ccTouchMoved
    // follows.
    touchesOnStage(this, -2, Swallow::no);
    observeOnStage(this, kind.change, &ReportListView::refresh);
    observeOnStage(this, LogInData::renewed, &ReportListView::refresh); // a lost order has not saved it
    observeOnStage(this, MailController::mailListDelete, &ReportListView::refresh);
    observeOnStage(this, MailController::mailListAdd, &ReportListView::refreshAddList);
    return true;
}

bool ReportListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleText, m_infoList, m_downNode, m_totalNode, m_backGround, m_addSaveBtn, m_unSaveBtn);
}

ControlHandler ReportListView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAddSaveClick", &ReportListView::onAddSaveClick)
        .does("onDeleteClick", &ReportListView::onDeleteClick);
}

void ReportListView::onExit()
{
    PopupBaseView::onExit();
    // After a deletion this does nothing, since onDeleteClick has already set the unread number to
    // 0.
    readDialogContent();
}

// The rows

int ReportListView::held() const
{
    // A missing array counts as empty.
    return reports() ? reports()->count() : 0;
}

bool ReportListView::hasMore() const
{
    return held() < m_mail->listTotalNum;
}

void ReportListView::showSaveState()
{
    m_addSaveBtn->setVisible(m_mail->save != 0);
    m_unSaveBtn->setVisible(m_mail->save == 0);
}

void ReportListView::refresh(RefObject* /*object*/)
{
    showSaveState();
    m_list->reloadAtSameOffset();
}

// The next page

bool ReportListView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Without a further page the touch is not followed, and the list moves by its own rules alone.
    return hasMore();
}

void ReportListView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    pullSlowly(m_list, touch);
}

void ReportListView::showPull()
{
    if (!m_list->isDragging())
        return;
    // Undoes what reloadMore switched off, as soon as the player drags again.
    m_list->setBounceable(true);
    // The extra row exists only while there is more, hence that test first. If its cell is not on
    // view, the cast gives null and nothing is updated.
    if (auto* more = hasMore() && m_list->pastEnd() > nearEnd
                         ? dynamic_cast<MoreReportsCell*>(m_list->shownCell(held()))
                         : nullptr)
        more->showPull(m_list->pastEnd() > pullToLoad);
}

void ReportListView::reloadMore()
{
    // One request at a time: a second pull before the answer would ask for the same page again.
    if (!hasMore() || m_isLoading)
        return;
    m_list->setBounceable(false); // it stays pulled until the page is there
    // Taken before the new rows change it. A list shorter than its frame has a positive value
    // here, which counts as 0.
    m_bottomOffset = std::min(m_list->minContainerOffset().y, 0.f);
    request(this, new MailReadBatchCommand(m_kind->category, held(), MailController::pageSize))
        .spinIn(m_infoList, 2.4f)
        .sets(m_isLoading)
        .send();
}

/** Pages of other lists are told alike. */
void ReportListView::refreshAddList(RefObject* /*count*/)
{
    // Only the list that is waiting for a page reacts.
    if (!m_isLoading)
        return;
    constexpr float shownOfPage = 200;
    m_list->setBounceable(true);
    m_list->reloadData();
    const float top = m_list->minContainerOffset().y;
    // Everything fits into the frame, so there is nothing to scroll.
    if (top >= 0)
        return;
    // The growth of the content is what keeps the old rows in place. If the lowest offset was -500
    // and is now -1500, the list is set to -1000, then glides to -800 to uncover 200 of the new
    // page. The glide stops at 0, the end, when less was added.
    const float sameRows = top - m_bottomOffset;
    m_list->setContentOffset({0, sameRows});
    m_list->setContentOffsetInDuration({0, std::min(sameRows + shownOfPage, 0.f)}, 0.7f);
}

// What the server hears

void ReportListView::readDialogContent()
{
    if (m_mail->listUnreadNum <= 0)
        return;
    (new MailDialogReadCommand("", m_mail->type, "", false))->sendAndRelease();
    // Must come before the list's own number is cleared, as that is the amount to take off.
    GlobalData::shared()->mailCount.sysR -= m_mail->listUnreadNum;
    m_mail->listUnreadNum = 0;
    m_mail->status = 1;
    post(MailController::mailListChange);
}

void ReportListView::onAddSaveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (held() == 0)
        return;
    const bool wasSaved = m_mail->save == 1;
    // Changed at once, without waiting for an answer; the command below sends the new value.
    m_mail->save = wasSaved ? 0 : 1;
    (new MailDialogSaveCommand("", m_mail->save, m_mail->type, ""))->sendAndRelease();
    flySaveHint(wasSaved ? "105576" : "105575");
    showSaveState();
}

void ReportListView::onDeleteClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // A saved mail cannot be deleted: the player gets a hint, and nothing is sent.
    if (m_mail->save == 1)
        return flySaveHint("105575");
    // If the mail is not taken from the store, no command goes out, the counts stay and the popup
    // remains open.
    if (!takeStoredMail(m_mail->uid))
        return;
    (new MailDialogDeleteCommand("", m_mail->type, ""))->sendAndRelease();
    MailCountObj& count = GlobalData::shared()->mailCount;
    --count.sysT;
    // Unread reports leave the shared count with the mail; clearing the number afterwards keeps
    // onExit from taking them off twice.
    count.sysR -= m_mail->listUnreadNum;
    m_mail->listUnreadNum = 0;
    post(MailController::mailListChange);
    PopupViewController::getInstance()->goBackPopupView();
}
