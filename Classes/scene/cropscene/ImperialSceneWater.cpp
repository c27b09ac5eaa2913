#include "Ext/ScalarIn.h"
#include "controller/ParticleController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "scene/cropscene/ImperialScene.h"

// Rivers, waves and the fountain, and the batches that draw the city's particles.

namespace
{
struct Flow
{
    const char* particle;
    Point place;
};

void addFlows(Node* holder, std::initializer_list<Flow> flows)
{
    if (!holder)
        return;
    for (const Flow& flow : flows)
    {
        if (Node* water = ParticleController::createParticle(flow.particle, flow.place))
            holder->addChild(water);
    }
}
} // namespace

// Batches

void ImperialScene::addParticleToBatch(ParticleSystem* particle)
{
    m_waterBatches.add(particle, m_waterLayer);
}

void ImperialScene::addCloudParticleToBatch(ParticleSystem* particle, bool keep)
{
    if (keep && particle)
        m_torchFires.emplace_back(particle);
    m_cloudBatches.add(particle, m_cloudLayer);
}

void ImperialScene::addGuideParticleToBatch(ParticleSystem* particle)
{
    m_guideBatches.add(particle, m_guideParticleNode);
}

void ImperialScene::onRemoveGuideParticle(RefObject* /*unused*/)
{
    if (!m_guideParticleNode)
        return;
    m_guideBatches.clear();
    m_guideParticleNode->removeAllChildren();
    m_guideParticleNode->removeFromParent();
}

// Rivers and waves

void ImperialScene::makeWater(int mode)
{
    m_waterBatches.clear();
    m_waterLayer->removeAllChildren();
    if (mode != 1)
        return;
    // By the way that the river takes at the spot
    const char* currents[] = {"Ripple_U", "River_RU", "River_R", "River_RD",
                              "River_D",  "River_LD", "River_L"};
    for (size_t kind = 0; kind < std::size(currents); ++kind)
    {
        for (RefObject* spot : *m_riverArrays[kind])
            addParticleToBatch(
                ParticleController::createParticle(currents[kind], static_cast<Node*>(spot)->getPosition()));
    }
    m_rippleDict = ValueDict::createWithFile("particle/Ripple.plist");
    schedule(&ImperialScene::playWaveParticle, 2);
}

void ImperialScene::playWaveParticle(float /*unused*/)
{
    for (Node* wave : m_waveParticles)
        wave->removeFromParent();
    m_waveParticles.clear();

    struct Waves
    {
        const Nodes& spots;
        int particles;
        float startSize, startVariance, endSize, endVariance;
    };
    for (const Waves& kind :
         {Waves{m_waveArrays[0], 70, 30, 20, 60, 10}, Waves{m_waveArrays[1], 30, 75, 30, 120, 15}})
    {
        for (RefObject* object : *kind.spots.getObject())
        {
            ParticleSystem* wave =
                ParticleController::createParticle("Ripple", {}, kind.particles, m_rippleDict);
            if (!wave)
                return;
            wave->setStartSize(kind.startSize);
            wave->setStartSizeVariance(kind.startVariance);
            wave->setEndSize(kind.endSize);
            wave->setEndSizeVariance(kind.endVariance);
            auto* spot = static_cast<Node*>(object);
            spot->setRotation(-29); // along the shore
            spot->addChild(wave);
            m_waveParticles.emplace_back(wave);
        }
    }
    for (RefObject* spot : *m_waveArrays[0])
        static_cast<Node*>(spot)->setScale(2.2f);
}

void ImperialScene::showFlowWaterLeft()
{
    addFlows(m_flowWater, {{"liushui_0", {0, 0}},
                           {"liushui_1", {669, 3456}},
                           {"liushui_2", {609, 3226}},
                           {"liushui_3", {596, 3069}},
                           {"liushui_4", {606, 2967}},
                           {"liushui_5", {536, 2893}},
                           {"liushui_6", {457, 2761}},
                           {"liushui_7", {196, 2405}},
                           {"shuihua_0", {716, 3338}},
                           {"shuimian_0", {736, 3331}},
                           {"shuimian_1", {355, 2651}}});
}

void ImperialScene::showFlowWaterRight()
{
    addFlows(m_flowWater, {{"liushui_4", {3085, 1366}},
                           {"liushui_5", {3008, 1331}},
                           {"liushui_5", {3034, 1334}},
                           {"shuimian_0", {2965, 1141}},
                           {"shuimian_1", {3067, 1154}},
                           {"shuimian_0", {4213, 2741}}});
}

void ImperialScene::showPenquan()
{
    addFlows(m_flowWater, {{"pq_ls1", {1464, 2790}}, {"pq_ls2", {1490, 2770}}});
}

// The fountain

void ImperialScene::playFountain()
{
    const int tag = m_fountainNode->getChildrenCount();
    Node* spray = Node::create();
    m_fountainNode->addChild(spray, 0, tag);

    // Mostly the four outer jets, sometimes the middle ones, seldom all.
    const long long luck = static_cast<long long>(Clock::now() * 1e6) % 10;
    if (luck <= 5 || luck == 9)
        addFlows(spray, {{"FountainOut_1", {42, 105}},
                         {"FountainOut_2", {108, 105}},
                         {"FountainOut_3", {105, 75}},
                         {"FountainOut_4", {42, 75}}});
    if (luck > 5)
        addFlows(spray, {{"FountainOut_5", {75, 100}}, {"FountainOut_6", {75, 100}}});
    spray->runAction(
        Sequence::create(DelayTime::create(3), ObjectCallback::create(this, &ImperialScene::removeFountain,
                                                                      BoxedInt::create(tag))));
}

void ImperialScene::removeFountain(RefObject* tag)
{
    m_fountainNode->removeChildByTag(numberIn(tag));
}
