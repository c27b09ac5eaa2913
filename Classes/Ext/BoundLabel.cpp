/*
 * Passes text and colour on to whatever node the layout gave, asking it at run time what it can
 * do.
 */
#include "Ext/BoundLabel.h"

#include "engine/base/Log.h"
#include "engine/node/Protocols.h"

void BoundLabel::setString(const std::string& text) const
{
    // The cast gives null for an empty member as well as for a node that is no label, so both are
    // logged.
    if (auto* label = dynamic_cast<LabelProtocol*>(getObject()))
        label->setString(text);
    else
        LOG_ERROR("a label is missing in a layout, for: %s", text.c_str());
}

void BoundLabel::setColor(const Color3B& color) const
{
    if (ColorProtocol* colored = getObject() ? getObject()->asColored() : nullptr)
        colored->setColor(color);
}

Size BoundLabel::getSize() const
{
    return getObject() ? getObject()->boundingBox().size : Size();
}
