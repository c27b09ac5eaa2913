/*
 * Hangs a picture of one resource on each place of a pattern, plays the timeline for the
 * multiplier, then sends the pictures to the resource's icon and removes itself. The places are
 * collected while the layout loads, so the multiplier has to be known before that. When the
 * animation completes, `onPlayEnd` gives the pictures flights of different lengths, and each
 * arrival is reported to the head-up display. A last timer, longer than the longest flight, clears
 * everything away.
 */
#include "view/guiExt/DropSacrificeAnim.h"

#include "Ext/Bindings.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
struct Resource
{
    const char* picture;
    const char* sound;
};

// The type is the index into this table, so the order of the rows matters. The first four follow
// the same order as the icons in `findIcon`.
constexpr Resource resources[] = {{"Wood_1.png", "harvest_wood"},
                                  {"Stone_1.png", "harvest_mithril"},
                                  {"Iron_1.png", "harvest_iron"},
                                  {"Food_1.png", "harvest_farm"},
                                  {"Silver_1.png", "harvest_mithril"}};
} // namespace

DropSacrificeAnim* DropSacrificeAnim::create(int type, int multiplier)
{
    return createWith<DropSacrificeAnim>(&DropSacrificeAnim::initDropRdCCB, type, multiplier);
}

bool DropSacrificeAnim::initDropRdCCB(int type, int multiplier)
{
    // `isPartOfPattern` reads the multiplier during `CCBLoadFile`; set later, it would still be 0
    // and no place would be kept.
    m_type = type;
    m_multiplier = multiplier;
    m_sprites = ValueArray::create();
    m_dropNodes = ValueArray::create();
    CCBLoadFile("Sacrifice", this, this);
    // An unknown type still gives a valid node, with neither pictures nor sound.
    if (type < 0 || type >= static_cast<int>(std::size(resources)))
        return true;
    m_soundName = resources[type].sound;
    for (RefObject* place : *m_dropNodes)
    {
        Sprite* sprite = CCLoadSprite::createSprite(resources[type].picture);
        m_sprites->add(sprite);
        static_cast<Node*>(place)->addChild(sprite);
    }
    return true;
}

bool DropSacrificeAnim::isPartOfPattern(std::string_view name) const
{
    // The patterns grow from one another: a name starting with "m_dropNode10_2_" counts for 2, 5
    // and 10, but not for 1. The closing underscore keeps group 1 apart from a group 10.
    switch (m_multiplier)
    {
    case 10:
        return true;
    case 5:
        return name.starts_with("m_dropNode10_1_") || name.starts_with("m_dropNode10_2_") ||
               name.starts_with("m_dropNode10_5_");
    case 2:
        return name.starts_with("m_dropNode10_1_") || name.starts_with("m_dropNode10_2_");
    case 1:
        return name.starts_with("m_dropNode10_1_");
    default:
        return false;
    }
}

bool DropSacrificeAnim::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    if (target != static_cast<RefObject*>(this))
        return false;
    // The underscore after the number keeps "m_dropNode1_" from matching the places of x10. Nodes
    // of all four sets are emptied, but those of the sets 1, 2 and 5 are not kept.
    for (const char* places : {"m_dropNode10_", "m_dropNode1_", "m_dropNode2_", "m_dropNode5_"})
    {
        if (!node || !std::string_view(name).starts_with(places))
            continue;
        node->removeAllChildren();
        if (std::string_view(name).starts_with("m_dropNode10_") && isPartOfPattern(name))
            m_dropNodes->add(node);
        return true;
    }
    return bindMembers(this, target, name, node)
        .as("m_show_1_Node", m_showNodes[0])
        .as("m_show_2_Node", m_showNodes[1])
        .as("m_show_5_Node", m_showNodes[2])
        .as("m_show_10_Node", m_showNodes[3]);
}

void DropSacrificeAnim::onEnter()
{
    CCAniNode::onEnter();
    AnimationManager* animations = getAnimationManager();
    if (!animations)
        return;
    animations->setAnimationCompletedCallback(this, &DropSacrificeAnim::onPlayEnd);
    const std::string timeline = "x" + std::to_string(m_multiplier);
    if (!animations->hasSequence(timeline))
        return;
    animations->runAnimationsForSequenceNamed(timeline);
    scheduleOnce(&DropSacrificeAnim::onPlayMusic, 0.2f);
}

void DropSacrificeAnim::onPlayMusic(float /*seconds*/)
{
    if (!m_soundName.empty())
        SoundController::sharedSound()->playEffects(m_soundName);
}

/** Null for silver, which has no place in the head-up display. */
Node* DropSacrificeAnim::findIcon() const
{
    const UIComponent* hud = UIComponent::getInstance();
    Node* const icons[] = {hud->m_woodIcon, hud->m_stoneIcon, hud->m_ironIcon, hud->m_foodIcon};
    Node* icon = m_type >= 0 && m_type < static_cast<int>(std::size(icons)) ? icons[m_type] : nullptr;
    // `onPlayEnd` converts the icon's position through its parent, so an icon without one counts
    // as missing.
    return icon && icon->getParent() ? icon : nullptr;
}

void DropSacrificeAnim::onPlayEnd()
{
    const Node* icon = findIcon();
    const Point target = icon ? icon->getParent()->convertToWorldSpace(icon->getPosition()) : Point();
    int place = 0;
    for (RefObject* object : *m_sprites)
    {
        Node* sprite = static_cast<Node*>(object);
        if (!icon)
        {
            sprite->runAction(Sequence::create(DelayTime::create(0.25f), FadeOut::create(0.25f)));
            continue;
        }
        // The flights end one after another: with 5 pictures they take 0.1, 0.2 and so on up to
        // 0.5 seconds. The last picture is done after 0.25 + 0.5 + 0.2 = 0.95 seconds, just before
        // the removal at 1. Without an icon, waiting and fading take exactly the 0.5 seconds.
        const float flight = 0.5f / static_cast<float>(m_sprites->count()) * static_cast<float>(++place);
        // The target is in world coordinates and the pictures hang on different places, so each
        // one converts it into its own parent's space.
        sprite->runAction(Sequence::create(
            DelayTime::create(0.25f), MoveTo::create(flight, sprite->getParent()->convertToNodeSpace(target)),
            FadeOut::create(0.2f), VoidCallback::create(this, &DropSacrificeAnim::onPlayFlyEnd)));
    }
    scheduleOnce(&DropSacrificeAnim::onDelete, icon ? 1 : 0.5f);
}

void DropSacrificeAnim::onPlayFlyEnd()
{
    UIComponent::getInstance()->playIconByType(m_type);
}

void DropSacrificeAnim::onDelete(float /*seconds*/)
{
    m_sprites->clear();
    removeFromParent();
}
