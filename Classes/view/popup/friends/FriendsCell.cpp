/*
 * Draws one row of the friends list, either the title of a group or a person, and tells which from
 * the key alone. `setData` is the entry for new and reused cells: it switches between the two
 * halves of the layout and passes on to `showTitle` or `showFriend`. Because a cell is filled
 * again and again, what one row sets has to be reset or overwritten for the next. A touch on a
 * title is posted as a notice for the list to fold the group, while a touch on a friend opens his
 * popup.
 */
#include "view/popup/friends/FriendsCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/FriendsController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/FriendInfo.h"
#include "model/ServerTime.h"
#include "view/popup/friends/FriendPopupView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/TimeAgo.h"

#include <cstdlib>

namespace
{
constexpr int iconSize = 104;
constexpr float nameWidth = 450;
constexpr Color3B grey{156, 156, 156};
constexpr Color3B green{149, 184, 103};

FriendsController* friends()
{
    return FriendsController::getInstance();
}

const char* groupText(int group)
{
    // The normal friends share the default with a relation that has no case here.
    switch (group)
    {
    case FriendInfo::recruited:
        return "10004043";
    case FriendInfo::applyingToMe:
        return "132104";
    case FriendInfo::starFriend:
        return "132105";
    default:
        return "132106";
    }
}
} // namespace

std::string FriendsCell::titleKey(int group, bool isOpen, int online, int all)
{
    // For group 3, open, with 2 of 5 online, the key is "3;1;2;5". `showTitle` splits it again and
    // reads the fields by position.
    return std::to_string(group) + (isOpen ? ";1;" : ";0;") + std::to_string(online) + ";" +
           std::to_string(all);
}

bool FriendsCell::isTitle(const std::string& key)
{
    // A person's key is a bare uid, so this holds only while uids contain no semicolon.
    return key.find(';') != std::string::npos;
}

FriendsCell* FriendsCell::create(const std::string& key, Node* clipNode)
{
    return createWith<FriendsCell>(&FriendsCell::init, key, clipNode);
}

bool FriendsCell::init(const std::string& key, Node* clipNode)
{
    CCBLoadFile("FriendsListCell", this, this);
    m_vipLabel->setString("");
    CCCommonUtils::setButtonTitle(m_acceptBtn, localText("132112"));
    CCCommonUtils::setButtonTitle(m_cancelBtn, localText("132113"));
    m_LbFBFlage->setString(localText("105786"));
    m_LbFBFlage->setVisible(false);
    m_LbFBFlage->setColor({166, 166, 166});
    m_ImgFbFlage->setVisible(false);
    touchesOnStage(this, 1, Swallow::no);
    // Comes last because it writes to nodes that exist only after the layout has been loaded and
    // bound.
    setData(key, clipNode);
    return true;
}

bool FriendsCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoNode, m_touchNode1, m_iconNode, m_vipLabel, m_nameLabel, m_onlineLabel, m_acceptBtn,
                 m_cancelBtn, m_titleNode, m_touchNode2, m_arrowSpr, m_groupLabel, m_numLabel,
                 m_pImgRecruited, m_pImgRecruit, m_LbFBFlage, m_ImgFbFlage);
}

ControlHandler FriendsCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickAcceptBtn", &FriendsCell::onClickAcceptBtn)
        .does("onClickCancelBtn", &FriendsCell::onClickCancelBtn);
}

// Data

void FriendsCell::setData(const std::string& key, Node* clipNode)
{
    m_clipNode = clipNode;
    // The title of the applicants sets no numbers, so a reused cell would otherwise still show
    // those of its former row.
    m_numLabel->setString("");
    m_rowKey = key;
    m_isTitle = isTitle(key);
    m_titleNode->setVisible(m_isTitle);
    m_infoNode->setVisible(!m_isTitle);
    if (m_isTitle)
        return showTitle(CCCommonUtils::splitString(key, ";"));

    setContentSize({640, 138});
    m_iconNode->removeAllChildren();
    if (const FriendInfo* info = friends()->findFriend(key))
        showFriend(info);
}

void FriendsCell::showTitle(const std::vector<std::string>& fields)
{
    setContentSize({640, 50});
    // Replaces the whole key with the relation, which is what `ccTouchEnded` posts. The fields
    // have been split off before, so nothing is lost.
    m_rowKey = fields[0];
    const int group = wholeOf(fields[0]);
    m_groupLabel->setString(localText(groupText(group)));
    // The arrow is unturned for an open group and turned by -90 degrees for a folded one.
    m_arrowSpr->setRotation(fields[1] == "1" ? 0 : -90);
    if (group != FriendInfo::applyingToMe)
        m_numLabel->setString(CC_CMDITOA(wholeOf(fields[2])) + "/" + CC_CMDITOA(wholeOf(fields[3])));

    // A long title is broken before the numbers.
    const float room = std::abs(m_groupLabel->getPositionX() - m_numLabel->getPositionX());
    const float numbers = m_numLabel->getShownSize().width;
    // Lifts the width limit of an earlier title first, so that the natural width is measured. With
    // a room of 400, numbers 60 wide and a title of 380, 440 exceeds 400 and the title is broken
    // at 340.
    m_groupLabel->setDimensions({0, 0});
    if (m_groupLabel->getShownSize().width + numbers > room)
        m_groupLabel->setDimensions({room - numbers, 0});
}

void FriendsCell::showFriend(const FriendInfo* info)
{
    // The tag and server number belong to the plain name; a note from the player replaces the
    // whole line.
    const std::string tag = info->allianceId.empty() ? "" : "(" + info->abbr + ")";
    const std::string name =
        plainLine(info->description.empty() ? tag + info->name + "#" + std::to_string(info->serverId)
                                            : info->description);
    showFittedName(m_nameLabel, name, nameWidth);
    const bool isFromNetwork = info->type == 1;
    m_ImgFbFlage->setVisible(isFromNetwork);
    // Must follow `showFittedName`, as it depends on the label's final scale. The content width is
    // unscaled: a label at x 100, 600 wide at scale 0.75, puts the flag at 100 + 450 + 10 = 560.
    if (isFromNetwork)
        m_ImgFbFlage->setPosition(m_nameLabel->getPositionX() +
                                      m_nameLabel->getContentSize().width * m_nameLabel->getScaleX() + 10,
                                  m_nameLabel->getPositionY());

    const bool isOnline = info->online > 0;
    m_onlineLabel->setColor(isOnline ? green : grey);
    // Applicants are tested first, so that they show neither a presence nor a time. For the others
    // who are offline, `offLineTime` is divided by 1000 to give seconds.
    if (info->relation == FriendInfo::applyingToMe)
        m_onlineLabel->setString("");
    else if (isOnline)
        m_onlineLabel->setString(localText("115242"));
    else
        m_onlineLabel->setString(timeAgo(secondsSince(info->offLineTime / 1000)));

    const bool isRecruited = info->relation == FriendInfo::recruited;
    // The two pictures may be absent from the layout, hence the null checks. At most one is
    // visible, as `recruitStat` cannot be 1 and 2 at once.
    if (m_pImgRecruit)
        m_pImgRecruit->setVisible(isRecruited && info->recruitStat == 1);
    if (m_pImgRecruited)
        m_pImgRecruited->setVisible(isRecruited && info->recruitStat == 2);

    Sprite* picture = CCLoadSprite::createSprite(((info->pic.empty() ? "g044" : info->pic) + ".png").c_str());
    m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(picture, iconSize, true));
    // The custom picture is added to the same node after the stock one, which is there in either
    // case.
    if (CCCommonUtils::isUseCustomPic(info->picVer))
    {
        m_headImgNode = ZVHeadImgNode::create();
        m_headImgNode->initHeadImgUrl2(m_iconNode, CCCommonUtils::getCustomPicUrl(info->uid, info->picVer), 1,
                                       iconSize, true);
    }

    // Sets both states for any person, so a reused cell loses the buttons of an applicant and
    // regains those that a click had disabled.
    const bool isApplicant = friends()->isApplyingMe(m_rowKey);
    for (const Bound<Button>* button : {&m_acceptBtn, &m_cancelBtn})
    {
        (*button)->setVisible(isApplicant);
        (*button)->setEnabled(isApplicant);
    }
}

// Handlers

void FriendsCell::onClickAcceptBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    friends()->startAcceptApply(m_rowKey);
    // Keeps a second tap from sending the request again. The button works again once `showFriend`
    // fills the cell with an applicant.
    m_acceptBtn->setEnabled(false);
}

void FriendsCell::onClickCancelBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    friends()->startRejectApply(m_rowKey);
    m_cancelBtn->setEnabled(false);
}

bool FriendsCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A row scrolled partly out of the list still has its full touch area, so the finger must also
    // be inside the list's node.
    return isTouchInside(m_clipNode, touch) && isTouchInside(m_isTitle ? m_touchNode2 : m_touchNode1, touch);
}

void FriendsCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved this far was scrolling the list.
    if (movedDistance(touch) >= 10)
        return;
    if (m_isTitle)
        post(titleTouched, m_rowKey);
    else if (friends()->findFriend(m_rowKey) && friends()->isMyFriend(m_rowKey))
        openPopup(FriendPopupView::create(m_rowKey, true));
}
