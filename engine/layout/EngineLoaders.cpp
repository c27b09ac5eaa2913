/*
 * Turns the elements of a layout file into engine nodes, with one loader for each type name.
 * createCCNode makes the node, and the take methods then receive its properties one by one, sorted
 * by kind of value; true means that the name is known here. Most loaders pass other names up to
 * their base, so a property shared by many types is handled once. What a node needs at birth, such
 * as a font or a picture, is read from the reader in createCCNode, and the matching take method
 * merely acknowledges the name. registerEngineLoaders binds the type names to the loaders.
 */
#include "engine/layout/EngineLoaders.h"

#include "engine/base/BoxedValue.h"
#include "engine/base/ReadReal.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/control/Menu.h"
#include "engine/control/ScrollView.h"
#include "engine/control/Slider.h"
#include "engine/control/TableView.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/layout/LayoutReader.h"
#include "engine/layout/NodeLoaderLibrary.h"
#include "engine/node/Layer.h"
#include "engine/particle/ParticleBatchNode.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/WithRoom.h"

namespace
{
// The loader comes back autoreleased, so whoever wants to keep it must retain it. The cast
// restores the type that autorelease() loses.
template <class T>
T* makeLoader()
{
    return static_cast<T*>((new T)->autorelease());
}

// The name is that of a property, such as "thumb", not of a picture; the reader finds the picture
// given there.
Sprite* spriteOf(LayoutReader* reader, std::string_view name)
{
    return Sprite::createWithSpriteFrame(reader->getPicture(name));
}
} // namespace

LayerLoader* LayerLoader::loader()
{
    return makeLoader<LayerLoader>();
}

Node* LayerLoader::createCCNode(Node* /*parent*/, LayoutReader* /*reader*/)
{
    return Layer::create();
}

bool LayerLoader::takeInteger(Node* node, std::string_view name, int value)
{
    // The cast is checked because this class is a base for other loaders, whose createCCNode may
    // make some other kind of node. The property then goes up the chain like an unknown one.
    auto* layer = dynamic_cast<Layer*>(node);
    if (!layer || name != "touchPriority")
        return NodeLoader::takeInteger(node, name, value);
    layer->setTouchPriority(value);
    return true;
}

bool LayerLoader::takeFlag(Node* node, std::string_view name, bool value)
{
    // A flag that is not for a layer goes on to NodeLoader, whose answer decides whether the name
    // is known at all.
    auto* layer = dynamic_cast<Layer*>(node);
    if (layer && name == "touch")
        layer->setTouchEnabled(value);
    else if (layer && name == "swallow")
        layer->setSwallowsTouches(value);
    else
        return NodeLoader::takeFlag(node, name, value);
    return true;
}

LayerColorLoader* LayerColorLoader::loader()
{
    return makeLoader<LayerColorLoader>();
}

Node* LayerColorLoader::createCCNode(Node* /*parent*/, LayoutReader* /*reader*/)
{
    // Opaque black until the layout gives a colour.
    return LayerColor::create({0, 0, 0, 255});
}

SpriteLoader* SpriteLoader::loader()
{
    return makeLoader<SpriteLoader>();
}

Node* SpriteLoader::createCCNode(Node* /*parent*/, LayoutReader* /*reader*/)
{
    return Sprite::create();
}

bool SpriteLoader::takeFlag(Node* node, std::string_view name, bool value)
{
    // Both flips need a real Sprite; for another node made by a derived loader, the names count as
    // unknown here and go to the base.
    auto* sprite = dynamic_cast<Sprite*>(node);
    if (sprite && name == "flipx")
        sprite->setFlipX(value);
    else if (sprite && name == "flipy")
        sprite->setFlipY(value);
    else
        return NodeLoader::takeFlag(node, name, value);
    return true;
}

SystemLabelLoader* SystemLabelLoader::loader()
{
    return makeLoader<SystemLabelLoader>();
}

Node* SystemLabelLoader::createCCNode(Node* /*parent*/, LayoutReader* /*reader*/)
{
    // Starts as empty text of size 24, centred and at the top, with zero dimensions. The take
    // methods below replace these one at a time, so a layout needs to name just what differs.
    return createWith<WithRoom<SystemLabel>>(&SystemLabel::initWithString, "", "", 24, Size(),
                                             HorizontalAlignment::center, VerticalAlignment::top);
}

bool SystemLabelLoader::takeFont(Node* node, std::string_view name, const std::string& value)
{
    auto* label = dynamic_cast<SystemLabel*>(node);
    if (!label || name != "fontName")
        return NodeLoader::takeFont(node, name, value);
    label->setFontName(value);
    return true;
}

bool SystemLabelLoader::takeSize(Node* node, std::string_view name, const Size& value)
{
    auto* label = dynamic_cast<SystemLabel*>(node);
    if (!label || name != "dimensions")
        return NodeLoader::takeSize(node, name, value);
    label->setDimensions(value);
    return true;
}

bool SystemLabelLoader::takeInteger(Node* node, std::string_view name, int value)
{
    auto* label = dynamic_cast<SystemLabel*>(node);
    // The file holds the enum's own number. Renumbering HorizontalAlignment or VerticalAlignment
    // would change what existing layouts mean.
    if (label && name == "horizontalAlignment")
        label->setHorizontalAlignment(static_cast<HorizontalAlignment>(value));
    else if (label && name == "verticalAlignment")
        label->setVerticalAlignment(static_cast<VerticalAlignment>(value));
    else
        return NodeLoader::takeInteger(node, name, value);
    return true;
}

bool SystemLabelLoader::takeFloatScale(Node* node, std::string_view name, float value)
{
    auto* label = dynamic_cast<SystemLabel*>(node);
    if (!label || name != "fontSize")
        return NodeLoader::takeFloatScale(node, name, value);
    label->setFontSize(value);
    return true;
}

ButtonLoader* ButtonLoader::loader()
{
    return makeLoader<ButtonLoader>();
}

Node* ButtonLoader::createCCNode(Node* /*parent*/, LayoutReader* /*reader*/)
{
    return Button::create();
}

bool ButtonLoader::takeColor(Node* node, std::string_view name, const Color3B& value)
{
    // On a button "color" means the title's colour in the normal state, so it is caught here
    // before a base loader can take it for the node itself.
    auto* button = dynamic_cast<Button*>(node);
    if (!button || name != "color")
        return LayerLoader::takeColor(node, name, value);
    button->setTitleColorForState(value, ControlState::normal);
    return true;
}

bool ButtonLoader::takeFont(Node* node, std::string_view name, const std::string& value)
{
    auto* button = dynamic_cast<Button*>(node);
    if (!button || name != "fontName")
        return LayerLoader::takeFont(node, name, value);
    button->setTitleFontForState(value, ControlState::normal);
    return true;
}

bool ButtonLoader::takeText(Node* node, std::string_view name, const std::string& value)
{
    auto* button = dynamic_cast<Button*>(node);
    // The title is set for the normal state alone. The press sound also comes as text and is
    // passed on as it stands.
    if (button && name == "string")
        button->setTitleForState(value, ControlState::normal);
    else if (button && name == "sound")
        button->setPressSound(value);
    else
        return LayerLoader::takeText(node, name, value);
    return true;
}

bool ButtonLoader::takeSize(Node* node, std::string_view name, const Size& value)
{
    auto* button = dynamic_cast<Button*>(node);
    if (!button || name != "contentSize")
        return LayerLoader::takeSize(node, name, value);
    // Goes to the preferred size rather than to the node's content size. A normal picture writes
    // the same value, see takePicture.
    button->setPreferredSize(value);
    return true;
}

bool ButtonLoader::takeFloatScale(Node* node, std::string_view name, float value)
{
    auto* button = dynamic_cast<Button*>(node);
    if (!button || name != "fontSize")
        return LayerLoader::takeFloatScale(node, name, value);
    button->setTitleFontSizeForState(value, ControlState::normal);
    return true;
}

bool ButtonLoader::takeFlag(Node* node, std::string_view name, bool value)
{
    auto* button = dynamic_cast<Button*>(node);
    if (button && name == "enabled")
        button->setEnabled(value);
    else if (button && name == "zoom")
        button->setZoomOnTouchDown(value);
    else
        return LayerLoader::takeFlag(node, name, value);
    return true;
}

bool ButtonLoader::takePicture(Node* node, std::string_view name, SpriteFrame* value)
{
    auto* button = dynamic_cast<Button*>(node);
    // Maps the property to a control state, with 0 for a name that is not a button's picture. This
    // relies on the three states being other than 0.
    const unsigned state = name == "picture"    ? ControlState::normal
                           : name == "selected" ? ControlState::highlighted
                           : name == "disabled" ? ControlState::disabled
                                                : 0;
    if (!button || !state)
        return LayerLoader::takePicture(node, name, value);
    // A known name without a picture is still accepted, and the button keeps what it had.
    if (!value)
        return true;
    button->setBackgroundSpriteFrameForState(value, state);
    // The normal picture also decides the size, so the later of "picture" and "contentSize" wins:
    // a 64x64 picture taken after a size of 200x80 leaves 64x64. The pictures for the other states
    // don't touch the size.
    if (state == ControlState::normal)
        button->setPreferredSize(value->getOriginalSize());
    return true;
}

EditBoxLoader* EditBoxLoader::loader()
{
    return makeLoader<EditBoxLoader>();
}

Node* EditBoxLoader::createCCNode(Node* /*parent*/, LayoutReader* /*reader*/)
{
    // Begins at 400 by 30 with an empty background, as create() wants both before any property has
    // been taken.
    return EditBox::create({400, 30}, NineSprite::create());
}

bool EditBoxLoader::takeColor(Node* node, std::string_view name, const Color3B& value)
{
    // The same name means the typed text here and a title in ButtonLoader, so the box has to be
    // tried first. Falling through would colour a title instead.
    auto* box = dynamic_cast<EditBox*>(node);
    if (!box || name != "color")
        return ButtonLoader::takeColor(node, name, value);
    box->setFontColor(value);
    return true;
}

bool EditBoxLoader::takeFont(Node* node, std::string_view name, const std::string& value)
{
    auto* box = dynamic_cast<EditBox*>(node);
    if (!box || name != "fontName")
        return ButtonLoader::takeFont(node, name, value);
    box->setFontName(value);
    return true;
}

bool EditBoxLoader::takeFloatScale(Node* node, std::string_view name, float value)
{
    auto* box = dynamic_cast<EditBox*>(node);
    if (!box || name != "fontSize")
        return ButtonLoader::takeFloatScale(node, name, value);
    // One property serves both, so the placeholder has the size of the text that replaces it.
    box->setFontSize(value);
    box->setPlaceholderFontSize(value);
    return true;
}

bool EditBoxLoader::takeText(Node* node, std::string_view name, const std::string& value)
{
    auto* box = dynamic_cast<EditBox*>(node);
    // "string" is the text in the box, not a button's title. Names that the box lacks, such as
    // "sound", go on to ButtonLoader.
    if (box && name == "string")
        box->setText(value);
    else if (box && name == "placeholder")
        box->setPlaceHolder(value);
    else
        return ButtonLoader::takeText(node, name, value);
    return true;
}

bool EditBoxLoader::takeInteger(Node* node, std::string_view name, int value)
{
    auto* box = dynamic_cast<EditBox*>(node);
    // Caps the length of the text. Other integers go up the chain, which is how "touchPriority"
    // gets to LayerLoader.
    if (!box || name != "letters")
        return ButtonLoader::takeInteger(node, name, value);
    box->setMaxLength(value);
    return true;
}

namespace
{
// A layer that runs from one colour to another, black to white by default. The unchecked casts
// here and in the loaders below rest on the node having come from the loader's own createCCNode; a
// derived loader has to make a node of a fitting type.
class LayerGradientLoader : public LayerColorLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* /*reader*/) override
    {
        return LayerGradient::create({0, 0, 0, 255}, {255, 255, 255, 255});
    }
    bool takeColor(Node* node, std::string_view name, const Color3B& value) override
    {
        auto* layer = static_cast<LayerGradient*>(node);
        // "color" is the start and "to" the end, both made opaque with alpha 255. Any other name
        // is refused here without asking the base.
        if (name == "to")
            layer->setEndColor({value.r, value.g, value.b, 255});
        else if (name == "color")
            layer->setStartColor({value.r, value.g, value.b, 255});
        else
            return false;
        return true;
    }
    bool takePoint(Node* node, std::string_view name, const Point& value) override
    {
        // The point is used as a direction for the gradient, not as a place.
        if (name != "along")
            return false;
        static_cast<LayerGradient*>(node)->setVector(value);
        return true;
    }
};

class NineSpriteLoader : public NodeLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* /*reader*/) override { return NineSprite::create(); }
    bool takeText(Node* node, std::string_view name, const std::string& value) override
    {
        NineInsets insets;
        // Wants four numbers in the order left, top, right, bottom: 10, 5, 12, 6 gives left 10 and
        // bottom 6. With fewer the property is refused, and the sprite keeps its insets since just
        // the local copy was written.
        if (name != "insets" ||
            readReals(value, {&insets.left, &insets.top, &insets.right, &insets.bottom}) != 4)
            return false;
        static_cast<NineSprite*>(node)->setInsets(insets);
        return true;
    }
};

class BitmapLabelLoader : public NodeLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* reader) override
    {
        // The font is needed to create the label, so it is read ahead of the other properties,
        // with a fallback when the layout names none.
        const std::string& font = reader->getValue("fontName");
        return BitmapLabel::create("", font.empty() ? "Arial_Bold.fnt" : font);
    }
    bool takeFont(Node* /*node*/, std::string_view name, const std::string& /*value*/) override
    {
        // Already used in createCCNode; the answer just says that the name is known.
        return name == "fontName";
    }
    bool takeSize(Node* node, std::string_view name, const Size& value) override
    {
        if (name != "dimensions")
            return false;
        // Just the width counts, and the height is ignored. A width of 0 or less is passed on as
        // -1.
        static_cast<BitmapLabel*>(node)->setWidth(value.width > 0 ? value.width : -1);
        return true;
    }
    bool takeInteger(Node* node, std::string_view name, int value) override
    {
        if (name != "horizontalAlignment")
            return false;
        static_cast<BitmapLabel*>(node)->setAlignment(static_cast<HorizontalAlignment>(value));
        return true;
    }
};

class SpriteBatchLoader : public NodeLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* reader) override
    {
        // A batch is tied to a texture, not to a frame, so just the texture of the picture is
        // used. Without a picture the batch is created with a null texture.
        const SpriteFrame* frame = reader->getPicture();
        return SpriteBatch::createWithTexture(frame ? frame->getTexture() : nullptr);
    }
    bool takePicture(Node* /*node*/, std::string_view name, SpriteFrame* /*value*/) override
    {
        // The texture was set at creation, so a picture arriving here has nothing left to do.
        return name == "picture";
    }
};

class ParticleSystemLoader : public NodeLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* reader) override
    {
        // Without a file there is nothing to create, and the result is null instead of an empty
        // node.
        const std::string& file = reader->getValue("file");
        if (file.empty())
            return nullptr;
        // A bare name is looked up among the particle files: "fire" becomes "particle/fire.plist",
        // while "fx/fire.plist" is taken as it stands.
        return ParticleSystem::create(file.ends_with(".plist") ? file : "particle/" + file + ".plist");
    }
    bool takeText(Node* /*node*/, std::string_view name, const std::string& /*value*/) override
    {
        return name == "file";
    }
    bool takeFlag(Node* node, std::string_view name, bool value) override
    {
        auto* particles = dynamic_cast<ParticleSystem*>(node);
        if (!particles || name != "bound")
            return NodeLoader::takeFlag(node, name, value);
        // True selects positionRelative, false positionFree.
        particles->setPositionType(value ? ParticleSystem::positionRelative : ParticleSystem::positionFree);
        return true;
    }
};

/** Shows its children inside a picture's shape, or inside its own rectangle. */
class ClippingNodeLoader : public NodeLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* /*reader*/) override { return ClippingNode::create(); }
    bool takePicture(Node* node, std::string_view name, SpriteFrame* value) override
    {
        if (name != "picture")
            return false;
        auto* clip = static_cast<ClippingNode*>(node);
        // The picture becomes the stencil, with its corner at the node's origin. The node takes
        // over the picture's size, so a "contentSize" taken earlier is lost.
        Sprite* shape = Sprite::createWithSpriteFrame(value);
        shape->setAnchorPoint({0, 0});
        clip->setStencil(shape);
        clip->setAlphaThreshold(0.05f);
        clip->setContentSize(shape->getContentSize());
        return true;
    }
    bool takeSize(Node* node, std::string_view name, const Size& value) override
    {
        if (name != "contentSize")
            return false;
        auto* clip = static_cast<ClippingNode*>(node);
        // Without a picture the size itself makes the shape: a white rectangle that covers it. If
        // a stencil is there, it receives the same property as though it were a node of the
        // layout, so picture and node are sized together. For a picture of 64x64, a size of
        // 200x100 must come after it to count.
        if (!clip->getStencil())
            clip->setStencil(LayerColor::create({255, 255, 255, 255}, value.width, value.height));
        else
            NodeLoader::takeSize(clip->getStencil(), name, value);
        clip->setContentSize(value);
        return true;
    }
    bool takeFlag(Node* node, std::string_view name, bool value) override
    {
        if (name != "inverted")
            return NodeLoader::takeFlag(node, name, value);
        // Reaches the clipping node itself; the stencil stays as it is.
        static_cast<ClippingNode*>(node)->setInverted(value);
        return true;
    }
};

class ProgressTimerLoader : public NodeLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* reader) override
    {
        // The timer is built around its sprite, so the picture is fetched here and takePicture
        // below just accepts the name.
        return ProgressTimer::create(spriteOf(reader, "picture"));
    }
    bool takePicture(Node* /*node*/, std::string_view name, SpriteFrame* /*value*/) override
    {
        return name == "picture";
    }
    bool takePoint(Node* node, std::string_view name, const Point& value) override
    {
        auto* timer = static_cast<ProgressTimer*>(node);
        // Both points go to the timer unchanged. Other points end here, as the base is not asked.
        if (name == "midpoint")
            timer->setMidpoint(value);
        else if (name == "growth")
            timer->setBarChangeRate(value);
        else
            return false;
        return true;
    }
    bool takeInteger(Node* node, std::string_view name, int value) override
    {
        if (name != "type")
            return NodeLoader::takeInteger(node, name, value);
        // The file stores the number of ProgressTimer::Type, so the enum's values are part of the
        // layout format.
        static_cast<ProgressTimer*>(node)->setType(static_cast<ProgressTimer::Type>(value));
        return true;
    }
    bool takeFloatScale(Node* node, std::string_view name, float value) override
    {
        // The value is handed on in percent, so a half-full timer is 50 and not 0.5.
        if (name != "percent")
            return false;
        static_cast<ProgressTimer*>(node)->setPercentage(value);
        return true;
    }
    bool takeFlag(Node* node, std::string_view name, bool value) override
    {
        if (name != "reversed")
            return NodeLoader::takeFlag(node, name, value);
        static_cast<ProgressTimer*>(node)->setReverseDirection(value);
        return true;
    }
};

class SliderLoader : public LayerLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* reader) override
    {
        // All three sprites are needed at creation. takePicture therefore has to accept exactly
        // these names; a fourth picture would have to be added in both places.
        return Slider::create(spriteOf(reader, "picture"), spriteOf(reader, "progress"),
                              spriteOf(reader, "thumb"));
    }
    bool takePicture(Node* /*node*/, std::string_view name, SpriteFrame* /*value*/) override
    {
        return name == "picture" || name == "progress" || name == "thumb";
    }
    bool takeFloatScale(Node* node, std::string_view name, float value) override
    {
        auto* slider = static_cast<Slider*>(node);
        // Each value is applied as it arrives, with no waiting for the other two, so their order
        // in taking is the order in which the slider sees them.
        if (name == "min")
            slider->setMinimumValue(value);
        else if (name == "max")
            slider->setMaximumValue(value);
        else if (name == "value")
            slider->setValue(value);
        else
            return false;
        return true;
    }
    bool takeFlag(Node* node, std::string_view name, bool value) override
    {
        if (name != "enabled")
            return LayerLoader::takeFlag(node, name, value);
        static_cast<Slider*>(node)->setEnabled(value);
        return true;
    }
};

// The base for items in a menu. It adds "enabled", which the sprite variant below inherits, and
// leaves other flags to NodeLoader.
class MenuItemLoader : public NodeLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* /*reader*/) override { return MenuItem::create(); }
    bool takeFlag(Node* node, std::string_view name, bool value) override
    {
        if (name != "enabled")
            return NodeLoader::takeFlag(node, name, value);
        static_cast<MenuItem*>(node)->setEnabled(value);
        return true;
    }
};

class MenuItemSpriteLoader : public MenuItemLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* reader) override
    {
        // The selected and disabled looks are optional. An empty property gives null instead of a
        // sprite without a picture, so the item can tell that there is none.
        const auto spriteWhenGiven = [reader](std::string_view name) -> Node*
        { return reader->getValue(name).empty() ? nullptr : spriteOf(reader, name); };
        return MenuItemSprite::create(spriteOf(reader, "picture"), spriteWhenGiven("selected"),
                                      spriteWhenGiven("disabled"), nullptr, nullptr);
    }
    bool takePicture(Node* /*node*/, std::string_view name, SpriteFrame* /*value*/) override
    {
        // Must list the same names that createCCNode reads, or a picture already in use would be
        // reported as unknown.
        return name == "picture" || name == "selected" || name == "disabled";
    }
};

class ScrollViewLoader : public LayerLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* /*reader*/) override
    {
        return ScrollView::create({400, 400});
    }
    bool takeSize(Node* node, std::string_view name, const Size& value) override
    {
        auto* view = static_cast<ScrollView*>(node);
        // The two sizes are easily mixed up. In a layout "contentSize" is the window one sees, as
        // for other nodes, and "content" is the area that scrolls behind it; the node's own
        // setContentSize means the latter.
        if (name == "contentSize")
            view->setViewSize(value);
        else if (name == "content")
            view->setContentSize(value);
        else
            return false;
        return true;
    }
    bool takeInteger(Node* node, std::string_view name, int value) override
    {
        if (name != "direction")
            return LayerLoader::takeInteger(node, name, value);
        // Stored as the enum's number, so ScrollDirection can't be renumbered without changing
        // existing layouts.
        static_cast<ScrollView*>(node)->setDirection(static_cast<ScrollDirection>(value));
        return true;
    }
    bool takeFlag(Node* node, std::string_view name, bool value) override
    {
        if (name != "bounce")
            return LayerLoader::takeFlag(node, name, value);
        static_cast<ScrollView*>(node)->setBounceable(value);
        return true;
    }
};

// Takes the same properties as a scroll view, through casts that need a TableView to be a
// ScrollView. It differs in creation, where the first argument is null.
class TableViewLoader : public ScrollViewLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* /*reader*/) override
    {
        return TableView::create(nullptr, {400, 400});
    }
};

/** Another layout file. Its root is the node. */
class NestedLoader : public NodeLoader
{
public:
    Node* createCCNode(Node* /*parent*/, LayoutReader* reader) override
    {
        // The other file's root stands directly in this layout, with no wrapper, so properties
        // given here are applied on top of those it got from its own file.
        Node* root = reader->readNested(reader->getValue("file"));
        // An empty node takes its place when reading fails, so that the properties that follow
        // still have something to act on.
        return root ? root : Node::create(); // it is in the log already
    }
    bool takeText(Node* node, std::string_view name, const std::string& value) override
    {
        // The file was read in createCCNode. Other text is left to NodeLoader.
        return name == "file" || NodeLoader::takeText(node, name, value);
    }
};
} // namespace

// The strings are the type names that layouts use, so renaming one breaks the files that contain
// it. A new node type needs a line here besides its loader.
void registerEngineLoaders(NodeLoaderLibrary& library)
{
    library.registerNodeLoader("Node", NodeLoader::loader());
    library.registerNodeLoader("Layout", makeLoader<NestedLoader>());
    library.registerNodeLoader("Layer", LayerLoader::loader());
    library.registerNodeLoader("LayerColor", LayerColorLoader::loader());
    library.registerNodeLoader("LayerGradient", makeLoader<LayerGradientLoader>());
    library.registerNodeLoader("Sprite", SpriteLoader::loader());
    library.registerNodeLoader("NineSprite", makeLoader<NineSpriteLoader>());
    library.registerNodeLoader("SpriteBatch", makeLoader<SpriteBatchLoader>());
    // LoaderOf serves types that need no loader class of their own in this code; it is given the
    // node type alone.
    library.registerNodeLoader("MultiTextureBatch", LoaderOf<MultiTextureBatch>::loader());
    library.registerNodeLoader("ClippingNode", makeLoader<ClippingNodeLoader>());
    library.registerNodeLoader("DrawNode", LoaderOf<DrawNode>::loader());
    library.registerNodeLoader("ProgressTimer", makeLoader<ProgressTimerLoader>());
    library.registerNodeLoader("ParticleSystem", makeLoader<ParticleSystemLoader>());
    library.registerNodeLoader("SystemLabel", SystemLabelLoader::loader());
    library.registerNodeLoader("BitmapLabel", makeLoader<BitmapLabelLoader>());
    library.registerNodeLoader("Button", ButtonLoader::loader());
    library.registerNodeLoader("Slider", makeLoader<SliderLoader>());
    library.registerNodeLoader("EditBox", EditBoxLoader::loader());
    // The second argument puts LayerLoader underneath, so a menu also takes a layer's properties,
    // such as "touchPriority" and "swallow".
    library.registerNodeLoader("Menu", LoaderOf<Menu, LayerLoader>::loader());
    library.registerNodeLoader("MenuItem", makeLoader<MenuItemLoader>());
    library.registerNodeLoader("MenuItemSprite", makeLoader<MenuItemSpriteLoader>());
    library.registerNodeLoader("ScrollView", makeLoader<ScrollViewLoader>());
    library.registerNodeLoader("TableView", makeLoader<TableViewLoader>());
    library.registerNodeLoader("TableViewCell", LoaderOf<TableViewCell>::loader());
}
