/*
 * Builds the city's wall from the layout for its stage and collects its sprites by the beginning
 * of their names. setNamePos then moves the sprites into the city's batches, so they no longer
 * hang below this node. From there on highlighting, pulsing and removal reach them through
 * m_backWall and m_frontWall, and onBuildDelete has to take them out again. A frame tick compares
 * the remaining defence with its maximum and switches the fire on or off. A tap flashes the wall,
 * while m_canClick holds off further taps.
 */
#include "scene/cropscene/WallBuild.h"

#include "Ext/Bindings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/ParticleController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/particle/ParticleBatchNode.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace
{
struct Notice
{
    const char* name;
    NoticeHandler handler;
};
constexpr Notice notices[] = {{"msg_play_shadow", &WallBuild::playShadow},
                              {"msg_stop_shadow", &WallBuild::stopShadow},
                              {"msg_set_gary", &WallBuild::setGary},
                              {"msg_set_white", &WallBuild::setWhite}};

/** 1 to 5: the wall changes at the levels of its table. */
int stageOf(const FunBuildInfo* wall)
{
    if (!wall || wall->picOrder.empty())
        return 1;
    for (size_t i = 0; i < wall->picOrder.size(); ++i)
    {
        // Entry i is the last level of stage i + 1. With 5, 10 and 20 in the table, a wall of
        // level 7 passes 5, stops at 10 and gets stage 2; at level 21 no entry fits and it gets 5.
        if (wholeOf(wall->picOrder[i]) >= wall->level)
            return static_cast<int>(i) + 1;
    }
    return 5;
}

/** What the fire has taken so far. */
int burnt()
{
    const GlobalData* global = GlobalData::shared();
    const double now = WorldController::getInstance()->getTime();
    // The times are in milliseconds, the rate is per hour. The end of the fire caps the span, so
    // nothing more is taken after it. A rate of 120 over 90 seconds gives 120 * 90 / 3600 = 3.
    const double seconds = (std::min(global->cityFireEndTime, now) - global->cityFireBaseTime) / 1000;
    const int rate = global->worldConfig.cityFireValues[global->cityGridType == 0 ? 2 : 0];
    return seconds > 0 ? static_cast<int>(rate * seconds / 3600) : 0;
}
} // namespace

WallBuild* WallBuild::create()
{
    return createWith<WallBuild>(&WallBuild::initWallBuild);
}

WallBuild::WallBuild() = default;
WallBuild::~WallBuild() = default;

bool WallBuild::initWallBuild()
{
    m_mainNode = Node::create();
    addChild(m_mainNode);
    const int stage =
        stageOf(FunBuildController::getInstance()->getFunbuildById_2(FunBuildController::wallKey));
    CCBLoadFile(CCCommonUtils::format("ImperialCities_2_wall_%d", stage).c_str(), m_mainNode, this);
    setAnchorPoint({0, 0});
    // Agrees with m_isFire, which starts as false: onEnterFrame acts only on a change, so it would
    // not hide this area on a wall that does not burn.
    if (m_fTouchNode)
        m_fTouchNode->setVisible(false);
    m_effectNode = Node::create();
    m_effectNode2 = Node::create();
    for (const Notice& notice : notices)
        observeOnStage(this, notice.name, notice.handler, Missed::forget);
    tickOnStage(this, &WallBuild::onEnterFrame);
    return true;
}

bool WallBuild::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    if (target != static_cast<RefObject*>(this))
        return false;
    const std::string_view member = name;
    // A layout may hold several areas and pieces with numbered or otherwise extended names, so the
    // beginning decides and each match is added to a list.
    if (member.starts_with("m_touchNode"))
    {
        m_touchNode.emplace_back(node);
        return true;
    }
    for (const auto& [beginning, pieces] :
         {std::pair("m_backWall", &m_backWall), std::pair("m_frontWall", &m_frontWall)})
    {
        // A node with a fitting name that is no Sprite is not taken as a piece and goes on to the
        // exact names below.
        auto* piece = member.starts_with(beginning) ? dynamic_cast<Sprite*>(node) : nullptr;
        if (!piece)
            continue;
        pieces->emplace_back(piece);
        return true;
    }
    return bindMembers(this, target, name, node).MEMBERS(m_fTouchNode);
}

// The position has to be stored before handOver, which shifts the pieces by it. The layer is kept
// as a plain pointer, and onBuildDelete and addParticleToBatch read it as the sign that the wall
// has been placed.
void WallBuild::setNamePos(int x, int y, Node* layer, Node* backBatch, Node* frontBatch, int zOrder)
{
    m_x = x;
    m_y = y;
    m_layer = layer;
    for (Node* effects : partsOf(m_effectNode, m_effectNode2))
    {
        effects->setPosition(static_cast<float>(x), static_cast<float>(y));
        layer->addChild(effects);
    }
    handOver(m_backWall, backBatch);
    handOver(m_frontWall, frontBatch);
    drowEffectSpr(zOrder, 0);
    drowPersonSpr(zOrder, 0);
}

void WallBuild::handOver(const Pieces& pieces, Node* batch) const
{
    for (const auto& piece : pieces)
    {
        // The piece must leave its old parent before it can join the batch; the list's own
        // reference holds it in between.
        piece->removeFromParent(false);
        if (piece->getTexture())
            piece->getTexture()->setSmooth(true);
        // The layout's positions are relative to the wall. A piece at (30, 40) of a wall at (500,
        // 200) goes to (530, 240).
        piece->moveBy(m_x, m_y);
        batch->addChild(piece);
    }
}

void WallBuild::onBuildDelete()
{
    // Before setNamePos the effect nodes hang in no layer, so there is nothing to take back.
    if (m_layer)
    {
        m_effectNode->removeFromParent();
        m_effectNode2->removeFromParent();
        onHideParticle();
    }
    for (Pieces* pieces : {&m_backWall, &m_frontWall})
    {
        for (const auto& piece : *pieces)
            piece->removeFromParent();
        // With the lists empty, later notices to highlight or pulse find no pieces.
        pieces->clear();
    }
}

// Taps

bool WallBuild::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The wall's own areas come first, so a touch on them does not open the defence panel even
    // where the fire's area overlaps.
    for (const auto& area : m_touchNode)
    {
        if (isTouchInside(area, touch))
            return true;
    }
    if (!m_fTouchNode || !m_fTouchNode->isVisible() || !isTouchInside(m_fTouchNode, touch))
        return false;
    // Opens as soon as the touch begins. The touch is claimed even when no view could be made.
    if (CityDefenseView* view = CityDefenseView::create(FunBuildController::mainCityKey))
        openPanel(view);
    return true;
}

void WallBuild::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (!m_canClick)
        return;
    // Locks taps until the flash is over: 0.1 seconds highlighted, then 0.2 seconds more before
    // onCanClick allows the next one.
    m_canClick = false;
    setGary();
    scheduleOnce(&WallBuild::onClickThis, 0.1f);
}

void WallBuild::onClickThis(float /*unused*/)
{
    setWhite();
    scheduleOnce(&WallBuild::onCanClick, 0.2f);
}

void WallBuild::setHighlighted(bool highlighted)
{
    for (const Pieces* pieces : {&m_backWall, &m_frontWall})
    {
        for (const auto& piece : *pieces)
            piece->setHighlighted(highlighted);
    }
}

void WallBuild::playShadow(RefObject* /*unused*/)
{
    for (const Pieces* pieces : {&m_backWall, &m_frontWall})
    {
        for (const auto& piece : *pieces)
        {
            // Each pulse lasts a second and repeats until stopShadow. Pieces hidden at this moment
            // get no action.
            if (piece->isVisible())
                piece->runAction(RepeatForever::create(
                    Sequence::create(HighlightIn::create(0.5f), HighlightOut::create(0.5f))));
        }
    }
}

void WallBuild::stopShadow(RefObject* /*unused*/)
{
    for (const Pieces* pieces : {&m_backWall, &m_frontWall})
    {
        for (const auto& piece : *pieces)
            piece->stopAllActions();
    }
    // Stopping in the middle of a pulse would leave the pieces partly lit.
    setHighlighted(false);
}

// Fire

void WallBuild::onEnterFrame(float /*unused*/)
{
    const GlobalData* global = GlobalData::shared();
    const auto wall = global->buildingMap.find(FunBuildController::wallKey);
    // Without a record of the wall, only the effect's bonus counts.
    const int most = (wall == global->buildingMap.end() ? 0 : wall->second.para2) +
                     static_cast<int>(CCCommonUtils::getEffectValueByNum(EffectId::wallDefence));
    // With a maximum of 1000, a value of 1000 and 3 burnt, 997 is left and the wall burns.
    const bool burns = global->cityDefenceValue - burnt() < most;
    // Going on without a change would start the timeline anew at every tick.
    if (burns == m_isFire)
        return;
    m_isFire = burns;
    if (m_fTouchNode)
        m_fTouchNode->setVisible(burns);
    playTimeline(burns ? "Fire" : "Default");
}

void WallBuild::addParticleToBatch(ParticleSystem* particle)
{
    if (!particle || !m_layer)
        return;
    ParticleBatchNode* batch = ParticleController::createParticleBatch(particle);
    if (!batch)
        return;
    m_layer->addChild(batch);
    batch->addChild(particle);
    // onHideParticle finds the batches only through this list.
    m_parVec.emplace_back(batch);
}

void WallBuild::onHideParticle()
{
    for (const auto& batch : m_parVec)
        batch->removeFromParent();
    m_parVec.clear();
}

void WallBuild::onPlayUnlock()
{
    m_canClick = false;
    if (AnimationManager* animation = getAnimationManager())
    {
        // Set before the sequence runs, so that its end leads to playFadeOut.
        animation->setAnimationCompletedCallback(this, &WallBuild::playFadeOut);
        animation->runAnimationsForSequenceId(1);
    }
    onShowParticle();
}

void WallBuild::playFadeOut()
{
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->onRemoveSpeBuild();
    onHideParticle();
}
