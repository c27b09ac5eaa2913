/*
 * Shows an item's picture and can flip through others first. A flip squeezes the node's height to
 * 0, changes the picture there and stretches it back, and schedules the next flip while others
 * remain.
 */
#include "view/popup/events/SpinningIcon.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"

SpinningIcon* SpinningIcon::create(float size, bool tellsPossession)
{
    auto* icon = createWith<SpinningIcon>(&SpinningIcon::init);
    icon->m_size = size;
    icon->m_tellsPossession = tellsPossession;
    return icon;
}

void SpinningIcon::show(const std::string& itemId)
{
    // A flip still pending from spinTo would replace this picture, and a stopped one could leave
    // the node squeezed, hence the scale of 1.
    unschedule(&SpinningIcon::turn);
    stopAllActions();
    setScale(1);
    m_shown = itemId;
    changePic();
}

void SpinningIcon::spinTo(const std::string& itemId, std::vector<std::string> others, float delay)
{
    m_rest = itemId;
    m_others = std::move(others);
    // Reversed, the next one can be popped from the back: A, B is kept as B, A and still shown as
    // A, B.
    std::ranges::reverse(m_others);
    unschedule(&SpinningIcon::turn);
    if (delay > 0)
        scheduleOnce(&SpinningIcon::turn, delay);
    else
        turn(0);
}

void SpinningIcon::turn(float /*seconds*/)
{
    m_shown = m_others.empty() ? m_rest : m_others.back();
    stopAllActions();
    runAction(Sequence::create(ScaleTo::create(turnTime / 2, 1, 0),
                               VoidCallback::create(this, &SpinningIcon::changePic),
                               ScaleTo::create(turnTime / 2, 1, 1)));
    // With two others this is reached by the third turn, which shows the resting item.
    if (m_others.empty())
        return;
    m_others.pop_back();
    scheduleOnce(&SpinningIcon::turn, turnTime);
}

void SpinningIcon::changePic()
{
    removeAllChildren();
    if (m_shown.empty())
        return;
    auto* controller = ActivityController::getInstance();
    if (m_tellsPossession)
        controller->createGoodsIconWithGray(this, m_shown, m_size);
    else
        controller->createGoodsIcon(this, m_shown, m_size);
}

void SpinningIcon::refreshSprColor()
{
    // Without a picture the cast gives null and nothing is tinted.
    if (auto* picture = dynamic_cast<Sprite*>(getChildByTag(ActivityController::goodsIconTag)))
        CCCommonUtils::setSpriteGray(picture, toolOf(wholeOf(m_shown)).getCNT() <= 0);
}
