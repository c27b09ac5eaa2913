/*
 * Shows a titan as a frame animation whose pictures come from one sheet per animId. A setup with
 * another animId drops the old animations and loads the new sheet in the background; the callback
 * then adds the normal and hit animations and starts the normal one. With the same animId the
 * normal animation just plays again. Status names tie the adding and the playing together.
 */
#include "view/titans/QBTitansMosterUI.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/NumberedName.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "view/utils/ui/QBAnimationSprite.h"
#include "view/utils/ui/QBStringUtil.h"

namespace
{
constexpr const char* sheet = "Titans/Monster_%d.plist";
} // namespace

QBTitansMosterUI* QBTitansMosterUI::create()
{
    return createWith<QBTitansMosterUI>(&QBTitansMosterUI::init);
}

void QBTitansMosterUI::setup(int level, int animId, int fpsNormal, int fpsHit, int /*fpsThird*/)
{
    const bool isAnother = animId != m_animId;
    // Must run before m_animId is overwritten, since clear() releases the sheet by the old number.
    if (isAnother)
        clear();
    m_level = level;
    m_animId = animId;
    m_fpsNormal = fpsNormal;
    m_fpsHit = fpsHit;
    initMoster();
    if (isAnother)
        CCLoadSprite::doLoadResourceAsync(
            sheet, ObjectCallback::create(this, &QBTitansMosterUI::onMonsterImgLoaded), animId);
    else
        play(STATUS_NORMAL);
}

void QBTitansMosterUI::initMoster()
{
    // The sprite is made once and kept; later titans only exchange the animations in it.
    if (m_animation)
        return;
    m_animation = QBAnimationSprite::create();
    addChild(m_animation);
}

void QBTitansMosterUI::onMonsterImgLoaded(RefObject* /*object*/)
{
    // They may be those of a titan that has fallen meanwhile.
    if (!SpriteFrameCache::shared()->isFileLoaded(numberedName(sheet, m_animId)))
        return;
    addAnimation(STATUS_NORMAL, m_fpsNormal);
    addAnimation(STATUS_HIT, m_fpsHit);
    play(STATUS_NORMAL);
}

/** The pictures count from one of the first five on, without a gap. */
void QBTitansMosterUI::addAnimation(QBTitansMosterUI_STATUS status, int fps)
{
    constexpr int lastStart = 4;
    constexpr int most = 100;
    const char letter = status == STATUS_HIT ? 'h' : status == STATUS_DEAD ? 'd' : 'n';
    ValueArray* frames = ValueArray::create();
    for (int i = 0; i < most; ++i)
    {
        // For animId 7 the first normal picture looked up is m_7_n_00000.png.
        const std::string name = QBStringUtil::format("m_%d_%c_%05d", m_animId, letter, i) + ".png";
        if (SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(name))
        {
            frames->add(frame);
        }
        else if (i > lastStart)
        {
            LOG_INFO("animation ,%s, %d", name.c_str(), i);
            break;
        }
    }
    m_animation->addStatus(getStatusName(status), frames, fps);
}

/** Levels that look alike share their animations. */
std::string QBTitansMosterUI::getStatusName(QBTitansMosterUI_STATUS status) const
{
    return QBStringUtil::format("t_m_%d_%d", m_animId, status);
}

void QBTitansMosterUI::play(QBTitansMosterUI_STATUS status)
{
    // Before the first setup there is no sprite, and a call does nothing.
    if (m_animation)
        m_animation->play(getStatusName(status), QBAnimationSprite::forever, false);
}

void QBTitansMosterUI::play(QBTitansMosterUI_STATUS status, QBTitansMosterUI_STATUS next)
{
    if (m_animation)
        m_animation->play(getStatusName(status), 1, getStatusName(next), QBAnimationSprite::forever, true);
}

void QBTitansMosterUI::clear()
{
    // Level 0 means that nothing has been set up yet: there is neither a sprite to clear nor a
    // sheet to release.
    if (m_level < 1)
        return;
    m_animation->clear();
    CCLoadSprite::doReleaseResource(sheet, m_animId);
}
