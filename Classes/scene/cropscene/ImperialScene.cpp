#include "scene/cropscene/ImperialScene.h"

#include "engine/base/Log.h"

ImperialScene* ImperialScene::create()
{
    PENDING();
    return nullptr;
}

AnimationManager* ImperialScene::getAnimationManager()
{
    PENDING();
    return nullptr;
}

void ImperialScene::setAnimationManager(AnimationManager* /*manager*/)
{
    PENDING();
}

void ImperialScene::setUnMoveScence(bool /*locked*/)
{
    PENDING();
}

bool ImperialScene::getUnMoveScence()
{
    PENDING();
    return false;
}

void ImperialScene::onMoveToPos(float /*x*/, float /*y*/, int /*anchorType*/, float /*duration*/,
                                float /*scale*/, bool /*bound*/)
{
    PENDING();
}

void ImperialScene::onMoveToPosCenter(float /*x*/, float /*y*/, float /*duration*/)
{
    PENDING();
}

void ImperialScene::onMoveToBuildAndOpen(int /*buildKey*/, int /*anchorType*/, float /*duration*/,
                                         bool /*bound*/, bool /*open*/)
{
    PENDING();
}

void ImperialScene::onMoveToBuildAndPlay(int /*buildKey*/, bool /*hand*/, int /*upgrade*/, int /*upgradeKey*/)
{
    PENDING();
}

FunBuild* ImperialScene::getFunBuildByType(int /*type*/)
{
    PENDING();
    return nullptr;
}

void ImperialScene::removeTileGlow()
{
    PENDING();
}

void ImperialScene::addAllianceShip(bool /*atPier*/)
{
    PENDING();
}

bool ImperialScene::speedUPHandShow()
{
    PENDING();
    return false;
}

void ImperialScene::onShowTalkView(RefObject* /*object*/)
{
    PENDING();
}

void ImperialScene::onEnterFrame(float /*seconds*/)
{
    PENDING();
}

void ImperialScene::onFlyOutPut(int /*buildKey*/, int /*value*/, int /*mode*/)
{
    PENDING();
}

void ImperialScene::onFlyClickTxt(int /*buildKey*/, const std::string& /*text*/)
{
    PENDING();
}

int ImperialScene::getCurQuickTouchId()
{
    PENDING();
    return -1;
}

int ImperialScene::getLastTouchBuildId()
{
    PENDING();
    return -1;
}

int ImperialScene::getShowListBuildId()
{
    PENDING();
    return -1;
}

bool ImperialScene::isListShow()
{
    PENDING();
    return false;
}

void ImperialScene::showSpeedUpNode()
{
    PENDING();
}

void ImperialScene::hideSpeedUpNode()
{
    PENDING();
}

void ImperialScene::showResSpeedUp()
{
    PENDING();
}

void ImperialScene::refreshQueueNode(int /*qid*/)
{
    PENDING();
}

void ImperialScene::refreshResSpeedUp()
{
    PENDING();
}

void ImperialScene::createCustomBatchLayer(const std::string& /*name*/)
{
    PENDING();
}

void ImperialScene::removeCustomBatchLayer()
{
    PENDING();
}
