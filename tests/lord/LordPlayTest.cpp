#include "Ext/CCCommonUtils.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/TrainDragonCommands.h"
#include "controller/DragonBuildingController.h"
#include "controller/EquipmentController.h"
#include "controller/GeneralManager.h"
#include "controller/TalentController.h"
#include "controller/TrainDragonController.h"
#include "kit/Player.h"

using LordPlay = Player;

TEST_F(LordPlay, TheLocalServerGivesLordEquipmentAndDragonsAndALogOutLeavesNoneOfThem)
{
    constexpr int attack = 65;
    constexpr int talent = 690001;
    (new OldUserGetDragon)->sendAndRelease();
    pass(100ms);
    ASSERT_EQ(TrainDragonController::getInstance()->m_dragonMap.size(), 1u);
    pass(31s);
    EXPECT_EQ(TrainDragonController::getInstance()->m_dragonMap.begin()->second.hp, 100)
        << "only a list tells it";
    EXPECT_EQ(popups(), 0);
    EXPECT_FLOAT_EQ(GeneralManager::getInstance()->getValueByEffect(attack), 3);
    EXPECT_FLOAT_EQ(EquipmentController::getInstance()->m_effectValues[attack], 2);
    EXPECT_EQ(TalentController::getInstance()->getInfoById(talent)->level, 1);
    EXPECT_TRUE(DragonBuildingController::getInstance()->isExistBuildByTypeLv(450000, 1));

    LogoutCommand::resetClient();
    EXPECT_FLOAT_EQ(CCCommonUtils::getEffectValueByNum(attack), 0);
    EXPECT_TRUE(EquipmentController::getInstance()->m_bagEquips.empty());
    EXPECT_EQ(TalentController::getInstance()->getInfoById(talent)->level, 0);
    EXPECT_TRUE(TrainDragonController::getInstance()->m_dragonMap.empty());
    EXPECT_EQ(DragonBuildingController::getInstance()->getBuildNumByType(450000), 0);
}
