/*
 * Puts a tick over a button and turns taps into a change of state and a message. A tap goes
 * through onClick to setSelect, which others may call directly. The state given at creation is
 * shown by init without a message.
 */
#include "Ext/GUI/CheckBox.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

CheckBox* CheckBox::create(bool selected, const std::string& backgroundFrame)
{
    auto* box = new CheckBox(selected, backgroundFrame);
    // Done before init, so that a box whose init fails is still released by the pool.
    box->autorelease();
    return box->init() ? box : nullptr;
}

CheckBox::CheckBox(bool selected, const std::string& backgroundFrame)
    : m_selected(selected), m_backgroundFrame(backgroundFrame)
{
}

bool CheckBox::init()
{
    m_button = Button::create(CCLoadSprite::createScale9Sprite(m_backgroundFrame));
    m_tick = CCLoadSprite::createSprite("green_yes.png");
    if (!m_button || !m_tick)
        return false;
    m_button->addTargetWithActionForControlEvents(this, &CheckBox::onClick, ControlEvent::touchUpInside);
    m_tick->setVisible(m_selected);
    addChild(m_button);
    addChild(m_tick);
    return true;
}

void CheckBox::setBtnTouchPriority(int priority)
{
    m_button->setTouchPriority(priority);
}

void CheckBox::setSelect(bool selected)
{
    // Stored before the message goes out, so a listener that asks isSelected gets the new state.
    m_selected = selected;
    m_tick->setVisible(selected);
    post(selected ? selectMessage : unselectMessage, this);
}

void CheckBox::onClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_canSelect || m_selected)
        setSelect(!m_selected);
}
