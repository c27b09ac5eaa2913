/*
 * Shows a title and a background for the current state and turns touches into control events. Each
 * state has a Look, and what a state lacks comes from the normal one. layoutSubviews turns the
 * looks into children: it swaps the parts, sets text and colour, then sizes the button and centres
 * the title. A press runs from ccTouchBegan to endPress; m_pushed tells that it lasts and m_touch
 * which finger it follows, and the other touch methods ignore anything else.
 */
#include "engine/control/Button.h"

#include "engine/control/HitTest.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"

#include <algorithm>
#include <bit>

namespace
{
constexpr float zoomFactor = 1.1f;
// Left and right of the title each; the height gets it once, half above and half below.
constexpr float titleMargin = 12;
constexpr float defaultFontSize = 24;

Node* makeSystemLabel(const std::string& text, const std::string& fontName, float fontSize)
{
    return SystemLabel::create(text, fontName, fontSize);
}

// Shared by all buttons. A change counts for labels made afterwards; those that exist stay.
Button::TitleFactory titleFactory = makeSystemLabel;
Button::SoundPlayer soundPlayer = nullptr;

// A label that already shows the text is left alone, as each layout comes through here.
void setText(Node* label, const std::string& text)
{
    auto* shown = dynamic_cast<LabelProtocol*>(label);
    if (shown && text != shown->getString())
        shown->setString(text);
}

std::string textOf(Node* label)
{
    const auto* shown = dynamic_cast<LabelProtocol*>(label);
    const char* text = shown ? shown->getString() : nullptr;
    return text ? text : "";
}
} // namespace

Button* Button::create()
{
    return createWith<Button>(&Button::init);
}

Button* Button::create(const std::string& title, const std::string& fontName, float fontSize)
{
    Button* button = create(titleFactory(title, fontName, fontSize), nullptr);
    // The label has both already, but makeLabel needs them here: a later change of the size alone
    // must keep the font, and other states compare theirs with these.
    Look& look = button->look(ControlState::normal);
    look.fontName = fontName;
    look.fontSize = fontSize;
    return button;
}

Button* Button::create(NineSprite* background)
{
    return create(nullptr, background);
}

Button* Button::create(Node* titleLabel, NineSprite* background)
{
    return createWith<Button>(&Button::initWithLabelAndBackground, titleLabel, background);
}

Button::Button() = default;

Button::~Button() = default;

bool Button::init()
{
    return initWithLabelAndBackground(nullptr, nullptr);
}

bool Button::initWithLabelAndBackground(Node* titleLabel, NineSprite* background)
{
    if (!Control::init())
        return false;
    if (background)
        setBackgroundSpriteForState(background, ControlState::normal);
    if (titleLabel)
        setTitleLabelForState(titleLabel, ControlState::normal);
    return true;
}

void Button::setTitleFactory(TitleFactory factory)
{
    titleFactory = factory ? factory : makeSystemLabel;
}

void Button::setSoundPlayer(SoundPlayer player)
{
    soundPlayer = player;
}

Button::Look& Button::look(unsigned state)
{
    // The lowest bit set gives the place: 1 gives 0, 2 gives 1, 4 gives 2, and with several bits 6
    // gives 1. From 8 on it is 3, and so it is for 0, where countr_zero gives 32.
    return m_looks[std::min(std::countr_zero(state), 3)];
}

// A state without its own label gets the whole normal look, so the note of where the label was
// placed is shared along with it. The label may still be null.
Button::Look& Button::lookWithLabel(unsigned state)
{
    return look(state).label ? look(state) : look(ControlState::normal);
}

void Button::setTitleForState(const std::string& title, unsigned state)
{
    look(state).title = title;
    // With no label in either look, the normal one gets it, where it serves the other states too.
    if (!lookWithLabel(state).label)
        makeLabel(ControlState::normal);
    layoutSubviews();
}

std::string Button::getTitleForState(unsigned state) const
{
    return look(state).title.value_or(look(ControlState::normal).title.value_or(""));
}

void Button::setTitleColorForState(const Color3B& color, unsigned state)
{
    // The states may share one label, which must find back to its own colour.
    Look& normal = look(ControlState::normal);
    ColorProtocol* label = normal.label ? normal.label->asColored() : nullptr;
    // Noted before another state's colour is stored, because layoutSubviews colours the title only
    // when the normal colour is known.
    if (!normal.titleColor)
        normal.titleColor = label ? label->getColor() : Color3B{};
    look(state).titleColor = color;
    layoutSubviews();
}

Color3B Button::getTitleColorForState(unsigned state) const
{
    return look(state).titleColor.value_or(look(ControlState::normal).titleColor.value_or(Color3B{}));
}

void Button::setTitleLabelForState(Node* label, unsigned state)
{
    Look& own = look(state);
    // Taken even when the label is the same as before, as its text may have changed since. Null
    // drops the label but keeps the title, which the normal label can then show.
    if (label)
        own.title = textOf(label);
    if (own.label != label)
    {
        if (m_shownTitle && own.label == m_shownTitle)
        {
            removeChild(m_shownTitle);
            m_shownTitle = nullptr;
        }
        own.label = label;
        // Lets showLabel centre the newcomer, wherever the former label stood.
        own.labelPlaced = false;
    }
    layoutSubviews();
}

Node* Button::getTitleLabelForState(unsigned state) const
{
    return const_cast<Button*>(this)->lookWithLabel(state).label;
}

void Button::setTitleFontForState(const std::string& fontName, unsigned state)
{
    look(state).fontName = fontName;
    makeLabel(state);
}

void Button::setTitleFontSizeForState(float size, unsigned state)
{
    look(state).fontSize = size;
    makeLabel(state);
}

// Gives a state the font it asks for in one of three ways: the normal label serves if nothing
// differs, a system label of its own is changed in place, and otherwise the factory makes a new
// one. With no size set, the normal one counts as 24: asking for 24 in another state makes
// nothing, asking for 30 makes a label.
void Button::makeLabel(unsigned state)
{
    Look& own = look(state);
    const Look& normal = look(ControlState::normal);
    const std::string fontName = own.fontName.value_or(normal.fontName.value_or(""));
    const float fontSize = own.fontSize.value_or(normal.fontSize.value_or(defaultFontSize));
    if (&own != &normal && !own.label && fontName == normal.fontName.value_or("") &&
        fontSize == normal.fontSize.value_or(defaultFontSize))
    {
        return; // the normal label serves
    }
    if (auto* label = dynamic_cast<SystemLabel*>(own.label.getObject()))
    {
        label->setFontName(fontName);
        label->setFontSize(fontSize);
        layoutSubviews();
        return;
    }
    const std::optional<std::string> title = own.title;
    Node* label = titleFactory(getTitleForState(state), fontName, fontSize);
    if (!label)
        return;
    ColorProtocol* colored = label->asColored();
    // The new label replaces the old one just below, so the colour is carried over while both are
    // at hand.
    const ColorProtocol* old = own.label ? own.label->asColored() : nullptr;
    if (colored && old)
        colored->setColor(old->getColor());
    setTitleLabelForState(label, state);
    // setTitleLabelForState has made the label's text the state's own title. Putting back what was
    // there, perhaps nothing, lets the state go on following the normal title.
    own.title = title;
}

void Button::setBackgroundSpriteForState(NineSprite* sprite, unsigned state)
{
    Look& own = look(state);
    if (own.background != sprite)
    {
        if (m_shownBackground && own.background == m_shownBackground)
        {
            removeChild(m_shownBackground);
            m_shownBackground = nullptr;
        }
        own.background = sprite;
    }
    layoutSubviews();
}

void Button::setBackgroundSpriteFrameForState(SpriteFrame* frame, unsigned state)
{
    setBackgroundSpriteForState(NineSprite::createWithSpriteFrame(frame), state);
}

NineSprite* Button::getBackgroundSpriteForState(unsigned state) const
{
    NineSprite* own = look(state).background;
    return own ? own : look(ControlState::normal).background.getObject();
}

void Button::setPreferredSize(const Size& size)
{
    m_preferredSize = size;
    // Otherwise fit would put the title's size in place of the one asked for.
    m_fitToTitle = false;
    layoutSubviews();
}

void Button::setFitToTitle(bool fit)
{
    m_fitToTitle = fit;
    layoutSubviews();
}

// Leaves m_fitToTitle as it is: while that is on, the title decides, and the size given here waits
// until it is turned off.
void Button::setContentSize(const Size& size)
{
    // What a layout file or a view sets is what it wants.
    m_preferredSize = size;
    layoutSubviews();
}

void Button::layoutSubviews()
{
    const unsigned state = getState();
    NineSprite* background = getBackgroundSpriteForState(state);
    // The second check catches a sprite that is the right one but has been moved to another parent
    // meanwhile.
    if (background != m_shownBackground || (background && background->getParent() != this))
    {
        if (m_shownBackground && m_shownBackground->getParent() == this)
            removeChild(m_shownBackground, false);
        m_shownBackground = background;
        if (background)
        {
            background->removeFromParent(false);
            addChild(background, -1);
        }
    }

    Look& titled = lookWithLabel(state);
    if (titled.label != m_shownTitle || (titled.label && titled.label->getParent() != this))
    {
        if (m_shownTitle && m_shownTitle->getParent() == this)
            removeChild(m_shownTitle, false);
        m_shownTitle = titled.label;
        if (m_shownTitle)
        {
            m_shownTitle->removeFromParent(false);
            addChild(m_shownTitle, 1);
        }
    }
    if (m_shownTitle)
    {
        // If neither look has a title, the label keeps the text that it came with.
        if (look(state).title || look(ControlState::normal).title)
            setText(m_shownTitle, getTitleForState(state));
        ColorProtocol* colored = m_shownTitle->asColored();
        if (colored && look(ControlState::normal).titleColor)
            colored->setColor(getTitleColorForState(state));
    }

    // Comes after text and colour, since the size may follow the text, and before showLabel, which
    // centres the title in the new size.
    fit();
    if (m_shownTitle)
        showLabel(titled);
    colorParts();
    markFamilyChanged(); // a press shows the button larger
}

// Either may be null, when the button shows no such part.
std::vector<Node*> Button::coloredParts() const
{
    return {m_shownBackground, m_shownTitle};
}

void Button::fit()
{
    Size size = m_preferredSize;
    const Size title = m_shownTitle ? m_shownTitle->boundingBox().size : Size();
    // A title of 100 by 30 gives 124 by 42.
    if (m_fitToTitle)
        size = {title.width + 2 * titleMargin, title.height + titleMargin};
    const Size natural = m_shownBackground ? m_shownBackground->getOriginalSize() : title;
    // Width and height are filled in separately: a wish of 200 by 0 over a background of 80 by 40
    // gives 200 by 40.
    if (size.width <= 0)
        size.width = natural.width;
    if (size.height <= 0)
        size.height = natural.height;
    // The base's method, as the button's own would take the result for a wish and lay out again
    // without end.
    Control::setContentSize(size);
    if (m_shownBackground)
    {
        m_shownBackground->setContentSize(size);
        m_shownBackground->setAnchorPoint({0.5f, 0.5f});
        m_shownBackground->setPosition(Point(size.width / 2, size.height / 2));
    }
}

void Button::showLabel(Look& look)
{
    // Code may have moved the title: then it stays there.
    if (look.labelPlaced && look.label->getPosition() != look.labelPlace)
        return;
    // Only the first time, so an anchor that code sets later stays.
    if (!look.labelPlaced)
        look.label->setAnchorPoint({0.5f, 0.5f});
    // Kept for the comparison at the next layout: once code moves the title from (50, 20) to (50,
    // 25), it no longer follows the size.
    look.labelPlace = {getContentSize().width / 2, getContentSize().height / 2};
    look.labelPlaced = true;
    look.label->setPosition(look.labelPlace);
}

void Button::setEnabled(bool enabled)
{
    if (!enabled)
        endPress();
    Control::setEnabled(enabled);
}

Affine Button::nodeToParentTransform() const
{
    const Affine transform = Control::nodeToParentTransform();
    if (!m_pushed || !m_zooms || !isHighlighted())
        return transform;
    // Only seen, never told: code reads and sets the button's scale while it is pressed.
    const Point middle(getContentSize().width / 2, getContentSize().height / 2);
    // Keeps the middle where it is. For 100 by 40 the shift is (-5, -2): x 50 becomes 55 - 5 = 50,
    // while the edges 0 and 100 go to -5 and 105.
    const Point shift = middle * (1 - zoomFactor);
    return transform * Affine{zoomFactor, 0, 0, zoomFactor, shift.x, shift.y};
}

bool Button::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has slid here, and was let go by another, doesn't press.
    if (!isTouchTaken(touch) || touch->getLocation() != touch->getStartLocation())
        return false;
    // A view may hand on a touch that the button gets by itself too, and a second finger changes nothing.
    const bool isNew = !m_pushed;
    // Set during a press too: from then on the moves and the end of the latest finger count, and
    // those of an earlier one are passed over.
    m_touch = touch;
    if (!isNew)
        return true;
    KeepAlive keepMe(this);
    // Set before any foreign code runs, so that an action that disables the button finds a press
    // to end.
    m_pushed = true;
    setHighlighted(true);
    if (soundPlayer && !m_sound.empty())
        soundPlayer(m_sound);
    sendActionsForControlEvents(ControlEvent::touchDown);
    return true;
}

void Button::ccTouchMoved(Touch* touch, TouchEvent* event)
{
    if (!m_pushed || touch != m_touch)
        return;
    if (isScrolledAway())
    {
        // The press ends with touchCancel, so letting go after scrolling sends no touchUpInside.
        ccTouchCancelled(touch, event);
        return;
    }
    // An action for the first event may drop the last reference to the button, and the second
    // still has to be sent.
    KeepAlive keepMe(this);
    const bool inside = isTouchInside(touch);
    if (inside != isHighlighted())
    {
        // Crossing the edge sends two events for one move, such as touchDragExit and then
        // touchDragOutside.
        setHighlighted(inside);
        sendActionsForControlEvents(inside ? ControlEvent::touchDragEnter : ControlEvent::touchDragExit);
    }
    sendActionsForControlEvents(inside ? ControlEvent::touchDragInside : ControlEvent::touchDragOutside);
}

void Button::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!m_pushed || touch != m_touch)
        return;
    KeepAlive keepMe(this);
    const bool inside = isTouchInside(touch);
    // Asked before endPress changes the state. A button that can't be touched any more ends its
    // press without an event.
    const bool counts = canBeTouched();
    endPress();
    if (counts)
        sendActionsForControlEvents(inside ? ControlEvent::touchUpInside : ControlEvent::touchUpOutside);
}

void Button::ccTouchCancelled(Touch* touch, TouchEvent* /*event*/)
{
    if (!m_pushed || touch != m_touch)
        return;
    KeepAlive keepMe(this);
    endPress();
    sendActionsForControlEvents(ControlEvent::touchCancel);
}

void Button::setTouchEnabled(bool enabled)
{
    if (!enabled)
        endPress();
    Control::setTouchEnabled(enabled);
}

void Button::onExit()
{
    endPress();
    Control::onExit();
}

// Sends no event, so disabling the button or taking it off the stage ends a press silently. The
// finger's later moves and its end then find m_pushed false and do nothing.
void Button::endPress()
{
    if (!m_pushed)
        return;
    m_pushed = false;
    setHighlighted(false);
}

bool Button::isScrolledAway() const
{
    // Goes outwards through nested views, as the finger may drag an outer one while the inner one
    // rests.
    for (const ScrollView* view = scrollViewRound(this); view; view = scrollViewRound(view))
    {
        if (view->isDragging())
            return true;
    }
    return false;
}
