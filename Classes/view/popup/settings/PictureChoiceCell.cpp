#include "view/popup/settings/PictureChoiceCell.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "view/shapes/OnStage.h"

PictureChoiceCell::PictureChoiceCell() = default;

PictureChoiceCell::~PictureChoiceCell() = default;

bool PictureChoiceCell::load(const char* layout, int touchPriority)
{
    loadLayout(this, layout);
    m_name->setFontSize(20);
    touchesOnStage(this, touchPriority, Swallow::yes);
    return true;
}

void PictureChoiceCell::show(const std::string& picture, const std::string& name)
{
    constexpr float widest = 111;
    Sprite* sprite = CCLoadSprite::createSprite(picture);
    if (sprite->getContentSize().width > widest)
        sprite->setScale(0.77f);
    m_picNode->removeAllChildren();
    m_picNode->addChild(sprite);
    m_name->setString(name);
}

void PictureChoiceCell::setChosen(bool isChosen)
{
    m_iconBG->setVisible(isChosen);
}

bool PictureChoiceCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_name, m_picNode, m_iconBG);
}

bool PictureChoiceCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_iconBG, touch) && isTouchUnclipped(this, touch);
}

void PictureChoiceCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTap(touch, 30))
        onTap();
}
