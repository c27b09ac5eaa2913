/*
 * Starts the game in a city rebuilt with its zones open, and lets tests tap a special building
 * there by its id.
 */
#pragma once

#include "controller/FunBuildController.h"
#include "controller/SceneController.h"
#include "kit/Player.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"

/** The local server's player, who has opened all zones of his city. */
class OpenCity : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        SceneController* scenes = SceneController::getInstance();
        scenes->doLastSceneClear(SceneController::sceneCity);
        /* The zones are opened between the clearing and the building, so that the new scene is
           made from their open state. */
        for (auto& [id, zone] : FunBuildController::getInstance()->m_bigTiles)
            zone.setOpen();
        scenes->doSceneInit(SceneController::sceneCity, false, true, false, -1, MapType::none);
        pass(2s);
    }
    /** The camera goes there first. */
    void touchSpecial(int building)
    {
        city()->onMoveToSpeBuildAndPlay(building, false);
        pass(2s);
        const SpeBuild* place = city()->getSpeBuildById(building);
        ASSERT_TRUE(place) << building;
        /* Half the width and height is the middle in the building's own space; it is converted
           only now, after the camera has moved. */
        touch(place->convertToWorldSpace(
            {static_cast<float>(place->m_width) / 2, static_cast<float>(place->m_height) / 2}));
        pass(1s);
    }
};
