/*
 * Fills a list row for one invited player: portrait, name, alliance, level, friendship, a bar for
 * his city's growth and the items of his next reward. The row keeps just his uid and the panel;
 * setData reads the rest from InvitedFriendsListController each time, so a row can be given
 * another player. A uid without a record gets default texts, a default portrait and the items of
 * level 1. A click on the button hands the uid back to that controller to claim the reward.
 */
#include "view/popup/friends/InviteForGiftViewFriendsCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FriendsController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/InvitedFriendsInfo.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

// The full length of the bar and the last level for which items are shown. It equals the last
// entry of InviteForGiftView::rewardLevels, so the two have to change together.
static constexpr int highestLevel = 30;

InviteForGiftViewFriendsCell* InviteForGiftViewFriendsCell::create(const std::string& uid,
                                                                   InviteForGiftView* panel)
{
    return createWith<InviteForGiftViewFriendsCell>(&InviteForGiftViewFriendsCell::init, uid, panel);
}

// The layout must be loaded before anything else here touches a label or button, because loading
// it is what binds them. setData comes last for the same reason.
bool InviteForGiftViewFriendsCell::init(const std::string& uid, InviteForGiftView* panel)
{
    loadSheets({307, 502, 7});
    loadLayout(this, "InviteForGiftViewInvitedListCell");
    // Label i shows rewardLevels[i], so i = 3 reads "16". The label array must not outgrow
    // rewardLevels, or this would read past its end.
    for (size_t i = 0; i < std::size(m_downBarTxt); ++i)
        m_downBarTxt[i]->setString(std::to_string(InviteForGiftView::rewardLevels[i]));
    CCCommonUtils::setButtonTitle(m_BtnGetReward, localText("105036"));
    // Touches are not swallowed, so one that begins on a row can still reach others, such as the
    // list that scrolls.
    touchesOnStage(this, 1, Swallow::no);
    setData(uid, panel);
    return true;
}

bool InviteForGiftViewFriendsCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    auto bindings = bindMembers(this, target, name, node);
    // The layout names these labels by level and not by position: the one at i = 3 is
    // m_downBarTxt16. So they are bound one by one instead of as a family.
    for (size_t i = 0; i < std::size(m_downBarTxt); ++i)
        bindings.as("m_downBarTxt" + std::to_string(InviteForGiftView::rewardLevels[i]), m_downBarTxt[i]);
    return bindings
        .MEMBERS(m_BtnGetReward, m_LbFriendName, m_LbLevelArrive, m_NodePicImg, m_progressBar, m_pLblInfoLvl,
                 m_pLblInfoFriWeight, m_pLblInfoAlliance)
        .asFamily("m_pNodeAward", m_pNodeAward)
        .asFamily("m_pNodeAwardIcon", m_pNodeAwardIcon)
        .asFamily("m_pLblAwardDes", m_pLblAwardDes)
        .asFamily("m_pLblAwardNum", m_pLblAwardNum);
}

ControlHandler InviteForGiftViewFriendsCell::onResolveCCBCCControlSelector(RefObject* target,
                                                                           const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnGetRewardClick", &InviteForGiftViewFriendsCell::onClickGetRewardBtn);
}

bool InviteForGiftViewFriendsCell::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Returning false leaves the touch unclaimed while another page is up.
    return m_panel->getMpage() == InviteForGiftView::invitedPage;
}

// Data

void InviteForGiftViewFriendsCell::setData(const std::string& uid, InviteForGiftView* panel)
{
    // Every part below is set on each call, blanks included; otherwise a reused row would keep
    // something of its former player.
    m_uid = uid;
    m_panel = panel;
    const InvitedFriendsListController* invited = InvitedFriendsListController::getInstance();
    // The cast gives null for a missing record as well as for an object of another type, and each
    // use below has a fallback for that.
    const auto* info = dynamic_cast<const InvitedFriendsInfo*>(invited->m_invitedFriendDict->get(uid));
    const bool hasReward = info && info->hasReward();
    const int mainLevel = info ? info->mainLv : 0;

    m_BtnGetReward->setEnabled(hasReward);
    m_LbLevelArrive->setVisible(hasReward);
    m_LbLevelArrive->setString(hasReward ? localText("10003005", {std::to_string(info->nextLv)}) : "");
    // Dividing by a double keeps the fraction: level 15 gives 0.5, where whole numbers would give
    // 0. The clamp holds a level of 35 at a full bar.
    m_progressBar->setScaleX(
        static_cast<float>(std::clamp(mainLevel, 0, highestLevel) / static_cast<double>(highestLevel)));
    m_pLblInfoAlliance->setString(info && !info->abbr.empty() ? info->abbr : localText("115207"));
    m_pLblInfoLvl->setString(localText("107005", {std::to_string(info ? info->level : 1)}));
    m_LbFriendName->setString(info ? plainLine(info->name) : "");
    showPicture(info ? info->pic : "g026");
    const int intimacy = info ? FriendsController::getInstance()->getFriendlyDegree(uid) : 0;
    m_pLblInfoFriWeight->setString(localText("162002") + ":" + CC_ITOA_K(static_cast<long>(intimacy)));
    showAwards(info ? info->nextLv : 1);
}

void InviteForGiftViewFriendsCell::showPicture(const std::string& name)
{
    // Without this the portraits of earlier players would pile up under the new one.
    m_NodePicImg->removeAllChildren();
    m_NodePicImg->setScale(0.7f);
    Sprite* picture = CCLoadSprite::createSprite((name + "_middle.png").c_str());
    picture->setPosition(-48.8f, -15.6f);
    m_NodePicImg->addChild(picture);
}

// Fills the slots in the order of the map, which sorts ids as text, so "1000" comes before "200".
// With two items, slots 0 and 1 are filled and slot 2 is hidden. Above highestLevel all three are
// hidden.
void InviteForGiftViewFriendsCell::showAwards(int level)
{
    const std::map<std::string, int> items = InvitedFriendsListController::getRewardItemByLevel(level);
    auto item = items.begin();
    for (int i = 0; i < awards; ++i)
    {
        const bool isThere = level <= highestLevel && item != items.end();
        m_pNodeAward[i]->setVisible(isThere);
        m_pNodeAwardIcon[i]->removeAllChildren();
        if (!isThere)
            continue;
        // The description label goes in with the icon's node, so just the number is left to set
        // here.
        CCCommonUtils::createGoodsIcon(wholeOf(item->first), m_pNodeAwardIcon[i], {50, 50}, nullptr,
                                       m_pLblAwardDes[i]);
        m_pLblAwardNum[i]->setString(std::to_string(item->second));
        ++item;
    }
}

void InviteForGiftViewFriendsCell::onClickGetRewardBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Disabled before the request goes out, so a second click cannot send another. The next
    // setData decides anew whether it is enabled.
    m_BtnGetReward->setEnabled(false);
    InvitedFriendsListController::getInstance()->startGetReward(m_uid, nullptr);
}
