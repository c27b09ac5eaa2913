/*
 * Stacks a frame, a quality background and an icon, each scaled to the frame's width, into one
 * node. The type decides where the icon's name comes from, and setGray() later tints the sprites
 * kept from init().
 */
#include "view/popup/lord/GeneralHeadPic.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "engine/draw/Sprite.h"

static Sprite* createIcon(const std::string& name, int type)
{
    constexpr int item = 7;
    constexpr int general = 8;
    if (type == item)
        return CCLoadSprite::createSprite(CCCommonUtils::getIcon(name), true, CCLoadSpriteType::goods);
    return CCLoadSprite::createSprite(type == general ? CCCommonUtils::getIcon(name)
                                                      : CCCommonUtils::getResourceIconByType(type));
}

// Both are defined here, where Sprite is a complete type; the header only declares it, and the
// smart pointers need the full class to release it.
GeneralHeadPic::GeneralHeadPic() = default;
GeneralHeadPic::~GeneralHeadPic() = default;

GeneralHeadPic* GeneralHeadPic::create(const std::string& name, int colour, int type)
{
    auto* picture = new GeneralHeadPic;
    picture->autorelease();
    return picture->init(name, colour, type) ? picture : nullptr;
}

bool GeneralHeadPic::init(const std::string& name, int colour, int type)
{
    m_icon = createIcon(name, type);
    m_background = CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(colour));
    m_frame = CCLoadSprite::createSprite("icon_kuang.png");
    setContentSize(m_icon->getContentSize());

    // The frame is the measure for the other two: at a width of 120 the background is drawn 100
    // wide and the icon 110. The order of adding matters, as later children are drawn over earlier
    // ones.
    const float width = m_frame->getContentSize().width;
    m_background->setScale((width - 20) / m_background->getContentSize().width);
    m_icon->setScale((width - 10) / m_icon->getContentSize().width);
    addChild(m_frame);
    addChild(m_background);
    addChild(m_icon);
    return true;
}

void GeneralHeadPic::setGray()
{
    // The background keeps its colour, so the quality can still be told.
    const Color3B gray{166, 166, 166};
    m_icon->setColor(gray);
    m_frame->setColor(gray);
}
