#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/node/Node.h"

#include <string>

/**
 * A text that a layout names, whatever class of label it is: where ours has the platform's font, which knows
 * the letters of every player's name, another may have a `CCLabelQJ`, or the other way round.
 *
 *     BoundLabel m_nameText;
 *     m_nameText->setString(name);
 *
 * Where the layout lacks it, the log tells, as for a `Bound`.
 */
class BoundLabel : public CCSafeObject<Node>
{
public:
    using CCSafeObject<Node>::CCSafeObject;
    using CCSafeObject<Node>::operator=;

    const BoundLabel* operator->() const { return this; }

    void setString(const std::string& text) const;
    void setColor(const Color3B& color) const;
    /** As the text stands there, scale included. */
    Size getSize() const;
};
