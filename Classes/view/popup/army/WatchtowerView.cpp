/*
 * Lists the marches that EnemyInfoController holds, offers to ignore all of them at once, and on a
 * phone shows the monster siege above the list. onEnter fills the list through updateInfo, and two
 * notices call it again later. The siege comes from ActivityController's stored record or from a
 * request; either way showMonsterInfo opens the panel and schedules updateTime, which can ask
 * again when a round is due. Ignored marches are kept as uuids in one stored string, which
 * notIgnored compares with the list and secondConfirm extends.
 */
#include "view/popup/army/WatchtowerView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/MonsterSiegeCommands.h"
#include "controller/ActivityController.h"
#include "controller/EnemyInfoController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/army/EnemyInfoCell.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/buildings/BuildingTitle.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

namespace
{
constexpr float siegePanelHeight = 300;

const std::vector<EnemyInfo>& enemies()
{
    return EnemyInfoController::getInstance()->m_enemyInfos;
}

AllianceActivityInfo& siege()
{
    return ActivityController::getInstance()->m_monsterSiege;
}

bool isBesieged()
{
    const double now = worldTime();
    // The start counts and the ends do not: with start 100, siege end 200 and activity end 150,
    // the siege is on from 100 up to, but not at, 150.
    return siege().activityST > 0 && now >= siege().activityST && now < siege().siegeET &&
           now < siege().activityET && player().isInAlliance();
}

std::string readIgnoreList()
{
    return UserDefaults::shared()->getText(EnemyInfoController::getIgnoreListKey());
}

/** The uuids of the listed marches that still raise the alert. */
std::vector<std::string> notIgnored()
{
    const std::vector<std::string> ignored = CCCommonUtils::splitString(readIgnoreList(), "|");
    std::vector<std::string> uuids;
    for (const EnemyInfo& enemy : enemies())
        if (std::ranges::count(ignored, enemy.uuid) == 0)
            uuids.push_back(enemy.uuid);
    return uuids;
}
} // namespace

WatchtowerView* WatchtowerView::create(int buildKey)
{
    return createWith<WatchtowerView>(&WatchtowerView::init, buildKey);
}

bool WatchtowerView::init(int buildKey)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8, 204, 500});
    m_buildKey = buildKey;
    loadLayout(this, "WatchtowerView");
    m_monster->setVisible(false);
    // A window 1136 high leaves the list 656. This comes before arrangeForPhone, which changes the
    // list from this height.
    m_infoList->setContentSize(
        {m_infoList->getContentSize().width, Director::shared()->getWinSize().height - 480});
    if (!isHD())
        arrangeForPhone();

    // The row count comes from m_enemyCount, not from the list itself, so updateInfo has to renew
    // it before it reloads.
    m_tableView = ListView::in(
        m_infoList, byScreen(Size(620, 150), Size(1460, 280)), [this] { return m_enemyCount; },
        [this](int i) { return m_tableView->cell<EnemyInfoCell>(i, m_buildKey); });
    m_tableView->setTouchPriority(3);
    m_tableView->onTap([this](int i) { openMarch(i); });
    m_msgLabel->setString(localText("108647"));
    setTitleName(buildingTitle(FunBuildController::getInstance()->getFunbuildById(buildKey)));
    CCCommonUtils::setButtonTitle(m_ignoreBtn, localText("139500"));
    m_bottomNode->setVisible(!enemies().empty());
    observeOnStage(this, NewEnemyInfoMoreView::watchTowerChange, &WatchtowerView::updateInfo);
    observeOnStage(this, EnemyInfoController::listChange, &WatchtowerView::updateInfo);
    return true;
}

void WatchtowerView::arrangeForPhone()
{
    changeBGHeight(m_buildBG);
    const float extra = std::trunc(getExtendHeight());
    m_bottomNode->moveBy(0, -extra);
    m_buildBG->moveBy(0, -extra);
    m_msgLabel->moveBy(0, -extra);
    placeList(false);
    // A stored record without a start, an end or a round is not enough to judge by, so it is
    // requested, and getInfoCallBack opens the panel if need be. Only the phone layout gets here,
    // so an HD screen shows no siege panel.
    if (siege().activityST <= 0 || siege().siegeET <= 0 || siege().round == 0)
        askForSiege();
    else if (isBesieged())
        showMonsterInfo();
}

/** Without a siege the list begins where its panel would, and is longer by what the window has more. */
void WatchtowerView::placeList(bool isUnderSiege)
{
    // The changes are relative and undo each other: with 200 of extra height, false moves the list
    // up 300 and makes it 200 taller, and true takes both back. So the calls have to alternate,
    // beginning with false.
    const float sign = isUnderSiege ? 1 : -1;
    m_infoList->moveBy(0, -sign * siegePanelHeight);
    m_infoList->growBy(0, -sign * std::max(std::trunc(getExtendHeight()), 0.f));
    // During init the list view does not exist yet; it is made afterwards, in the m_infoList
    // arranged here.
    if (!m_tableView)
        return;
    m_tableView->setViewSize(m_infoList->getContentSize());
    m_tableView->reloadData();
}

bool WatchtowerView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_buildBG, m_baseContainer, m_infoList, m_msgLabel, m_bottomNode, m_ignoreBtn, m_monster,
                 m_helpBtn, m_txt1, m_txt2, m_txt3, m_txt4);
}

ControlHandler WatchtowerView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickIgnoreBtn", &WatchtowerView::onClickIgnoreBtn)
        .does("onClickHelpBtn", &WatchtowerView::onClickHelpBtn);
}

/** Marches come and go also while a march's details hide the list. */
void WatchtowerView::onEnter()
{
    PopupBaseView::onEnter();
    // init does not fill the list, so this is also the first load.
    updateInfo(nullptr);
    refreshIgnoreList();
}

// The marches

void WatchtowerView::updateInfo(RefObject* /*unused*/)
{
    // Has to come before the count, so that count and rows reflect the list as the check leaves
    // it.
    EnemyInfoController::getInstance()->checkEnemyData();
    m_enemyCount = enemies().size();
    m_tableView->reloadData();
    m_msgLabel->setVisible(m_enemyCount == 0);
}

void WatchtowerView::openMarch(int index)
{
    if (auto* row = dynamic_cast<EnemyInfoCell*>(m_tableView->shownCell(index)))
        row->cellTouchEnded();
}

// The siege

void WatchtowerView::askForSiege()
{
    // Failure and success end in the same callback, which goes by what it is handed.
    request(this, new MonsterSiegeActivityInfoCommand())
        .orElse(&WatchtowerView::getInfoCallBack)
        .then(&WatchtowerView::getInfoCallBack);
}

void WatchtowerView::getInfoCallBack(RefObject* result)
{
    auto* told = dynamic_cast<NetResult*>(result);
    if (!told)
        return;
    // siege() is a reference to the controller's own record, so the parsed answer outlives this
    // view, and updateTime sees it on its next run.
    siege().parse(dynamic_cast<ValueDict*>(told->getData()));
    if (isBesieged())
        showMonsterInfo();
}

void WatchtowerView::showMonsterInfo()
{
    CCCommonUtils::setButtonTitle(m_helpBtn, localText("133272"));
    // Answers to repeated requests come here as well. The check on m_monster keeps placeList(true)
    // from moving the list down a second time.
    if (m_monster->isVisible() || siege().round == 0)
        return;
    m_monster->setVisible(true);
    placeList(true);
    m_txt1->setString(localText("133003"));
    m_txt4->setString(localText("133056"));
    schedule(&WatchtowerView::updateTime, 1);
    updateTime(0);
}

void WatchtowerView::updateTime(float /*seconds*/)
{
    const AllianceActivityInfo& event = siege();
    if (event.activityST == 0)
        return;
    m_txt2->setString(localText("133035", {std::to_string(event.round)}));
    m_txt3->setString("");
    const double now = worldTime();
    if (event.siegeST <= 0 || now >= event.activityET || now > event.siegeET)
        return;
    // With the next round at 1000 and the time at 940, 60 seconds are shown. Once that moment has
    // passed, each run uses up one of m_siegeRetries and asks again, until an answer brings a
    // later round time or the retries are spent.
    if (const double left = event.nextRoundTime - now; left > 0)
        m_txt3->setString(localText("133037") + localText("133038", {CC_SECTOA(static_cast<int>(left))}));
    else if (now < event.siegeET && event.nextRoundTime != 0 && m_siegeRetries > 0)
    {
        --m_siegeRetries;
        askForSiege();
    }
}

void WatchtowerView::onClickHelpBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController* popups = PopupViewController::getInstance();
    if (player().isInAlliance())
        popups->addPopupInView(AllianceWarView::create(1));
    else
        popups->addPopupInView(JoinAllianceView::create(11));
}

// Ignoring them all

void WatchtowerView::refreshIgnoreList()
{
    if (m_bottomNode->isVisible())
        m_ignoreBtn->setEnabled(!notIgnored().empty());
}

void WatchtowerView::onClickIgnoreBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    YesNoDialog::showVariableTitle(localText("139502"),
                                   VoidCallback::create(this, &WatchtowerView::secondConfirm),
                                   localText("confirm"));
}

void WatchtowerView::secondConfirm()
{
    std::string ignored = readIgnoreList();
    // notIgnored reads the stored string, which stays as it was until the loop is done. The
    // separator goes only between entries: an empty list with c and d becomes c|d, and a|b with c
    // becomes a|b|c.
    for (const std::string& uuid : notIgnored())
        ignored += ignored.empty() ? uuid : "|" + uuid;
    UserDefaults::shared()->setText(EnemyInfoController::getIgnoreListKey(), ignored);
    UserDefaults::shared()->flush();
    m_ignoreBtn->setEnabled(false);
}
