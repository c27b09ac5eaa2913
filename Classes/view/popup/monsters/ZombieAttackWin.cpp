#include "view/popup/monsters/ZombieAttackWin.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/RewardController.h"
#include "controller/TalentController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/MailMonsterInfo.h"
#include "view/popup/monsters/ZombieAttack_new.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/ShownReward.h"

#include <algorithm>

ZombieAttackWin* ZombieAttackWin::create()
{
    return createWith<ZombieAttackWin>(&ZombieAttackWin::init);
}

bool ZombieAttackWin::init()
{
    if (!PopupBaseView::init())
        return false;
    TalentController::getInstance()->makeEndowment();
    useSheets(this, {102, 305, 206, 509});
    CCBLoadFile("ZombieAttackGift", this, this);
    setContentSize(Director::shared()->getWinSize());
    setModelLayerTouchCallback([this](Touch* /*touch*/) { closeSelf(); });
    setData();
    return true;
}

bool ZombieAttackWin::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).as("m_nameLV", m_nameLV).as("m_rewardNode", m_rewardNode);
}

void ZombieAttackWin::onExit()
{
    GlobalData::shared()->externalPageOpen = false;
    PopupBaseView::onExit();
}

void ZombieAttackWin::setData()
{
    const MailMonsterInfo* fight = ZombieAttack_new::newestFight(true);
    if (!fight)
        return;
    if (fight->resultKind == MailMonsterInfo::monsterSurvived)
        scheduleOnce(&ZombieAttackWin::closeLater, 0);
    else if (fight->resultKind == MailMonsterInfo::monsterKilled)
        addRewards(*fight);
    m_nameLV->setString(CCCommonUtils::getNameById(fight->monsterId) + " Lv." +
                        CCCommonUtils::getPropById(fight->monsterId, "level"));
}

/** It can be closed only after it has been shown. */
void ZombieAttackWin::closeLater(float /*seconds*/)
{
    closeSelf();
}

void ZombieAttackWin::addRewards(const MailMonsterInfo& fight)
{
    constexpr int columns = 4;
    constexpr int columnWidth = 140;
    constexpr int rowHeight = 160;
    const int count = fight.rewardList ? fight.rewardList->count() : 0;
    const int left = -columnWidth / 2 * (std::min(count, columns) - 1);
    for (int i = 0; i < count; ++i)
    {
        ShownReward reward = ShownReward::read(fight.rewardList->get(i));
        if (reward.type == RewardController::experience)
            reward.id = -1;
        Node* cell = Node::create();
        cell->setPosition(left + i % columns * columnWidth, -9 - i / columns * rowHeight);
        m_rewardNode->addChild(cell);
        cell->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("icon_kuang.png"), 102));
        addRewardIcon(cell, reward, {.size = 80});
        const auto addLabel = [cell](const std::string& text, const Color3B& color, float y)
        {
            CCLabelQJ* label = CCLabelQJ::create(text, 18.f);
            label->setColor(color);
            label->setPosition(0, y);
            cell->addChild(label);
        };
        addLabel(reward.name(), {58, 97, 127}, -64.6f);
        addLabel("+" + CC_CMDITOA(reward.amount), {23, 142, 0}, -88.6f);
    }
}
