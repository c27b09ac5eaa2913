#pragma once

#include "engine/node/Node.h"

/** So that the tutorial finds the first dialog of a layer. */
inline void takeConfirmTag(Node* dialog)
{
    constexpr int confirmTag = 5001;
    constexpr int otherConfirmTag = 5000;
    const Node* level = dialog->getParent();
    if (level && !level->getChildByTag(otherConfirmTag) && !level->getChildByTag(confirmTag))
        dialog->setTag(confirmTag);
}
