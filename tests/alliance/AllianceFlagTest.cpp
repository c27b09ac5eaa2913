/*
 * Creates a flag for each of sixteen pictures, checks its size, its number of particle systems and
 * whether it has an animation, and takes one picture of them together.
 */
#include "controller/ParticleController.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "view/popup/alliance/AllianceFlagPar.h"

using AllianceFlag = Game;

TEST_F(AllianceFlag, EachFlagFindsItsPictureAndAllOfItsEffects)
{
    // Comes before the flags, whose effects are counted as soon as they have been created.
    ParticleController::initParticle();
    const std::pair<std::string, size_t> flags[] = {
        {"Blood.png", 4},    {"Snow.png", 5},  {"Warhammer.png", 3}, {"Tree.png", 4},
        {"Cure.png", 9},     {"Death.png", 5}, {"Fire.png", 4},      {"Ocean.png", 3},
        {"Sun.png", 4},      {"Wolf.png", 2},  {"Angel.png", 4},     {"Cattle.png", 5},
        {"FireWolf.png", 3}, {"Grail.png", 4}, {"Knight.png", 12},   {"Allance_flay.png", 0}};
    int place = 0;
    for (const auto& [name, effects] : flags)
    {
        SCOPED_TRACE(name);
        AllianceFlagPar* flag = AllianceFlagPar::create(name);
        // Four in a row, downwards: the sixth flag, at place 5, stands at (240, 700).
        flag->setPosition(Point(80 + 160 * (place % 4), 950 - 250 * (place / 4)));
        ++place;
        scene()->addChild(flag);
        EXPECT_GT(flag->getContentSize().width, 100);
        EXPECT_EQ(findAll<ParticleSystem>(flag).size(), effects);
        // Cure.png alone has an animation besides its particles.
        EXPECT_EQ(findIn<FlagAniCCB>(flag) != nullptr, name == "Cure.png");
    }
    pass(1200ms);
    picture("AllianceFlagPar");
}
