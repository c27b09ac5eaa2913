#include "view/guiExt/ArcScrollCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ParticleController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ArcInfo.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int touchPriority = 2;
constexpr float goneDistance = 310; // from the middle; nothing shows any more
const Point arcReference(152, 64);  // in the button's node
const Point buttonMiddle(66, 66);
} // namespace

float ArcScrollCell::s_radius = 400;

ArcScrollCell* ArcScrollCell::create(ArcInfo* info, Node* frameNode, const Point& centre, int type)
{
    return createWith<ArcScrollCell>(
        static_cast<bool (ArcScrollCell::*)(ArcInfo*, Node*, const Point&, int)>(&ArcScrollCell::init), info,
        frameNode, centre, type);
}

bool ArcScrollCell::init(ArcInfo* info, Node* frameNode, const Point& centre, int type)
{
    if (!info)
        return false;
    setData(info, frameNode, centre);
    m_type = type;
    loadLayout(this, "ArcScrollCell", {250, 132});
    if (info->sheet != -1)
    {
        const int sheet = info->sheet;
        CCLoadSprite::doResourceByCommonIndex(sheet, true);
        setCleanFunction([sheet] { CCLoadSprite::doResourceByCommonIndex(sheet, false); });
    }
    addPicture();
    m_buttonTxt->setString(info->name);
    if (isHD())
        m_buttonTxt->setDimensions({300, 0}); // a long name wraps
    touchesOnStage(this, touchPriority, Swallow::no);
    return true;
}

void ArcScrollCell::setData(ArcInfo* info, Node* frameNode, const Point& centre)
{
    m_info = info;
    m_frameNode = frameNode;
    m_centre = centre;
}

void ArcScrollCell::addPicture()
{
    const std::string& level = m_info->levelText;
    if (!level.empty())
    {
        const std::string digits = level.substr(level.size() - std::min<size_t>(2, level.size()));
        m_numeral = CCCommonUtils::getRomanSprite(wholeOf(digits) + 1);
        m_numeral->setPosition(66, 22);
        m_button->addChild(m_numeral, 1002);
    }
    m_picture = CCLoadSprite::createSprite(m_info->pic);
    if (m_info->locked)
    {
        m_lock = CCLoadSprite::createSprite("iron_lock.png");
        m_lock->setPosition(buttonMiddle);
        CCCommonUtils::setSpriteMaxSize(m_lock, 40);
        m_button->addChild(m_lock, 1001);
        for (Sprite* sprite : {m_lock, m_picture, m_numeral})
            CCCommonUtils::setSpriteGray(sprite, true);
    }
    CCCommonUtils::setSpriteMaxSize(m_picture, m_info->picSize);
    m_picture->setPosition(buttonMiddle);
    m_button->addChild(m_picture, 1000);
}

bool ArcScrollCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_button, m_buttonTxt, m_buttonNode, m_txtNode, m_txtBg, m_showArea);
}

Point ArcScrollCell::arcPoint()
{
    const Point place = m_buttonNode->convertToWorldSpace(arcReference);
    // Beyond the arc's ends an item stays level with its end, where nothing shows of it.
    const float rise = std::clamp((place.y - m_centre.y) / s_radius, -1.f, 1.f);
    return {m_centre.x + s_radius * std::cos(std::asin(rise)), place.y};
}

bool ArcScrollCell::checkValide()
{
    return std::fabs(m_centre.y - arcPoint().y) <= halfRow;
}

int ArcScrollCell::getWorldGapY()
{
    return std::abs(static_cast<int>(m_centre.y - arcPoint().y));
}

Point ArcScrollCell::buttonEnd(float up)
{
    return m_buttonNode->convertToWorldSpace(m_button->getPosition() + Point(0, up));
}

Point ArcScrollCell::getUpPoint()
{
    return buttonEnd(halfRow);
}

Point ArcScrollCell::getBottomPoint()
{
    return buttonEnd(-halfRow);
}

void ArcScrollCell::draw()
{
    const Point place = m_buttonNode->convertToNodeSpace(arcPoint());
    m_button->setPosition(place);
    m_txtNode->setPosition(place);
    m_showArea->setPosition(place);
    if (m_type != plainType)
        fade();
}

void ArcScrollCell::fade()
{
    const int gap = getWorldGapY();
    const float share = gap > halfRow ? 1 - std::min(1.f, static_cast<float>(gap) / goneDistance) : 1;
    const auto opacity = static_cast<uint8_t>(share * 255);
    m_button->setOpacity(opacity);
    m_buttonTxt->setOpacity(opacity);
    m_txtBg->setOpacity(opacity);
    for (Sprite* sprite : {m_picture, m_lock, m_numeral})
    {
        if (sprite)
            sprite->setOpacity(opacity);
    }
}

bool ArcScrollCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_moved = false;
    return isNodeVisible(this) && isTouchInside(m_button, touch);
}

void ArcScrollCell::ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_moved = true;
}

void ArcScrollCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const bool isPlain = m_type == plainType;
    if (m_moved || !isTouchInside(m_button, touch) || !(isPlain || isTouchInside(m_frameNode, touch)))
        return;
    post(clickMessage, m_info->index);
    if (isPlain)
        return;
    for (const char* name : {"UIGlow_1", "UIGlow_2", "UIGlow_3"})
    {
        SelfParticle* flash = ParticleController::createParticle(name, buttonMiddle);
        if (!flash)
            continue;
        flash->setDuration(0.3f);
        flash->setAutoRemoveOnFinish(true);
        m_button->addChild(flash, 10000);
    }
}
