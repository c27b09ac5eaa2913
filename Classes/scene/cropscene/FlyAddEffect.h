#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

#include <vector>

class ParticleSystem;
class Sprite;

/** Three signs of a gain that fly to the head-up display with a trail, on the timeline "FadeIn". */
class FlyAddEffect : public CCAniNode, public LayoutOwner
{
public:
    /** Posted at the end of the timeline. */
    static constexpr const char* removeAddEffect = "removeAddEffect";

    /** The three particle systems of one trail; those of power are golden. */
    static std::vector<ParticleSystem*> createTrail(bool isPower);

    FlyAddEffect();
    ~FlyAddEffect() override;
    void onEnter() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    bool initWithLayout(const char* layout, bool isPower);

private:
    void postNotification();

    Bound<Sprite> m_sprite1;
    Bound<Sprite> m_sprite2;
    Bound<Sprite> m_sprite3;
};
