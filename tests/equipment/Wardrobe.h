/*
 * Gives equipment tests a lord with a castle, crystal and tool data but no pieces, and lets a test
 * hand him pieces in a short notation. That notation is turned into the server's JSON and fed to
 * the equipment controller, so that a test goes through the same parsing as a reply. The state
 * lives in singletons, which is why it is emptied again after each test.
 */
#pragma once

#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "kit/Find.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithRows.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/WaitInterface.h"

#include <gmock/gmock.h>

/** A lord of level 9 with the pieces and materials that a test gives him. */
class Wardrobe : public WithRows
{
protected:
    // Kinds end with their colour.
    static constexpr int sword = 1001010; // level 1, site 0
    static constexpr int knightsSword = 1001110;
    static constexpr int crystal = 1002010;
    static constexpr int bronze = 201010;

    static constexpr const char* refusal = R"({"errorCode": "104928"})";

    void SetUp() override
    {
        // The base goes first, so that what it sets up can't overwrite the values given below.
        WithRows::SetUp();
        GlobalData::shared()->playerInfo.level = 9;
        GlobalData::shared()->playerInfo.crystal = 20;
        castleAt(3);
        ToolController::getInstance()->initToolData(ValueDict::create());
        owns("");
    }
    void TearDown() override
    {
        WithRows::TearDown();
        GlobalData::shared()->buildingMap.clear();
        ToolController::purgeData();
        EquipmentController::purgeData();
    }

    static EquipmentController* gear() { return EquipmentController::getInstance(); }
    static ToolInfo& item(int id) { return ToolController::getInstance()->getToolInfoById(id); }
    /** "uuid kind", and "worn" behind what he wears. */
    static void owns(const std::string& pieces)
    {
        std::string list;
        // For example, "a 1001010 worn,b 1001110" gives two pieces, and just the first has "on"
        // set, because it has a third word. An empty text gives no line at all and so an empty
        // list.
        std::istringstream lines(pieces);
        for (std::string line; std::getline(lines, line, ',');)
        {
            std::istringstream words(line);
            std::string uuid;
            std::string kind;
            std::string worn;
            words >> uuid >> kind >> worn;
            list += list.empty() ? "" : ",";
            list +=
                json(R"({"uuid": ?, "itemId": ..., "on": ?, "extraProperty": "69,1.5,119913|121,2,119914"})",
                     uuid, kind, !worn.empty());
        }
        gear()->retInitData(serverData(json(R"({"equip": [...]})", list)));
    }
};
