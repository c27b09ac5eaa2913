/*
 * Lets the player tick members of his alliance, grouped by rank, and hands the result to whoever
 * observes usersChosen. The panel asks the server for the members, files the reply into m_groups
 * and shows one list cell per rank. The rows are not given the panel: they change the choice
 * through static functions that act on s_newest, and a change is posted as choiceChange, which
 * brings the OK button up to date. A tapped heading comes back as titleTapped and opens or closes
 * its group. Confirming joins the choice into text, leaves the panel and then posts it.
 */
#include "view/popup/mail/ChooseUserView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Net/command/AllianceListCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/mail/ChooseUserRows.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int leaderRank = 5;
// Indexed by rank - 1, so rank 1 falls back to 115100 and rank 5 to 115104.
constexpr const char* rankTexts[leaderRank] = {"115100", "115101", "115102", "115103", "115104"};
} // namespace

ChooseUserView* ChooseUserView::create(USER_SOURCE source, int maxCount, const std::string& maxDialog,
                                       const std::string& selectedUids)
{
    return createWith<ChooseUserView>(&ChooseUserView::init, source, maxCount, maxDialog, selectedUids);
}

ChooseUserView::~ChooseUserView()
{
    // A newer panel may already have taken over the pointer. Clearing it without the test would
    // cut that panel's rows off from their choice when the older one is destroyed late.
    if (s_newest == this)
        s_newest = nullptr;
}

bool ChooseUserView::init(USER_SOURCE source, int maxCount, const std::string& maxDialog,
                          const std::string& selectedUids)
{
    PopupBaseView::init();
    s_newest = this;
    m_maxCount = maxCount;
    m_maxDialog = maxDialog;
    m_chooseUsers = CCCommonUtils::splitString(selectedUids, ",");
    useSheets(this, {7, 307});
    loadLayout(this, "ChooseUserView");

    // Read before changeBGHeight alters it, so that growth is the difference. If the background
    // goes from 600 to 800, the lower node moves down by 200 and the frame and the list become 200
    // taller.
    const int height = static_cast<int>(m_buildBG->getContentSize().height);
    changeBGHeight(m_buildBG);
    const int growth = static_cast<int>(m_buildBG->getContentSize().height - height);
    m_downNode->moveBy(0, -growth);
    m_sprBG->growBy(0, growth);
    growDownward(m_infoList, growth);

    setTitleName(localText("110099"));
    setButtonTitle(m_btnCancel, localText("cancel_btn_label").c_str(), 0.9f, 0.75f, false);
    setButtonTitle(m_btnOK, localText("confirm").c_str(), 0.9f, 0.75f, false);
    observeOnStage(this, choiceChange, &ChooseUserView::updateButtonState);
    observeOnStage(this, titleTapped, &ChooseUserView::updateList);
    if (source == USER_SOURCE::allianceMembers)
        generateData();
    // Recipients handed in through selectedUids did not pass addToChooseUsers and so posted no
    // choiceChange; the button has to be set once by hand.
    updateButtonState(nullptr);
    return true;
}

bool ChooseUserView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sprBG, m_buildBG, m_infoList, m_downNode, m_btnCancel, m_btnOK);
}

ControlHandler ChooseUserView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCancelClick", &ChooseUserView::onCancelClick)
        .does("onOKClick", &ChooseUserView::onOKClick);
}

// The members

void ChooseUserView::generateData()
{
    // Outside an alliance nothing is requested and m_table stays null, which updateList allows
    // for.
    if (!player().isInAlliance())
        return;
    auto* command = new GetAllianceMembersCommand();
    command->putParam("allianceId", player().allianceInfo.uid);
    request(this, command).spinIn(m_infoList).then(&ChooseUserView::onGetAllianceMembers);
}

void ChooseUserView::onGetAllianceMembers(ValueDict* params)
{
    m_groups.clear();
    // The groups must exist before the members are filed, because addMember drops anyone whose
    // rank has no group.
    if (const ValueDict* names = params->getDict("rankName"))
        for (int rank = 1; rank <= leaderRank; ++rank)
        {
            m_groups[rank].rank = rank;
            m_groups[rank].name = names->getText(std::to_string(rank), localText(rankTexts[rank - 1]));
        }
    if (const ValueArray* list = params->getArray("list"))
    {
        for (const ValueDict* member : recordsOf(list))
            addMember(member);
        for (auto& [rank, group] : m_groups)
        {
            // Sorting waits until all members are in.
            std::ranges::sort(group.members, AllianceInfoMembersView::compareMember2);
            group.open = true;
        }
        m_groupCount = m_groups.size();
    }
    refreshView();
}

void ChooseUserView::addMember(const ValueDict* data)
{
    const std::string uid = data->getText("uid");
    if (uid == player().uid)
        return;
    const int rank = data->getInt("rank");
    const auto group = m_groups.find(rank);
    if (group == m_groups.end())
    {
        LOG_INFO("rank_error: [%s,%d]", uid.c_str(), rank);
        return;
    }
    AllianceInfoMember& member = group->second.members.emplace_back();
    member.setUid(uid);
    member.setRank(rank);
    member.setName(data->getText("name"));
    member.setHead(data->getText("pic"));
    member.setPicVer(data->getInt("picVer"));
    member.setPower(data->getLong("power"));
    member.setOnline(data->getBool("online"));
}

void ChooseUserView::refreshView()
{
    // The table is made once. Its callbacks read m_groupCount and m_groups afresh, so later data
    // needs no more than the reload below.
    if (!m_table)
    {
        // Cells count from the top, ranks from the bottom: cell 0 shows rank 5 and cell 4 shows
        // rank 1.
        m_table = ListView::in(
            m_infoList, {640, 75}, [this] { return m_groupCount; },
            [this](int i) { return m_table->cell<ChooseUserNode>(m_groups[leaderRank - i], m_infoList); });
        m_table->setCellSizes([this](int i)
                              { return Size(640, ChooseUserNode::heightOf(m_groups[leaderRank - i])); });
        m_table->setTouchPriority(1);
    }
    m_table->reloadData();
}

/** Brings the heading that was tapped to the top, or as far up as the list reaches. */
void ChooseUserView::updateList(RefObject* wish)
{
    const auto* values = dynamic_cast<ValueArray*>(wish);
    // A notice without an array, or with a rank that has no group, is ignored.
    const auto tapped = values ? m_groups.find(values->getInt(0)) : m_groups.end();
    if (tapped == m_groups.end() || !m_table)
        return;
    tapped->second.open = values->getInt(1) != 0;
    m_table->reloadData();
    if (m_table->getContentSize().height <= m_infoList->getContentSize().height)
        return;
    // Higher ranks stand above and come later in the map: for a tap on rank 3, the heights of
    // ranks 4 and 5 are added. At an offset of 0 the end of the list is in view, so going beyond
    // it would leave a gap below.
    float y = m_table->getContentOffset().y;
    for (auto above = std::next(tapped); above != m_groups.end(); ++above)
        y += ChooseUserNode::heightOf(above->second);
    m_table->setContentOffset({0, std::min(y, 0.f)});
}

// The choice

bool ChooseUserView::addToChooseUsers(const std::string& uid)
{
    if (!s_newest)
        return false;
    // With a limit of 3, the fourth uid is refused because 3 >= 3.
    if (s_newest->m_maxCount > 0 && std::ssize(s_newest->m_chooseUsers) >= s_newest->m_maxCount)
    {
        YesNoDialog::showYesDialog(localText(s_newest->m_maxDialog));
        return false;
    }
    // The uid is not looked up first: added twice, it counts twice towards the limit.
    s_newest->m_chooseUsers.push_back(uid);
    post(choiceChange);
    return true;
}

void ChooseUserView::removeFromChooseUsers(const std::string& uid)
{
    // Covers two cases at once: no panel, and a uid that was not chosen. Past it find cannot
    // return end(), which erase must not be given.
    if (!isInChooseList(uid))
        return;
    s_newest->m_chooseUsers.erase(std::ranges::find(s_newest->m_chooseUsers, uid));
    post(choiceChange);
}

bool ChooseUserView::isInChooseList(const std::string& uid)
{
    return s_newest && std::ranges::count(s_newest->m_chooseUsers, uid) > 0;
}

void ChooseUserView::updateButtonState(RefObject* /*object*/)
{
    m_btnOK->setEnabled(!m_chooseUsers.empty());
}

void ChooseUserView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    std::string uids;
    for (const std::string& uid : m_chooseUsers)
        uids += (uids.empty() ? "" : ",") + uid;
    // Names run by rank from 1 upwards, uids by the order of ticking, so the two lists do not pair
    // up by position. A chosen uid that is not among the loaded members has no name here but is
    // still counted.
    std::string names;
    for (auto& [rank, group] : m_groups)
        for (AllianceInfoMember& member : group.members)
            if (isInChooseList(member.getUid()))
                names += (names.empty() ? "" : ";") + member.getName();

    // All that the observers get is built before the panel goes back, so no member is read after
    // that.
    ValueArray* choice = ValueArray::create();
    choice->add(uids);
    choice->add(names);
    choice->add(BoxedInt::create(static_cast<int>(m_chooseUsers.size())));
    // The panel below observes only while it is on the screen.
    PopupViewController::getInstance()->goBackPopupView();
    post(usersChosen, choice);
}

void ChooseUserView::onCancelClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->goBackPopupView();
}
