#include "scene/cropscene/SpeedUpNode.h"

#include "engine/base/Log.h"

SpeedUpNode* SpeedUpNode::create()
{
    PENDING();
    return nullptr;
}

void SpeedUpNode::showSpeedUpNode()
{
    PENDING();
}

void SpeedUpNode::hideSpeedUpNode()
{
    PENDING();
}

void SpeedUpNode::refreshQueueNode(int /*qid*/)
{
    PENDING();
}

void SpeedUpNode::showResSpeedUp()
{
    PENDING();
}

void SpeedUpNode::refreshResSpeedUp()
{
    PENDING();
}

void SpeedUpNode::setSpeedUpBarPos(const Point& /*top*/, const Point& /*bottom*/)
{
    PENDING();
}
