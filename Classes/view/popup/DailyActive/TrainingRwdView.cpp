#include "view/popup/DailyActive/TrainingRwdView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/TrialCommands.h"
#include "controller/ActivityController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/popup/DailyActive/Fireworks.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int tiers = 3;

ActivityController* events()
{
    return ActivityController::getInstance();
}
} // namespace

TrainingRwdView* TrainingRwdView::create()
{
    return createWith<TrainingRwdView>(&TrainingRwdView::init);
}

bool TrainingRwdView::init()
{
    if (!PopupBaseView::init())
        return false;
    setIsHDPanel(true);
    useSheets(this, {502});
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("DailyActiveBoxInfoView", this, this);
    m_mainNode->setPositionY(m_mainNode->getPositionY() +
                             static_cast<float>(static_cast<int>(getExtendHeight()) / 2));
    m_congratuTTF->setString(localText("107502"));
    m_titleTTF->setString("");

    const int state = events()->getMyTrialState();
    const int kills = events()->getKilledMonsterCnt();
    if (state == ActivityController::trialOutOfAttacks)
        m_rwdInfoLabel->setString(localText("137538"));
    else if (state == ActivityController::trialChest)
        m_rwdInfoLabel->setString(localText("137537", {std::to_string(kills)}));
    else
        return false;
    if (events()->m_trialRewardBands.size() < tiers)
        return false;
    addRows(kills);
    CCCommonUtils::setButtonTitle(m_okBtn, localText("137539"));
    addParticle();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void TrainingRwdView::addRows(int kills)
{
    constexpr float columnHeight = 340;
    constexpr float rowHeight = 110;
    const std::vector<int>& bands = events()->m_trialRewardBands;
    const int rows = kills <= bands[0] ? 1 : kills <= bands[0] + bands[1] ? 2 : tiers;
    const float gap = (columnHeight - rowHeight * static_cast<float>(rows)) / static_cast<float>(rows + 1);
    for (int tier = 1; tier <= rows; ++tier)
    {
        const auto below = static_cast<float>(rows - tier);
        TrainingRwdCell* row = TrainingRwdCell::create(tier, kills);
        row->setPosition(0, below * rowHeight + (below + 1) * gap);
        m_listNode->addChild(row);
    }
}

bool TrainingRwdView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_mainNode", m_mainNode)
        .as("m_listNode", m_listNode)
        .as("m_touchNode", m_touchNode)
        .as("m_congratureNode", m_congratureNode)
        .as("m_particleNode1", m_particleNode1)
        .as("m_particleNode2", m_particleNode2)
        .as("m_titleTTF", m_titleTTF)
        .as("m_congratuTTF", m_congratuTTF)
        .as("m_okBtn", m_okBtn)
        .as("m_rwdInfoLabel", m_rwdInfoLabel);
}

ControlHandler TrainingRwdView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onOkClick", &TrainingRwdView::onOkClick);
}

void TrainingRwdView::addParticle()
{
    for (int i = 1; i <= 6; ++i)
    {
        if (Node* glitter = ParticleController::createParticle(CCCommonUtils::format("DailyActivity_%d", i)))
            (i <= 3 ? m_particleNode1 : m_particleNode2)->addChild(glitter);
    }
    schedule(&TrainingRwdView::playGiftAnim, 0.2f, 5, 0);
    SoundController::sharedSound()->playEffects("daily_active_effect");
}

void TrainingRwdView::playGiftAnim(float /*seconds*/)
{
    addFirework(this);
}

bool TrainingRwdView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void TrainingRwdView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 10;
    if (movedDistance(touch) < dragDistance && !isTouchInside(m_touchNode, touch))
        closeSelf();
}

void TrainingRwdView::onOkClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    (new TrialFinishCmd)->sendAndRelease();
    GameController::getInstance()->showWaitInterface();
}

// A row

TrainingRwdCell* TrainingRwdCell::create(int tier, int kills)
{
    return createWith<TrainingRwdCell>(&TrainingRwdCell::init, tier, kills);
}

bool TrainingRwdCell::init(int tier, int kills)
{
    constexpr int items[tiers] = {209183, 209184, 209185};
    constexpr int iconSize = 100;
    CCBLoadFile("TrainingRwdCell", this, this);
    const std::vector<int>& bands = events()->m_trialRewardBands;
    int count = kills;
    for (int before = 1; before < tier; ++before)
        count -= bands[before - 1];
    if (tier < tiers)
        count = std::min(count, bands[tier - 1]);

    const int item = items[tier - 1];
    m_numLabel->setString("×" + std::to_string(count));
    m_infoLabel->setString(ToolController::getInstance()->getToolInfoById(item).getName());
    events()->createGoodsIcon(m_iconNode, std::to_string(item), iconSize);
    return true;
}

bool TrainingRwdCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_infoLabel", m_infoLabel)
        .as("m_numLabel", m_numLabel)
        .as("m_iconNode", m_iconNode);
}
