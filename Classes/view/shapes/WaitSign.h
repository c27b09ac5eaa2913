#pragma once

#include "engine/base/WeakNode.h"

/**
 * A view's one wait sign, for a wait that a notification ends; a wait for a reply is
 * `request(...).waitOn(...)`. Showing it again moves it.
 */
class WaitSign
{
public:
    static constexpr int usualMask = 64;

    /** Over the node, on a mask that takes its touches. It does not come back with a covered view. */
    Node* showOn(Node* node, int maskOpacity = usualMask);
    /** Only the turning ring, in the middle of a list's holder and above its rows. It takes no touch. On HD
     * tablets it is larger by that factor. */
    Node* spinIn(Node* holder, float tabletScale = 1);
    void remove();
    bool isShown() const { return static_cast<bool>(m_sign); }

private:
    WeakNode m_sign;
};
