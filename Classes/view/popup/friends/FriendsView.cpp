/*
 * Lists the player's friends and applicants in groups that fold. `refreshData` turns the
 * controller's dictionary into a flat list of keys, a title followed by the uids of its members,
 * and the list view makes a `FriendsCell` from each key it shows. A touched title flips the fold
 * state, and notices of changes in the friends data arrive at `onFriendsChanged`; both rebuild the
 * whole list through `refreshView`. The fold states are kept apart from the keys, so they outlast
 * a rebuild.
 */
#include "view/popup/friends/FriendsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/FriendsController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/FriendInfo.h"
#include "view/popup/friends/FriendsCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int sheet = 6;
constexpr Size friendSize{640, 138};
constexpr Size titleSize{640, 50};
// A relation that is not listed here is left out of the list by `refreshData`.
constexpr int groups[] = {FriendInfo::recruited, FriendInfo::applyingToMe, FriendInfo::starFriend,
                          FriendInfo::normalFriend};

// Each of these notices causes a full rebuild, so a new kind of change only has to be added here.
constexpr const char* changes[] = {
    FriendsController::getFriendDataSuc,      FriendsController::deleteFriendSuc,
    FriendsController::rejectApplySuc,        FriendsController::acceptFriendApplySuc,
    FriendsController::upFriendStarSuc,       FriendsController::downFriendNormalSuc,
    FriendsController::friendDescChangeSuc,   FriendsController::receiveMyApplyAccepted,
    FriendsController::receiveApply,          FriendsController::receiveMeDeleted,
    FriendsController::updateFriendsListByFB,
};

FriendsController* friends()
{
    return FriendsController::getInstance();
}

bool sortByOnlineAndName(const FriendInfo* a, const FriendInfo* b)
{
    const auto label = [](const FriendInfo* info) -> const std::string&
    { return info->description.empty() ? info->name : info->description; };
    // Those online come first, then the shown text decides: "Zed" online stands before "Amy"
    // offline. Equal entries yield false both ways, as sorting requires.
    const bool isOnline = a->online > 0;
    return isOnline != (b->online > 0) ? isOnline : label(a) < label(b);
}
} // namespace

FriendsView* FriendsView::create()
{
    return createWith<FriendsView>(&FriendsView::init);
}

FriendsView::~FriendsView()
{
    // The flag lives in the shared controller and would stay set after the view is gone.
    friends()->m_isFriendsViewOpen = false;
}

bool FriendsView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // The groups start open. Folding lasts as long as this view.
    for (const int group : groups)
        m_groupOpen[group] = true;
    useSheets(this, {sheet});
    friends()->m_isFriendsViewOpen = true;
    loadLayout(this, "FriendsListView");
    setTitleName(localText("132103"));

    // HD tablets show the telephone's list larger.
    const float scale = screenZoom();
    const float windowHeight = Director::shared()->getWinSize().height;
    // How much the window is higher than the layout, in the units of the scaled content. A window
    // of 1000 over a layout of 800 at scale 2 gives 100, by which both nodes are moved down.
    const int extra = static_cast<int>((windowHeight - getContentSize().height) / scale);
    m_bgNode->moveBy(0, -extra);
    m_listNode->moveBy(0, -extra);
    for (const Bound<CCLabelQJ>* label : {&m_label1, &m_label2, &m_label3})
        (*label)->setString("");
    m_listNode->setContentSize({m_listNode->getContentSize().width, (windowHeight - getTopBarHei()) / scale});

    // The rows are read from `m_data` by index at the time they are needed, so the list must be
    // reloaded whenever `m_data` changes.
    m_tabView = ListView::in(
        m_listNode, friendSize, [this] { return m_data.size(); },
        [this](int i) { return m_tabView->cell<FriendsCell>(m_data[i], m_listNode.getObject()); });
    // These sizes have to agree with those that the cells set for themselves, and `goToGroup` adds
    // up the same ones.
    m_tabView->setCellSizes([this](int i)
                            { return FriendsCell::isTitle(m_data[i]) ? titleSize : friendSize; });
    m_tabView->setTouchPriority(1);
    m_tabView->stopAtTop();
    scheduleOnce(&FriendsView::showGround, 0.01f);

    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, FriendsCell::titleTouched, &FriendsView::onTitleTouched);
    for (const char* change : changes)
        observeOnStage(this, change, &FriendsView::onFriendsChanged);
    return true;
}

bool FriendsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bgNode, m_searchNode, m_searchBtn, m_label1, m_label2, m_label3, m_touchNode1,
                 m_touchNode2, m_touchNode3, m_listNode, m_tipLabel);
}

ControlHandler FriendsView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickSearchBtn", &FriendsView::onClickSearchBtn);
}

void FriendsView::showGround(float /*seconds*/)
{
    m_bgNode->setContentSize(Director::shared()->getWinSize());
    CCCommonUtils::setComPanelBack(m_bgNode, 0);
}

void FriendsView::onEnter()
{
    loadSheets({sheet});
    PopupBaseView::onEnter();
    post(FriendsController::clearNewFriendApply);
    friends()->resetLocalSeenApply();
    // The first filling of the list: `init` creates it while `m_data` is still empty.
    refreshView();
}

// Data

void FriendsView::refreshData()
{
    // Changes only the keys and counts; whoever calls this directly must reload the list too.
    m_data.clear();
    m_groupNum.clear();
    // Sorted by descending relation. The normal friends are entered beforehand, so their title
    // appears even without members, whereas another group needs at least one member to get a
    // title.
    std::map<int, std::vector<const FriendInfo*>, std::greater<>> members{{FriendInfo::normalFriend, {}}};
    for (const ValueDict::Entry& entry : *friends()->m_friendDict)
    {
        const auto* info = dynamic_cast<const FriendInfo*>(entry.value);
        if (!info || info->uid.empty() || std::ranges::count(groups, info->relation) == 0)
            continue;
        members[info->relation].push_back(info);
        // A group's first member creates its pair as 0 and 0. The binding is a reference, so the
        // additions reach the map.
        auto& [online, all] = m_groupNum[info->relation];
        online += info->online > 0;
        ++all;
    }
    for (auto& [group, infos] : members)
    {
        const auto [online, all] = m_groupNum[group];
        m_data.push_back(FriendsCell::titleKey(group, m_groupOpen[group], online, all));
        // A folded group adds its title alone, but the counts in that title still cover all its
        // members.
        if (!m_groupOpen[group])
            continue;
        std::ranges::sort(infos, sortByOnlineAndName);
        for (const FriendInfo* info : infos)
            m_data.push_back(info->uid);
    }
}

void FriendsView::refreshView()
{
    refreshData();
    m_tabView->reloadInPlace();
    // Until the friends data has arrived, an empty list does not mean that there are no friends,
    // so the tip is held back.
    const bool isEmpty =
        friends()->m_hasFriendsData &&
        std::ranges::all_of(m_groupNum, [](const auto& group) { return group.second.second == 0; });
    m_tipLabel->setString(isEmpty ? localText("132116") : "");
}

void FriendsView::goToGroup(int group)
{
    if (group != FriendInfo::normalFriend && group != FriendInfo::starFriend &&
        group != FriendInfo::applyingToMe)
        return;
    // The semicolon keeps group 1 from matching a title that starts with "10;", and a uid that
    // starts with the same digit.
    const std::string start = std::to_string(group) + ";";
    const auto title =
        std::ranges::find_if(m_data, [&](const std::string& key) { return key.starts_with(start); });
    if (title == m_data.end())
        return;
    float height = 0; // from there to the end
    for (auto key = title; key != m_data.end(); ++key)
        height += (FriendsCell::isTitle(*key) ? titleSize : friendSize).height;
    const float room = m_tabView->getViewSize().height;
    // Offset 0 shows the end of the list. A title with 7 friends takes 50 + 7 * 138 = 1016; in a
    // room of 800 the offset -216 brings the title to the top. If less than the room follows the
    // title, the end is as far as the list can go, and a list that fits entirely is not moved.
    if (height >= room)
        m_tabView->setContentOffset({0, room - height});
    else if (m_tabView->getContentSize().height > room)
        m_tabView->setContentOffset({0, 0});
}

void FriendsView::onTitleTouched(RefObject* group)
{
    if (!group)
        return;
    // A reference into the map, so the flip is stored before the rebuild reads it.
    bool& isOpen = m_groupOpen[numberIn(group)];
    isOpen = !isOpen;
    refreshView();
}
