/*
 * Passes stage events on to the held node by hand, as it is not in the list of children. Entering
 * reaches the holder first, leaving and cleanup the held node first.
 */
#include "engine/node/Holder.h"

Holder::~Holder()
{
    // Others may still own the node, which must not keep a pointer to this holder.
    if (m_held)
        m_held->setParent(nullptr);
}

void Holder::hold(Node* node)
{
    if (node == m_held)
        return;
    // Leaving its old parent could otherwise release the last reference to the node.
    const KeepAlive keepNode(node);
    if (node)
    {
        node->removeFromParent(false);
        node->setParent(this);
    }
    if (const Ref<Node> old = std::exchange(m_held, node))
    {
        if (old->isRunning())
            old->onExit();
        old->setParent(nullptr);
    }
    if (node && isRunning())
    {
        node->onEnter();
        node->onEnterTransitionDidFinish();
    }
}

void Holder::onEnter()
{
    Node::onEnter();
    const KeepAlive keepHeld(m_held);
    if (m_held && !m_held->isRunning())
        m_held->onEnter();
}

void Holder::onEnterTransitionDidFinish()
{
    Node::onEnterTransitionDidFinish();
    const KeepAlive keepHeld(m_held);
    if (m_held)
        m_held->onEnterTransitionDidFinish();
}

void Holder::onExitTransitionDidStart()
{
    if (m_held)
        m_held->onExitTransitionDidStart();
    Node::onExitTransitionDidStart();
}

void Holder::onExit()
{
    if (m_held && m_held->isRunning())
        m_held->onExit();
    Node::onExit();
}

void Holder::cleanup()
{
    if (m_held)
        m_held->cleanup();
    Node::cleanup();
}
