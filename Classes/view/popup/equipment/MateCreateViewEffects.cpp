/*
 * Plays the particle effects around combining four materials: a glow on four sides while combining
 * is possible, an effect on the slots and the result when it starts, and a burst in the colours of
 * the result when it ends. Each effect first calls removeParticle, then hangs m_particleLayer back
 * into m_popNode and fills it through m_particleBatches. setParticle has to run before the end
 * effect, since it sets m_grade, which picks the burst's colours. The places of the slots come
 * from the tagged children of m_midNode.
 */
#include "view/popup/equipment/MateCreateView.h"

#include "controller/ParticleController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/node/Layer.h"

// Glow, start and end of a synthesis.

namespace
{
constexpr int bestGrade = 5;
// A tag like those of the slots, which are counted from 1: the four materials have 1 to 4.
constexpr int resultSlot = 5;
constexpr int endParticles = 8;

struct Rgba
{
    int r, g, b, a;

    operator Color4F() const
    {
        // The cast comes before the division, as whole numbers would give 0 for each part below
        // 255: 100 becomes about 0.39.
        const auto share = [](int part) { return static_cast<float>(part) / 255; };
        return {share(r), share(g), share(b), share(a)};
    }
};

struct EndColours
{
    Rgba start[endParticles];
    Rgba end[endParticles];
};

// One row for each grade, the lowest first, so grade 3 reads row 2. The colours at index i belong
// to the particle "Synthesis_" with the number i + 1, so the order within a row matters.
constexpr EndColours endColours[bestGrade] = {
    {{{0, 150, 0, 100},
      {150, 255, 100, 100},
      {165, 200, 0, 100},
      {0, 50, 0, 100},
      {100, 200, 0, 100},
      {150, 255, 100, 100},
      {150, 255, 100, 100},
      {150, 255, 100, 100}},
     {{0, 0, 0, 0},
      {0, 50, 0, 0},
      {0, 50, 0, 0},
      {0, 0, 0, 0},
      {0, 50, 0, 0},
      {255, 200, 100, 100},
      {0, 50, 0, 0},
      {0, 50, 0, 0}}},
    {{{3, 3, 255, 100},
      {100, 200, 255, 100},
      {100, 200, 255, 100},
      {0, 0, 75, 100},
      {100, 200, 255, 100},
      {25, 100, 255, 100},
      {100, 200, 255, 100},
      {100, 200, 255, 100}},
     {{0, 0, 0, 0},
      {0, 0, 50, 0},
      {0, 0, 50, 0},
      {0, 0, 0, 0},
      {0, 0, 50, 0},
      {255, 255, 255, 100},
      {0, 0, 50, 0},
      {0, 0, 50, 0}}},
    {{{50, 40, 255, 100},
      {200, 150, 255, 100},
      {200, 150, 255, 100},
      {15, 10, 75, 100},
      {200, 150, 255, 100},
      {15, 35, 200, 100},
      {200, 150, 255, 100},
      {200, 150, 255, 100}},
     {{0, 0, 0, 0},
      {0, 0, 50, 0},
      {0, 0, 50, 0},
      {0, 0, 0, 0},
      {30, 5, 65, 0},
      {255, 255, 255, 100},
      {0, 5, 50, 0},
      {0, 5, 50, 0}}},
    {{{255, 25, 0, 100},
      {200, 25, 0, 50},
      {255, 150, 25, 100},
      {50, 5, 0, 75},
      {255, 100, 30, 100},
      {255, 75, 0, 100},
      {255, 200, 100, 100},
      {255, 200, 100, 100}},
     {{0, 0, 0, 0},
      {0, 0, 0, 0},
      {15, 0, 0, 0},
      {0, 0, 0, 0},
      {15, 0, 0, 0},
      {255, 200, 100, 100},
      {100, 5, 0, 0},
      {100, 5, 0, 0}}},
    {{{255, 200, 0, 100},
      {255, 200, 0, 100},
      {255, 200, 0, 100},
      {50, 40, 0, 75},
      {150, 100, 0, 100},
      {150, 100, 0, 100},
      {255, 200, 0, 100},
      {255, 200, 0, 100}},
     {{0, 0, 0, 0},
      {0, 0, 0, 0},
      {0, 0, 0, 0},
      {0, 0, 0, 0},
      {0, 0, 0, 0},
      {255, 225, 150, 100},
      {0, 0, 0, 0},
      {0, 0, 0, 0}}},
};
} // namespace

void MateCreateView::setParticle()
{
    playCanCrtParticle();
    // The result is one quality above the source: colour 2 gives grade 3. The clamp keeps m_grade
    // - 1 a valid row of endColours: colour 5 would give 6 and stays at 5.
    m_grade = std::clamp(m_source.colour + 1, 1, bestGrade);
}

void MateCreateView::playCanCrtParticle()
{
    removeParticle();
    // The old effect is gone by now, so the glow also goes out when the materials no longer
    // suffice.
    if (!canCombine())
        return;
    m_popNode->addChild(m_particleLayer);
    const std::pair<const char*, Point> sides[] = {{"UIGlow_LR_", {0, 149}},
                                                   {"UIGlow_LR_", {0, -144}},
                                                   {"UIGlow_UD_", {146, 5}},
                                                   {"UIGlow_UD_", {-146, 5}}};
    for (const auto& [prefix, position] : sides)
        for (int number = 1; number <= 3; ++number)
            addPopParticleToBatch(prefix, number, position);
}

void MateCreateView::playStartCrtParticle()
{
    removeParticle();
    m_popNode->addChild(m_particleLayer);
    // Four particles on each of the slots 1 to 4 make 16; eight more gather on the result.
    for (int slot = 1; slot <= needed; ++slot)
        for (int number = 1; number <= 4; ++number)
            addPopParticleToBatch("Crown_", number, effectPoint(slot));
    for (int number = 1; number <= 8; ++number)
        addPopParticleToBatch("CollectionIn_", number, effectPoint(resultSlot));
}

void MateCreateView::playEndCrtParticle()
{
    removeParticle();
    m_popNode->addChild(m_particleLayer);
    const Point place = effectPoint(resultSlot);
    // Grade 4 adds the particles 1 and 7, grade 5 also 6; lower grades have the burst alone.
    if (m_grade >= 4)
    {
        addPopParticleToBatch("LevelUp_", 1, place);
        if (m_grade == bestGrade)
            addPopParticleToBatch("LevelUp_", 6, place);
        addPopParticleToBatch("LevelUp_", 7, place);
    }
    // The burst needs a node of its own for its scale and stays outside the batches.
    // removeParticle takes it away with the other children of m_popNode.
    Node* burst = Node::create();
    burst->setScale(1.5f);
    m_popNode->addChild(burst);
    const EndColours& colours = endColours[m_grade - 1];
    for (int i = 0; i < endParticles; ++i)
        if (auto* particle = ParticleController::createParticle("Synthesis_" + std::to_string(i + 1)))
        {
            particle->setPosition(place);
            particle->setStartColor(colours.start[i]);
            particle->setEndColor(colours.end[i]);
            burst->addChild(particle);
        }
    // Each node gets its own sequence: it swells to 1.4 and is back at 1 after 0.25 + 0.1 + 0.25 =
    // 0.6 seconds.
    for (const Bound<Node>& pulsing : {m_mateNodes[needed], m_mateBgNode5})
        pulsing->runAction(Sequence::create(ScaleTo::create(0.25f, 1.4f), DelayTime::create(0.1f),
                                            ScaleTo::create(0.25f, 1)));
    SoundController::sharedSound()->playEffects("ui_loteryrwd");
}

// Detaches m_particleLayer along with the burst, so that the next effect can add it again: a node
// can have only one parent.
void MateCreateView::removeParticle()
{
    m_particleBatches.clear();
    m_popNode->removeAllChildren();
    m_endCrtNode->removeAllChildren();
}

void MateCreateView::addPopParticleToBatch(const std::string& prefix, int number, const Point& position)
{
    auto* particle = ParticleController::createParticle(prefix + std::to_string(number));
    if (particle)
        particle->setPosition(position);
    m_particleBatches.add(particle, m_particleLayer);
}

// The position counts from m_midNode but is used inside m_popNode, so an effect sits on its slot
// only while both have the same origin and scale. Without a child of that tag it falls to the
// origin.
Point MateCreateView::effectPoint(int slot) const
{
    const Node* node = m_midNode->getChildByTag(slot);
    return node ? node->getPosition() : Point();
}
