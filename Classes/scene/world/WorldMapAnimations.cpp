/*
 * Builds the frame animations of the map's marches, monsters, trebuchets and edge lights.
 * createMarchAni picks a row of the table by type, corrects its length for some monsters, loads
 * the frames by name and then adds pauses or shifts the start. The order of the rows must
 * therefore stay that of MarchAniType.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "engine/action/Animation.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <climits>

namespace
{
constexpr unsigned endless = INT_MAX;
constexpr size_t pauseFrames = 10;
constexpr float breathSeconds = 0.8f;

struct Series
{
    // Both arguments are passed to each pattern, so one without a direction still needs its %s,
    // which is filled with nothing: "_sw_0_%s%d.png" gives "Griffin_sw_0_3.png" for a Griffin's
    // frame 3.
    const char* pattern; // takes the direction or nothing, then the frame's number
    bool hasDirection;
    int first;
    int end; // one past the last number
    unsigned loops = endless;
};

/** By `MarchAniType`. A monster's name stands before its three patterns. */
constexpr Series allSeries[] = {
    {"Protect_B_%s%d.png", false, 1, 8},
    {"Protect_Y_%s%d.png", false, 1, 8},
    {"CJ_body_%s_%d.png", true, 0, 8},
    {"CJ_yifu_%s_%d.png", true, 0, 8},
    {"ZC_body_%s_%d.png", true, 0, 7},
    {"ZC_yifu_%s_%d.png", true, 0, 7},
    {"JY_body_%s_%d.png", true, 0, 8},
    {"JY_yifu_%s_%d.png", true, 0, 8},
    {"edge_light_%s%d.png", false, 0, 7},
    {"_gj_%s_%d.png", true, 0, 9, 6},
    {"_sw_0_%s%d.png", false, 0, 9, 1},
    {"_dj_0_%s%d.png", false, 0, 8},
    {"dj_%s%d.png", false, 0, 8},
    {"gj_%s_%d.png", true, 0, 8, 1},
    {"AllianceTerritory_%s%d.png", false, 1, 12},
};

/** Monsters with another number of frames than the rest. */
constexpr struct
{
    MarchAniType type;
    const char* monster;
    int count;
} ownCounts[] = {
    {MarchAniType::monsterAttack, "rock", 10},       {MarchAniType::monsterAttack, "Kulou", 8},
    {MarchAniType::monsterAttack, "Shixianggui", 8}, {MarchAniType::monsterAttack, "Yeren", 8},
    {MarchAniType::monsterDeath, "Griffin", 10},     {MarchAniType::monsterDeath, "Kulou", 8},
    {MarchAniType::monsterDeath, "Shixianggui", 8},  {MarchAniType::monsterDeath, "Yeren", 8},
    {MarchAniType::monsterIdle, "rock", 16},         {MarchAniType::monsterIdle, "Lion", 9},
};
} // namespace

ActionInterval* WorldMapView::createMarchAni(MarchAniType type, int direction, float seconds,
                                             const std::string& monsterName)
{
    using enum MarchAniType;
    // A type beyond the table has no frames, and the caller gets null instead of an action.
    if (static_cast<size_t>(type) >= std::size(allSeries))
        return nullptr;
    Series series = allSeries[static_cast<size_t>(type)];
    // The count can replace the end because the monsters' series start at 0: a rock's attack with
    // 10 runs from 0 to 9.
    for (const auto& own : ownCounts)
        if (own.type == type && own.monster == monsterName)
            series.end = own.count;

    const bool isMonster = type == monsterAttack || type == monsterDeath || type == monsterIdle;
    const std::string prefix = isMonster ? monsterName : "";
    const std::string way = series.hasDirection ? std::to_string(direction) : "";
    std::vector<SpriteFrame*> frames;
    for (int number = series.first; number < series.end; ++number)
        frames.push_back(
            CCLoadSprite::loadResource(prefix + CCCommonUtils::format(series.pattern, way.c_str(), number)));

    // A monster's death holds its last frame and an idle trebuchet its first one, by repeating
    // that frame ten times.
    if (type == monsterDeath)
        frames.insert(frames.end(), pauseFrames, frames.back());
    else if (type == trebuchetIdle)
        frames.insert(frames.begin(), pauseFrames, frames.front());
    else if (type == monsterIdle)
    {
        // So that a pack doesn't breathe in step.
        std::rotate(frames.begin(), frames.begin() + GlobalData::shared()->getRand(0, series.end),
                    frames.end());
        if (monsterName != "rock")
            seconds = breathSeconds;
    }

    Animation* animation = Animation::create();
    for (SpriteFrame* frame : frames)
        animation->addSpriteFrame(frame);
    // The seconds cover one pass with its pauses. An idle trebuchet has 8 + 10 frames, so at 4
    // seconds each lasts about 0.22, and it rests for more than half of the pass.
    animation->setDelayPerUnit(seconds / static_cast<float>(frames.size()));
    animation->setLoops(series.loops);
    return Animate::create(animation);
}
