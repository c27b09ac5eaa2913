#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "Ext/ParticleBatches.h"

#include <vector>

class Sprite;
class Touch;

/**
 * Game at the edge of the city: a tap shoots an arrow at it. Its pictures lie in a batch, and its owner hands
 * it the touches.
 */
class Animal : public CCAniNode, public LayoutOwner
{
public:
    static Animal* create(int kind, int unused);
    Animal();
    ~Animal() override;

    /** The layer takes its effects, the batch its pictures, from `zOrder` * 1000 on. */
    void setNamePos(int x, int y, Node* layer, Node* batch, int zOrder);
    /** Takes back what it has put there. */
    void onAnimalDelete();
    void onShowParticle();
    void onHideParticle() { m_particles.clear(); }
    int getKind() const { return m_kind; }

    bool ccTouchBegan(Touch* touch);
    void ccTouchMoved(Touch* /*touch*/) {}
    void ccTouchEnded(Touch* touch);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool initAnimal(int kind);
    void handOverPictures(int zOrder);
    void onClickThis(float unused);
    void onCanClick(float /*unused*/) { m_canClick = true; }

    int m_kind = 0;
    bool m_canClick = true;
    Node* m_layer = nullptr;
    Node* m_batch = nullptr;
    CCSafeObject<Node> m_mainNode; // holds the layout
    Bound<Node> m_touchNode;
    CCSafeObject<Node> m_originNode; // the two lie in the layer
    CCSafeObject<Node> m_centerNode;
    std::vector<CCSafeObject<Sprite>> m_pictures; // in the batch
    ParticleBatches m_particles;
};
