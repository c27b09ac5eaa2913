#pragma once

#include "engine/layout/NodeLoader.h"

/** The loaders of the engine's own node kinds; the shared library has them all from the start. */
class LayerLoader : public NodeLoader
{
public:
    static LayerLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeInteger(Node* node, std::string_view name, int value) override;
    bool takeFlag(Node* node, std::string_view name, bool value) override;
};

class LayerColorLoader : public LayerLoader
{
public:
    static LayerColorLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
};

class LayerGradientLoader : public LayerColorLoader
{
public:
    static LayerGradientLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeColor(Node* node, std::string_view name, const Color3B& value) override;
    bool takePoint(Node* node, std::string_view name, const Point& value) override;
};

class SpriteLoader : public NodeLoader
{
public:
    static SpriteLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeFlag(Node* node, std::string_view name, bool value) override;
    bool takePicture(Node* node, std::string_view name, SpriteFrame* value) override;
    /** Pictures have a size of their own: another one scales them. */
    bool takeSize(Node* node, std::string_view name, const Size& value) override;
};

class NineSpriteLoader : public NodeLoader
{
public:
    static NineSpriteLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takePicture(Node* node, std::string_view name, SpriteFrame* value) override;
    bool takeText(Node* node, std::string_view name, const std::string& value) override;
};

class SystemLabelLoader : public NodeLoader
{
public:
    static SystemLabelLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeFont(Node* node, std::string_view name, const std::string& value) override;
    bool takeText(Node* node, std::string_view name, const std::string& value) override;
    bool takeSize(Node* node, std::string_view name, const Size& value) override;
    bool takeInteger(Node* node, std::string_view name, int value) override;
    bool takeFloatScale(Node* node, std::string_view name, float value) override;
};

class BitmapLabelLoader : public NodeLoader
{
public:
    static BitmapLabelLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeFont(Node* node, std::string_view name, const std::string& value) override;
    bool takeText(Node* node, std::string_view name, const std::string& value) override;
    bool takeSize(Node* node, std::string_view name, const Size& value) override;
    bool takeInteger(Node* node, std::string_view name, int value) override;
};

class ControlLoader : public LayerLoader
{
public:
    bool takeFlag(Node* node, std::string_view name, bool value) override;
};

class ButtonLoader : public ControlLoader
{
public:
    static ButtonLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeColor(Node* node, std::string_view name, const Color3B& value) override;
    bool takeFont(Node* node, std::string_view name, const std::string& value) override;
    bool takeText(Node* node, std::string_view name, const std::string& value) override;
    bool takeSize(Node* node, std::string_view name, const Size& value) override;
    bool takeFloatScale(Node* node, std::string_view name, float value) override;
    bool takeFlag(Node* node, std::string_view name, bool value) override;
    bool takePicture(Node* node, std::string_view name, SpriteFrame* value) override;
};
