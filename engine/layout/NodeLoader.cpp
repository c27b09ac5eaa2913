/*
 * Fallback handling of layout properties for nodes whose loader leaves a name to its base. Each
 * method here that can take a value first checks that the node offers the needed interface or
 * class and that the name fits; otherwise it answers false and leaves the node untouched. Whole
 * numbers run on through takeFloatScale, so overriding that one method also catches integers.
 */
#include "engine/layout/NodeLoader.h"

#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/text/WithRoom.h"

NodeLoader* NodeLoader::loader()
{
    return static_cast<NodeLoader*>((new NodeLoader)->autorelease());
}

Node* NodeLoader::createCCNode(Node* /*parent*/, LayoutReader* /*reader*/)
{
    return Node::create();
}

bool NodeLoader::takeColor(Node* node, std::string_view name, const Color3B& value)
{
    ColorProtocol* colored = node->asColored();
    if (!colored || name != "color")
        return false;
    colored->setColor(value);
    return true;
}

bool NodeLoader::takeByte(Node* node, std::string_view name, uint8_t value)
{
    ColorProtocol* colored = node->asColored();
    if (!colored || name != "opacity")
        return false;
    colored->setOpacity(value);
    return true;
}

bool NodeLoader::takeBlend(Node* node, std::string_view name, BlendFunc value)
{
    auto* blended = dynamic_cast<BlendProtocol*>(node);
    if (!blended || name != "blendFunc")
        return false;
    blended->setBlendFunc(value);
    return true;
}

bool NodeLoader::takeFont(Node* /*node*/, std::string_view /*name*/, const std::string& /*value*/)
{
    return false;
}

bool NodeLoader::takeText(Node* node, std::string_view name, const std::string& value)
{
    auto* label = dynamic_cast<LabelProtocol*>(node);
    if (!label || name != "string")
        return false;
    label->setString(value);
    return true;
}

bool NodeLoader::takeSize(Node* node, std::string_view name, const Size& value)
{
    if (name != "contentSize")
        return false;
    // A picture keeps its size and is scaled.
    const auto* sprite = dynamic_cast<Sprite*>(node);
    // The size of a sprite becomes a scale: one of 100 by 50 given 200 by 50 is scaled by 2 and 1.
    // It is worked out from the size at this moment, so the picture has to be set before. A sprite
    // with an empty side would divide by zero and gets the content size instead, like any other
    // node.
    const Size own = sprite ? sprite->getContentSize() : Size();
    if (own.width > 0 && own.height > 0)
        node->setScale(value.width / own.width, value.height / own.height);
    else
        node->setContentSize(value);
    return true;
}

bool NodeLoader::takePoint(Node* /*node*/, std::string_view /*name*/, const Point& /*value*/)
{
    return false;
}

bool NodeLoader::takeInteger(Node* node, std::string_view name, int value)
{
    // A "room" of 24 arrives as 24.0; floats hold whole numbers exactly up to 16777216.
    return takeFloatScale(node, name, static_cast<float>(value));
}

bool NodeLoader::takeFloatScale(Node* node, std::string_view name, float value)
{
    auto* label = dynamic_cast<RoomProtocol*>(node);
    if (!label || name != "room")
        return false;
    label->setRoom(value);
    return true;
}

bool NodeLoader::takeFlag(Node* node, std::string_view name, bool value)
{
    ColorProtocol* colored = node->asColored();
    if (!colored || name != "cascade")
        return false;
    colored->setCascadeOpacityEnabled(value);
    return true;
}

bool NodeLoader::takePicture(Node* node, std::string_view name, SpriteFrame* value)
{
    if (name != "picture")
        return false;
    if (auto* sprite = dynamic_cast<Sprite*>(node))
    {
        // A missing picture leaves the sprite as it was made, yet the name counts as taken.
        if (value)
            sprite->setDisplayFrame(value);
        return true;
    }
    if (auto* sprite = dynamic_cast<NineSprite*>(node))
    {
        if (value)
            sprite->setSpriteFrame(value);
        return true;
    }
    return false;
}
