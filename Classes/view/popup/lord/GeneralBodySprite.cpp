/*
 * Puts a general's bust into a node 0.1 seconds after its creation. The delayed step loads the
 * sheet, makes the sprite from it, grey if asked, and leaves a clean-up function that gives the
 * same sheet back.
 */
#include "view/popup/lord/GeneralBodySprite.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCGraySprite.h"
#include "controller/GeneralManager.h"

GeneralBodySprite::GeneralBodySprite(const std::string& generalId, int height, bool gray)
    : m_generalId(generalId), m_height(height), m_gray(gray)
{
}

GeneralBodySprite* GeneralBodySprite::create(const std::string& generalId, int height, bool gray)
{
    auto* body = new GeneralBodySprite(generalId, height, gray);
    body->autorelease();
    return body->init() ? body : nullptr;
}

bool GeneralBodySprite::init()
{
    scheduleOnce(&GeneralBodySprite::delayFunc, 0.1f);
    return true;
}

void GeneralBodySprite::delayFunc(float /*seconds*/)
{
    const int sheet = GeneralManager::getInstance()->getBustPlistIndex(m_generalId);
    CCLoadSprite::doResourceByGeneralIndex(sheet, true);
    const std::string frame = CCCommonUtils::getGeneralBustPicById(m_generalId);
    if (Sprite* bust =
            m_gray ? CCGraySprite::createWithSpriteFrameName(frame) : CCLoadSprite::createSprite(frame))
    {
        // The picture is fitted to 10 less than the height: 210 and a bust 400 tall give a scale
        // of 0.5.
        if (m_height > 0)
            bust->setScale(static_cast<float>(m_height - 10) / bust->getContentSize().height);
        addChild(bust);
    }
    // The sheet's number is captured by value, so the release matches the load above, even if no
    // sprite could be made.
    setCleanFunction([sheet] { CCLoadSprite::doResourceByGeneralIndex(sheet, false); });
}
