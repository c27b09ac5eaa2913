#include "scene/cropscene/SpeBuildState.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/TrainDragonController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ServerTime.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

SpeBuildState* SpeBuildState::create(int index)
{
    return createWith<SpeBuildState>(&SpeBuildState::init, index);
}

SpeBuildState::~SpeBuildState()
{
    LOG_INFO("SpeBuildState = %p", static_cast<void*>(this));
}

bool SpeBuildState::init(int index)
{
    CCBLoadFile("SpeBuildStateView", this, this);
    TrainDragonController* dragons = TrainDragonController::getInstance();
    dragons->initDragonVector();
    if (index >= 1 && index <= static_cast<int>(dragons->m_dragonList.size()))
        m_dragonInfo = dragons->m_dragonList[index - 1];
    m_iconNode->addChild(CCLoadSprite::createSprite("icon_hospital.png"));
    m_revivalCd = rowOf("dragon_" + std::to_string(m_dragonInfo.itemid))->getInt("revival_cd");
    m_bar->setScaleX(0);
    m_msgLabel->setString(localText("102114"));
    tickOnStage(this, &SpeBuildState::onSetRecoveryTime);
    return true;
}

bool SpeBuildState::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_timeLabel, m_bar, m_msgNode, m_msgLabel, m_iconNode, m_mainNode, m_upNode);
}

void SpeBuildState::onSetRecoveryTime(float /*unused*/)
{
    const int left = std::max(0, secondsUntil(m_dragonInfo.last_dead_time));
    m_revivalCd = std::max(m_revivalCd, 1);
    m_timeLabel->setString(CC_SECTOA(left));
    m_bar->setScaleX(1 - std::min(1.0f, static_cast<float>(left) / static_cast<float>(m_revivalCd)));
}
