/*
 * Shows a rich text as one sprite picture and lays a menu with one item per link rectangle over
 * it. The setters change a copy of the definition and hand it to setTextDefinition, which redraws
 * through updateTexture only when something differs; setString does the same for the text. After
 * each redraw placeLinks builds the menu anew from the rectangles that came with the texture. Link
 * targets live on the menu items, so they can be set only once a text with links is drawn. One
 * listener, shared by the items, keeps the rectangles of a link in the same state.
 */
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"

#include "Ext/GUI/CCRichLabel/CCMenuItemColor.h"
#include "Ext/GUI/CCRichLabel/CCTexture2D_richlabel.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Menu.h"
#include "engine/director/Director.h"

namespace
{
constexpr char defaultFont[] = "Helvetica";
// The label finds its link menu again by this tag and casts what it finds, so no other child may
// use it.
constexpr int menuTag = 0x70000;
// Added to a link's number to make its item's tag and subtracted to get the number back: link 2
// has the tag 0x80002.
constexpr int firstLinkTag = 0x80000;

// The cast drops the bits above each channel, sign bits included: 0xffb59c7a gives red 0xb5, green
// 0x9c, blue 0x7a and alpha 0xff.
Color4B colorOfARGB(int argb)
{
    const auto channel = [argb](int shift) { return static_cast<uint8_t>(argb >> shift); };
    return {channel(16), channel(8), channel(0), channel(24)};
}
} // namespace

/** Shows a link that runs over several lines in one state. */
class CCRichLabelTTFLinkStateSynchronizer : public CCMenuItemColorStateListener
{
public:
    explicit CCRichLabelTTFLinkStateSynchronizer(CCRichLabelTTF* label) : m_label(label) {}

    void onMenuItemColorSelected(CCMenuItemColor* item) override
    {
        forOthers(item, [](CCMenuItemColor* other) { other->selectedSilent(); });
    }
    void onMenuItemColorDeselected(CCMenuItemColor* item) override
    {
        forOthers(item, [](CCMenuItemColor* other) { other->unselectedSilent(); });
    }
    void onMenuItemColorFocused(CCMenuItemColor* item) override
    {
        forOthers(item, [](CCMenuItemColor* other) { other->setFocusSilent(true); });
    }
    void onMenuItemColorUnfocused(CCMenuItemColor* item) override
    {
        forOthers(item, [](CCMenuItemColor* other) { other->setFocusSilent(false); });
    }
    void onMenuItemColorEnabled(CCMenuItemColor* item) override
    {
        forOthers(item, [](CCMenuItemColor* other) { other->setEnabledSilent(true); });
    }
    void onMenuItemColorDisabled(CCMenuItemColor* item) override
    {
        forOthers(item, [](CCMenuItemColor* other) { other->setEnabledSilent(false); });
    }

private:
    // Items with the same tag are rectangles of the same link. The callers pass the silent
    // setters, as a change that reported back here would bounce between the rectangles.
    void forOthers(const CCMenuItemColor* item, void (*change)(CCMenuItemColor* other))
    {
        // There is no menu when the text has no links, or while placeLinks has removed the old one
        // and not yet added the new.
        const Menu* menu = m_label->getLinkMenu();
        if (!menu)
            return;
        for (Node* other : menu->getChildren())
        {
            if (other != item && other->getTag() == item->getTag())
                change(static_cast<CCMenuItemColor*>(other));
        }
    }

    // Not owned. The label owns this object, so the pointer holds for as long as the listener
    // exists.
    CCRichLabelTTF* m_label;
};

CCRichLabelTTF* CCRichLabelTTF::create()
{
    return createWith<CCRichLabelTTF>(&CCRichLabelTTF::init);
}

// An empty font name becomes the default font here only; initWithString takes the name as it
// comes. The declared defaults differ too: centred here, left-aligned there.
CCRichLabelTTF* CCRichLabelTTF::create(const std::string& text, const std::string& fontName, float fontSize,
                                       const Size& dimensions, HorizontalAlignment horizontal,
                                       VerticalAlignment vertical)
{
    return createWith<CCRichLabelTTF>(&CCRichLabelTTF::initWithString, text,
                                      fontName.empty() ? defaultFont : fontName, fontSize, dimensions,
                                      horizontal, vertical);
}

CCRichLabelTTF::CCRichLabelTTF() : m_synchronizer(new CCRichLabelTTFLinkStateSynchronizer(this)) {}

CCRichLabelTTF::~CCRichLabelTTF()
{
    // A touch may keep an item a little longer.
    if (const Menu* menu = getLinkMenu())
    {
        // Items hold the listener as a plain pointer and it dies with the label, so each item has
        // to let go of it first.
        for (Node* item : menu->getChildren())
            static_cast<CCMenuItemColor*>(item)->setStateListener(nullptr);
    }
}

bool CCRichLabelTTF::init()
{
    return initWithString("", defaultFont, 12);
}

bool CCRichLabelTTF::initWithString(const std::string& text, const std::string& fontName, float fontSize,
                                    const Size& dimensions, HorizontalAlignment horizontal,
                                    VerticalAlignment vertical)
{
    ccRichFontDefinition definition;
    definition.m_fontName = fontName;
    definition.m_fontSize = fontSize;
    definition.m_dimensions = dimensions;
    definition.m_alignment = horizontal;
    definition.m_vertAlignment = vertical;
    return initWithStringAndTextDefinition(text, definition);
}

bool CCRichLabelTTF::initWithStringAndTextDefinition(const std::string& text,
                                                     const ccRichFontDefinition& definition)
{
    if (!Sprite::init())
        return false;
    // Makes setString see a change even if the same text is set up again with another definition.
    // An empty text still counts as unchanged and draws nothing.
    m_text.clear();
    m_definition = definition;
    setString(text);
    return true;
}

void CCRichLabelTTF::setString(const std::string& text)
{
    if (m_text == text)
        return;
    m_text = text;
    // Has to come before updateTexture, so that placeLinks doesn't give the targets of the old
    // text to links that merely have the same numbers.
    m_linksDirty = true;
    updateTexture();
}

// A definition stored with `update` false is drawn by the next setString with another text or the
// next differing definition that updates. Passing the same one again returns early and draws
// nothing.
void CCRichLabelTTF::setTextDefinition(const ccRichFontDefinition& definition, bool update)
{
    if (m_definition == definition)
        return;
    m_definition = definition;
    if (update && !m_text.empty())
        updateTexture();
}

void CCRichLabelTTF::setFontName(const std::string& name)
{
    // A copy, here and in the setters below, because setTextDefinition compares it with the stored
    // definition. Changed in place, the two would be equal and the redraw would be skipped.
    ccRichFontDefinition definition = m_definition;
    definition.m_fontName = name;
    setTextDefinition(definition);
}

void CCRichLabelTTF::setFontSize(float size)
{
    ccRichFontDefinition definition = m_definition;
    definition.m_fontSize = size;
    setTextDefinition(definition);
}

void CCRichLabelTTF::setDimensions(const Size& dimensions)
{
    ccRichFontDefinition definition = m_definition;
    definition.m_dimensions = dimensions;
    setTextDefinition(definition);
}

void CCRichLabelTTF::setHorizontalAlignment(HorizontalAlignment alignment)
{
    ccRichFontDefinition definition = m_definition;
    definition.m_alignment = alignment;
    setTextDefinition(definition);
}

void CCRichLabelTTF::setVerticalAlignment(VerticalAlignment alignment)
{
    ccRichFontDefinition definition = m_definition;
    definition.m_vertAlignment = alignment;
    setTextDefinition(definition);
}

void CCRichLabelTTF::setFontFillColor(const Color3B& color, bool update)
{
    ccRichFontDefinition definition = m_definition;
    definition.m_fontFillColor = color;
    setTextDefinition(definition, update);
}

void CCRichLabelTTF::enableShadow(const Size& offset, int shadowColor, float blur, bool update)
{
    ccRichFontDefinition definition = m_definition;
    definition.m_shadowEnabled = true;
    definition.m_shadowOffset = offset;
    definition.m_shadowColor = shadowColor;
    definition.m_shadowBlur = blur;
    setTextDefinition(definition, update);
}

void CCRichLabelTTF::disableShadow(bool update)
{
    // Only the flag changes. The other shadow values stay in the definition until enableShadow
    // replaces them all.
    ccRichFontDefinition definition = m_definition;
    definition.m_shadowEnabled = false;
    setTextDefinition(definition, update);
}

void CCRichLabelTTF::enableStroke(const Color3B& color, float size, bool update)
{
    ccRichFontDefinition definition = m_definition;
    definition.m_strokeEnabled = true;
    definition.m_strokeColor = color;
    definition.m_strokeSize = size;
    setTextDefinition(definition, update);
}

void CCRichLabelTTF::disableStroke(bool update)
{
    ccRichFontDefinition definition = m_definition;
    definition.m_strokeEnabled = false;
    setTextDefinition(definition, update);
}

void CCRichLabelTTF::setColor(const Color4B& start, const Color4B& end, const Point& vector)
{
    CCGradientSprite::setColor(start, end, vector);
}

// When the text is empty or can't be drawn, the sprite still gets the new, empty texture and loses
// its links, and the result is false.
bool CCRichLabelTTF::updateTexture()
{
    auto* texture = new CCTexture2D_richlabel;
    const bool drawn = !m_text.empty() && texture->initWithRichString(m_text, m_definition);
    setTexture(texture);
    // Gives up the reference from `new` once the sprite has the texture. The lines below still use
    // it, so this can't move before setTexture.
    texture->release();
    setTextureRect({{}, texture->getContentSize()});
    placeLinks(texture);
    return drawn;
}

/** A text that only looks different keeps what its links do. */
void CCRichLabelTTF::placeLinks(const CCTexture2D_richlabel* texture)
{
    Menu* old = getLinkMenu();
    // The new items take their targets, and the new menu its priority, from the old menu after it
    // has left the label.
    KeepAlive keepOld(old);
    if (old)
        removeChild(old);
    if (texture->getLinkMetas().empty())
        return;
    Menu* menu = Menu::create();
    for (const LinkMeta& link : texture->getLinkMetas())
    {
        auto* item = CCMenuItemColor::create(colorOfARGB(link.normalColor), colorOfARGB(link.selectedColor),
                                             this, &CCRichLabelTTF::onLinkMenuItemClicked);
        // The middle of the rectangle: x 10 with width 40 gives 30.
        item->setPosition(Point(link.x + link.width / 2, link.y + link.height / 2));
        item->setContentSize({link.width, link.height});
        item->setStateListener(m_synchronizer.get());
        // Any rectangle of the old link will do, since setTargets gives the same target to all
        // that share a number.
        const Node* before = old && !m_linksDirty ? old->getChildByTag(link.tag + firstLinkTag) : nullptr;
        item->setUserObject(before ? before->getUserObject() : nullptr);
        menu->addChild(item, 0, link.tag + firstLinkTag);
    }
    // Unlike the targets, the priority also passes on to a new text. It is lost when a text
    // without links comes between.
    if (old)
        menu->setTouchPriority(old->getTouchPriority());
    // The link rectangles leave the padding out, and it comes in pixels: 6 pixels at a scale of 2
    // move the menu by 3 points.
    menu->setPosition(texture->getShadowStrokePadding() / Director::shared()->getContentScaleFactor());
    addChild(menu, -1, menuTag);
    m_linksDirty = false;
}

Menu* CCRichLabelTTF::getLinkMenu() const
{
    return static_cast<Menu*>(getChildByTag(menuTag));
}

// Without a menu nothing is remembered, so targets must be set after the text, and again after
// another text. A null target makes the link do nothing.
template <class Function>
void CCRichLabelTTF::setTargets(CallAction* target, Function&& isMeant)
{
    const Menu* menu = getLinkMenu();
    if (!menu)
        return;
    for (Node* item : menu->getChildren())
    {
        if (isMeant(item->getTag() - firstLinkTag))
            item->setUserObject(target);
    }
}

void CCRichLabelTTF::setLinkTarget(int link, CallAction* target)
{
    setTargets(target, [link](int number) { return number == link; });
}

void CCRichLabelTTF::setLinkTargetForAll(CallAction* target)
{
    setTargets(target, [](int) { return true; });
}

void CCRichLabelTTF::setLinkPriority(int priority)
{
    if (Menu* menu = getLinkMenu())
        menu->setTouchPriority(priority);
}

void CCRichLabelTTF::onLinkMenuItemClicked(RefObject* item)
{
    auto* link = static_cast<CCMenuItemColor*>(item);
    auto* target = static_cast<CallAction*>(link->getUserObject());
    if (!target)
        return;
    // The target may set another text or remove the label, which can drop the item and its hold on
    // the target while it still runs.
    KeepAlive keepTarget(target);
    if (auto* withObject = dynamic_cast<ObjectCallback*>(target))
        withObject->setObject(BoxedInt::create(link->getTag() - firstLinkTag));
    target->execute();
}

void CCRichLabelTTF::reloadAll()
{
    // Works on the textures directly; the labels keep their link menus and texture rectangles.
    CCTexture2D_richlabel::reloadAllTextures();
}
