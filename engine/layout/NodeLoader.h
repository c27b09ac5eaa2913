#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <string>
#include <string_view>

class LayoutReader;
class Node;
class SpriteFrame;

/**
 * Makes the nodes of one class for layout files, and gives them their properties. Place, anchor, scale, tag
 * and the like are set by the reader; the rest comes here, one call a property, by its kind: pictures and
 * fonts first, the size last. A loader answers true for a name that it takes, also when it ignores the value,
 * and leaves the others to its base:
 *
 *     bool takeInteger(Node* node, std::string_view name, int value) override
 *     {
 *         if (name != "steps")
 *             return NodeLoader::takeInteger(node, name, value);
 *         static_cast<StepBar*>(node)->setSteps(value);
 *         return true;
 *     }
 *
 * Names: "picture", "fontName", "fontSize" (a float scale), "color", "opacity" (a byte), "blendFunc",
 * "string", "horizontalAlignment", "verticalAlignment", "touchPriority", "contentSize" ("dimensions" for
 * labels); any other is the file's own word. What nobody takes is reported with the file's line.
 */
class NodeLoader : public RefObject
{
public:
    static NodeLoader* loader();

    /** The node, autoreleased, or null. What it needs at birth the reader tells: `LayoutReader::getPicture`.
     */
    virtual Node* createCCNode(Node* parent, LayoutReader* reader);

    // By default what the node's class can do: colour, opacity, blend function, text, picture, size.
    virtual bool takeColor(Node* node, std::string_view name, const Color3B& value);
    virtual bool takeByte(Node* node, std::string_view name, uint8_t value);
    virtual bool takeBlend(Node* node, std::string_view name, BlendFunc value);
    virtual bool takeFont(Node* node, std::string_view name, const std::string& value);
    virtual bool takeText(Node* node, std::string_view name, const std::string& value);
    virtual bool takeSize(Node* node, std::string_view name, const Size& value);
    virtual bool takePoint(Node* node, std::string_view name, const Point& value);
    /** A whole number, or a choice of words ("left" is 0). By default the same as a float scale. */
    virtual bool takeInteger(Node* node, std::string_view name, int value);
    virtual bool takeFloatScale(Node* node, std::string_view name, float value);
    /** "cascade": the opacity counts for the children too. */
    virtual bool takeFlag(Node* node, std::string_view name, bool value);
    /** Null for a picture that is not there. */
    virtual bool takePicture(Node* node, std::string_view name, SpriteFrame* value);
};

/** A loader whose only own operation is to make the node: `LoaderOf<CityLayer, LayerLoader>`. */
template <class T, class Base = NodeLoader>
class LoaderOf : public Base
{
public:
    static LoaderOf* loader()
    {
        auto* made = new LoaderOf();
        made->autorelease();
        return made;
    }
    Node* createCCNode(Node* /*parent*/, LayoutReader* /*reader*/) override { return T::create(); }
};
