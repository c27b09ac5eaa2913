#include "Ext/CCCommonUtils.h"
#include "controller/ParticleController.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "scene/cropscene/FunBuild.h"

// Marks of single building types, and the look while a building is tapped to speed up.

void FunBuild::setSpeedUpNodePoint(Point& top, Point& bottom)
{
    if (!m_spr)
        return;
    const Point centre = m_spr->getPosition();
    const float reach = m_spr->getContentSize().height / 2 + 15;
    top = Point(centre.x, centre.y + reach);
    bottom = Point(centre.x, centre.y - reach);
}

void FunBuild::showTouchBeganSpeedUpAct()
{
    if (!m_spr)
        return;
    m_spr->stopAllActions();
    m_spr->setScale(m_buildSprScale);
    m_spr->runAction(ScaleTo::create(0.12f, m_buildSprScale * 1.05f));
    const Size size = m_spr->getContentSize();
    for (const char* name : {"d_1", "d_2"})
    {
        if (ParticleSystem* sparks = ParticleController::createParticle(name, Point(size.width / 2, size.height / 2)))
        {
            sparks->setAutoRemoveOnFinish(true);
            m_spr->addChild(sparks);
        }
    }
}

void FunBuild::showTouchEndSpeedUpAct()
{
    if (!m_spr)
        return;
    m_spr->stopAllActions();
    m_spr->setScale(m_buildSprScale * 1.05f);
    m_spr->runAction(ScaleTo::create(0.2f, m_buildSprScale));
}

bool FunBuild::isFuMoBuild()
{
    return !isPlace() && !CCCommonUtils::getPropById(std::to_string(type()), "abid").empty();
}

bool FunBuild::isFuMoEff()
{
    PENDING();
    return false;
}

void FunBuild::addFuMoUIEffect(RefObject* /*unused*/)
{
    PENDING();
}

void FunBuild::playFortSkillEffect(RefObject* /*unused*/)
{
    PENDING();
}

void FunBuild::checkIncreasedStatus()
{
    PENDING();
}

void FunBuild::changeAvataor()
{
    PENDING();
}

void FunBuild::ifShowCommand(bool /*show*/)
{
    PENDING();
}

void FunBuild::setCommanderAvataor(int /*type*/, const std::string& /*pic*/, int /*withEffect*/)
{
    PENDING();
}

void FunBuild::checkChangeAvataor(int /*endTime*/)
{
    PENDING();
}
