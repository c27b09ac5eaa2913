/*
 * Checks the data behind the lord: what a log-in builds from his record, how skill levels turn
 * into effects, and how replies and pushes change both. The fixture feeds initGeneral one lord of
 * level 12, and the tests reckon from his numbers. A command is sent first and answered by the
 * test through reply, with a success or a refusal, so the state can be compared on either side of
 * the answer. Effects are stored apart from the skill levels, so a level set by hand counts only
 * after a recalculation.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Net/command/LordCommands.h"
#include "controller/GeneralManager.h"
#include "controller/TalentController.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/WithGold.h"
#include "model/ArmyInfo.h"
#include "model/GeneralInfo.h"
#include "model/GeneralSkillInfo.h"
#include "model/ItemId.h"
#include "view/popup/lord/GeneralBodySprite.h"
#include "view/popup/lord/GeneralHeadPic.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

namespace
{
constexpr int gathering = 65;
constexpr int training = 66;

// Every test starts with the lord g1, who has learned 600100 up to level 3 and whose skill 601000
// cools down for another 60 seconds. The helpers return references into the manager's data, so a
// test can change a skill in place.
class Lord : public WithGold
{
protected:
    void SetUp() override
    {
        WithGold::SetUp();
        // The record is uneven, and the log-in has to cope with that: 610100 stands under tree
        // 50000 although it belongs to 50001, id 7 is no known tree, and the last entry names two
        // trees at once under ids.
        InitData::initGeneral(
            serverData(json(R"({"userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 12,
            "ability": [{"id": 50000, "600100": 3, "610100": 5}, {"id": 7}, {"ids": "50001|50002"}],
            "skill": [{"skillId": 601000, "endTime": ?}]}]})",
                            in(60))));
    }
    static GeneralManager* generals() { return GeneralManager::getInstance(); }
    static GeneralInfo& lord() { return *GeneralManager::getLord(); }
    static GeneralSkillInfo& skill(const std::string& id) { return *lord().findSkill(id); }
};
} // namespace

TEST_F(Lord, TheLogInPlantsHisTreesAndHisSkillsCountAsEffects)
{
    // Trees from id and from ids are both opened, while the unknown 7 is dropped. Those that came
    // through ids also count as offered.
    EXPECT_THAT(lord().openedTrees, ElementsAre("50000", "50001", "50002"));
    EXPECT_THAT(lord().offeredTrees, ElementsAre("50001", "50002"));
    EXPECT_THAT(skill("600100").links, ElementsAre("600200", "600300"));
    EXPECT_FALSE(lord().checkHaveStudy("610100")) << "it was listed under another tree";
    EXPECT_EQ(lord().getAbilityBySkillId("610100"), "50001");
    EXPECT_EQ(generals()->m_skillCDs.at("601000")->endTime, worldTime() + 60);
    EXPECT_FLOAT_EQ(CCCommonUtils::getEffectValueByNum(gathering), 3);
    // With false the share of the lord's skills is left out, and nothing remains of the 3.
    EXPECT_FLOAT_EQ(CCCommonUtils::getEffectValueByNum(gathering, false), 0);

    // Two levels of 600300 give 0.5 to each of two effects: gathering rises from 3 to 3.5 and
    // training from 0 to 0.5. The level is written directly, so the sums have to be rebuilt before
    // they are read.
    skill("600300").level = 2;
    generals()->resetGeneralSkillEffectValue();
    EXPECT_FLOAT_EQ(generals()->getValueByEffect(gathering), 3.5f);
    EXPECT_FLOAT_EQ(generals()->getValueByEffect(training), 0.5f);
    // A rewarded level of 9 yields 8 points here. Five are spent, 3 on 600100 and 2 on 600300,
    // which leaves 3.
    global()->levelUpRewardLevel = 9;
    EXPECT_EQ(generals()->getTotalFreeSkillPoint(lord()), 8 - 5);
    // For a skill the number of items owned decides, here 4, and not the 3 free points. A skill
    // that isn't in the given tree yields -1.
    item(200041).setCNT(4);
    EXPECT_EQ(generals()->getCanUseSkillPoint("50000", "600200"), 4);
    EXPECT_EQ(generals()->getCanUseSkillPoint("50000", "610100"), -1);
    EXPECT_THAT(generals()->m_detailAreas.at(1), ElementsAre(691000, 691002, 691001));
}

TEST_F(Lord, OnePrerequisiteUnlocksASkillAndEachLinkOpensByItself)
{
    EXPECT_TRUE(skill("601000").isLocked());
    // One level in 600300 is enough to unlock 601000. The link from 600200 stays shut all the
    // same, because that skill is still at 0.
    skill("600300").level = 1;
    EXPECT_FALSE(skill("601000").isLocked());
    EXPECT_TRUE(skill("601000").canConnect("600300"));
    EXPECT_FALSE(skill("601000").canConnect("600200"));
    EXPECT_TRUE(skill("601000").canConnect("620100"));
}

TEST_F(Lord, TreesOpenByLevelUpToWhatTheColourAllows)
{
    // At level 12 the lord has passed 1 and 10 but not 20, so his level allows two trees. A cap of
    // 1 holds him at one and a cap of 2 at two, both with -1 for no further level; a cap of 3
    // leaves two open and names 20 as the next.
    global()->generalConfig.abilityOpenByLevel = {{1, 1}, {10, 2}, {20, 3}};
    for (const auto& [most, opened, next] : {std::tuple{1, 1, -1}, {2, 2, -1}, {3, 2, 20}})
    {
        global()->generalConfig.abilityCapById[0] = most;
        EXPECT_EQ(generals()->getTotalOpenedAbility(lord()), opened);
        EXPECT_EQ(generals()->getNextAbilityOpenLevel(lord()), next);
    }
}

TEST_F(Lord, GeneralsInPositionTakeThePlacesInTheOrderOfTheirUuids)
{
    // The generals arrive as g3 and then g2, yet g2 gets the first place and g3 the second. The
    // third place stays in the map without a uuid. The lord has no status in his record and takes
    // none of them.
    generals()->addGeneral(serverData(R"({"uuid": "g3", "status": 1})"));
    generals()->addGeneral(serverData(R"({"uuid": "g2", "status": 1})"));
    EXPECT_THAT(generals()->m_generalPositions, ElementsAre(Pair(1, "g2"), Pair(2, "g3"), Pair(3, "")));
    EXPECT_EQ(lord().uuid, "g1");
}

TEST_F(Lord, ASkillRisesOnlyWithTheReply)
{
    // The listeners have to exist before the commands, since they record what is posted from then
    // on.
    Listener saved({GeneralManager::saveSkillSuccess});
    Listener enchanted({GeneralManager::enchantmentChange});
    generals()->levelUpSkill(&skill("600200"));
    reply("skill.level.up", refusal);
    EXPECT_EQ(skill("600200").level, 0);
    EXPECT_EQ(popups(), 1);

    generals()->levelUpSkill(&skill("600200"));
    reply("skill.level.up", R"({"skillId": 600200, "skillLevel": 1})");
    // Index 1 is the second request, because the refused one was sent as well.
    EXPECT_EQ(server.sent("skill.level.up")[1]["genUid"], "g1");
    EXPECT_FLOAT_EQ(generals()->getValueByEffect(training), 1);
    // Learning 600200 changes training without this notification; 600100, which feeds gathering,
    // posts it once further down.
    EXPECT_THAT(enchanted.heard, IsEmpty());

    generals()->levelUpSkill(&skill("600100"));
    reply("skill.level.up", R"({"skillId": 600100, "skillLevel": 4})");
    // Two entries for three attempts: the refused one posted no success.
    EXPECT_THAT(saved.heard, ElementsAre("600200", "600100"));
    EXPECT_THAT(enchanted.heard, SizeIs(1));
}

TEST_F(Lord, ARefusedSaveTakesTheLevelAndItsEffectBack)
{
    Listener failed({GeneralManager::saveSkillFailed});
    // Here the level is raised before the server is asked, the other way round than with
    // levelUpSkill. It counts as 4 from the save on, and the refusal has to restore both the level
    // and the effect to 3.
    skill("600100").level = 4;
    generals()->saveSkill("50000", "600100");
    EXPECT_FLOAT_EQ(generals()->getValueByEffect(gathering), 4);
    reply("skill.save", refusal);
    EXPECT_EQ(JsonItem::getSize(JsonItem::getItem(server.sent("skill.save")[0].json(), "skill")), 1);
    EXPECT_FLOAT_EQ(generals()->getValueByEffect(gathering), 3);
    EXPECT_THAT(failed.heard, ElementsAre("600100"));
}

TEST_F(Lord, UnlearningCostsTheItemOnlyWhenItSucceeds)
{
    item(ItemId::talentReset).setCNT(2);
    // The same command is first refused and then accepted, so of the 2 items just one is used. The
    // gold stays at 100, as the scroll pays for the reset.
    for (const char* answer : {refusal, "{}"})
    {
        (new GeneralSkillResetCommand("g1", "50000", "scroll"))->sendAndRelease();
        reply("skill.clear", answer);
    }
    EXPECT_EQ(item(ItemId::talentReset).getCNT(), 1);
    EXPECT_EQ(global()->playerInfo.gold, 100);
}

TEST_F(Lord, AUsedSkillCoolsDown)
{
    (new UseSkillCommand("612000", "g1"))->sendAndRelease();
    // The two times are stored apart: the cooldown of 900 seconds under the skill, the effect of
    // 30 seconds under its status.
    reply("skill.use", json(R"({"endTime": ?, "effectState": {"501051": ?}})", in(900), in(30)));
    EXPECT_EQ(generals()->m_skillCDs.at("612000")->endTime, worldTime() + 900);
    EXPECT_EQ(global()->statusEndTimes.at(501051), worldTime() + 30);
}

TEST_F(Lord, TalentsSpendTheLevelsPointsAndAreSavedTogether)
{
    auto* talents = TalentController::getInstance();
    global()->playerInfo.level = 4;
    InitData::initTalent(serverData(R"({"talent": [{"id": 690001, "level": 1}, {"id": 5, "level": 9}]})"));
    EXPECT_FALSE(talents->getInfoById(690002)->isLock());
    // Level 4 gives 4 points, and 690001 already holds one. Its raises end at 3, as the third is
    // turned down although a point is left. 690002 takes that last point, so its second raise
    // finds none. The unknown id 5 changes nothing.
    for (const int id : {690001, 690001, 690001, 690002, 690002, 5})
        talents->updateTalentLevel(id);
    EXPECT_TRUE(talents->getInfoById(690002)->isLock());
    talents->saveTalentData();
    frame();
    // One request carries all talents, as pairs of id and level with a bar between them.
    EXPECT_EQ(server.sent("talent.save")[0]["talentData"], "690001;3|690002;1");

    Listener changes({TalentController::talentStatusChange});
    // The reset takes effect before any reply: both talents report a change, a last notification
    // is heard as a dash, and all 4 points are free again. The reply adds just the gold.
    talents->reSetTalentData("");
    EXPECT_THAT(changes.heard, ElementsAre("690001", "690002", "-"));
    EXPECT_EQ(talents->m_freePoints, 4);
    reply("talent.clear", R"({"gold": 40})");
    EXPECT_EQ(global()->playerInfo.gold, 40);
}

TEST_F(Lord, PushesChangeOnlyWhatThePlayerHas)
{
    InitData::initFort(serverData(R"({"fort": [{"id": 107900, "time": 60}]})"));
    // The bare 3 is no general, g9 is unknown, and 107901 further down is a fort weapon that he
    // doesn't own. The pushes have to skip these without adding entries, and still apply what
    // stands beside them.
    push("genInfo.push",
         R"({"general": [3, {"uuid": "g9", "level": 2}, {"uuid": "g1", "level": 13, "exp": 7}]})");
    push("army.up", R"({"fort": [{"id": 107900, "time": 45}, {"id": 107901, "time": 1}]})");
    push("lord.recover.energy", R"({"energy": 17})");
    EXPECT_THAT(global()->generalMap, SizeIs(1));
    EXPECT_EQ(lord().level, 13);
    EXPECT_THAT(global()->fortMap, SizeIs(1));
    EXPECT_EQ(global()->fortMap.at("107900").time, 45);
    EXPECT_EQ(global()->lordInfo.energy, 17);
}

TEST_F(Lord, HisPicturesFitTheirFrameAndHeight)
{
    auto* head = GeneralHeadPic::create("200041", 3, 7);
    auto* body = GeneralBodySprite::create("240001", 210, false);
    head->setPosition(200, 500);
    body->setPosition(420, 500);
    scene()->addChild(head);
    scene()->addChild(body);
    // The body has no sprite until its picture is loaded, so its size can't be measured before
    // some time has passed.
    EXPECT_FALSE(findIn<Sprite>(body));
    pass(200ms);
    picture("LordPictures");
    ASSERT_TRUE(findIn<Sprite>(body));
    // A body made for a height of 210 draws its picture 200 high.
    EXPECT_NEAR(findIn<Sprite>(body)->boundingBox().size.height, 200, 0.01);
    const auto& layers = head->getChildren();
    // The third child has to be 10 narrower than the first, so this check depends on the order in
    // which the head adds its children.
    EXPECT_NEAR(layers[2]->boundingBox().size.width, layers[0]->boundingBox().size.width - 10, 0.01);
}
