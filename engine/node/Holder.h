#pragma once

#include "engine/base/Ref.h"
#include "engine/node/Node.h"

/** Has one node that shares its life on stage and its space without being a child. */
class Holder : public Node
{
public:
    Holder() = default;
    ~Holder() override;

    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExitTransitionDidStart() override;
    void onExit() override;
    void cleanup() override;

protected:
    void hold(Node* node);
    Node* getHeld() const { return m_held; }

private:
    Ref<Node> m_held;
};
