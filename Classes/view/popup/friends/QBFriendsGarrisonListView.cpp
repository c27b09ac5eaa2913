/*
 * Lets the player hire a friend for the garrison of one building. The list turns friends, and
 * hired players who are no longer friends, into a flat sequence of text keys: a group title has
 * semicolons in it, a player is his bare uid. A row gets such a key and looks up what to show when
 * it is drawn, so the keys have to be rebuilt before the list is reloaded. A click in a row sends
 * the building and the uid to the garrison controller, and the answer comes back to that row,
 * which closes the list if it is on top.
 */
#include "view/popup/friends/QBFriendsGarrisonListView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Net/NetResult.h"
#include "controller/FriendsController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QBFriendsGarrisonController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/text/SystemLabel.h"
#include "model/FriendInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/shapes/ListView.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/TimeAgo.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

namespace
{
// Used for the rows' own size and for the sizes the list reckons with; if the two differed, rows
// would overlap or leave gaps.
constexpr Size titleSize(640, 50);
constexpr Size friendSize(640, 138);
constexpr Color3B green{149, 184, 103};
constexpr Color3B grey{156, 156, 156};

// The number is also the first field of a title key, and groups are listed from the highest down,
// so the star group comes first.
enum Group
{
    friendGroup = 1, // with those who were friends when they were hired
    starGroup = 2
};

QBFriendsGarrisonController* garrisons()
{
    return QBFriendsGarrisonController::getInstance();
}

FriendsController* friends()
{
    return FriendsController::getInstance();
}

/** The player's note on him, if there is one. */
const std::string& shownName(const FriendInfo& friendInfo)
{
    // Both branches are members of friendInfo, so the reference stays valid as long as friendInfo
    // does and no copy is made.
    return friendInfo.description.empty() ? friendInfo.name : friendInfo.description;
}

std::string bracketed(const std::string& abbr)
{
    return abbr.empty() ? "" : "(" + abbr + ")";
}
} // namespace

// A row

QBFriendsGarrisonListViewCell* QBFriendsGarrisonListViewCell::create(const std::string& key,
                                                                     FunBuildInfo* building)
{
    return createWith<QBFriendsGarrisonListViewCell>(&QBFriendsGarrisonListViewCell::init, key, building);
}

bool QBFriendsGarrisonListViewCell::init(const std::string& key, FunBuildInfo* building)
{
    // Binds the members that the lines below and setData use.
    CCBLoadFile("QBFriendsGarrisonListViewCell", this, this);
    m_vipLabel->setString("");
    m_arrowSpr->setVisible(false);
    setData(key, building);
    return true;
}

bool QBFriendsGarrisonListViewCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoNode, m_iconNode, m_vipLabel, m_nameLabel, m_onlineLabel, m_acceptBtn, m_cancelBtn,
                 m_titleNode, m_arrowSpr, m_groupLabel, m_numLabel, m_PanelInvite, m_PanelInvited, m_LbExplan,
                 m_LbJob, m_ImgFbFlage, m_LbLevel);
}

ControlHandler QBFriendsGarrisonListViewCell::onResolveCCBCCControlSelector(RefObject* target,
                                                                            const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickAcceptBtn", &QBFriendsGarrisonListViewCell::onClickAcceptBtn);
}

bool QBFriendsGarrisonListViewCell::isTitle(const std::string& key)
{
    // Rests on uids that have no semicolon: one that had would be drawn as a title.
    return key.find(';') != std::string::npos;
}

void QBFriendsGarrisonListViewCell::setData(const std::string& key, FunBuildInfo* building)
{
    m_building = building;
    m_titleNode->setVisible(isTitle(key));
    // Set on each call, since the last branch below hides this node for a player who is gone.
    m_infoNode->setVisible(!isTitle(key));
    setContentSize(isTitle(key) ? titleSize : friendSize);
    if (isTitle(key))
        return showTitle(CCCommonUtils::splitString(key, ";"));

    m_uid = key;
    // Cleared first because not every path below fills them: showStranger leaves m_onlineLabel
    // alone, and showStatus returns early for an applicant. A reused row would otherwise show the
    // former friend's.
    m_LbLevel->setString("");
    m_onlineLabel->setString("");
    m_iconNode->removeAllChildren();
    // Friends are looked for first, so a hired friend gets his full row, and the second lookup is
    // left for hired players who are no longer friends.
    if (const FriendInfo* friendInfo = friends()->findFriend(key))
        showFriend(*friendInfo);
    else if (const QBFriendsGarrisonInfo* garrison = garrisons()->getFriendByUid(key))
        showStranger(*garrison);
    else
        m_infoNode->setVisible(false); // gone since the list was made
}

// Reads the key that refreshData builds. "2;1;3;8" shows the star group's text and "3/8"; the
// second field is not used here.
void QBFriendsGarrisonListViewCell::showTitle(const std::vector<std::string>& fields)
{
    // A field that is absent counts as 0, so a short key gives zeros instead of reading past the
    // end.
    const auto number = [&](size_t index) { return index < fields.size() ? wholeOf(fields[index]) : 0; };
    m_groupLabel->setString(localText(number(0) == starGroup ? "132105" : "132106"));
    m_numLabel->setString(CC_CMDITOA(number(2)) + "/" + CC_CMDITOA(number(3)));

    // A width left over from an earlier title would distort the measuring below, so the label
    // first goes back to its natural size.
    m_groupLabel->setDimensions({});
    const float room = std::abs(m_numLabel->getPositionX() - m_groupLabel->getPositionX());
    const float numbers = m_numLabel->getShownSize().width;
    // If text and numbers do not fit between the two positions, the text gets what the numbers
    // leave. With 500 of room, numbers of 60 and a text of 480, the sum of 540 is too much, and
    // the text is limited to 440.
    if (m_groupLabel->getShownSize().width + numbers > room)
        m_groupLabel->setDimensions({room - numbers, 0});
}

void QBFriendsGarrisonListViewCell::showFriend(const FriendInfo& friendInfo)
{
    constexpr int pictureSize = 90;
    const std::string tag = friendInfo.allianceId.empty() ? "" : "(" + friendInfo.abbr + ")";
    // A note replaces the whole name, with alliance and server. Without one the line reads like
    // "(ABC)Name#12".
    const std::string name = friendInfo.description.empty()
                                 ? tag + friendInfo.name + "#" + std::to_string(friendInfo.serverId)
                                 : friendInfo.description;
    showFittedName(m_nameLabel, name, 450);
    const bool isSocial = friendInfo.type == 1;
    m_ImgFbFlage->setVisible(isSocial);
    // Placed after the name has been fitted, because it stands 10 to the right of the name's edge:
    // an edge at 300 puts it at 310.
    if (isSocial)
        m_ImgFbFlage->setPosition(m_nameLabel->boundingBox().maxX() + 10, m_nameLabel->getPositionY());

    Node* frame = showPicture(friendInfo.pic, pictureSize);
    // The stock picture is there already, and a custom one goes into the same frame, so something
    // shows while it loads.
    if (CCCommonUtils::isUseCustomPic(friendInfo.picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(
            frame, CCCommonUtils::getCustomPicUrl(friendInfo.uid, friendInfo.picVer), 1, pictureSize, true);
    m_LbLevel->setString("Lv:" + std::to_string(friendInfo.level));
    showStatus(friendInfo);
    // Has to come after showStatus: for a friend not yet hired it writes over the online label,
    // while for a hired one it leaves the status standing.
    showGarrison(garrisons()->getFriendByUid(friendInfo.uid));
}

void QBFriendsGarrisonListViewCell::showStatus(const FriendInfo& friendInfo)
{
    // The label stays blank, as setData left it.
    if (friendInfo.relation == FriendInfo::applyingToMe)
        return;
    m_onlineLabel->setColor(friendInfo.online > 0 ? green : grey);
    // The division turns milliseconds into the seconds that secondsSince takes, so 90000 becomes
    // 90.
    m_onlineLabel->setString(friendInfo.online > 0 ? localText("115242")
                                                   : timeAgo(secondsSince(friendInfo.offLineTime / 1000)));
}

void QBFriendsGarrisonListViewCell::showStranger(const QBFriendsGarrisonInfo& garrison)
{
    showFittedName(m_nameLabel, bracketed(garrison.abbr) + garrison.name, 450);
    // The row may have shown a social friend before, so the flag has to be hidden and not just
    // left alone.
    m_ImgFbFlage->setVisible(false);
    showPicture(garrison.pic, 98);
    m_LbLevel->setString("Lv:" + std::to_string(garrison.level));
    showGarrison(&garrison);
}

/** In a node of its own: a portrait that comes late must not show on the row's next friend. */
Node* QBFriendsGarrisonListViewCell::showPicture(const std::string& pic, int size)
{
    Node* frame = Node::create();
    m_iconNode->addChild(frame);
    Sprite* picture = CCLoadSprite::createSprite((pic.empty() ? "g044" : pic) + ".png");
    frame->addChild(CCCommonUtils::setSpriteMaxSize(picture, size, true));
    return frame;
}

void QBFriendsGarrisonListViewCell::showGarrison(const QBFriendsGarrisonInfo* garrison)
{
    // Null means that he is free to hire. Exactly one of the two panels is visible, and both are
    // set so that a reused row switches over fully.
    m_PanelInvited->setVisible(garrison);
    m_PanelInvite->setVisible(!garrison);
    if (garrison)
    {
        m_LbExplan->setString(localText("Garrison_Job_isGiven"));
        m_LbJob->setString(localText(garrisons()->getBuildNameByType(garrison->buildTypeId)));
        return;
    }
    m_onlineLabel->setString(localText("Garrison_Job_Empty"));
    m_onlineLabel->setColor(green);
    m_acceptBtn->setVisible(true);
    m_cancelBtn->setVisible(false);
    // A reused row may still have its button disabled from an earlier click.
    offerHire();
}

// Hiring

void QBFriendsGarrisonListViewCell::offerHire()
{
    // Undoes what onClickAcceptBtn did to the button; used for a fresh offer and after a failed
    // request.
    m_acceptBtn->setEnabled(true);
    CCCommonUtils::setButtonTitle(m_acceptBtn, localText("Invite_Garrison"));
}

void QBFriendsGarrisonListViewCell::onClickAcceptBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Disabled before the command goes out, so a second tap cannot send it again.
    m_acceptBtn->setEnabled(false);
    CCCommonUtils::setButtonTitle(m_acceptBtn, localText("Invited_Garrison"));
    LOG_INFO("Garrison build uuid:%s", m_building->uuid.c_str());
    // Blocks until onCmdSendCallBack takes it away, so each path to an answer has to end there.
    GameController::getInstance()->showWaitInterface();
    garrisons()->SendCmdForGarrison(
        m_uid, m_building->uuid,
        ObjectCallback::create(this, &QBFriendsGarrisonListViewCell::onCmdSendCallBack));
}

/** The list goes however it ends; a refusal has been shown. It stays below what has opened meanwhile. */
void QBFriendsGarrisonListViewCell::onCmdSendCallBack(RefObject* result)
{
    // Comes before the cases are told apart, as the wait has to end whatever the answer is.
    GameController::getInstance()->removeWaitInterface();
    PopupViewController* popups = PopupViewController::getInstance();
    // Closes just when the list itself is on top, since goBackPopupView would otherwise remove
    // another popup. If it stays, a missing, unknown or failed answer offers the hire again, while
    // success leaves the button disabled.
    if (dynamic_cast<QBFriendsGarrisonListView*>(popups->getCurrentPopupView()))
        popups->goBackPopupView();
    else if (auto* answer = dynamic_cast<NetResult*>(result);
             !answer || answer->getErrorCode() != NetResult::success)
        offerHire();
}

// The list

QBFriendsGarrisonListView* QBFriendsGarrisonListView::create(FunBuildInfo* building)
{
    return createWith<QBFriendsGarrisonListView>(&QBFriendsGarrisonListView::init, building);
}

bool QBFriendsGarrisonListView::init(FunBuildInfo* building)
{
    PopupBaseView::init();
    m_building = building;
    setIsHDPanel(true);
    useSheets(this, {6});
    // The height by which the window exceeds the layout, in whole units. On HD it is divided by
    // 2.4: a window of 2048 over a layout of 852 gives 1196, and then 498.
    float extra = Director::shared()->getWinSize().height;
    if (const Node* root = loadLayout(this, "QBFriendsGarrisonListView"))
        extra = std::trunc(extra - root->getContentSize().height);
    setTitleName(localText("132103"));
    if (isHD())
        extra = std::trunc(extra / 2.4f);
    // The background moves down by the same amount by which the list grows, so the added height
    // goes to the list.
    m_bgNode->moveBy(0, -extra);
    growDownward(m_listNode, extra);
    addBackground();

    using Cell = QBFriendsGarrisonListViewCell;
    // Both functions read m_rows at the time they are called, so a change to it has to be followed
    // by a reload. While ListView::in runs m_list is not yet set, but m_rows is still empty then,
    // as onEnter fills it, so there is no row to make.
    m_list = ListView::in(
        m_listNode, friendSize, [this] { return m_rows.size(); },
        [this](int i) { return m_list->cell<Cell>(m_rows[i], m_building); });
    // Must give the same sizes as QBFriendsGarrisonListViewCell::setData.
    m_list->setCellSizes([this](int i) { return Cell::isTitle(m_rows[i]) ? titleSize : friendSize; });
    m_list->setTouchPriority(1);
    m_list->stopAtTop();
    return true;
}

/** Each tile has its mirror image beside it. */
void QBFriendsGarrisonListView::addBackground()
{
    constexpr const char* frame = "FriendsList-bg.png";
    // A batch draws from one texture, so it is made from the texture of the very frame the tiles
    // use.
    SpriteBatch* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    // Converts the window's height into the panel's own units: 2048 at a zoom of 2 means tiling up
    // to 1024.
    const float top = Director::shared()->getWinSize().height / screenZoom();
    for (float y = 0; y < top;)
    {
        float height = 0;
        for (const bool isMirrored : {false, true})
        {
            Sprite* tile = CCLoadSprite::createSprite(frame);
            // The pair meets at x = 0: the plain tile ends there with its right edge, the mirrored
            // one begins there with its left.
            tile->setAnchorPoint({isMirrored ? 0.f : 1.f, 0});
            tile->setFlipX(isMirrored);
            tile->setScaleX(1.03f);
            tile->setPosition(0, y);
            batch->addChild(tile);
            height = tile->getContentSize().height * tile->getScaleY();
        }
        // Cutting the fraction makes rows overlap slightly instead of leaving a seam, so a height
        // of 100.7 steps by 100. The minimum of 1 lets the loop end even if a tile has no height.
        y += std::max(std::trunc(height), 1.f);
    }
    m_bgNode->addChild(batch);
}

bool QBFriendsGarrisonListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_bgNode, m_listNode, m_tipLabel);
}

void QBFriendsGarrisonListView::onEnter()
{
    PopupBaseView::onEnter();
    // Loaded before refreshView, since that makes the rows that draw from the sheets.
    loadSheets({6});
    refreshView();
}

// The order matters: the list takes its rows from m_rows, so these must be new before it reloads.
void QBFriendsGarrisonListView::refreshView()
{
    refreshData();
    m_list->reloadInPlace();
    // The rows are not empty even without friends, because the friend group's title is there in
    // any case; so the test is whether titles are all there is.
    const bool isEmpty = std::ranges::all_of(m_rows, QBFriendsGarrisonListViewCell::isTitle);
    m_tipLabel->setString(isEmpty ? localText("132116") : "");
}

void QBFriendsGarrisonListView::refreshData()
{
    struct Members
    {
        std::vector<std::string> uids;
        int idle = 0;
    };
    // Sorted from high to low, which puts stars (2) above friends (1). The friend group is entered
    // at once, so its title appears even with nobody in it; the star group comes into being with
    // its first member.
    std::map<int, Members, std::greater<>> groups{{friendGroup, {}}};
    for (const ValueDict::Entry& entry : *friends()->m_friendDict)
    {
        const auto* friendInfo = dynamic_cast<FriendInfo*>(entry.value);
        if (!friendInfo || friendInfo->uid.empty() || !friends()->isMyFriend(friendInfo->uid))
            continue;
        // The reference holds while more groups are added, as a map does not move its elements.
        Members& group = groups[friendInfo->relation == FriendInfo::starFriend ? starGroup : friendGroup];
        group.uids.push_back(friendInfo->uid);
        group.idle += garrisons()->isInGarrison(friendInfo->uid) ? 0 : 1;
    }
    for (const auto& [place, garrison] : GlobalData::shared()->friendsGarrison)
    {
        // Current friends were taken in the loop above; without this a hired friend would be
        // listed twice.
        if (friends()->isMyFriend(garrison.friendUid))
            continue;
        groups[friendGroup].uids.push_back(garrison.friendUid);
        ++groups[friendGroup].idle;
    }

    m_rows.clear();
    for (auto& [number, group] : groups)
    {
        // Four fields for showTitle to split, such as "2;1;3;8": the group, a fixed 1, the idle
        // count and the number of members.
        m_rows.push_back(
            CCCommonUtils::format("%d;1;%d;%d", number, group.idle, static_cast<int>(group.uids.size())));
        // Each group is sorted by itself and appended right after its title, so members cannot
        // stray into another group.
        std::ranges::sort(group.uids, sortByStatusAndLevel);
        m_rows.insert(m_rows.end(), group.uids.begin(), group.uids.end());
    }
}

bool QBFriendsGarrisonListView::sortByStatusAndLevel(const std::string& a, const std::string& b)
{
    // Builds a tuple that is compared field by field, with false before true: friends before
    // others, free before hired, higher level first, online before offline, then by name. Levels
    // are negated for this: 20 and 12 become -20 and -12, so 20 comes first.
    const auto rankOf = [](const std::string& uid)
    {
        const FriendInfo* friendInfo = friends()->findFriend(uid);
        const QBFriendsGarrisonInfo* garrison = garrisons()->getFriendByUid(uid);
        if (friendInfo)
            return std::tuple(false, garrison != nullptr, -friendInfo->level, friendInfo->online <= 0,
                              shownName(*friendInfo));
        // Has to yield the same tuple type as the return above, or the lambda would not compile.
        // The leading true puts these players after all current friends, and a garrison that has
        // gone counts as level 0 with no name.
        return std::tuple(true, true, garrison ? -garrison->level : 0, true, garrison ? garrison->name : "");
    };
    return rankOf(a) < rankOf(b);
}
