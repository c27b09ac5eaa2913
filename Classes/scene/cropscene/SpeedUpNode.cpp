#include "scene/cropscene/SpeedUpNode.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FreeBuffController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SpeedUpControl.h"
#include "controller/WorldController.h"
#include "engine/base/Clock.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/WorldConfig.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float interval = 0.5f;
constexpr int patience = 6; // seconds without a tap that end a run
} // namespace

SpeedUpNode* SpeedUpNode::create()
{
    return createWith<SpeedUpNode>(&SpeedUpNode::init);
}

bool SpeedUpNode::init()
{
    CCBLoadFile("SpeedUpBar", this, this);
    m_eneryBarScale = m_eneryBar->getScaleX();
    m_buildBarScale = m_buildUpBar->getScaleX();
    m_contentText->setString(localText("7100165"));
    m_container->setVisible(false);
    m_buildUpBar->setScaleX(0);
    return true;
}

bool SpeedUpNode::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_eneryBar, m_buildUpBar, m_eneryTxt, m_buildTxt, m_contentText, m_speedUpContainer,
                 m_container, m_timeBarNode, m_eneryBarNode);
}

void SpeedUpNode::showSpeedUpNode()
{
    setVisible(true);
    m_timeBarNode->setVisible(true);
    m_eneryBarNode->setPosition(m_timeBarNode->getPositionX(), m_timeBarNode->getPositionY() + 40);
}

void SpeedUpNode::showResSpeedUp()
{
    setVisible(true);
    m_timeBarNode->setVisible(false);
    m_eneryBarNode->setPosition(m_timeBarNode->getPosition());
}

void SpeedUpNode::hideSpeedUpNode()
{
    setVisible(false);
}

void SpeedUpNode::refreshQueueNode(int qid)
{
    unschedule(&SpeedUpNode::updateEneryBar);
    unschedule(&SpeedUpNode::updateBuildBar);
    if (qid == -1)
        return;
    m_qid = qid;
    schedule(&SpeedUpNode::updateEneryBar, interval);
    schedule(&SpeedUpNode::updateBuildBar, interval);
    updateEneryBar();
    updateBuildBar();
}

void SpeedUpNode::refreshResSpeedUp()
{
    unschedule(&SpeedUpNode::updateEneryBar);
    schedule(&SpeedUpNode::updateEneryBar, interval);
    updateEneryBar();
}

void SpeedUpNode::setSpeedUpBarPos(const Point& top, const Point& /*bottom*/)
{
    m_speedUpContainer->setPosition(top.x, top.y + 100);
}

void SpeedUpNode::updateEneryBar(float /*unused*/)
{
    const int most = GlobalData::shared()->worldConfig.staminaMax;
    const int current = std::min(WorldController::getInstance()->currentStamina, most);
    const float share = most > 0 ? static_cast<float>(current) / static_cast<float>(most) : 0;
    m_eneryBar->setScaleX(m_eneryBarScale * share);
    m_eneryTxt->setString(std::to_string(current) + "/" + std::to_string(most));

    SpeedUpControl* control = SpeedUpControl::getInstance();
    if (!GuideController::share()->isInTutorial() &&
        std::floor(Clock::now()) - control->getClickTime() > patience)
        control->doTouchInvalid();
}

void SpeedUpNode::updateBuildBar(float /*unused*/)
{
    GlobalData* game = GlobalData::shared();
    SpeedUpControl* control = SpeedUpControl::getInstance();
    const auto found = game->queueMap.find(m_qid);
    if (found == game->queueMap.end())
    {
        control->doTouchInvalid();
        return;
    }
    const QueueInfo& queue = found->second;
    const double end = std::max(1.0, queue.updateTime);
    const double duration = std::max(1.0, end - std::max(1.0, queue.startTime));
    const double left = std::max(1.0, end - worldTime());

    // How much of the job the taps of this run have saved
    const double firstEnd = std::max(1.0, control->getFirstClickEndTime());
    const double span = firstEnd - std::max(1.0, control->getFirstClickStartTime());
    const double saved = span > 0 ? (firstEnd - end) / span : firstEnd > end ? 1.0 : 0.0;
    m_buildUpBar->setScaleX(static_cast<float>(m_buildBarScale * std::clamp(saved, 0.001, 1.0)));
    m_buildTxt->setString(CC_SECTOA(static_cast<int>(left)));

    const bool isFree = queue.type == 0 && game->freeSpeedUpTime >= duration &&
                        FreeBuffController::getInstance()->getShowFreeBuff();
    if (isFree || duration <= 2 || queue.updateTime < 1 ||
        PopupViewController::getInstance()->getCurrentPopupView())
        control->doTouchInvalid();
}
