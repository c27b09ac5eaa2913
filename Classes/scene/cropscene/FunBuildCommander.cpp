/*
 * Gives the commander before a building his look and takes it back when its time is over.
 * changeAvataor picks the look from the building's record, setCommanderAvataor swaps the picture,
 * and resetCommanderPos then places and scales him. checkChangeAvataor schedules endAvataor for
 * the end time, which moves the camera to him and runs changeAvataor again. m_commander may be
 * null, so the methods that touch it test it first.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ReadReal.h"
#include "engine/draw/SpriteFrameCache.h"
#include "model/FunBuildInfo.h"
#include "scene/cropscene/CommandSpineNode.h"
#include "scene/cropscene/DragonCDBar.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"

// The commander before a drill ground.

void FunBuild::ifShowCommand(bool show)
{
    if (m_commander)
        m_commander->setVisible(show);
}

void FunBuild::ifShowWalkCommand(bool show)
{
    if (m_commanderWalk)
        m_commanderWalk->setVisible(show);
}

void FunBuild::changeAvataor()
{
    if (!m_info)
        return;
    // At the second of its end it is over, or nothing would ever take it back.
    const bool isRunning = m_info->schoolEffectEndTime > serverTime();
    const int look = isRunning ? m_info->schoolEffect : 0;
    if (m_commander)
        m_commander->stopAllActions(); // an animated look would go on over the next one
    // The final 0 leaves out the camera move and the particles, which belong to a call with 1.
    setCommanderAvataor(look, CCCommonUtils::getSchoolIconByType(look, m_info->pos, 1), 0);
}

void FunBuild::endAvataor(float /*unused*/)
{
    moveCameraToCommander();
    changeAvataor();
}

/** Not while the city is set up: it opens elsewhere. */
void FunBuild::moveCameraToCommander()
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (city && m_commander)
        city->onMoveToPosCenter(m_commander->getPositionX(), m_commander->getPositionY(), 0.25f);
}

void FunBuild::setCommanderAvataor(int type, const std::string& pic, int withEffect)
{
    if (!m_commander || !m_info)
        return;
    ifShowWalkCommand(true);
    if (withEffect == 1)
        moveCameraToCommander();
    // A skeleton figure from the last look is a child of the sprite and would otherwise stand over
    // the new picture.
    m_commander->removeAllChildren();
    SpriteFrameCache* frames = SpriteFrameCache::shared();
    const auto show = [this, frames](const std::string& name)
    {
        // A name that is not in the cache leaves the present picture in place.
        if (SpriteFrame* frame = frames->spriteFrameByName(name))
            m_commander->setDisplayFrame(frame);
    };
    // Tested first, because a frame pattern may contain "png" as well and would then be taken for
    // a single frame name.
    if (pic.find("%d") != std::string::npos)
    {
        // The file number is one above the type: type 1 loads Battle_cammander2.plist.
        if (type == 1 || type == 2)
            frames->addSpriteFramesWithFile(
                CCCommonUtils::format("Battle/Battle_cammander%d.plist", type + 1));
        CCCommonUtils::makeEffectSpr(m_commander, pic, 7, 0.1f);
        m_commander->setAnchorPoint(Point(0.5f, 0.5f));
    }
    else if (pic.find("json") != std::string::npos)
    {
        // Blanks the sprite's own picture, so that only the skeleton added below is seen.
        show("empty.png");
        if (Node* figure = CommandSpineNode::create(pic, "Imperial_30.atlas"))
        {
            figure->setPosition(10, 6);
            m_commander->addChild(figure);
        }
    }
    else if (pic.find("png") != std::string::npos)
        show(pic);
    if (withEffect == 1)
        onShowParticleByType(8);
    resetCommanderPos(CCCommonUtils::format("810000%d", type));
}

/** The table says "name:(dx,dy):scale:mirrored" for each ground. */
void FunBuild::resetCommanderPos(const std::string& id)
{
    if (!m_commander || !m_info)
        return;
    const std::vector<std::string> parts = CCCommonUtils::splitString(
        CCCommonUtils::getPropById(id, "param" + std::to_string(m_info->pos)), ":");
    // Name, offset and scale are required; with fewer parts he keeps his place. The fourth part
    // may be missing and then means not mirrored.
    if (parts.size() <= 2)
        return;
    Point offset;
    readReals(parts[1], {&offset.x, &offset.y});
    // Taking off the last offset keeps the shifts from adding up: from x 100 an offset of 10 gives
    // 110, and a following offset of 4 gives 104, not 114.
    m_commander->setPosition(m_commander->getPosition() + offset - m_commanderOffset);
    m_commanderOffset = offset;
    const bool isMirrored = parts.size() > 3 && wholeOf(parts[3]) == 1;
    m_commander->setScaleY(static_cast<float>(realOf(parts[2])));
    m_commander->setScaleX(isMirrored ? -1.f : 1.f);
}

void FunBuild::checkChangeAvataor(int endTime)
{
    const int now = serverTime();
    if (!m_commander || endTime <= now)
        return;
    // No action of his: the look that he gets now may be animated, which ends all others.
    m_commander->stopAllActions();
    // Drops the earlier appointment, so only the latest end time counts. With an end at 130 and
    // the time at 100, endAvataor runs in 30 seconds.
    unschedule(&FunBuild::endAvataor);
    scheduleOnce(&FunBuild::endAvataor, static_cast<float>(endTime - now));
}

void FunBuild::addDragonCDBar(int endTime)
{
    if (!m_commander)
        return;
    // A second call replaces the running bar instead of laying another over it.
    if (m_dragonCDBar)
        m_dragonCDBar->removeFromParent();
    // Without the tips node the bar sits right at the building's corner.
    const Point place = corner() + (m_dragonBarTipsNode ? m_dragonBarTipsNode->getPosition() : Point());
    DragonCDBar* bar = DragonCDBar::create(endTime, place, m_parentLayer);
    m_dragonCDBar = bar;
    bar->setScale(0.8f);
    bar->startCD();
}
