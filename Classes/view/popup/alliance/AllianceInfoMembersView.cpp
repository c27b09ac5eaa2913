/*
 * Shows the members of an alliance in a popup, grouped under headings by rank that open and close
 * with a tap. Replies from the server and notices from elsewhere change the records in m_members,
 * m_applicants and m_titles; generalData then flattens these into m_rows, and resetPosition has
 * the table read them again. The two must run in that order, since the table looks only at m_rows.
 * Which groups are open is kept in s_groupStates, shared by the views of this class, read on
 * creation and stored on leaving the player's own alliance.
 */
#include "view/popup/alliance/AllianceInfoMembersView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/AllianceListCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/AllianceInfoMember.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceInfoMembersCell.h"
#include "view/popup/alliance/AllianceRankAttrView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <utility>

namespace
{
constexpr const char* statesKey = "alliance_member_btn_status";
constexpr int applicantRank = 0;

// The texts of the ranks follow one another: rank 1 gives 115100, rank 2 gives 115101.
std::string defaultName(int rank)
{
    return localText(std::to_string(115099 + rank));
}

// Gives null when nobody has the uid. The pointer is borrowed from the list, so it is good only
// while the record is held there.
AllianceInfoMember* find(const std::vector<CCSafeObject<AllianceInfoMember>>& records, const std::string& uid)
{
    const auto found =
        std::ranges::find(records, uid, [](const AllianceInfoMember* member) { return member->getUid(); });
    return found == records.end() ? nullptr : found->getObject();
}
} // namespace

AllianceInfoMembersView* AllianceInfoMembersView::create(const std::string& allianceId, bool otherAlliance,
                                                         int mode)
{
    return createWith<AllianceInfoMembersView>(&AllianceInfoMembersView::init, allianceId, otherAlliance,
                                               mode);
}

bool AllianceInfoMembersView::compareMember2(const AllianceInfoMember& one, const AllianceInfoMember& other)
{
    // Someone online with power 10 comes before someone offline with power 500; power decides only
    // between two of the same presence. Two equal records give false both ways, as std::sort
    // requires.
    return one.getOnline() != other.getOnline() ? one.getOnline() : one.getPower() > other.getPower();
}

bool AllianceInfoMembersView::init(const std::string& allianceId, bool otherAlliance, int mode)
{
    m_allianceId = allianceId;
    m_otherAlliance = otherAlliance;
    m_mode = mode;
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {7, 307});
    loadLayout(this, "AllianceInfoMembersView", Director::shared()->getWinSize());
    setTitleName(localText("115027"));
    changeBGHeight(m_background);
    addTable();
    // Has to come before addTitles, which copies the open states into the headings as it makes
    // them.
    readGroupStates();
    addTitles();

    const bool hasNone = !otherAlliance && !player().isInAlliance();
    m_noAllianeNode->setVisible(hasNone);
    if (hasNone)
    {
        m_noAllianceTip->setString(localText("115067"));
        CCCommonUtils::setButtonTitle(m_btnJoin, localText("115068"));
    }
    m_helpBtn->setVisible(!otherAlliance);
    m_titleTxt->setString(localText(mode == normal ? "115027" : "115285"));

    observeOnStage(this, "msg_alliance_member_data", &AllianceInfoMembersView::updateMemberList);
    observeOnStage(this, AllianceInfoMembersCell::titleTapped, &AllianceInfoMembersView::updateShowData);
    observeOnStage(this, AllianceManager::memberChange, &AllianceInfoMembersView::refresh);
    observeOnStage(this, AllianceManager::leaderChange, &AllianceInfoMembersView::changeAllianceLeader);
    observeOnStage(this, AllianceManager::applicantAccepted, &AllianceInfoMembersView::acceptOnePlayer);
    observeOnStage(this, AllianceManager::teleportInvited, &AllianceInfoMembersView::closeSelf);
    return true;
}

void AllianceInfoMembersView::addTable()
{
    const float height = Director::shared()->getWinSize().height - m_topBar->boundingBox().size.height - 30;
    m_listContainer->setContentSize({m_listContainer->getContentSize().width, height});
    m_introNode->setContentSize(m_listContainer->getContentSize());
    m_introNode->setPosition(m_listContainer->getPosition());
    // The size given here is that of a row of members; setCellSizes below adds the lower headings.
    // The callbacks read m_rows when they are called, so it must be complete before a reload.
    m_table = ListView::in(
        m_listContainer, byScreen(Size{640, 230}, Size{1536, 400}), [this] { return m_rows.size(); },
        [this](int i)
        {
            auto* cell = static_cast<AllianceInfoMembersCell*>(m_table->dequeueCell());
            if (!cell)
                cell = AllianceInfoMembersCell::create(m_mode);
            cell->bind(m_rows[i].first, m_rows[i].second);
            return cell;
        });
    m_table->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_table->setTouchPriority(3);
}

/** As the player left them; where somebody waits for an answer, only the applicants are open. */
void AllianceInfoMembersView::readGroupStates()
{
    std::string states = UserDefaults::shared()->getText(statesKey);
    if (states.empty())
        states = "1,0,0,0,0,0";
    // The last of the six is the applicants' group. A manager with applications waiting finds just
    // that one open, whatever was stored.
    if (m_allianceId == AllianceInfo::own().uid && isManager() && AllianceInfo::own().applyCount > 0)
        states = "0,0,0,0,0,1";
    // Surplus numbers are dropped. With fewer than six, the remaining places keep what the shared
    // array already held: "0,1" changes only the first two.
    size_t position = 0;
    for (const int state : numbersOf(states, ","))
        if (position < s_groupStates.size())
            s_groupStates[position++] = state;
}

void AllianceInfoMembersView::addTitles()
{
    const AllianceInfo& own = AllianceInfo::own();
    const std::string* names[] = {&own.rankone, &own.ranktwo, &own.rankthree, &own.rankfour, &own.rankfive};
    // Counts down so that the leader's heading gets index 0, while names starts with rank 1. An
    // empty name falls back to the default text.
    for (int rank = AllianceInfo::leaderRank; rank > 0; --rank)
        addTitle(rank, names[rank - 1]->empty() ? defaultName(rank) : *names[rank - 1]);
    if (!m_otherAlliance && player().isInAlliance() && isManager() && m_mode == normal)
        addTitle(applicantRank, localText("115171"));
}

void AllianceInfoMembersView::addTitle(int rank, const std::string& name)
{
    AllianceInfoMember* title = AllianceInfoMember::create();
    title->setIsTitle(true);
    title->setRank(rank);
    title->setAllianceTitle(name);
    // The size before push_back is the index this heading is about to get. s_groupStates has six
    // places, which limits the headings to six.
    title->setOpen(s_groupStates[m_titles.size()] != 0);
    m_titles.push_back(title);
}

bool AllianceInfoMembersView::isManager() const
{
    // True for the leader and the rank just below. It looks at the player's own alliance whichever
    // one is shown, so the callers check that separately.
    return AllianceInfo::own().rank >= AllianceInfo::leaderRank - 1;
}

bool AllianceInfoMembersView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_background, m_listContainer, m_helpBtn, m_selfNode, m_noAllianeNode, m_noAllianceTip,
                 m_btnJoin, m_introNode, m_titleTxt, m_topBar, m_container);
}

ControlHandler AllianceInfoMembersView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onHelpClick", &AllianceInfoMembersView::onHelpClick)
        .does("onApply", &AllianceInfoMembersView::onApply)
        .does("openJoinAlliance", &AllianceInfoMembersView::openJoinAlliance);
}

void AllianceInfoMembersView::onEnter()
{
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    PopupBaseView::onEnter();
    loadSheets({7});
    const bool isMember = player().isInAlliance();
    // Asked only while the list is empty, so coming back to this view sends no second request once
    // members have arrived.
    if ((m_otherAlliance || isMember) && m_members.empty())
        request(this, membersCommand())
            .spinIn(m_listContainer)
            .then(&AllianceInfoMembersView::onGetAllianceMembers);
    if (m_applicants.empty())
        askForApplicants();
}

CommandBase* AllianceInfoMembersView::membersCommand() const
{
    auto* command = new GetAllianceMembersCommand();
    command->putParam("allianceId", m_allianceId);
    return command;
}

void AllianceInfoMembersView::askForApplicants()
{
    if (!m_otherAlliance && player().isInAlliance() && isManager())
        request(this, new AllianceApplylistCommand(1))
            .then(&AllianceInfoMembersView::onGetAppAllianceMembers);
}

void AllianceInfoMembersView::onEnterTransitionDidFinish()
{
    PopupBaseView::onEnterTransitionDidFinish();
    m_container->setPositionY(Director::shared()->getWinSize().height);
}

void AllianceInfoMembersView::onExit()
{
    // Groups opened while looking at another alliance are not stored.
    if (player().isInAlliance() && m_allianceId == AllianceInfo::own().uid)
        saveGroupStates();
    PopupBaseView::onExit();
}

void AllianceInfoMembersView::saveGroupStates()
{
    std::string states;
    for (const int state : s_groupStates)
        states += (states.empty() ? "" : ",") + std::to_string(state);
    UserDefaults::shared()->setText(statesKey, states);
    UserDefaults::shared()->flush();
}

// What the server tells

void AllianceInfoMembersView::onGetAllianceMembers(ValueDict* params)
{
    if (const ValueDict* names = params->getDict("rankName"))
        for (AllianceInfoMember* title : m_titles)
            if (title->getRank() != applicantRank)
                title->setAllianceTitle(
                    names->getText(std::to_string(title->getRank()), defaultName(title->getRank())));
    // The old records stay alive in former until the method ends, so the pointers from find hold
    // good during the loop. Members missing from the reply are dropped.
    const Records former = std::exchange(m_members, {});
    for (const ValueDict* entry : params->records("list"))
    {
        // What is open about a member goes on with his record.
        AllianceInfoMember* known = find(former, entry->getText("uid"));
        AllianceInfoMember* member = known ? known : AllianceInfoMember::create();
        member->parse(entry);
        member->setPoints(entry->getInt("power"));
        member->setAllianceId(m_allianceId);
        // Everybody in another alliance counts as online, so compareMember2 sorts them by power
        // alone.
        if (m_otherAlliance)
            member->setOnline(true);
        m_members.push_back(member);
    }
    // generalData keeps this order within a rank, so sorting the whole list once also sorts the
    // groups.
    std::ranges::sort(m_members, [](const AllianceInfoMember* one, const AllianceInfoMember* other)
                      { return compareMember2(*one, *other); });
    generalData();
    resetPosition();
}

void AllianceInfoMembersView::onGetAppAllianceMembers(ValueDict* params)
{
    m_applicants.clear();
    for (const ValueDict* entry : params->records("list"))
    {
        AllianceInfoMember* applicant = AllianceInfoMember::create();
        applicant->setName(entry->getText("playerName"));
        applicant->setUid(entry->getText("playerId"));
        applicant->setApplyMessage(entry->getText("message"));
        applicant->setPower(entry->getLong("power"));
        applicant->setPointId(entry->getInt("pointId"));
        applicant->setPic(AllianceInfoMember::getPortrait(entry->getText("pic")));
        applicant->setAllianceId(m_allianceId);
        applicant->setIsManager(true);
        m_applicants.push_back(applicant);
    }
    generalData();
    resetPosition();
}

// What others tell

void AllianceInfoMembersView::updateMemberList(RefObject* /*object*/)
{
    // Only draws the present rows again: the records may have changed inside, but grouping and
    // order stay as generalData last made them.
    m_table->reloadData();
}

void AllianceInfoMembersView::updateShowData(RefObject* tapped)
{
    const ValueDict* title = CCCommonUtils::castDict(tapped);
    for (size_t i = 0; i < m_titles.size() && title->has("rank"); ++i)
    {
        if (m_titles[i]->getRank() != title->getInt("rank"))
            continue;
        // The heading drives generalData and the array drives saveGroupStates, so both have to
        // change together.
        m_titles[i]->setOpen(!m_titles[i]->getOpen());
        s_groupStates[i] = m_titles[i]->getOpen() ? 1 : 0;
        break;
    }
    generalData();
    resetPosition();
}

/** A member has another rank, or has gone. */
void AllianceInfoMembersView::refresh(RefObject* change)
{
    // The notice comes in two forms: a dictionary with "playerId" and "rank" for a new rank, or a
    // text with the uid of somebody who is gone.
    const ValueDict* newRank = CCCommonUtils::castDict(change);
    if (AllianceInfoMember* member = find(m_members, newRank->getText("playerId"));
        member && newRank->has("playerId"))
        member->setRank(newRank->getInt("rank"));
    if (const std::string uid = textIn(change); !uid.empty())
    {
        // For a uid that is not in the list, find gives null and nothing is erased, so both lists
        // can be tried.
        std::erase(m_members, find(m_members, uid));
        std::erase(m_applicants, find(m_applicants, uid));
    }
    generalData();
    resetPosition();
}

void AllianceInfoMembersView::changeAllianceLeader(RefObject* change)
{
    const ValueDict* former = CCCommonUtils::castDict(change);
    for (AllianceInfoMember* member : m_members)
    {
        // The notice names the former leader and his new rank, while the new leader is taken from
        // AllianceInfo, which therefore has to be up to date before the notice is sent.
        if (member->getUid() == former->getText("playerId"))
            member->setRank(former->getInt("rank"));
        else if (member->getUid() == AllianceInfo::own().leaderUid)
            member->setRank(AllianceInfo::leaderRank);
    }
    generalData();
    resetPosition();
}

void AllianceInfoMembersView::acceptOnePlayer(RefObject* uid)
{
    if (AllianceInfoMember* applicant = find(m_applicants, textIn(uid)))
    {
        AllianceInfoMember* member = AllianceInfoMember::create();
        member->setRank(1);
        member->setName(applicant->getName());
        member->setPointId(applicant->getPointId());
        member->setMainCityLv(applicant->getMainCityLv());
        member->setPic(applicant->getPic());
        member->setHead(applicant->getHead());
        member->setUid(applicant->getUid());
        member->setPower(applicant->getPower());
        member->setAllianceId(m_allianceId);
        member->setOnline(true);
        m_members.insert(m_members.begin(), member);
        // Comes last, because applicant is borrowed from this list and erasing it may destroy the
        // record.
        std::erase(m_applicants, applicant);
    }
    generalData();
    resetPosition();
}

void AllianceInfoMembersView::closeSelf(RefObject* /*object*/)
{
    // The notice arrives in both modes, but only the view opened to pick somebody for a move
    // closes on it.
    if (m_mode == inviteToTile)
        PopupViewController::getInstance()->goBackPopupView();
}

// The rows

void AllianceInfoMembersView::generalData()
{
    // Rebuilt from nothing: an open heading with three members gives three rows, namely the
    // heading, a pair and a single; a closed one gives just itself.
    m_rows.clear();
    for (AllianceInfoMember* title : m_titles)
    {
        const bool isApplicants = title->getRank() == applicantRank;
        const Records& all = isApplicants ? m_applicants : m_members;
        // Counted before the check for open, so that a closed heading has its number too.
        title->setAppNum(static_cast<int>(std::ranges::count(
            all, title->getRank(), [](const AllianceInfoMember* member) { return member->getRank(); })));
        m_rows.push_back({title, nullptr});
        if (!title->getOpen())
            continue;
        for (AllianceInfoMember* member : all)
            if (member->getRank() == title->getRank())
                addToRows(member, !isApplicants);
    }
}

void AllianceInfoMembersView::addToRows(AllianceInfoMember* member, bool onlineFirst)
{
    // There is always a last row, since generalData adds the heading before its members. The
    // push_back below may leave this reference dangling, hence the return straight after it.
    Row& last = m_rows.back();
    if (last.second || last.first->getIsTitle())
    {
        m_rows.push_back({member, nullptr});
        return;
    }
    last.second = member;
    // When someone online joins someone offline, the two change places, though only within this
    // row. Applicants keep the order the server sent.
    if (onlineFirst && member->getOnline() && !last.first->getOnline())
        std::swap(last.first, last.second);
}

/** What the player looks at stays where it is. */
void AllianceInfoMembersView::resetPosition()
{
    m_table->setViewSize(m_listContainer->getContentSize());
    // The first call has no position to keep, so it loads the table from the start; whichever
    // change comes first takes that path.
    if (m_isFirstLayout)
        m_table->reloadData();
    else
        m_table->reloadInPlace();
    m_isFirstLayout = false;
}

Size AllianceInfoMembersView::sizeOfRow(int index) const
{
    const bool isTitle = m_rows[index].first->getIsTitle();
    if (isHD())
        return isTitle ? Size{1536, 170} : Size{1536, 400};
    return isTitle ? Size{640, 85} : Size{640, 230};
}

// Buttons

void AllianceInfoMembersView::onHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onHelpClick");
    openPanel(AllianceRankAttrView::create());
}

void AllianceInfoMembersView::onApply(RefObject* /*sender*/, unsigned /*event*/) {}

void AllianceInfoMembersView::openJoinAlliance(RefObject* /*sender*/, unsigned /*event*/)
{
    // Removes this view too, so no member may be used from here on. Opening the new panel first
    // would have it removed as well.
    PopupViewController::getInstance()->removeAllPopupView();
    openPanel(JoinAllianceView::create(11));
}
