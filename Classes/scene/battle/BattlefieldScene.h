#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueDict.h"
#include "engine/base/WeakNode.h"
#include "engine/layout/AnimationManager.h"
#include "engine/node/Layer.h"

#include <string>

class CCRapidXMLParser;
class NineSprite;

/** Where the city's camera looks, and when. */
struct GuideCamera
{
    std::string name;
    Point pos;
    float scale = 0;
    float delayStartTime = 0; // before it moves
    float time = 0;           // of the way
    float delayTime = 0;      // until the tutorial goes on
};

/** A battle of the tutorial, played by a layout's timelines in four beats that the tutorial asks for. */
class BattlefieldScene : public Layer, public LayoutOwner
{
public:
    static BattlefieldScene* create();
    BattlefieldScene();
    ~BattlefieldScene() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return m_blockTouch; }
    void ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/) override {}
    void ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/) override {}

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    KeyframeHandler onResolveCCBCCCallFuncSelector(RefObject* target, const char* name) override;

    Node* loadCCB(const std::string& name, Node* parent, RefObject* owner, bool batch);
    /** What the battle has loaded for the tutorial under that name, or null. */
    Node* getCCBCache(const std::string& name);
    GuideCamera getGuideCameraByID(const std::string& id);
    void moveCamera(const std::string& id);
    void moveCamera(const GuideCamera& camera);

    /** The layout's timelines. */
    virtual AnimationManager* getActionManager() { return m_actionManager.get(); }
    virtual void setActionManager(AnimationManager* manager) { m_actionManager = manager; }

private:
    void doMoveCamera(float unused = 0);
    void onShowFrameEff();
    void onHideFrameEff();
    void playShake(Node* unused);
    void playTimeline(const char* name);
    void answer(const char* beat, bool blockTouch);
    void showBlackScreen();

    void begin1(RefObject* unused);
    void begin1Delay(float unused);
    void begin2(RefObject* unused);
    void begin2Delay(float unused);
    void longyanPlay(float unused);
    void delayAttack(float unused);
    void begin3(RefObject* unused);
    void begin3Delay(float unused);
    void begin4(RefObject* unused);
    void begin4Delay(float unused);
    void endAttack(float unused);

    WeakRef<AnimationManager> m_actionManager;
    CCRapidXMLParser* m_parser = nullptr;
    Bound<Node> m_dragonfire;
    Bound<Node> m_longyan;
    Bound<Node> m_dragonfirenew1;
    Bound<Node> m_dragonfirenew2;
    Bound<Node> m_dragonfirenew3;
    Bound<Node> m_dragonfirenew4;
    CCSafeObject<NineSprite> m_frameEff;
    CCSafeObject<ValueDict> m_ccbCache;
    bool m_blockTouch = true;
    GuideCamera m_camera; // of the last move
};
