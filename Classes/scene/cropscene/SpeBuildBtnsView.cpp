#include "scene/cropscene/SpeBuildBtnsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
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
#include "engine/control/Button.h"
#include "engine/text/SystemLabel.h"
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
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <iterator>

namespace
{
constexpr int iconSize = 90;
constexpr int glowTag = 110;
constexpr const char* dailyActivity = "133190";

Point placeOf(int slot)
{
    constexpr float row[] = {-56, 39, 135, 231, 327, 423};
    return {row[slot], 49};
}

bool isDailyActivityOpen()
{
    return DailyActiveController::shared()->getDailyActiveOpenFlag() == 1;
}

bool isLotteryOpen()
{
    return LotteryController::shared()->getOpenFlag2() == 1 &&
           GlobalData::shared()->publishChannel != "common";
}

bool isCrystalStoreOpen()
{
    return isOnForThisVersion(GlobalData::shared()->generalsText) &&
           FunBuildController::getInstance()->getMainCityLv() > 14;
}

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

struct Entry
{
    int building;
    const char* icon;
    const char* title; // a text id
    void (*action)();
    bool (*isOffered)() = nullptr;
};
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
    CCBLoadFile("BuildBtnViewNew", this, this);
    for (const Slot& slot : m_slots)
    {
        if (slot.title)
            slot.title->setFntFile("Arial_Bold_Border.fnt");
        if (slot.button)
            slot.button->setTouchPriority(-100);
    }
    for (CCLabelQJ* label : {m_msg5.getObject(), m_msgV5.getObject(), m_goldLabel.getObject()})
    {
        if (label)
            label->setFntFile("Arial_Bold_Border.fnt");
    }
    CCCommonUtils::setNodeShow(false, 2, m_container.getObject(), m_NodeHireFriend.getObject());
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(this, &SpeBuildBtnsView::animationFunc);
    touchesOnStage(this, -95, Swallow::yes);
    return true;
}

bool SpeBuildBtnsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The titles of the first two buttons have each other's number.
    constexpr int titles[] = {2, 1, 3, 4, 5, 6};
    MemberBindings members = bindMembers(this, target, name, node);
    for (int i = 0; i < 6; ++i)
    {
        const std::string number = std::to_string(i + 1);
        members.as(("m_btn" + number).c_str(), m_slots[i].button)
            .as(("m_btn" + number + "Node").c_str(), m_slots[i].container)
            .as(("m_icon" + number + "Node").c_str(), m_slots[i].icon)
            .as(("m_node" + number).c_str(), m_slots[i].placeholder)
            .as(("m_disBtn" + number).c_str(), m_slots[i].greyButton)
            .as(("m_name" + std::to_string(titles[i])).c_str(), m_slots[i].title);
    }
    return members.as("m_toolNode", m_toolNode)
        .as("m_goldLabel", m_goldLabel)
        .as("m_spdNode", m_spdNode)
        .as("m_container", m_container)
        .as("m_msg5", m_msg5)
        .as("m_msgV5", m_msgV5)
        .as("m_nameNode", m_nameNode)
        .as("m_nameLabel", m_nameLabel)
        .as("m_touchNode", m_touchNode)
        .as("m_NodeHireFriend", m_NodeHireFriend)
        .as("m_npcText", m_npcText)
        .as("m_npcPic", m_npcPic)
        .as("m_npcTipNode", m_npcTipNode)
        .as("m_describeIcon", m_describeIcon);
}

ControlHandler SpeBuildBtnsView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtn1Click", &SpeBuildBtnsView::onBtnClick<0>)
        .does("onBtn2Click", &SpeBuildBtnsView::onBtnClick<1>)
        .does("onBtn3Click", &SpeBuildBtnsView::onBtnClick<2>)
        .does("onBtn4Click", &SpeBuildBtnsView::onBtnClick<3>)
        .does("onBtn5Click", &SpeBuildBtnsView::onBtnClick<4>);
}

// Showing

void SpeBuildBtnsView::onShow(int id, int mode)
{
    m_buildId = id;
    m_showMode = mode;
    const bool isBar = mode == 0;
    const bool isDragonGround = id == SpeBuild::dragonTraining;
    for (Slot& slot : m_slots)
    {
        if (slot.greyButton)
            slot.greyButton->setEnabled(false);
    }
    if (m_slots[5].container)
        m_slots[5].container->setVisible(false);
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
        if (entry.building != id || (entry.isOffered && !entry.isOffered()))
            continue;
        m_btnTextIds.emplace_back(entry.title);
        fillButton(count++, entry.icon, entry.title);
    }
    while (count < buttonCount)
        fillButton(count++, nullptr, "");
    showRewardGlow();
    setVisible(true);
    onShowInfo();
    playTimeline("FadeIn");
}

/** Without an icon there is no such button. */
void SpeBuildBtnsView::fillButton(int index, const char* icon, const std::string& textId)
{
    Slot& slot = m_slots[index];
    if (slot.container)
    {
        slot.container->setPosition(placeOf(index));
        slot.container->setVisible(icon);
    }
    if (slot.button)
        slot.button->setEnabled(icon);
    if (slot.icon)
        slot.icon->removeAllChildren();
    if (slot.icon && icon)
    {
        Sprite* picture = CCLoadSprite::createSprite(icon);
        CCCommonUtils::setSpriteMaxSize(picture, iconSize, true);
        slot.icon->addChild(picture);
    }
    if (!slot.title)
        return;
    const bool isBoxed = m_buildId == SpeBuild::tavern || m_buildId == SpeBuild::monthCardShip;
    const bool isWideInFrench = index == 0 && textId == dailyActivity && CCCommonUtils::getLanguage() == "fr";
    slot.title->setDimensions(isBoxed ? Size(isWideInFrench ? 120 : 110, 0) : Size());
    if (isWideInFrench)
        slot.title->setFontSize(18);
    slot.title->setString(icon ? localText(textId) : "");
}

/** A reward of the daily activity waits. */
void SpeBuildBtnsView::showRewardGlow()
{
    Node* first = m_slots[0].container;
    if (!first)
        return;
    first->removeChildByTag(glowTag);
    if (m_buildId != SpeBuild::tavern || !isDailyActivityOpen() ||
        !DailyActiveController::shared()->canGetReward())
        return;
    Node* glow = Node::create();
    addParticles(glow, "QueueGlow_", 2);
    first->addChild(glow, 50, glowTag);
}

/** Grey places follow the buttons. */
void SpeBuildBtnsView::onShowInfo()
{
    const auto shows = [](const Slot& slot) { return slot.container && slot.container->isVisible(); };
    int place = static_cast<int>(std::count_if(m_slots, m_slots + buttonCount, shows));
    for (Slot& slot : m_slots)
    {
        if (!slot.placeholder)
            continue;
        slot.placeholder->setVisible(!shows(slot));
        if (!shows(slot) && place < static_cast<int>(std::size(m_slots)))
            slot.placeholder->setPosition(placeOf(place++));
    }
}

// Hiding

void SpeBuildBtnsView::onHide()
{
    m_touchNode->setVisible(false);
    playTimeline("FadeOut");
    for (Slot& slot : m_slots)
    {
        if (slot.button)
            slot.button->setEnabled(false);
    }
}

void SpeBuildBtnsView::onHideShadow(bool forget)
{
    setVisible(false);
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (!city)
        return;
    city->stopShadow(m_buildId);
    if (forget)
        city->onResetLastBuildId();
}

void SpeBuildBtnsView::onHideBtn()
{
    m_toolNode->setVisible(false);
    onHideShadow(false);
}

void SpeBuildBtnsView::animationFunc()
{
    if (getAnimationManager()->getLastCompletedSequenceName() == "FadeOut")
        setVisible(false);
}

bool SpeBuildBtnsView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (m_showMode == 1 || !isVisible())
        return false;
    if (m_touchNode->isVisible() && isTouchInside(m_touchNode, touch))
        return true;
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    SpeBuild* building = city ? city->getSpeBuildById(m_buildId) : nullptr;
    if (!building)
        return false;
    building->setWhite();
    building->stopShadow();
    if (building->touchInTouchNode(touch))
        onHide();
    else
        onHideShadow(true);
    return false;
}

void SpeBuildBtnsView::onClickFunc(int index)
{
    m_toolNode->setVisible(false);
    onHideShadow(true);
    if (index >= static_cast<int>(m_btnTextIds.size()))
        return;
    for (const Entry& entry : entries)
    {
        if (entry.building == m_buildId && m_btnTextIds[index] == entry.title)
        {
            entry.action();
            return;
        }
    }
}
