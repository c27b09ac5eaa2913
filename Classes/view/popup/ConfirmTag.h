#pragma once

#include "engine/node/Node.h"

/** The first question on a level takes the tag by which it is found there. */
inline void takeConfirmTag(Node* dialog)
{
    constexpr int confirmTag = 5001;
    constexpr int otherConfirmTag = 5000;
    const Node* level = dialog->getParent();
    if (level && !level->getChildByTag(otherConfirmTag) && !level->getChildByTag(confirmTag))
        dialog->setTag(confirmTag);
}
