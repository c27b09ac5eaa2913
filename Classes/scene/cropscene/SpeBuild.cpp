#include "scene/cropscene/SpeBuild.h"

#include "engine/base/Log.h"

SpeBuild* SpeBuild::create(int /*id*/)
{
    PENDING();
    return nullptr;
}

void SpeBuild::setNamePos(int /*x*/, int /*y*/, Node* /*layer*/, Node* /*lockBatch*/, Node* /*buildBatch*/,
                          int /*zOrder*/, Node* /*blendBatch*/)
{
    PENDING();
}

void SpeBuild::onBuildDelete()
{
    PENDING();
}

bool SpeBuild::ccTouchBegan(Touch* /*touch*/)
{
    PENDING();
    return false;
}

void SpeBuild::ccTouchEnded(Touch* /*touch*/)
{
    PENDING();
}

void SpeBuild::playShadow()
{
    PENDING();
}

void SpeBuild::stopShadow()
{
    PENDING();
}

void SpeBuild::onHideParticle()
{
    PENDING();
}

void SpeBuild::showParticalVisible(bool /*show*/)
{
    PENDING();
}

void SpeBuild::onPlayUnlock()
{
    PENDING();
}

void SpeBuild::openBigTile(float /*unused*/)
{
    PENDING();
}

void SpeBuild::updateMonthCardState()
{
    PENDING();
}

void SpeBuild::updateShipState(const std::string& /*text*/)
{
    PENDING();
}

void SpeBuild::refreshWorldTaskData(RefObject* /*unused*/)
{
    PENDING();
}

Node* SpeBuild::getDragonNode()
{
    PENDING();
    return nullptr;
}

Node* SpeBuild::getGuideNode()
{
    PENDING();
    return nullptr;
}
