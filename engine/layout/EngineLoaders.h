/*
 * Declares the loaders that make layers, sprites, labels, buttons and edit boxes for a layout and
 * take the properties written for them. createCCNode makes the node, and a take method gets one
 * property by its name, with the value already converted. What a class doesn't override comes from
 * its base: a button gets its touch priority through LayerLoader, an edit box its pictures through
 * ButtonLoader.
 */
#pragma once

#include "engine/layout/NodeLoader.h"

// Those of the engine's own loaders that others derive from. The shared library knows one for every node
// kind.

class LayerLoader : public NodeLoader
{
public:
    // Static and so not virtual: the classes derived from this one declare their own, which hides
    // it. Without that, the call on a derived class would resolve to this one and give a plain
    // layer's loader.
    static LayerLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeInteger(Node* node, std::string_view name, int value) override; // touch priority
    bool takeFlag(Node* node, std::string_view name, bool value) override;   // "touch", "swallow"
};

// Changes only which node is made; integers and flags go the inherited way.
class LayerColorLoader : public LayerLoader
{
public:
    static LayerColorLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
};

class SpriteLoader : public NodeLoader
{
public:
    static SpriteLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeFlag(Node* node, std::string_view name, bool value) override; // "flipx", "flipy"
};

class SystemLabelLoader : public NodeLoader
{
public:
    static SystemLabelLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeFont(Node* node, std::string_view name, const std::string& value) override;
    bool takeSize(Node* node, std::string_view name, const Size& value) override;
    bool takeInteger(Node* node, std::string_view name, int value) override; // the two alignments
    bool takeFloatScale(Node* node, std::string_view name, float value) override;
};

class ButtonLoader : public LayerLoader
{
public:
    static ButtonLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeColor(Node* node, std::string_view name, const Color3B& value) override; // of the title
    bool takeFont(Node* node, std::string_view name, const std::string& value) override;
    bool takeText(Node* node, std::string_view name, const std::string& value) override; // title and "sound"
    bool takeSize(Node* node, std::string_view name, const Size& value) override;
    bool takeFloatScale(Node* node, std::string_view name, float value) override;
    bool takeFlag(Node* node, std::string_view name, bool value) override; // "enabled", "zoom"
    bool takePicture(Node* node, std::string_view name,
                     SpriteFrame* value) override; // "selected", "disabled" too
};

// Since takeInteger is overridden here, "touchPriority" reaches LayerLoader only if the override
// passes it on. Flags, sizes and pictures stay with ButtonLoader.
class EditBoxLoader : public ButtonLoader
{
public:
    static EditBoxLoader* loader();
    Node* createCCNode(Node* parent, LayoutReader* reader) override;
    bool takeColor(Node* node, std::string_view name, const Color3B& value) override;
    bool takeFont(Node* node, std::string_view name, const std::string& value) override;
    bool takeText(Node* node, std::string_view name, const std::string& value) override; // and "placeholder"
    bool takeInteger(Node* node, std::string_view name, int value) override; // "letters": the most
    bool takeFloatScale(Node* node, std::string_view name, float value) override;
};
