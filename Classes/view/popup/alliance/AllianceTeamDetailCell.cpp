/*
 * Draws one row of a rally or march and handles the taps on it. setData fills the row from a
 * YuanJunInfo, works out the height of the open part, then calls showPicture and showMarch; the
 * latter keeps a one-second timer running until the march arrives. ccTouchEnded either joins, by
 * way of join and attendRally to the march screen, or posts a notice with the id of the row. The
 * buttons of an open row speed up a march or send a member home through the AllianceWarDetailView
 * on top.
 */
#include "view/popup/alliance/AllianceTeamDetailCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/EnemyInfoController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/ControlEvent.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceTeamInfo.h"
#include "model/GlobalData.h"
#include "model/YuanJunInfo.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/alliance/YuanJunSoldierCell.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/UseCDToolView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// The bar when full; updateTime changes only the width.
constexpr Size progressSize = {340, 22};

bool isFreePlace(const YuanJunInfo& info)
{
    // The index tells the kind of row (person, free place or target), not its position in the
    // list.
    return info.getIndex() == AllianceWarDetailView::freePlace;
}

AllianceWarDetailView* popupOnTop()
{
    // Null when there is no popup in front or it is of another type, so both callers test the
    // result.
    return dynamic_cast<AllianceWarDetailView*>(PopupViewController::getInstance()->getCurrentPopupView());
}
} // namespace

AllianceTeamDetailCell* AllianceTeamDetailCell::create(YuanJunInfo* info, bool isLeader, int battleType,
                                                       const std::string& teamId)
{
    return createWith<AllianceTeamDetailCell>(&AllianceTeamDetailCell::init, info, isLeader, battleType,
                                              teamId);
}

bool AllianceTeamDetailCell::canSendHome(const YuanJunInfo& info, bool isLeader, int battleType)
{
    // isLeader speaks of the player who looks at the list, info.getIsLeader() of the one in the
    // row. setData and showSoldiers both ask here, so that the room kept for the button and the
    // button itself go together.
    return info.getUid() != player().uid && !info.getIsLeader() && isLeader &&
           battleType == AllianceTeamInfo::ourRally;
}

double AllianceTeamDetailCell::shareLeft(double left, double total)
{
    // A total of 0 counts as all left, which avoids the division and leaves the bar empty. 30 of
    // 120 gives 0.25; more left than the total, as before the start, is held at 1.
    return total == 0 ? 1 : std::clamp(left / total, 0.0, 1.0);
}

bool AllianceTeamDetailCell::init(YuanJunInfo* info, bool isLeader, int battleType, const std::string& teamId)
{
    loadLayout(this, "AllianceTeamDetailCell");
    CCCommonUtils::setButtonTitle(m_speedBtn, localText("108558"));
    CCCommonUtils::setButtonTitle(m_goHomeBtn, localText("115192"));
    CCCommonUtils::setButtonTitle(m_daJieBtn, localText("115191"));
    setData(info, isLeader, battleType, teamId);
    // Touches are not swallowed, so others such as the list and the buttons can get them too. That
    // is why ccTouchEnded has to leave out the speed button.
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

bool AllianceTeamDetailCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameTxt, m_armyNum, m_statusTxt, m_renderBg, m_icon, m_speedBtn, m_tipTxt, m_unUseNode,
                 m_moveNode, m_arrow, m_clickArea, m_funNode, m_goHomeBtn, m_daJieBtn, m_progress, m_proTxt,
                 m_soldierNode, m_buttonNode, m_lineBg, m_scienceNode, m_scienceTxt);
}

ControlHandler AllianceTeamDetailCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSpeedClick", &AllianceTeamDetailCell::onSpeedClick)
        .does("onGoHomeClick", &AllianceTeamDetailCell::onGoHomeClick);
}

// What it shows

void AllianceTeamDetailCell::setData(YuanJunInfo* info, bool isLeader, int battleType,
                                     const std::string& teamId)
{
    m_info = info;
    m_isLeader = isLeader;
    m_battleType = battleType;
    m_teamId = teamId;
    useSheets(this, {204});
    m_nameTxt->setString(info->getName());
    m_armyNum->setString(localText("108557") + ":" + CC_CMDITOA(info->getNum()));

    const bool isTarget = info->getIndex() == AllianceWarDetailView::target;
    // A free place that is not open counts as too late from the very second of its arrival time.
    // It then shows the science node with a text of its own instead of the offer to join.
    const bool isTooLate = isFreePlace(*info) && !info->getOpen() && info->getArrivalTime() <= worldTime();
    m_unUseNode->setVisible(isFreePlace(*info) && !isTooLate);
    m_scienceNode->setVisible(isTarget || isTooLate);
    m_moveNode->setVisible(!isFreePlace(*info) && !isTarget);
    m_tipTxt->setString(localText("115145"));
    m_scienceTxt->setString(localText(isTooLate ? "115219" : "115146"));

    const bool isOpen = info->getOpen();
    // Also removes the button that sends a member home, as it is a child of this node. Without
    // this, setting the row again would pile up cells.
    m_soldierNode->removeAllChildren();
    m_lineBg->setVisible(isOpen);
    m_funNode->setVisible(isOpen);
    float height = 0;
    if (isOpen)
    {
        // Rounded up to full lines: 5 records need 3. With the button that makes 100 * 3 + 60 + 80
        // = 440, or 200 * 3 + 144 + 192 = 936 in HD.
        const auto lines = static_cast<float>((recordsOf(info->getSoldiers()).size() + 1) / 2);
        const bool hasButton = canSendHome(*info, isLeader, battleType);
        height =
            isHD() ? 200 * lines + 144 + (hasButton ? 192.f : 0) : 100 * lines + 60 + (hasButton ? 80.f : 0);
        showSoldiers(height);
    }
    // The origin is at the bottom of the row, so the head is lifted by the height of the open
    // part. The soldiers have negative positions and hang down from the same point.
    m_moveNode->setPosition(0, height);
    m_soldierNode->setPosition(0, height);
    m_renderBg->setAnchorPoint({0, 0});
    m_renderBg->setContentSize(byScreen(Size(596, height + 118), Size(1430, height + 283)));
    m_arrow->setRotation(isOpen ? 90 : 180);
    showPicture();
    // Has to come after m_funNode was shown above, since it hides that node again when no march is
    // under way.
    showMarch();
}

/** Two in a line. */
void AllianceTeamDetailCell::showSoldiers(float height)
{
    int place = 0;
    for (ValueDict* soldiers : recordsOf(m_info->getSoldiers()))
    {
        const auto line = static_cast<float>(place / 2);
        const bool isLeft = place++ % 2 == 0;
        auto* cell = YuanJunSoldierCell::create(soldiers);
        if (!cell)
            continue;
        cell->setPosition(isHD() ? Point(isLeft ? 40 : 680, -200 * line - 220)
                                 : Point(isLeft ? 10 : 330, -100 * line - 100));
        m_soldierNode->addChild(cell);
    }
    if (canSendHome(*m_info, m_isLeader, m_battleType))
        addSendHomeButton(height);
}

void AllianceTeamDetailCell::addSendHomeButton(float height)
{
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
    CCCommonUtils::setButtonTitle(button, localText("115157"));
    button->addTargetWithActionForControlEvents(this, &AllianceTeamDetailCell::onQianfanClick,
                                                ControlEvent::touchUpInside);
    button->setPreferredSize({250, 70});
    button->setAnchorPoint({0.5f, 0.5f});
    button->setScale(byScreen(0.6f, 1.44f));
    // m_soldierNode sits at the given height, so subtracting it puts the button a fixed way above
    // the bottom of the row: for a height of 440, -340 here is 100 in the row.
    button->setPosition(byScreen(Point(300, 100 - height), Point(725, 200 - height)));
    m_soldierNode->addChild(button);
}

void AllianceTeamDetailCell::showPicture()
{
    constexpr int size = 93;
    m_icon->removeAllChildren();
    if (m_info->getIndex() != AllianceWarDetailView::person)
        return;
    // Of its own, so that a late avatar does not come to the next person of this row.
    Node* holder = Node::create();
    m_icon->addChild(holder);
    const ValueArray* generals = m_info->getGenerals();
    // Without generals the picture is that of the main soldier, and no avatar is asked for.
    if (!generals || generals->count() == 0)
    {
        const std::string icon = CCCommonUtils::getPropById(m_info->getMainSoldier(), "icon") + "_small.png";
        holder->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(icon), size));
        return;
    }
    Sprite* portrait = CCLoadSprite::createSprite(m_info->getPic() + ".png");
    portrait->moveBy(-5, -5);
    holder->addChild(CCCommonUtils::setSpriteMaxSize(portrait, size));
    // The portrait is already in the holder, so there is something to see until the player's own
    // picture arrives.
    if (CCCommonUtils::isUseCustomPic(m_info->getpicVer()))
        ZVHeadImgNode::create()->initHeadImgUrl2(
            holder, CCCommonUtils::getCustomPicUrl(m_info->getUid(), m_info->getpicVer()), 1, size, true);
}

void AllianceTeamDetailCell::showMarch()
{
    // Stopped first, so that a row set again does not keep the timer of its last person. The
    // leader counts as arrived whatever his arrival time.
    unschedule(&AllianceTeamDetailCell::updateTime);
    if (m_info->getArrivalTime() > worldTime() && !m_info->getIsLeader())
    {
        m_statusTxt->setString(localText("115136"));
        schedule(&AllianceTeamDetailCell::updateTime, 1);
        // Called at once, or the text and the bar would show old values until the timer first
        // fires.
        updateTime(0);
        return;
    }
    m_proTxt->setString(localText("115144"));
    m_statusTxt->setString(localText("115144"));
    m_funNode->setVisible(false);
}

void AllianceTeamDetailCell::updateTime(float /*seconds*/)
{
    const double left = m_info->getArrivalTime() - worldTime();
    if (left <= 0)
    {
        // The arrival time has passed, so showMarch takes its other branch: the timer stays off
        // and updateTime is not called again.
        showMarch();
        return;
    }
    m_proTxt->setString(localText("115131", {CC_SECTOA(static_cast<int>(left))}));
    // With a start at 1000, an arrival at 1200 and the time 1150, 50 of 200 are left: the share is
    // 0.25 and the bar is 0.75 * 340 = 255 wide.
    const double share = shareLeft(left, m_info->getArrivalTime() - m_info->getStartTime());
    m_progress->setContentSize({static_cast<float>(1 - share) * progressSize.width, progressSize.height});
}

// Taps

bool AllianceTeamDetailCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The second test keeps a part of the row that is scrolled out of the list from taking the
    // tap.
    return isTouchInside(m_clickArea, touch) && isTouchUnclipped(this, touch);
}

void AllianceTeamDetailCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved 30 or more up or down was scrolling, not tapping.
    if (!isTouchInside(m_clickArea, touch) || movedY(touch) >= 30)
        return;
    if (m_funNode->isVisible() && isTouchInside(m_speedBtn, touch))
        return;
    // A tap on the target does nothing. For a person the row does not open itself; it only posts
    // its id.
    if (isFreePlace(*m_info))
        join();
    else if (m_info->getIndex() != AllianceWarDetailView::target)
        post(AllianceWarDetailView::rowTapped, m_info->getUuid());
}

void AllianceTeamDetailCell::join()
{
    // The first two refusals tell the player why; a place whose time is over is passed over in
    // silence.
    if (m_info->getUid() == player().uid)
        return hint("115212");
    if (!m_info->getCanUse())
        return hint("115213");
    if (m_info->getArrivalTime() <= worldTime())
        return;
    m_wanted = m_info;
    const AllianceWarDetailView* view = popupOnTop();
    const bool isShielded = player().protectionEndTime > WorldController::getInstance()->getTime();
    // The question comes only if the player is shielded and the view on top reports an attack.
    // Otherwise, and also without such a view, the march screen follows directly.
    if (isShielded && view && view->getIsAttackPer())
        YesNoDialog::show(localText("101438"),
                          VoidCallback::create(this, &AllianceTeamDetailCell::attendRally));
    else
        attendRally();
}

// Reads m_wanted and not m_info, because the answer to the dialog may come after the row was given
// to someone else.
void AllianceTeamDetailCell::attendRally()
{
    const auto target = static_cast<WorldCityType>(AllianceWarDetailView::s_teamTargetType);
    const int most = GlobalData::shared()->worldConfig.bossMaxMember; // 0 for no limit
    // With a limit of 5, a team of 4 can still be joined and one of 5 cannot. Targets other than a
    // boss skip this test.
    if (target == WorldCityType::boss && most > 0 && most <= AllianceWarDetailView::s_teamMemberCount)
        return hint("137464", {std::to_string(most)});
    WorldController::getInstance()->openMarchDeploy(m_wanted->getNum(), 1, m_wanted->getTeamSoldier(),
                                                    MarchMethodType::joinRally, -1, m_wanted->getTeamId(),
                                                    target, 1);
}

void AllianceTeamDetailCell::onSpeedClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The same condition as in ccTouchEnded: the button counts only while its node shows.
    if (m_funNode->isVisible())
        openPanel(UseCDToolView::create(m_info->getUuid(), UseCDToolView::march, true, m_info->getStartTime(),
                                        m_info->getArrivalTime()));
}

void AllianceTeamDetailCell::onQianfanClick(RefObject* /*sender*/, unsigned /*event*/)
{
    AllianceWarDetailView* view = popupOnTop();
    if (!view)
        return;
    view->sendHome(m_info->getUuid(), m_teamId);
    // A reference, so that the erase below changes the controller's own list. If the march is not
    // in it, the list stays as it is.
    std::vector<EnemyInfo>& coming = EnemyInfoController::getInstance()->m_enemyInfos;
    if (const auto march = std::ranges::find(coming, m_info->getUuid(), &EnemyInfo::uuid);
        march != coming.end())
        coming.erase(march);
    WorldController::getInstance()->isAllianceWarPending = true;
    // This notice carries the uid of the player, while the request and the search above go by the
    // uuid of the march.
    post(AllianceWarDetailView::sentHome, m_info->getUid());
}
