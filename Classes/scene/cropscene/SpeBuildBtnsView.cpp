/*
 * Fills the ring of buttons around a special building and runs what a pressed button stands for.
 * One table ties each building to its icons, title ids, actions and optional conditions. `onShow`
 * walks it for the chosen building, fills the button places in table order and keeps the title ids
 * in `m_btnTextIds`. A press arrives as an index, which `onClickFunc` turns back into a title id
 * and then into the table's action, so `onShow` has to run first.
 */
#include "scene/cropscene/SpeBuildBtnsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/VersionSwitch.h"
#include "Net/command/TrainDragonCommands.h"
#include "controller/ActivityController.h"
#include "controller/DailyActiveController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/DailyActive/DailyActiveView.h"
#include "view/popup/DailyActive/Training1View.h"
#include "view/popup/Lottery/LotteryAct2View.h"
#include "view/popup/Lottery/LotteryActView.h"
#include "view/popup/TrainDragon/TrainDragonView.h"
#include "view/popup/equipment/LongJingStoreView.h"
#include "view/popup/events/PortActView.h"
#include "view/popup/friends/FriendsView.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/popup/offers/MonthCardView.h"
#include "view/shapes/Particles.h"

#include <iterator>

namespace
{
constexpr int glowTag = 110;
// The table uses it as a title and `fillButton` compares with it to find the button that needs a
// wider French title, so both must share one id.
constexpr const char* dailyActivity = "133190";

bool isDailyActivityOpen()
{
    return DailyActiveController::shared()->getDailyActiveOpenFlag() == 1;
}

bool isLotteryOpen()
{
    return LotteryController::shared()->getOpenFlag2() == 1 &&
           GlobalData::shared()->publishChannel != "common";
}

// Level 14 is still too low: the store is offered from 15 on, and only while the version switch in
// `generalsText` is on as well.
bool isCrystalStoreOpen()
{
    return isOnForThisVersion(GlobalData::shared()->generalsText) &&
           FunBuildController::getInstance()->getMainCityLv() > 14;
}

// With a Korean country code and the Korean flag at 0 the button still shows, but a press gives
// only a hint. Otherwise the kind of the running lottery picks the panel.
void openLottery()
{
    LotteryController* lottery = LotteryController::shared();
    const std::string& country = GlobalData::shared()->fromCountry;
    LOG_INFO("country = %s", country.c_str());
    if ((country == "KR" || country == "kr") && lottery->getOpenFlag2_ko() == 0)
        hint("111126");
    else if (lottery->m_actInfo.type == LotteryActInfo::cards)
        openPanel(LotteryAct2View::create());
    else
        openPanel(LotteryActView::create(false));
}

void openCrystalStore()
{
    SoundController::sharedSound()->playEffects("ui_confirm");
    openPanel(LongJingStoreView::create(0, 1));
}

void openDragons()
{
    (new TrainDragonCommand(""))->sendAndRelease();
    openPanel(TrainDragonView::create(1));
}

// One button of one building. A null `isOffered` means that it shows whenever its building's ring
// does; otherwise the function is asked anew at each `onShow`.
struct Entry
{
    int building;
    const char* icon;
    const char* title; // a text id
    void (*action)();
    bool (*isOffered)() = nullptr;
};
// Table order is button order within a building. A press is traced back by building and title, so
// a title may occur only once per building: with a duplicate, the second button would run the
// first one's action.
const Entry entries[] = {
    {SpeBuild::tavern, "training_enter.png", "137525", [] { openPanel(Training1View::create()); },
     [] { return ActivityController::getInstance()->m_trialOpen; }},
    {SpeBuild::tavern, "dailyActive_icon.png", dailyActivity, [] { openPanel(DailyActiveView::create()); },
     isDailyActivityOpen},
    {SpeBuild::tavern, "icon_roulette_s.png", "111100", openLottery, isLotteryOpen},
    {SpeBuild::tavern, "icon_longJingShop.png", "111652", openCrystalStore, isCrystalStoreOpen},
    {SpeBuild::monthCardShip, "monthcard_icon.png", "101283", [] { openPanel(MonthCardView::create()); }},
    {SpeBuild::monthCardShip, "qiandao_icon.png", "133187", [] { openPanel(PortActView::create(0, 0)); }},
    {SpeBuild::brotherhood, "com1001_icon03.png", "105037", [] { openPanel(InviteForGiftView::create()); }},
    {SpeBuild::brotherhood, "com1001_icon01.png", "132103", [] { openPanel(FriendsView::create()); }},
    {SpeBuild::dragonTraining, "icon_dragonfeeding.png", "180036", openDragons},
};

std::string nameOf(int building)
{
    switch (building)
    {
    case SpeBuild::tavern:
        return localText("102375");
    case SpeBuild::monthCardShip:
        return localText("101023");
    case SpeBuild::brotherhood:
        return localText("105358");
    case SpeBuild::dragonTraining:
        return localText("180020");
    default:
        return "";
    }
}
} // namespace

SpeBuildBtnsView* SpeBuildBtnsView::create()
{
    return createWith<SpeBuildBtnsView>(&SpeBuildBtnsView::init);
}

bool SpeBuildBtnsView::init()
{
    load("BuildBtnViewNew", -95, -100);
    CCCommonUtils::setNodeShow(false, 2, m_container.getObject(), m_NodeHireFriend.getObject());
    return true;
}

bool SpeBuildBtnsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return BuildBtnsView::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_describeIcon);
}

// Showing

void SpeBuildBtnsView::onShow(int id, int mode)
{
    // Set before the buttons are filled, because `fillButton` and `showRewardGlow` read
    // `m_buildKey`.
    m_buildKey = id;
    m_showMode = mode;
    const bool isBar = mode == 0;
    const bool isDragonGround = id == SpeBuild::dragonTraining;
    m_msgV5->setString("");
    m_nameLabel->setString(nameOf(id));
    m_npcText->setString(localText(isDragonGround ? "180038" : "7100252"));
    m_nameNode->setPosition(isDragonGround ? -80 : -40, -140);
    CCCommonUtils::setNodeShow(false, 2, m_spdNode.getObject(), m_container.getObject());
    CCCommonUtils::setNodeShow(isBar, 3, m_toolNode.getObject(), m_npcTipNode.getObject(),
                               m_touchNode.getObject());
    m_nameNode->setVisible(!isBar);
    if (m_describeIcon && (isDragonGround || id == SpeBuild::brotherhood))
        m_describeIcon->setVisible(false);

    m_btnTextIds.clear();
    int count = 0;
    for (const Entry& entry : entries)
    {
        // An entry that is not offered leaves no gap, since `count` rises only with a filled
        // button. With the tavern's trial and lottery closed, the daily activity gets index 0 and
        // the crystal store index 1, in the slots and in `m_btnTextIds` alike.
        if (entry.building != id || (entry.isOffered && !entry.isOffered()))
            continue;
        m_btnTextIds.emplace_back(entry.title);
        fillButton(count++, entry.icon, entry.title);
    }
    // The remaining slots are emptied, or they would keep the buttons of the building shown
    // before.
    while (count < static_cast<int>(std::size(m_slots)))
        fillButton(count++, nullptr, "");
    showRewardGlow();
    setVisible(true);
    onShowInfo();
    playTimeline("FadeIn");
}

/** Without an icon there is no such button. */
void SpeBuildBtnsView::fillButton(int index, const char* icon, const std::string& textId)
{
    showButton(index + 1, icon);
    setIcon(index + 1, icon ? icon : "");
    CCLabelQJ* title = m_slots[index].title;
    if (!title)
        return;
    const bool isBoxed = m_buildKey == SpeBuild::tavern || m_buildKey == SpeBuild::monthCardShip;
    const bool isWideInFrench = index == 0 && textId == dailyActivity && CCCommonUtils::getLanguage() == "fr";
    title->setDimensions(isBoxed ? Size(isWideInFrench ? 120 : 110, 0) : Size());
    if (isWideInFrench)
        title->setFontSize(18);
    title->setString(icon ? localText(textId) : "");
}

/** A reward of the daily activity waits. */
void SpeBuildBtnsView::showRewardGlow()
{
    const Bound<Node>& first = m_slots[0].container;
    // Removed before the checks, so that a glow from an earlier showing does not outlast its
    // reward or turn up at another building.
    first->removeChildByTag(glowTag);
    if (m_buildKey != SpeBuild::tavern || !isDailyActivityOpen() ||
        !DailyActiveController::shared()->canGetReward())
        return;
    Node* glow = Node::create();
    addParticles(glow, "QueueGlow_", 2);
    first->addChild(glow, 50, glowTag);
}

void SpeBuildBtnsView::touchBeside(Touch* touch)
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    // Looked up by id at each touch, as the ring keeps no pointer to the building. Without a city
    // or a building the touch has no effect here.
    SpeBuild* building = city ? city->getSpeBuildById(m_buildKey) : nullptr;
    if (!building)
        return;
    building->setWhite();
    building->stopShadow();
    if (building->touchInTouchNode(touch))
        onHide();
    else
        onHideShadow(true);
}

void SpeBuildBtnsView::onClickFunc(int index)
{
    closeForPress();
    // Five click handlers exist, but a building may fill fewer places: the brotherhood has two
    // entries, so index 2 ends here with the ring closed and no action run.
    if (index >= static_cast<int>(m_btnTextIds.size()))
        return;
    for (const Entry& entry : entries)
    {
        if (entry.building == m_buildKey && m_btnTextIds[index] == entry.title)
        {
            entry.action();
            return;
        }
    }
}
