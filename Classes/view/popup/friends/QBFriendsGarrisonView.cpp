/*
 * Fills a popup with the three effects a friend can have on a building and switches it between two
 * states: somebody is hired, or the place is free. The effect descriptions depend only on the
 * building's type and are set once, while the state is read again from the controller on entry and
 * at each garrisonFriendsUpdate. Between those moments the countdown can end the hired state by
 * itself. The plus button of the free state opens the list of candidates, and touches are watched
 * only to report to the tutorial.
 */
#include "view/popup/friends/QBFriendsGarrisonView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/QBFriendsGarrisonController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/friends/QBFriendsGarrisonListView.h"
#include "view/shapes/Countdown.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
// Ids shared with the tutorial: both can be looked up through getGuideNode(), but only listArea is
// also reported when it is touched.
constexpr const char* listArea = "FRIGA_999000";
constexpr const char* plusArea = "FRIGA_999001";

QBFriendsGarrisonController* garrisons()
{
    return QBFriendsGarrisonController::getInstance();
}
} // namespace

QBFriendsGarrisonView* QBFriendsGarrisonView::create(FunBuildInfo* building)
{
    return createWith<QBFriendsGarrisonView>(&QBFriendsGarrisonView::init, building);
}

bool QBFriendsGarrisonView::init(FunBuildInfo* building)
{
    EXPECT_THAT_OR_LOG(building, "empty buildinfo");
    // A null building has to be turned away here, since the later methods dereference m_building
    // untested.
    if (!building || !ArcPopupBaseView::init(5))
        return false;
    m_building = building;
    useSheets(this, {7, 307});
    loadLayout(this, "HireFriends", Director::shared()->getWinSize());

    m_LbContents->setString(localText("Effect_contents_text"));
    m_demandLabel->setString(localText("Job_Name_" + std::to_string(building->type)));
    // Effects count from 1 in the controller and from 0 in the arrays, so label 0 shows effect 1
    // and label 2 shows effect 3.
    for (int i = 0; i < effectCount; ++i)
        m_LbContentText[i]->setString(
            localText(garrisons()->getDescribeByBuildTypeAndOrder(building->type, i + 1)));
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, QBFriendsGarrisonController::garrisonFriendsUpdate,
                   &QBFriendsGarrisonView::refreshView);
    return true;
}

bool QBFriendsGarrisonView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_LbContents, m_demandLabel)
        .asFamily("m_LbContentText", m_LbContentText)
        .asFamily("m_LbContentText1_num", m_LbContentTextNum)
        .asFamily("m_Imgup", m_Imgup)
        .MEMBERS(m_LbName, m_LbLv, m_LbLevelNumber, m_LbRestTime, m_LbLeft_time, m_ImgTimeBG, m_ImgFrienPic,
                 m_BtnPlus, m_BtnPlusNode, m_infoList);
}

ControlHandler QBFriendsGarrisonView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickBtnPlus", &QBFriendsGarrisonView::onClickBtnPlus);
}

void QBFriendsGarrisonView::onEnter()
{
    ArcPopupBaseView::onEnter();
    // init() leaves the choice between hired and free open, so it is made here on every entry.
    refreshView(nullptr);
}

/** One whose time is up has left, though his record stays until the server's next list. */
void QBFriendsGarrisonView::refreshView(RefObject* /*sender*/)
{
    const QBFriendsGarrisonInfo* info = garrisons()->getFriendByBuild(m_building);
    // The comparison is strict: with an endTime of 1000 the friend still counts at 999 and is gone
    // at 1000.
    if (info && info->endTime > worldTime())
        setInfo(*info);
    else
        setNotHireFriend();
}

void QBFriendsGarrisonView::setInfo(const QBFriendsGarrisonInfo& info)
{
    setHired(true);
    m_LbName->setString(nameWithAlliance(info.abbr, info.name));
    m_LbLv->setString("Lv:");
    m_LbLevelNumber->setString(std::to_string(info.level));
    m_LbRestTime->setString(localText("Garrison_left_time"));
    // When the time runs out the view empties itself without asking the controller, which may
    // still hold the record.
    Countdown::on(m_LbLeft_time, info.endTime).atEnd([this] { setNotHireFriend(); });
    for (int i = 0; i < effectCount; ++i)
        m_LbContentTextNum[i]->setString(
            garrisons()->getEffectByBuildTypeAndOrderDisplay(m_building->type, i + 1, info.level));
    m_ImgFrienPic->setDisplayFrame(CCLoadSprite::loadResource(info.pic + "_middle.png"));
    m_ImgFrienPic->setScale(0.9f);
    m_ImgFrienPic->setPositionX(35);
}

// The picture keeps the frame of the last friend, or that of the layout, because setHired() only
// blackens it.
void QBFriendsGarrisonView::setNotHireFriend()
{
    setHired(false);
    // Stopped before the labels are blanked, so that it does not write a time into m_LbLeft_time
    // again.
    Countdown::stop(m_LbLeft_time);
    m_LbName->setString("");
    for (const auto& label : {m_LbLv, m_LbLevelNumber, m_LbRestTime, m_LbLeft_time})
        label->setString("");
}

void QBFriendsGarrisonView::setHired(bool isHired)
{
    m_ImgTimeBG->setVisible(isHired);
    m_BtnPlus->setVisible(!isHired);
    // This also brings the button back after onClickBtnPlus() has disabled it.
    m_BtnPlus->setEnabled(!isHired);
    for (const auto& value : m_LbContentTextNum)
        value->setVisible(isHired);
    for (const auto& mark : m_Imgup)
        mark->setVisible(!isHired);
    // White leaves the picture's own colours, black turns it into a silhouette.
    m_ImgFrienPic->setColor(isHired ? Color3B{255, 255, 255} : Color3B{0, 0, 0});
}

void QBFriendsGarrisonView::onClickBtnPlus(RefObject* /*sender*/, unsigned /*event*/)
{
    // Keeps a second tap from opening a second list. The next refresh that finds nobody hired
    // enables the button again.
    m_BtnPlus->setEnabled(false);
    openPanel(QBFriendsGarrisonListView::create(m_building));
}

// The tutorial

Node* QBFriendsGarrisonView::getGuideNode(const std::string& id)
{
    return id == plusArea ? m_BtnPlusNode : id == listArea ? m_infoList : nullptr;
}

bool QBFriendsGarrisonView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims every touch, since ccTouchEnded() is called only for claimed ones. Swallow::no in
    // init() still lets the controls have it.
    return true;
}

void QBFriendsGarrisonView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Only the place where the finger lifts counts, not where it went down.
    if (isTouchInside(m_infoList, touch))
        tellGuide(listArea);
}
