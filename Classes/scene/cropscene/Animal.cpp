/*
 * Shows an animal whose sprites are drawn in a shared batch while the node itself keeps the touch
 * area. initAnimal loads the layout and derives the size; setNamePos then places the animal, puts
 * two marker nodes into the layer and moves the sprites over. It must come before particles or
 * taps, because both use the layer or batch it stores. A tap shoots an arrow at the centre marker,
 * and onAnimalDelete removes what was placed outside the animal.
 */
#include "scene/cropscene/Animal.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ParticleController.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "scene/battle/GongJian2.h"

#include <cmath>

namespace
{
Node* firstChildOf(const Node* node)
{
    return node && node->getChildrenCount() > 0 ? node->getChildren().front() : nullptr;
}
} // namespace

Animal* Animal::create(int kind, int /*unused*/)
{
    return createWith<Animal>(&Animal::initAnimal, kind);
}

// Defined here because the header only declares Sprite, while destroying the vector of pictures
// needs the whole type.
Animal::Animal() = default;
Animal::~Animal() = default;

bool Animal::initAnimal(int kind)
{
    m_kind = kind;
    m_mainNode = Node::create();
    addChild(m_mainNode);
    // Loading fills m_touchNode through onAssignCCBMemberVariable, so the measuring has to follow
    // it.
    CCBLoadFile("Animal", m_mainNode, this);
    // The touch area lies in the middle of the animal.
    const Node* area = m_touchNode.operator->();
    const Size size = area->getContentSize();
    // The margin before the area is counted again behind it: an area at x 50, 100 wide at scale 1,
    // makes the animal 200 wide.
    setContentSize({std::trunc(2 * area->getPositionX() + size.width * area->getScaleX()),
                    std::trunc(2 * area->getPositionY() + size.height * area->getScaleY())});
    // With the anchor at the lower left corner, position plus half the size is the centre, as
    // setNamePos assumes.
    setAnchorPoint({});
    m_originNode = Node::create();
    m_centerNode = Node::create();
    return true;
}

bool Animal::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_touchNode);
}

void Animal::setNamePos(int x, int y, Node* layer, Node* batch, int zOrder)
{
    setPosition(static_cast<float>(x), static_cast<float>(y));
    m_layer = layer;
    m_batch = batch;
    const Size size = getContentSize();
    m_originNode->setPosition(getPosition());
    m_centerNode->setPosition(getPosition() + Point(std::trunc(size.width / 2), std::trunc(size.height / 2)));
    layer->addChild(m_originNode);
    layer->addChild(m_centerNode);
    // Each zOrder has a thousand depths to itself: 3 puts the pictures at 3000, 3001 and so on.
    handOverPictures(zOrder * 1000);
}

/** The pictures are those of the first node in the layout's root. */
void Animal::handOverPictures(int zOrder)
{
    const Node* art = firstChildOf(firstChildOf(m_mainNode));
    if (!art)
        return;
    // A copy, because taking pictures out changes the list of children during the loop.
    const std::vector<Node*> children = art->getChildren();
    for (Node* child : children)
    {
        auto* picture = dynamic_cast<Sprite*>(child);
        if (!picture)
            continue;
        // Held before it leaves its parent, so that the picture survives having none.
        m_pictures.emplace_back(picture);
        picture->removeFromParent(false);
        if (Texture* texture = picture->getTexture())
            texture->setSmooth(true);
        // In the batch the picture no longer inherits the animal's position: one at (30, 40) in an
        // animal at (500, 300) goes to (530, 340). Moving the animal later does not move it.
        picture->setPosition(picture->getPosition() + getPosition());
        m_batch->addChild(picture, zOrder++);
    }
}

void Animal::onAnimalDelete()
{
    // Markers, particles and pictures have other parents, so they would stay if only the animal
    // were removed.
    m_originNode->removeFromParent();
    m_centerNode->removeFromParent();
    onHideParticle();
    for (Sprite* picture : m_pictures)
        picture->removeFromParent();
    m_pictures.clear();
}

void Animal::onShowParticle()
{
    m_particles.add(ParticleController::createParticle("Leaf", getPosition() + Point(170, 210)), m_layer);
}

bool Animal::ccTouchBegan(Touch* touch)
{
    return isTouchInside(m_touchNode, touch);
}

void Animal::ccTouchEnded(Touch* /*touch*/)
{
    if (!m_canClick)
        return;
    // Locked until onCanClick, 0.1 and then 0.2 seconds later; taps in between are dropped, so
    // arrows do not pile up.
    m_canClick = false;
    scheduleOnce(&Animal::onClickThis, 0.1f);
}

void Animal::onClickThis(float /*unused*/)
{
    const Point archer(2040, 1180);
    GongJian2::create(m_batch, archer, m_centerNode->getPosition(), 1, "jian_3.png");
    scheduleOnce(&Animal::onCanClick, 0.2f);
}
