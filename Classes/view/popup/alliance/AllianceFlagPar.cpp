/*
 * Builds an alliance's flag out of its picture and, for the flags listed in a table, an animation
 * and particle effects. The picture's file name is the key to the table, and a name that is not
 * there gives the plain picture. Children are added from back to front: picture, animation,
 * particles. A second small class loads the animation's layout and starts it.
 */
#include "view/popup/alliance/AllianceFlagPar.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/ParticleController.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

namespace
{
// One particle effect and its place. With the offsets left out it sits at the centre, as
// FlagSnow_1 does, while FlagSnow_3 with 0 and 30 sits 30 above it.
struct Effect
{
    const char* particle;
    float x = 0; // from the flag's centre
    float y = 0;
};

// The same particle may appear several times at different places, as FlagBlood_3 does at -20 and
// 20.
struct Flag
{
    std::string_view picture;
    std::vector<Effect> effects;
    const char* animation = nullptr; // below the effects
};

// clang-format off
const Flag flags[] = {
    {"Blood.png", {{"FlagBlood_1", -18, -7}, {"FlagBlood_2", 18, -7}, {"FlagBlood_3", -20, -9},
                   {"FlagBlood_3", 20, -9}}},
    {"Snow.png", {{"FlagSnow_1"}, {"FlagSnow_2"}, {"FlagSnow_3", 0, 30}, {"FlagSnow_4"}, {"FlagSnow_5", 0, -50}}},
    {"Warhammer.png", {{"FlagWarhammer_1"}, {"FlagWarhammer_2"}, {"FlagWarhammer_3"}}},
    {"Tree.png", {{"FlagTree_1"}, {"FlagTree_2"}, {"FlagTree_3"}, {"FlagTree_4"}}},
    {"Cure.png", {{"FlagCure_3", -7, -8}, {"FlagCure_2", -40, -40}, {"FlagCure_2", -15, -40},
                  {"FlagCure_2", 0, -50}, {"FlagCure_2", 35, -50}, {"FlagCure_1", -15, -40},
                  {"FlagCure_1", 33, -46}, {"FlagCure_4"}, {"FlagCure_5"}}, "cure"},
    {"Death.png", {{"FlagDeath_1"}, {"FlagDeath_2"}, {"FlagDeath_3"}, {"FlagDeath_4", 7, 30}, {"FlagDeath_5"}}},
    {"Fire.png", {{"FlagFire_1", 10, 45}, {"FlagFire_2", -15, 18}, {"FlagFire_3", 0, -10}, {"FlagFire_4"}}},
    {"Ocean.png", {{"FlagOcean_1"}, {"FlagOcean_2", 0, -35}, {"FlagOcean_3", 0, -35}}},
    {"Sun.png", {{"FlagSun_1", 0, 30}, {"FlagSun_2", 0, 16}, {"FlagSun_3", 0, 16}, {"FlagSun_4", 0, 16}}},
    {"Wolf.png", {{"FlagWolf_1", 0, 30}, {"FlagWolf_2", 6, 18}}},
    {"Angel.png", {{"FlagAngel_1"}, {"FlagAngel_2"}, {"FlagAngel_3"}, {"FlagAngel_4"}}},
    {"Cattle.png", {{"FlagCattle_1"}, {"FlagCattle_2"}, {"FlagCattle_3"}, {"FlagCattle_4"}, {"FlagCattle_5"}}},
    {"FireWolf.png", {{"FireWolf_1", -6, 18}, {"FireWolf_2", -12, 22}, {"FireWolf_3", 6, 20}}},
    {"Grail.png", {{"FlagGrail_1"}, {"FlagGrail_2"}, {"FlagGrail_3"}, {"FlagGrail_4"}}},
    {"Knight.png", {{"FlagDeath_4", 3, 17}, {"FlagDeath_4", -6, 21}, {"FlagKnight_R", 48, -17},
                    {"FlagKnight_L", -50, -15}, {"FlagKnight_1", 0, 18}, {"FlagKnight_2", 0, -32},
                    {"FlagKnight_3", 0, 91}, {"FlagKnight_4", -3, -40}, {"FlagKnight_4", -40, -60},
                    {"FlagKnight_4", -20, -54}, {"FlagKnight_4", 45, -40}, {"FlagKnight_5"}}},
};
// clang-format on
} // namespace

AllianceFlagPar* AllianceFlagPar::create(const std::string& flagPicture)
{
    return createWith<AllianceFlagPar>(&AllianceFlagPar::initWithPicture, flagPicture);
}

bool AllianceFlagPar::initWithPicture(const std::string& flagPicture)
{
    Sprite* picture = CCLoadSprite::createSprite(flagPicture);
    // The tag lets the picture be told from the effects, which are children too.
    addChild(picture, 0, pictureTag);
    setContentSize(picture->getContentSize());
    createPar(flagPicture);
    return true;
}

void AllianceFlagPar::createPar(const std::string& flagPicture)
{
    // The whole name has to match, ending included: Snow.png is found, Snow is not.
    const Flag* flag = std::ranges::find(flags, flagPicture, &Flag::picture);
    if (flag == std::end(flags))
        return;
    // Of the flags in the table only Cure.png has one; for the others the pointer is null.
    if (flag->animation)
        addChild(FlagAniCCB::create(flag->animation));
    // One parent for all effects, so they can be handled together. It stays null for a flag that
    // is not in the table.
    m_particles = Node::create();
    for (const Effect& effect : flag->effects)
    {
        // An effect that cannot be created is left out and the rest still appear.
        if (Node* particles = ParticleController::createParticle(effect.particle))
        {
            particles->setPosition(effect.x, effect.y);
            m_particles->addChild(particles);
        }
    }
    addChild(m_particles);
}

FlagAniCCB* FlagAniCCB::create(const std::string& name)
{
    return createWith<FlagAniCCB>(&FlagAniCCB::initWithName, name);
}

bool FlagAniCCB::initWithName(const std::string& name)
{
    // The layout has to be loaded first, since it brings the timeline that is played next.
    CCBLoadFile(name.c_str(), this, this);
    playTimeline(name);
    return true;
}
