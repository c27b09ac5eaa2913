/*
 * Creates a one-colored layer; the cast picks the initWithColor overload that takes a size.
 */
#include "scene/world/QJMapMaskLayer.h"

QJMapMaskLayer* QJMapMaskLayer::create(const Color4B& color, float width, float height)
{
    using Init = bool (LayerColor::*)(const Color4B&, float, float);
    return createWith<QJMapMaskLayer>(static_cast<Init>(&LayerColor::initWithColor), color, width, height);
}
