#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Layer.h"
#include "scene/battle/BattleScript.h"

#include <memory>
#include <vector>

class GuideUnit;
class SpriteBatch;

/** A small scripted battle on top of the city: zombies want the cargo. */
class BattleCargoSceneNew : public Layer
{
public:
    /** With `endOnTap`, a touch ends it. */
    static BattleCargoSceneNew* create(bool lockCamera, bool endOnTap);
    BattleCargoSceneNew();
    ~BattleCargoSceneNew() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    void onEnterFrame(float seconds);
    void playOperation(const ValueDict* item);
    void showSangShi(int count, const Rect& area, const Point& aim);
    void addUnit(GuideUnit* unit);
    void finish();
    void end();
    // While a popup is open, the clock stands still.
    void onPopViewIn(RefObject* unused);
    void onPopViewOut(RefObject* unused);
    void removeSelf(RefObject* unused);

    std::unique_ptr<BattleScript> m_script;
    std::vector<CCSafeObject<GuideUnit>> m_units;
    CCSafeObject<SpriteBatch> m_soldierBatch;
    CCSafeObject<SpriteBatch> m_zombieBatch;
    CCSafeObject<SpriteBatch> m_effectBatch;
    float m_tick = 0; // tenths of a second
    bool m_lockCamera = false;
    bool m_endOnTap = false;
    bool m_finished = false;
};
