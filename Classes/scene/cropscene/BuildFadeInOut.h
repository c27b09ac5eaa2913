/*
 * A node that plays in two steps: init starts the particles and schedules playJianzhaoCCB, and the
 * end of the timeline started there leads to doRemove, which takes the node away.
 */
#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

class Sprite;

/** A building fades into its next look. Ends by itself. */
class BuildFadeInOut : public CCAniNode, public LayoutOwner
{
public:
    static BuildFadeInOut* create(int type);
    BuildFadeInOut();
    ~BuildFadeInOut() override;
    bool init() override;
    void playJianzhaoCCB(float unused);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    virtual void doRemove();

private:
    int m_type = 0;
    Bound<Sprite> m_targetSp;
    Bound<Sprite> m_srcSp;
    Bound<Node> m_particleNode;
    CCSafeObject<Node> m_particles;
};
