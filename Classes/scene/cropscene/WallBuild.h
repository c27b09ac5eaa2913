#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/layout/LayoutOwner.h"

#include <vector>

class ParticleBatchNode;
class ParticleSystem;
class Sprite;
class Touch;
class TouchEvent;

/** The city's wall: what stands behind the buildings, what stands in front of them, and its fire. */
class WallBuild : public CCAniNode, public LayoutOwner
{
public:
    static WallBuild* create();
    WallBuild();
    ~WallBuild() override;
    virtual bool initWallBuild();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

    /** Hands the pieces to the city's batches. */
    void setNamePos(int x, int y, Node* layer, Node* backBatch, Node* frontBatch, int zOrder);
    /** Takes back what it has put into the city's layers. */
    void onBuildDelete();

    virtual bool ccTouchBegan(Touch* touch, TouchEvent* event = nullptr);
    virtual void ccTouchEnded(Touch* touch, TouchEvent* event = nullptr);
    virtual void ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/) {}
    void onClickThis(float unused);
    void onCanClick(float /*unused*/) { m_canClick = true; }

    // The looks of the wall's building
    void setGary(RefObject* /*unused*/ = nullptr) { setHighlighted(true); }
    void setWhite(RefObject* /*unused*/ = nullptr) { setHighlighted(false); }
    void playShadow(RefObject* unused = nullptr);
    void stopShadow(RefObject* unused = nullptr);

    void onEnterFrame(float unused);
    void addParticleToBatch(ParticleSystem* particle);
    void onShowParticle() {}
    void onHideParticle();
    void onPlayUnlock();
    void playFadeOut();
    void canShowState() {}
    void drowEffectSpr(int /*zOrder*/, int /*index*/) {}
    void drowPersonSpr(int /*zOrder*/, int /*index*/) {}

private:
    using Pieces = std::vector<CCSafeObject<Sprite>>;

    void setHighlighted(bool highlighted);
    void handOver(const Pieces& pieces, Node* batch) const;

    int m_x = 0;
    int m_y = 0;
    bool m_canClick = true;
    Node* m_layer = nullptr;
    CCSafeObject<Node> m_mainNode;
    CCSafeObject<Node> m_effectNode;
    CCSafeObject<Node> m_effectNode2;
    Pieces m_backWall;
    Pieces m_frontWall;
    std::vector<CCSafeObject<Node>> m_touchNode;
    CCSafeObject<Node> m_fTouchNode;
    std::vector<CCSafeObject<ParticleBatchNode>> m_parVec;
    bool m_isFire = false;
};
